/*
 * Names the parts of the gallery open to modifiers, and ties the generic modifier, collection and
 * provider templates to the same pair of window and parts.
 */
#pragma once

#include "engine/text/Text.h"
#include "screens/common/ScreenModifiers.h"
#include "screens/common/SelectivePositionConstraint.h"

namespace vellicor::screens {

// Used here only as a template argument, so a declaration will do; code that touches its members
// has to include the definition.
class MainWindowView;

// The parts of the gallery that a feature may restyle or fill.
class MainWindowAbObjects : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<MainWindowAbObjects, Component>();
        fields("streakPlace", &MainWindowAbObjects::StreakPlace);
        fields("mainScreenTitle", &MainWindowAbObjects::MainScreenTitle);
    }

    Ref<SelectivePositionConstraint> StreakPlace;
    Ref<Text> MainScreenTitle;
};

using IMainScreenModifier = ScreenModifier<MainWindowView, MainWindowAbObjects>;
using MainScreenModifierCollection = ScreenModifierCollection<MainWindowView, MainWindowAbObjects>;
using MainScreenModifierProvider = ScreenModifierProvider<MainWindowView, MainWindowAbObjects>;

}  // namespace vellicor::screens

#pragma once

#include "presentation/themes/ThemedLists.h"

namespace vellicor::tournaments {

// Colours graphics by the keys of the tournament's bundle, or else by those of the game. A key that neither has changes
// nothing. The list applies itself whenever it is enabled in a new theme.
class TournamentsThemedColorList : public presentation::ThemedListBase<presentation::ThemedColorData> {
public:
    static void Describe(auto& fields) {
        fields.template Class<TournamentsThemedColorList, ThemedComponent>();
        fields("elements", &TournamentsThemedColorList::_elements);
    }

    using ThemedListBase::Apply;

protected:
    void Apply(presentation::ThemedColorData& element) override;
};

// Put it on the root of a template whose shared controls (ThemedStatesButton, ThemedGradient, the themed mesh effects)
// shall take the tournament's colours.
class TournamentsColorSource : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<TournamentsColorSource, Component>(); }

    void OnCreated() override;
};

}  // namespace vellicor::tournaments

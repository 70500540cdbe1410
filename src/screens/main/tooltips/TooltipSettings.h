#pragma once

#include <string>
#include <vector>

#include "engine/Rectangle.h"
#include "engine/tween/Ease.h"
#include "engine/ui/Fitters.h"

namespace vellicor::screens {

// The point of a tooltip's box that sits at its place, and where its arrow is.
enum class TooltipAnchor {
    UpperLeft = 0,
    UpperCenter = 1,
    UpperRight = 2,
    MiddleLeft = 3,
    MiddleRight = 4,
    LowerLeft = 5,
    LowerCenter = 6,
    LowerRight = 7,
};

// Marks a place in a screen's template where a tooltip may appear.
class TooltipParent : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<TooltipParent, Component>(); }
};

// Times are in seconds.
struct TooltipAnimationSettings {
    static void Describe(auto& fields) {
        fields.template Class<TooltipAnimationSettings>();
        fields("easeCurve", &TooltipAnimationSettings::EaseCurve);
        fields("moveDistance", &TooltipAnimationSettings::MoveDistance);
        fields("moveAnimationDuration", &TooltipAnimationSettings::MoveAnimationDuration);
        fields("showOpacityAnimationDuration", &TooltipAnimationSettings::ShowOpacityAnimationDuration);
        fields("hideOpacityAnimationDuration", &TooltipAnimationSettings::HideOpacityAnimationDuration);
        fields("showingTime", &TooltipAnimationSettings::ShowingTime);
    }

    Ease EaseCurve = Ease::OutCubic;
    float MoveDistance = 10;
    float MoveAnimationDuration = 0.5f;
    float ShowOpacityAnimationDuration = 0.2f, HideOpacityAnimationDuration = 0.2f;
    float ShowingTime = 1.3f;

    // Makes the tooltip appear and vanish at once.
    void Clear() { MoveDistance = MoveAnimationDuration = ShowOpacityAnimationDuration = HideOpacityAnimationDuration = 0; }
};

// One tooltip of the gallery.
struct TooltipSettings {
    static void Describe(auto& fields) {
        fields.template Class<TooltipSettings>();
        fields("anchor", &TooltipSettings::Anchor);
        fields("tooltipParent", &TooltipSettings::Parent);
        fields("locKey", &TooltipSettings::LocKey);
        fields("horizontalFitMode", &TooltipSettings::HorizontalFitMode);
        fields("hideArrow", &TooltipSettings::HideArrow);
        fields("animationsSettings", &TooltipSettings::AnimationsSettings);
    }

    TooltipAnchor Anchor = TooltipAnchor::UpperLeft;
    Ref<TooltipParent> Parent;
    std::string LocKey;
    Fit HorizontalFitMode = Fit::Unconstrained;
    bool HideArrow = false;
    TooltipAnimationSettings AnimationsSettings;
};

struct TooltipShowSettings {
    Ref<Component> SafeArea;  // of the screen; the layer that catches touches is created beside it
    std::vector<TooltipSettings> TooltipsSettings;
};

}  // namespace vellicor::screens

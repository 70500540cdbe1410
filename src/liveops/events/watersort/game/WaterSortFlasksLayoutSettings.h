#pragma once

#include "engine/Describe.h"
#include "engine/Math.h"
#include "engine/Namespaces.h"

namespace vellicor::watersort {

// How the flasks stand on one kind of device.
struct WaterSortFlasksLayoutSettings {
    float HorizontalMinSpace = 16;  // instead of the usual gap, if that would make the flasks too narrow
    float HorizontalSpace = 20;
    float VerticalSpace = 0;
    float AnimationFlaskOffset = 0;      // how far a selected flask lifts
    float AnimationTransfuseOffset = 0;  // how far above its target a flask pours
    Vec2 FieldSize;                      // on tablets
    Vec2 FlaskSize{1, 1};                // the size for which the stars are drawn
    Vec2 MinFlaskSize;

    static void Describe(auto& fields) {
        using Self = WaterSortFlasksLayoutSettings;
        fields.template Class<Self>();
        fields("horizontalMinSpace", &Self::HorizontalMinSpace);
        fields("horizontalSpace", &Self::HorizontalSpace);
        fields("verticalSpace", &Self::VerticalSpace);
        fields("animationFlaskOffset", &Self::AnimationFlaskOffset);
        fields("animationTransfuseOffset", &Self::AnimationTransfuseOffset);
        fields("fieldSize", &Self::FieldSize);
        fields("flaskSize", &Self::FlaskSize);
        fields("minFlaskSize", &Self::MinFlaskSize);
    }
};

}  // namespace vellicor::watersort

/*
 * Holds the tunable numbers of the spending animation: timings, easing, sorting and the place
 * where the currency gathers. The wallet copies most of the flight's values when it is configured,
 * and reads the sorting order, the icon and the place from this asset each time it needs them. The
 * defaults below stand for whatever an asset does not set.
 */
#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/assets/Asset.h"
#include "engine/drawing/Sprite.h"

namespace vellicor::preparation {

// Where spent currency gathers: between two fixed bands, with the free space shared out by the two weights.
struct EventPreparationScreenDynamicConfiguratorSettings {
    // Space kept free at the top and bottom. A tablet has its own pair, and by default a larger
    // bottom band.
    float PhoneConstTopOffset = 88, PhoneConstBottomOffset = 146;
    float TabletConstTopOffset = 88, TabletConstBottomOffset = 172;
    float AnimationObjectSize = 118;
    // Only the ratio of the weights counts: 1 and 3 put a quarter of the free space above, just as
    // 2 and 6 do.
    float DynamicTopSpacePercent = 1, DynamicBottomSpacePercent = 1;

    float DistanceFromTop(float height, bool isTablet) const {
        const float top = isTablet ? TabletConstTopOffset : PhoneConstTopOffset;
        const float bottom = isTablet ? TabletConstBottomOffset : PhoneConstBottomOffset;
        // With both weights at 0 there is nothing to divide by, and the result is the top band
        // alone.
        const float weights = DynamicTopSpacePercent + DynamicBottomSpacePercent;
        // On a phone 800 high, 800 - 88 - 146 - 118 leaves 448 free. Equal weights put 224 of it
        // above, so the distance is 88 + 224 = 312. When the height is too small the free space
        // turns negative, and the result moves up into the top band.
        return top +
               (weights > 0 ? DynamicTopSpacePercent / weights : 0) * (height - top - bottom - AnimationObjectSize);
    }

    // The names, not the order of the lines, tell the phone's and the tablet's values apart.
    static void Describe(auto& fields) {
        using Self = EventPreparationScreenDynamicConfiguratorSettings;
        fields.template Class<Self>();
        fields("phoneConstTopOffset", &Self::PhoneConstTopOffset);
        fields("phoneConstBottomOffset", &Self::PhoneConstBottomOffset);
        fields("animationObjectSize", &Self::AnimationObjectSize);
        fields("dynamicTopSpacePercent", &Self::DynamicTopSpacePercent);
        fields("dynamicBottomSpacePercent", &Self::DynamicBottomSpacePercent);
        fields("tabletConstTopOffset", &Self::TabletConstTopOffset);
        fields("tabletConstBottomOffset", &Self::TabletConstBottomOffset);
    }
};

// How an event's currency flies from the wallet into the steps. Times are in seconds.
class EventPreparationWalletAnimationSettings : public Asset {
public:
    // A new setting needs a line here as well as its member, and one in the wallet's Configure if
    // the flight works on a copy.
    static void Describe(auto& fields) {
        using Self = EventPreparationWalletAnimationSettings;
        fields.template Class<Self, Asset>();
        fields("additionalSortingOrder", &Self::AdditionalSortingOrder);
        fields("creationDelay", &Self::CreationDelay);
        fields("creationFlyDuration", &Self::CreationFlyDuration);
        fields("flyDelay", &Self::FlyDelay);
        fields("flyDuration", &Self::FlyDuration);
        fields("flyScaleDelay", &Self::FlyScaleDelay);
        fields("flyScaleDuration", &Self::FlyScaleDuration);
        fields("flyTargetScale", &Self::FlyTargetScale);
        fields("flyFadeDelay", &Self::FlyFadeDelay);
        fields("flyFadeDuration", &Self::FlyFadeDuration);
        fields("flyAdditionalFadeDuration", &Self::FlyAdditionalFadeDuration);
        fields("flyStepEaseParams", &Self::FlyStepEaseParams);
        fields("currencyFlyIcon", &Self::CurrencyFlyIcon);
        fields("counterAnimationDuration", &Self::CounterAnimationDuration);
        fields("stepFillIconDuration", &Self::StepFillIconDuration);
        fields("stepIconRotationAngles", &Self::StepIconRotationAngles);
        fields("stepIconRotationDuration", &Self::StepIconRotationDuration);
        fields("dynamicConfiguratorSettings", &Self::DynamicConfiguratorSettings);
    }

    // Added to the order that a spending brings along: 10 becomes 11, one above it.
    int AdditionalSortingOrder = 1;
    float CreationDelay = 0.05f, CreationFlyDuration = 0.5f;
    // Together they decide when a payment counts as arrived: 0.1 + 0.8 = 0.9 seconds after the
    // flight's stage starts.
    float FlyDelay = 0.1f, FlyDuration = 0.8f;
    float FlyScaleDelay = 0.35f, FlyScaleDuration = 0.5f, FlyTargetScale = 0.3f;
    // The last of these goes to the flight's extras, whose fade is timed apart from that of the
    // flies.
    float FlyFadeDelay = 0.75f, FlyFadeDuration = 0.15f, FlyAdditionalFadeDuration = 0.6f;
    // Stored as x and y of the first point, then x and y of the second. It shapes the path alone;
    // the wallet gives the scaling a fixed curve of its own.
    Vec4 FlyStepEaseParams{0.6f, -0.5f, 0.85f, 1};  // the two control points of the flight's easing
    std::shared_ptr<Sprite> CurrencyFlyIcon;        // by default the wallet's own

    float CounterAnimationDuration = 0.4f;  // of a step's counter
    float StepFillIconDuration = 0.4f;
    // The swings get smaller and end at 0, so that the icon is left upright. Keep 0 as the last
    // angle when changing the list.
    std::vector<float> StepIconRotationAngles = {17, -9, 6, 0};
    float StepIconRotationDuration = 0.1f;
    EventPreparationScreenDynamicConfiguratorSettings DynamicConfiguratorSettings;
};

}  // namespace vellicor::preparation

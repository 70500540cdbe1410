#pragma once

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/Curves.h"

namespace vellicor::events {

// How earnings fly. A type keeps these among the settings of its screen.
struct IncomeFlightSettings {
    enum class Bend {
        Sideways,  // leaves sideways and arrives from below, by half the horizontal way
        Bow,       // bows to one side, by 0.35 of the vertical way
    };

    static void Describe(auto& fields) {
        using Self = IncomeFlightSettings;
        fields.template Class<Self>();
        fields("stackShowDuration", &Self::StackShowDuration);
        fields("counterHideDelay", &Self::CounterHideDelay);
        fields("counterHideDuration", &Self::CounterHideDuration);
        fields("flyStepDuration", &Self::FlyStepDuration);
        fields("flyStepDelay", &Self::FlyStepDelay);
        fields("flyStepEase", &Self::FlyStepEase);
        fields("defaultCurve", &Self::DefaultCurve);
        fields("bend", &Self::Bends);
        fields("iconScale", &Self::IconScale);
        fields("iconScaleDelay", &Self::IconScaleDelay);
        fields("iconScaleDuration", &Self::IconScaleDuration);
    }

    float StackShowDuration = 0.6f;  // until the first one starts
    float CounterHideDelay = 0.5f, CounterHideDuration = 0.1f;
    float FlyStepDuration = 0.3f;
    float FlyStepDelay = 0.2f;  // from one start to the next
    Curve FlyStepEase = ui::Curves::SteepIn();
    Curve DefaultCurve = ui::Curves::Default();
    Bend Bends = Bend::Sideways;
    float IconScale = 1;  // above 1, the landing place pulses to it once for each fragment
    float IconScaleDelay = 0.3f, IconScaleDuration = 0.3f;
};

// Flies an earning from the middle of the screen into its counter, in a few fragments:
//
//     IncomeFlight{.Start = stack, .End = counter->Icon, .Parent = layer, .Picture = drop,
//                  .Fragments = GetFragments(amount, 3), .OnFinishSpent = addToCounter}.ShowFlies(settings);
struct IncomeFlight {
    using FragmentCallback = std::function<void(uint32_t amount, int index)>;

    Ref<Rectangle> Start, End;  // a fly has the place and size of the first, and then those of the second
    Ref<CanvasGroup> Counter;   // the label of the amount, which fades before the first start; may be null
    Ref<Node> Parent;
    std::shared_ptr<Sprite> Picture;
    std::vector<uint32_t> Fragments;
    bool IsMirrored = false;  // flips the flies back in a mirrored window
    FragmentCallback OnStartSpent, OnFinishSpent;
    Action OnComplete;

    // The sequence ends with `Start`. It may be joined into another one.
    Sequence::Pointer ShowFlies(const IncomeFlightSettings& settings) const;
};

// Splits an amount into at most `fragmentsLimit` equal parts; the last one takes the remainder.
std::vector<uint32_t> GetFragments(uint32_t totalAmount, uint32_t fragmentsLimit);

// Creates a transparent image with the place and size of a rectangle.
Image* CreateFly(Node& parent, std::shared_ptr<Sprite> picture, const Rectangle& at, bool isMirrored);
// Returns a kill callback for their sequence. That also follows a completion, so a flight leaves nothing behind.
Action DestroyFlies(std::vector<Ref<Image>> flies);

}  // namespace vellicor::events

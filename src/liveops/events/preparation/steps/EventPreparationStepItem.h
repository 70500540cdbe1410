#pragma once

#include <memory>
#include <optional>
#include <vector>

#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "liveops/events/preparation/screen/EventPreparationWalletAnimationSettings.h"
#include "liveops/events/preparation/steps/EventPreparationGiftBoxAnimation.h"
#include "liveops/events/preparation/steps/EventPreparationStepData.h"
#include "liveops/events/preparation/steps/StepItemParts.h"
#include "presentation/themes/IColorSource.h"
#include "ui/controls/ProgressRing.h"

namespace vellicor::preparation {

struct EventPreparationStepItemGraphicData {
    Ref<engine::Graphic> Graphic;
    float Alpha = 1;

    static void Describe(auto& fields) {
        fields.template Class<EventPreparationStepItemGraphicData>();
        fields("graphic", &EventPreparationStepItemGraphicData::Graphic);
        fields("alpha", &EventPreparationStepItemGraphicData::Alpha);
    }
};

// The graphics that a step shows in one state. Those of all other states are hidden then.
struct EventPreparationStepItemStateData {
    EventPreparationStepState State = EventPreparationStepState::Completed;
    std::vector<EventPreparationStepItemGraphicData> GraphicsData;

    static void Describe(auto& fields) {
        fields.template Class<EventPreparationStepItemStateData>();
        fields("state", &EventPreparationStepItemStateData::State);
        fields("graphics", &EventPreparationStepItemStateData::GraphicsData);
    }
};

// One step in the row: a check mark, a gift in a ring that fills, or a pale gift that is yet to come.
class EventPreparationStepItem : public Component, public presentation::IColorSourceUser {
public:
    static void Describe(auto& fields) {
        using Self = EventPreparationStepItem;
        fields.template Class<Self, Component>();
        fields("button", &Self::Button);
        fields("giftBox", &Self::GiftBoxAnimation);
        fields("checkmark", &Self::CheckmarkAnimation);
        fields("number", &Self::Number);
        fields("ring", &Self::Ring);
        fields("lockedGiftBox", &Self::_lockedGiftBox);
        fields("transition", &Self::_additionalTransition);
        fields("states", &Self::_statesData);
    }

    Ref<engine::Button> Button;
    Ref<EventPreparationGiftBoxAnimation> GiftBoxAnimation;
    Ref<EventPreparationCheckmarkAnimation> CheckmarkAnimation;  // may be null
    Ref<Text> Number;                                            // flying currency aims at it
    Ref<ui::ProgressRing> Ring;

    void SetColorSource(std::shared_ptr<const presentation::IColorSource> source) override { _colors = source; }

    // ---- Its data. It redraws only if that differs from what it has drawn last. ----

    void Configure(const EventPreparationStepData& data) { _data = data; }
    const EventPreparationStepData& Data() const { return _data; }
    void UpdateView();  // leaves a running animation alone, unless the step is locked
    void UpdateViewWithAnimation();
    void UpdateProgress() { Ring->SetProgressValue(_data.Progress); }
    void UpdateGiftScale(float scale);

    // ---- Animations ----

    Tween::Pointer GetChangeProgressSequence();  // null if there is next to no progress
    Tween::Pointer GetShowGiftSequence() const;
    void PrepareAnimation(int value, int target);
    Tween::Pointer DoAnimationWithTextCounter(int from, int to, int target, float duration);
    void StopAnimation() { SafeKill(std::exchange(_sequence, nullptr), true); }

    // These colour the pale gift of a step that has just been paid for.
    void AnimateFillIcon(const EventPreparationWalletAnimationSettings& settings);
    void SetFillIcon();

private:
    using Graphics = std::vector<EventPreparationStepItemGraphicData>;

    void UpdateViewForce();
    Sequence::Pointer CrossFade();
    Graphics GraphicsToShow() const;
    std::vector<Ref<Graphic>> GraphicsToHide() const;
    void ShowGraphicsOfState();
    void TintIcon(const char* key);

    Ref<Image> _lockedGiftBox;
    Ref<EventPreparationStepItemTransition> _additionalTransition;  // may be null
    std::vector<EventPreparationStepItemStateData> _statesData;

    std::shared_ptr<const presentation::IColorSource> _colors;
    EventPreparationStepData _data;
    std::optional<EventPreparationStepData> _lastData;
    Tween::Pointer _sequence, _fillSequence;
};

}  // namespace vellicor::preparation

#pragma once

#include <memory>
#include <string>

#include "liveops/events/kit/ui/EventCardContent.h"
#include "liveops/events/kit/ui/GiftCard.h"
#include "ui/controls/FillBar.h"

namespace vellicor::preparation {

class PreparationEvent;

class EventPreparationBaseWidgetController : public events::GiftCard {
public:
    static void Describe(auto& fields) { fields.template Class<EventPreparationBaseWidgetController, GiftCard>(); }
};

// The progress card: how far the current step has come. Progress that the card has not shown yet fills its bar. If that
// completes the step, the gift flies into the card's button, and the card turns to the next step or to its check mark.
class EventPreparationWidgetContent : public events::EventCardContent {
public:
    static void Describe(auto& fields) {
        using Self = EventPreparationWidgetContent;
        fields.template Class<Self, events::EventCardContent>();
        fields("giftBox", &Self::_giftBox);
        fields("checkbox", &Self::_checkbox);
        fields("completed", &Self::_completed);
        fields("title", &Self::_title);
        fields("text", &Self::_text);
        fields("progress", &Self::_progress);
    }

    bool OnInit(std::shared_ptr<ui::cards::JexoAbstractWidgetContentData> data) override;
    void ShowLogic() override;
    void HideLogic() override;
    void OnUnload() override { HideLogic(); }
    void LaunchAnimation(Action onComplete) override;

private:
    // The step that the card shows, and what its animation does to it.
    struct Figures {
        int Index = 0;
        int Progress = 0, ProgressNext = 0;
        int Target = 1, TargetNext = 1;
        bool IsNewAward = false, IsCompleted = false;
    };

    void UpdateState(events::KitEvent& event) override;
    ui::cards::UnlockStyle GetUnlockStyle() const override;
    EventPreparationBaseWidgetController& Card() const;

    Figures CalculateWidgetData() const;
    Figures CalculateWidgetDataForAnimation();
    void ShowStep(int index, int progress, int target);
    void ShowCount(int progress, int target);
    void ShowCompleted(bool isCompleted);

    void ActiveStateAnimation(Action onComplete);
    void AddButtonPulse(Sequence& sequence) const;
    void AddCompletion(Sequence& sequence);
    void AddNextStep(Sequence& sequence);
    void FinishAnimation();

    Ref<Image> _giftBox;
    Ref<CanvasGroup> _checkbox, _completed;
    Ref<Text> _title, _text;
    Ref<ui::FillBar> _progress;  // it has a CanvasGroup, as the two texts have

    std::shared_ptr<PreparationEvent> _ev;
    Figures _figures;
    Sequence::Pointer _progressSequence;
    Tween::Pointer _giftSpring;
};

}  // namespace vellicor::preparation

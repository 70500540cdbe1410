#pragma once

#include "liveops/events/bookstory/screen/EventsBookStoryScreenView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::bookstory {

// The book's screen. Each showing first spends the player's currency and then plays all that is new. That counts as seen
// from the moment it starts, so a screen that is left or killed meanwhile loses only the animation.
class EventsBookStoryScreenController : public ui::AbstractWindowController<EventsBookStoryScreenView>,
                                        public ui::IOpen<EventsBookStoryScreenUiSettings> {
public:
    std::string ScreenId() const override { return "events_bookstory"; }
    void Open(EventsBookStoryScreenUiSettings settings) override;

private:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override { _view->ConfigureLayout(); }
    void OnUnsubscribe() override { HideTutorialHand(); }
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnUnload() override;

    BookStoryEvent& Ev() const { return *Ref(_settings.Ev.get()); }
    void ShowBook();
    void UpdateCurrencyBadge();
    void CreateModifierBadge();
    void StopFollowingEvent();

    void TakeInput();
    bool TryOpenTutorialPopup();
    bool TryOpenWinPopup();
    void ShowHandToNewcomer();
    void HideTutorialHand();
    void PlayUnseenProgress();

    void OnAction(BookAction action);
    void Report(BookAction action) const;
    void Leave();

    EventsBookStoryScreenUiSettings _settings;
    std::optional<UnseenProgress> _unseen;
    uint32_t _currency = 0;  // that was spent at this showing
};

class EventsBookStoryScreenScorePointsController : public EventsBookStoryScreenController {
public:
    const ClassInfo& ViewType() const override { return ClassOf<EventsBookStoryScreenScorePointsView>(); }
};

}  // namespace vellicor::bookstory

#pragma once

#include "liveops/events/kit/IEventScreens.h"
#include "liveops/events/kit/MovesEventAssets.h"
#include "liveops/events/kit/ui/EventCountdown.h"
#include "liveops/events/kit/ui/EventSkin.h"
#include "liveops/events/kit/ui/IncomeStack.h"
#include "liveops/events/kit/ui/MovesCounter.h"
#include "ui/controls/ScreenCover.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::events {

// What the screen of a type that is played with moves is opened with.
struct MovesScreenData {
    std::shared_ptr<KitEvent> Ev;
    std::shared_ptr<const MovesEventSettings> Settings;
    std::shared_ptr<const EventSkin> Skin;
    std::string Placement;
    bool IsFromWinScreen = false;
    Action OnAnimationDone;          // called when the screen has appeared
    bool UseRewardedModule = false;  // the event's package allows videos for moves
    SortingOverride Sorting;
};

// The frame of such a screen: the back and info buttons, the countdown, the moves, and the cover behind which it opens
// and closes. Its root needs a NestedSorting.
class MovesScreenView : public ui::AbstractWindowView, public ui::IShowAnimation, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) {
        using Self = MovesScreenView;
        fields.template Class<Self, AbstractWindowView>();
        fields("moves", &Self::Moves);
        fields("reward", &Self::Reward);
        fields("backButton", &Self::_backButton);
        fields("infoButton", &Self::_infoButton);
        fields("timer", &Self::_timer);
        fields("cover", &Self::_cover);
    }

    Ref<MovesCounter> Moves;
    Ref<IncomeStack> Reward;

    // Takes the event's skin, texts, colours and sorting order.
    void InitializeView(const MovesScreenData& data);
    void OnSubscribe(Action onBack, Action onInfo, Action onCurrencyClick);

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;

protected:
    void OnUnsubscribe() override;
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;

    MovesScreenData _data;

private:
    Ref<Button> _backButton, _infoButton;
    Ref<EventCountdown> _timer;
    Ref<ui::ScreenCover> _cover;
};

}  // namespace vellicor::events

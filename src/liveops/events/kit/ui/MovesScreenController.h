#pragma once

#include "liveops/events/kit/ui/MovesScreenView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::events {

// What the screens of the types that are played with moves have in common: the way back, the moves counter, running out
// of moves, and the moves that a video pays. A type overrides ViewType with its own view, and adds its game.
class MovesScreenController : public ui::AbstractWindowController<MovesScreenView> {
public:
    std::string ScreenId() const final { return "g_event_screen"; }

protected:
    // ---- The window. An override calls these. ----
    void OpenWith(MovesScreenData data);
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnUnload() override;
    virtual void StopFollowingEvent();  // also stops the routines of the view

    // ---- Hooks ----
    virtual void OnInfoClick() = 0;
    virtual void OnCurrencyClick() = 0;
    virtual void OnSecondPassed() = 0;
    virtual void OnRewardLanded() = 0;  // for each fragment of a video's moves
    virtual bool UseRewardedModule() const;

    // ---- For the type ----
    bool ShowAdsBadge() const { return OffersVideo(_data.Ev->Wallet().Balance()); }
    void UpdateCurrencyValue() { ShowMoves(_data.Ev->Wallet().Balance()); }
    void OpenEndOfMovesPopup(bool showRewardedPopup);
    bool IsRewardOnItsWay() const { return _movesBeforeReward.has_value(); }
    void FinishRewardFlight() { SafeKill(_getRewardAnimationSequence, true); }
    void ClickAndReport(const AnalyticsWord& action);
    void ShowSomethingWrong();   // the alert leads to the start screen
    void ReturnToStartScreen();  // waits until no popup covers the screen

    MovesScreenData _data;  // it is empty once the window is unloaded

private:
    void OnBackClick();
    void OpenStartScreen();
    Routine CountSeconds();

    bool OffersVideo(uint32_t moves) const;
    void ShowMoves(uint32_t moves);
    void OnCurrencyValueChangedAnimated();
    Routine FlyRewardedMoves(uint32_t amount);

    std::shared_ptr<Sequence> _getRewardAnimationSequence;
    std::optional<uint32_t> _movesBeforeReward;  // the counter keeps them until the reward flies
    bool _requestOpenStartScreen = false;
};

}  // namespace vellicor::events

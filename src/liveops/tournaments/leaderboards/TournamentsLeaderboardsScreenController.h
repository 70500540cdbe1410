#pragma once

#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::tournaments {

struct TournamentsLeaderboardScreenSettings {
    std::shared_ptr<TournamentEvent> Tournament;
    std::string Placement;  // the screen that the player came from
    bool SendRequest = false;
    bool ReturnToWinScreen = false;
};

// An open leaderboards screen, as the UI controller sees it.
class ILeaderboardsView {
public:
    virtual ~ILeaderboardsView() = default;
    // Scrolls to the player's row, and then calls back.
    virtual void ProceedTournamentFinished(Action callback) = 0;
};

// Moves nothing, and completes inside the call.
class TournamentsEmptyTransition : public ui::IWindowTransition {
public:
    void Transition(Node*, Node*, Action onComplete) override { Call(onComplete); }
};

// Does all that the leaderboards screen does besides drawing: it asks the server for fresh places, follows the
// tournament, offers the tutorial and the avatar promotion, and reports to analytics.
class TournamentsLeaderboardsScreenControllerBase
    : public ui::AbstractWindowController<TournamentsLeaderboardsScreenView>,
      public ui::IOpen<TournamentsLeaderboardScreenSettings>,
      public ILeaderboardsView {
public:
    TournamentsLeaderboardsScreenControllerBase();

    std::string ScreenId() const override { return "tournaments_leaderboards"; }
    void Open(TournamentsLeaderboardScreenSettings settings) override { _settings = std::move(settings); }
    void ProceedTournamentFinished(Action callback) override;

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;

    virtual void OnBackButtonLogic() = 0;
    virtual void OnPlayButton(Rectangle* button) = 0;
    virtual bool WantsTutorial() const = 0;

    bool IsSettingsValid() const;
    void Leave(TournamentsAnalytics::CloseAction reported, ui::IWindowsManager::Transition transition = nullptr);
    void SendAction(TournamentsAnalytics::CloseAction action) const;
    void PlayClick() const;

    Ref<TournamentsController> _controller;
    TournamentsLeaderboardScreenSettings _settings;

private:
    // What the screen still owes after a failed request. It does that when it next takes input.
    enum class ActionAfterRequest { None, Close, ShowFailPopUp, ShowMaintenancePopUp };

    bool IsOnMaintenance() const;
    void SendOpen() const;
    void OnRequestAnswered(bool success, bool wasOnMaintenance);
    void PerformOwedAction();
    void OnTournamentUpdated();
    void OnBackButton();
    void OnInfoButton();
    void OnTabButton(int index);
    void OnTabOpened(int) { InNextFrame(&TournamentsLeaderboardsScreenControllerBase::TryShowTutorialOrPromotion); }
    void TryShowTutorialOrPromotion();
    void InNextFrame(void (TournamentsLeaderboardsScreenControllerBase::*step)());

    TournamentsAnalytics::PopupType _leaderboardsType{};
    ActionAfterRequest _action = ActionAfterRequest::None;
    int _showing = 0;  // tells the answer for this showing from those for earlier ones
    bool _isFinishing = false;
};

class TournamentsLeaderboardsScreenController : public TournamentsLeaderboardsScreenControllerBase {
protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnBackButtonLogic() override { Leave(TournamentsAnalytics::CloseAction::close); }
    void OnPlayButton(Rectangle* button) override;
    bool WantsTutorial() const override;
};

// Opens from the card of the win screen.
class TournamentsLeaderboardsModalScreenController : public TournamentsLeaderboardsScreenControllerBase {
public:
    const ClassInfo& ViewType() const override { return ClassOf<TournamentsLeaderboardsModalScreenView>(); }

protected:
    void OnBackButtonLogic() override;
    void OnPlayButton(Rectangle*) override {}
    bool WantsTutorial() const override { return false; }
};

}  // namespace vellicor::tournaments

#pragma once

#include "liveops/tournaments/TournamentsHost.h"
#include "ui/banners/IBannersProvider.h"

namespace vellicor::app {
class ISoundManager;
class ITournamentsWrapper;
}  // namespace vellicor::app
namespace vellicor::tournaments {
class TournamentsController;
}

// How the tournaments reach the game.
namespace vellicor::adapters {

// The source of whatever the player opens from the leaderboards.
inline constexpr const char* LeaderboardScreenName = "tournaments_leaderboards";

class TournamentsAppStateSender : public tournaments::ITournamentsAppStateSender {
public:
    explicit TournamentsAppStateSender(Ref<app::ITournamentsWrapper> wrapper)
        : _tournamentsWrapper(std::move(wrapper)) {}

    int ScoreGroup() override { return -1; }
    void PlayLevelRequested(Rectangle* button) override;  // opens the gallery's next level, if there is one

private:
    Ref<app::ITournamentsWrapper> _tournamentsWrapper;
};

class TournamentsUiAdapter : public tournaments::ITournamentsUiAdapter {
public:
    explicit TournamentsUiAdapter(Ref<tournaments::TournamentsController> controller)
        : _tournamentsController(std::move(controller)) {}

    Action OnRequestShowPopUp, OnTournamentsClose;

    bool ShowPendingPopUp(Action onClosed);  // asks the module only while it has a popup waiting

    Ref<ui::IWindowsManager> GetWindowsManager() override;
    void RequestShowPopUp(tournaments::TournamentsRequestedPopupType type) override;
    void CancelRequestShowPopup() override { _isShowRequest = false; }
    void OnLeaderboardsOpened() override {}
    void OnLeaderboardsClosed() override { Call(OnTournamentsClose); }
    void OpenStartScreen() override;
    void ReturnToWinScreen(std::shared_ptr<ui::IWindowTransition> transition) override;

private:
    Ref<tournaments::TournamentsController> _tournamentsController;
    bool _isShowRequest = false;
};

class TournamentsSoundsAdapter : public tournaments::ITournamentsSoundsAdapter {
public:
    explicit TournamentsSoundsAdapter(Ref<app::ISoundManager> soundManager) : _soundManager(std::move(soundManager)) {}

    void SoundRequested(tournaments::TournamnetsSoundPlacement placement) override;

private:
    Ref<app::ISoundManager> _soundManager;
};

// Stands in the carousel for the module's provider, which may come into being long after the start.
class TournamentsBannersProviderAdapter : public Object, public ui::banners::IBannersProvider {
public:
    void AttachRealProvider(Ref<ui::banners::IBannersProvider> realProvider);  // offers its visible banners at once
    std::vector<ui::banners::BannerCreationData> GetVisibleBanners() override;

private:
    Ref<ui::banners::IBannersProvider> _realProvider;
};

}  // namespace vellicor::adapters

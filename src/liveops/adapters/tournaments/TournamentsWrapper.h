#pragma once

#include "app/events/IAppStateSenders.h"
#include "engine/Routine.h"
#include "liveops/adapters/tournaments/TournamentsHostAdapters.h"
#include "liveops/tournaments/TournamentsController.h"

namespace vellicor::core {
class IContext;
}

namespace vellicor::adapters {

// The game's one way to the tournaments. A new player meets none: until the configuration switches them on and two
// pictures of the gallery are won, the module is not even initialised. From then on it stays for the rest of the run.
class TournamentsWrapper : public app::ITournamentsWrapper {
public:
    static constexpr int TournamentsVisibleAfterRegularLevelsCount = 2;

    const std::shared_ptr<tournaments::TournamentsController> Controller =
        std::make_shared<tournaments::TournamentsController>();
    Event<> OnRealTournamentsControllerCreated;  // the module was asked to start
    Event<> OnInitialized;                       // raised once, with its first update

    void Init(IContext& services);
    bool IsInitialized() const { return _isInitialized; }
    bool HasActiveAndVisibleTournament() const;
    std::vector<Action> GetActionsForScreenCast() const { return {}; }  // the screenshot run shows no tournament

    void ActivateTournamentsIfNeeded() override;
    bool IsEnable() override { return _isActivated; }
    bool HasTournament() override;
    bool HasLeaderboards() override;

    void LevelCompleted(levels::LevelModel& level) override;
    int GetStarsCount(levels::LevelModel& level) override;

    bool NeedOpenLeaderboardByBackFromGame() override { return _needOpenLeaderboard; }
    void SetNeedOpenLeaderboardByBackFromGame(bool isNeeded) override { _needOpenLeaderboard = isNeeded; }
    void OpenLeaderboard() override;
    bool ShowPendingPopUp(Action onClosed) override;
    bool OpenTournamentsScreenFromDeeplink(const std::string& deeplink) override;

    bool HasActiveAndVisibleTournamentForWinScreen() override;
    bool IsWidgetAvailableForGameType(levels::LevelModelData&) override { return _isActivated; }
    std::shared_ptr<ui::cards::JexoWidgetDataPair> GetWinScreenWidget(levels::LevelType gameMode) override;

private:
    bool ShouldBeActive() const;
    void CreateAdapters();
    tournaments::TournamentsInitializationData CreateInitializationData() const;
    void TournamentUpdated();
    void OnTournamentsClose();
    bool IsGalleryMissing() const;
    static Routine LoadGalleryAfterLeaderboards(Ref<TournamentsWrapper> self);

    IContext* _services = nullptr;  // null before Init
    std::shared_ptr<TournamentsBannersProviderAdapter> _bannersProviderAdapter;
    std::shared_ptr<TournamentsAppStateSender> _appStateSender;
    std::shared_ptr<TournamentsUiAdapter> _uiAdapter;
    std::shared_ptr<TournamentsSoundsAdapter> _soundsAdapter;
    std::shared_ptr<net::IWebRequestProvider> _requestProvider;
    bool _isActivated = false, _isInitialized = false, _needOpenLeaderboard = false;
};

}  // namespace vellicor::adapters

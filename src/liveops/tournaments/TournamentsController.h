#pragma once

#include "liveops/tournaments/TournamentsHost.h"
#include "liveops/tournaments/records/TournamentsFiles.h"

namespace vellicor::awards {
struct AwardEvent;
}
namespace vellicor::ui::cards {
struct JexoWalletDataPair;
struct JexoWidgetDataPair;
}  // namespace vellicor::ui::cards

namespace vellicor::tournaments {

class AppInfoProvider;
class PlayerEntryFontsProvider;
class SavedExtraScoresProvider;
class TimeStampController;
class TournamentEvent;
class TournamentsAvatarController;
class TournamentsAwardsController;
class TournamentsBackendController;
class TournamentsBannersProvider;
class TournamentsDeepLinkController;
class TournamentsEventController;
class TournamentsLocalizationController;
class TournamentsMaintenanceController;
class TournamentsModifiersApplier;
class TournamentsNicknameProvider;
class TournamentsPopUps;
class TournamentsSettings;
class TournamentsStatsEventsController;
class TournamentsThemesController;
class TournamentsUiController;
class TournamentsUiWidgetsProvider;
struct TournamentsMigrationData;

struct TournamentFinishedInfo {
    std::string TournamentId;
    bool HasRank = false;
    int Rank = -1;  // on the first leaderboard, from 0

    bool operator==(const TournamentFinishedInfo&) const = default;
};

// The entry of the tournaments module, and the hub through which its parts reach each other. It stays inert unless
// Initialize finds the module switched on; until then its parts are null, and it answers with false or null.
class TournamentsController : public Object {
public:
    TournamentsController();
    static Ref<TournamentsController> Instance();  // the one that was constructed last

    // Throws std::invalid_argument if a required service is missing. A call after a successful one does nothing.
    void Initialize(TournamentsInitializationData data, std::shared_ptr<TournamentsSettings> settings);
    bool IsEnabled() const { return _isEnabled; }
    const TournamentsSettings& Settings() const { return *_settings; }
    std::shared_ptr<TournamentEvent> CurrentTournament() const;  // may be null

    // ---- For the host ----

    bool TryShowPendingPopUp(Action onClosed);  // if true, it owes one call of onClosed
    std::shared_ptr<ui::cards::JexoWidgetDataPair> GetWinScreenWidget(int gameMode);
    std::shared_ptr<ui::cards::JexoWalletDataPair> GetWallet();
    bool OpenTournamentsScreenFromDeeplink(const std::string& deeplink);
    void IsBannerActive(bool isActive);  // while it is set, the content of a tournament outlasts its end
    static void MigrateToTournamentsModule(const TournamentsMigrationData* migrationData,
                                           storage::LocalStorage& storage);

    Event<> TournamentUpdated;  // it was created, updated, evaluated again or cleared
    Event<> UserChanged;
    Event<> SeenLeaderboardsUpdate;
    Event<int> LevelCompleted;  // with the score after the modifiers
    Event<const awards::AwardEvent&> ApplyReward;
    Event<const std::string&> OnBecameTournamentParticipant;  // these two are raised once for a tournament
    Event<const TournamentFinishedInfo&> OnTournamentFinished;

    // ---- For the module's parts ----

    bool GetIsRankOnBannerEnabled() const;
    bool CanCountExtraScores() const;
    void RequestSeenLeaderboardsUpdate() { SeenLeaderboardsUpdate(); }
    std::shared_ptr<TournamentsEventProgressData> GetProgressDataFromLegacy(const std::string& tournamentId) const;

    TournamentsInitializationData Data;
    std::shared_ptr<CommonPersistentDataWrapper> CommonData;
    std::shared_ptr<tournaments::AppInfoProvider> AppInfoProvider;
    std::shared_ptr<TournamentsModifiersApplier> ModifiersApplier;
    std::shared_ptr<TournamentsStatsEventsController> StatsEventsController;
    std::shared_ptr<tournaments::TimeStampController> TimeStampController;
    std::shared_ptr<PlayerEntryFontsProvider> FontsProvider;
    std::shared_ptr<TournamentsMaintenanceController> MaintenanceController;
    std::shared_ptr<SavedExtraScoresProvider> ExtraScoresProvider;
    std::shared_ptr<TournamentsUiWidgetsProvider> UiWidgetsProvider;
    std::shared_ptr<TournamentsUiController> UiController;
    std::shared_ptr<TournamentsPopUps> PopUps;
    std::shared_ptr<TournamentsAwardsController> AwardsController;
    std::shared_ptr<TournamentsBannersProvider> BannersProvider;
    std::shared_ptr<TournamentsLocalizationController> LocalizationController;
    std::shared_ptr<TournamentsBackendController> BackendController;
    std::shared_ptr<TournamentsEventController> EventController;
    std::shared_ptr<TournamentsAvatarController> AvatarController;
    std::shared_ptr<TournamentsThemesController> ThemesController;
    std::shared_ptr<TournamentsNicknameProvider> NicknameProvider;

private:
    void CreateSubControllers();
    void InitializeSubControllers();
    void OnLevelCompleted(int score);
    void OnTournamentUpdated();
    void OnUserChanged();

    std::shared_ptr<TournamentsSettings> _settings;
    std::shared_ptr<TournamentsDeepLinkController> _deepLinkController;
    bool _isEnabled = false;
};

}  // namespace vellicor::tournaments

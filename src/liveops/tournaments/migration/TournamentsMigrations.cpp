/*
 * Upgrades stored records step by step and takes over data from a host. MigrateStoredData first
 * moves the old preferences into record files, then runs the steps whose version range contains
 * the stored module version, and stores the new version last. ImportFromHost writes the host's
 * games, user and tournament into the same records, while ExtractLegacyProgress only converts an
 * old progress and returns it without storing it.
 */
#include "liveops/tournaments/migration/TournamentsMigrations.h"

#include "core/utils/VersionNumber.h"
#include "liveops/tournaments/TournamentsConstants.h"
#include "liveops/tournaments/migration/TournamentsMigrateToLocalStorageCommand.h"

namespace vellicor::tournaments {

namespace {

// An empty version is that of an installation from before versions were stored. One that can't be read is in no range.
bool WasStoredBy(const std::string& version, std::string_view from, std::string_view below) {
    // The lower bound is inside the range and the upper one outside: for 2.1 to 2.1.8, version
    // 2.1.3 matches and 2.1.8 doesn't. An empty version matches every range.
    const auto stored = VersionNumber::Parse(version);
    return version.empty() || (stored && stored >= VersionNumber::Parse(from) && stored < VersionNumber::Parse(below));
}

// The list is a copy, but its elements point to the response's own tournaments. MigrateTo21 relies
// on this: what it changes through the list is in the response that it writes.
std::vector<std::shared_ptr<TournamentsResponseTournamentData>> TournamentsIn(const TournamentsResponseData& response) {
    auto tournaments = response.TournamentOptionalField;
    const auto& results = response.TournamentResultOptionalField;
    tournaments.insert(tournaments.end(), results.begin(), results.end());
    return tournaments;
}

// Before 2.1.8 every tournament had a leaderboard of total scores, and its record didn't say so.
void MigrateTo21(storage::LocalStorage& storage, CommonPersistentDataWrapper& common) {
    if (const auto lastRequest = LastRequestDataWrapper::Create(storage); lastRequest->IsExistsOnDisk()) {
        lastRequest->Data()->ServerState.clear();
        lastRequest->Write();
        // Only the memory is changed here. MigrateStoredData writes the common record at its end,
        // together with the new version.
        common.Data()->ShouldUpgradeEvent = true;
    }
    const auto response = TournamentsResponseDataWrapper::Create(storage);
    // Stopping here also keeps an empty response from being written where there was none.
    if (!response->IsExistsOnDisk()) return;
    for (const auto& tournament : TournamentsIn(*response->Data())) {
        for (const auto& info : tournament->InfoOptionalField) info->HasTotalScore = true;
    }
    response->Write();
}

// Before 2.8.0 nothing remembered that the player was told of the finished calibration.
void MigrateTo28(storage::LocalStorage& storage) {
    const auto response = TournamentsResponseDataWrapper::Create(storage);
    const auto progress = TournamentsEventProgressDataWrapper::Create(storage);
    if (!response->IsExistsOnDisk() || !progress->IsExistsOnDisk()) return;
    // One tournament with 0 games left is enough, whether it comes from the running ones or from
    // the results.
    if (std::ranges::none_of(TournamentsIn(*response->Data()), [](const auto& t) { return t->GamesLeft == 0; })) return;
    progress->Data()->WasCalibrationFinishedPopupShown = true;
    progress->Write();
}

void ImportGames(const TournamentsSavedGameResultsData& old, storage::LocalStorage& storage) {
    SavedGameResults valid;
    std::ranges::copy_if(old.GameResults, std::back_inserter(valid), [](const auto& g) { return g && g->IsValid(); });
    // Without a valid game the flag below stays unset, so games left in the preferences can still
    // be moved.
    if (valid.empty()) return;
    const auto games = TournamentsSavedGameResultsDataWrapper::Create(storage);
    games->Data()->GameResults = std::move(valid);
    games->Write();
    // The flag follows the games, so a stop between the two writes can't leave it set without
    // them.
    const auto migration = TournamentsMigrationDataWrapper::Create(storage);
    migration->Data()->AreGamesMigrated = true;
    migration->Write();
}

void ImportUser(const TournamentsMigrationData& old, storage::LocalStorage& storage) {
    const auto token = UserTokenDataWrapper::Create(storage);
    token->Data()->Value = old.SavedUserToken;
    token->Write();
    const auto ui = TournamentsUiDataWrapper::Create(storage);
    ui->Data()->IsTutorialShown = old.IsTutorialPopUpShown;
    ui->Write();
}

void ImportTournament(const TournamentsMigrationData& old, storage::LocalStorage& storage) {
    const auto info = TournamentInfoDataWrapper::Create(storage);
    info->Data()->Id = old.SavedTournament;
    info->Write();
    if (!old.SavedTournamentProgress) return;
    const auto progress = TournamentsEventProgressDataWrapper::Create(storage);
    progress->Set(*old.SavedTournamentProgress);
    // The id is assigned after Set, so the progress belongs to the tournament stored above,
    // whatever id it came with.
    progress->Data()->TournamentId = old.SavedTournament;
    progress->Write();
}

}  // namespace

void MigrateStoredData(IDataProvider& preferences, storage::LocalStorage& storage,
                       CommonPersistentDataWrapper& common) {
    // This runs first, so that the steps below also find the records that it has just created from
    // the preferences.
    TournamentsMigrateToLocalStorageCommand(preferences, storage).Execute();
    std::string& version = common.Data()->ModuleVersion;
    if (version == Constants::Version) return;
    // A stored 2.1.3 runs both steps, 2.5.0 only the second, and 2.8.0 neither.
    if (WasStoredBy(version, "2.1", "2.1.8")) MigrateTo21(storage, common);
    if (WasStoredBy(version, "0.0", "2.8.0")) MigrateTo28(storage);
    // This changes the common record through the reference. It comes after the steps, so if one of
    // them is interrupted, the next start runs them again.
    version = Constants::Version;
    common.Write();
}

void ImportFromHost(const TournamentsMigrationData& migrationData, storage::LocalStorage& storage) {
    if (migrationData.SavedGames) ImportGames(*migrationData.SavedGames, storage);
    // The games above are taken even without a token, but the user and the tournament need one.
    if (migrationData.SavedUserToken.empty()) return;
    ImportUser(migrationData, storage);
    if (!migrationData.SavedTournament.empty()) ImportTournament(migrationData, storage);
}

std::shared_ptr<TournamentsEventProgressData> ExtractLegacyProgress(const GetLegacyProgress& legacyGetter,
                                                                    const std::string& uuid) {
    // The getter may be empty, and it isn't called for an empty uuid.
    const auto old = legacyGetter && !uuid.empty() ? legacyGetter(uuid) : nullptr;
    if (!old) return nullptr;
    const auto progress = old->ToTournamentsEventProgressData();
    progress->TournamentId = uuid;
    return progress;
}

}  // namespace vellicor::tournaments

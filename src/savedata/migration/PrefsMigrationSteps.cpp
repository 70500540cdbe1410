/*
 * Moves values from the old preferences into the records that now hold them, and converts coins
 * and boosters into hints. MigratePreferences runs the steps, each under its own flag, so a later
 * start repeats only those that failed. Most steps copy single keys through CopyPreference: a
 * missing key leaves the record untouched, and each value is saved by itself. ParseLegacyTable
 * serves the one preference that packs a whole table into a text.
 */
#include "savedata/migration/PrefsMigrationSteps.h"

#include <algorithm>

#include "core/data/IDataProvider.h"
#include "core/json/JsonValue.h"
#include "engine/Application.h"
#include "engine/Preferences.h"
#include "savedata/player/AnalyticParamsController.h"
#include "savedata/records/AssetsManagerDataContainer.h"
#include "savedata/records/BoostersDataContainer.h"
#include "savedata/records/LevelsDataContainer.h"
#include "savedata/records/MiscDataContainer.h"
#include "savedata/records/NotificationsDataContainer.h"
#include "savedata/records/OrvilDataContainer.h"
#include "savedata/records/PlayerDataContainer.h"
#include "savedata/records/SyncPlayerDataContainer.h"
#include "savedata/records/TooltipDataContainer.h"

namespace vellicor::savedata {

namespace {

std::string KeyFailure(const std::string& key) {
    return "' failed (Key:'" + key + "'). ";
}

// Returns nullopt if there is no such preference.
template <class T>
std::optional<T> ReadPreference(MigrationRun& run, const std::string& key, const T& ifEmpty, std::string failure = {}) {
    // A missing key is not the same as an empty one: here the record keeps what it has, while
    // ifEmpty is meant for a key that exists.
    if (!run.Preferences->HasKey(key)) return std::nullopt;
    // Set before the read and left in place, so that it also names the key when saving the value
    // fails.
    run.FailureText = failure.empty() ? KeyFailure(key) : std::move(failure);
    return run.Preferences->GetValue(key, ifEmpty);
}

// The same for the few that are stored as numbers instead of texts.
std::optional<int> ReadNativeNumber(const std::string& key, int ifNoNumber) {
    // A key that exists without a readable number gives ifNoNumber, and only a missing key gives
    // nullopt.
    const Preferences& preferences = App().GetPreferences();
    if (!preferences.Has(key)) return std::nullopt;
    return preferences.Number(key).value_or(ifNoNumber);
}

// The type_identity_t leaves T to be deduced from the field alone, so that a plain 0 or {}
// converts to the field's type.
template <class Wrapper, class Record, class T>
void CopyPreference(MigrationRun& run, const std::string& key, T Record::*field, std::type_identity_t<T> ifEmpty = {},
                    std::string failure = {}) {
    if (std::optional<T> value = ReadPreference(run, key, ifEmpty, std::move(failure))) {
        run.Change<Wrapper>([&](Record& record) { record.*field = *value; });
    }
}

bool MigrateIosPushNotification(MigrationRun& run) {
    if (std::optional<int> requested = ReadNativeNumber("RequestPushNotifications", -1)) {
        // Only a number above zero counts as requested; 0 and the fallback -1 both store false.
        run.Change<NotificationsDataWrapper>([&](auto& data) { data.IosPushNotificationsRequested = *requested > 0; });
    }
    return true;
}

bool MigrateTooltip(MigrationRun& run) {
    using Data = TooltipDataContainer;
    // The preferences are only read, so a run that is repeated after a failure copies the same
    // values again.
    CopyPreference<TooltipDataWrapper>(run, "AbWinScreenShowCount", &Data::WinScreenShowCount, 0, "' failed 1. ");
    CopyPreference<TooltipDataWrapper>(run, "AbWinScreenTooltipShowCount", &Data::TooltipShowCount, 0, "' failed 2. ");
    CopyPreference<TooltipDataWrapper>(run, "AbWinScreenNumberToShowTooltip", &Data::NextTooltipShowAt, 2,
                                       "' failed 3. ");
    return true;
}

bool MigrateAssetsManager(MigrationRun& run) {
    using Data = AssetsManagerDataContainer;
    constexpr const char* Downloaded = "assets_manager_downloaded_levels_ids";
    run.FailureText = KeyFailure(Downloaded);
    // This preference holds many keys in one text, so it must be taken apart before a key can be
    // looked up.
    std::map<std::string, std::string> table = ParseLegacyTable(run.Preferences->GetValue<std::string>("data"));
    auto copyIds = [&](const char* key, void (Data::*add)(int)) {
        // The lookup gives an empty text for a missing key, and the parser gives one for a value
        // of unknown type. Neither leads to a save.
        if (table[key].empty()) return;
        // The list is parsed before the record is opened, so malformed JSON throws while the
        // record is still unchanged.
        const auto ids = FromJson<std::vector<int>>(table[key]);
        run.Change<AssetsManagerDataWrapper>([&](Data& data) {
            for (int id : ids) (data.*add)(id);
        });
    };
    copyIds(Downloaded, &Data::AddDownloadedLevel);
    copyIds("assets_manager_levels_ids_to_remove", &Data::AddLevelToRemove);
    return true;
}

bool DeleteEmptyLevelsData(MigrationRun& run) {
    // The old marker means that this was done before the flags existed. Without a record there is
    // nothing to clear, and none is created.
    if (run.Preferences->HasKey("was_deleted_empty_levels_data") || !run.IsStored<LevelsDataWrapper>()) return true;
    run.FailureText = "' Clear empty level data containers failed. ";
    run.Change<LevelsDataWrapper>([](LevelsDataContainer& data) {
        // Keeps only levels in progress: with a PiecesCount of 100, entries with 0 or 100 matched
        // ids go, and those with 1 to 99 stay.
        std::erase_if(data.LevelsData, [](const auto& entry) {
            const LevelDataModel& level = *entry.second;
            return level.MatchedPiecesIds.empty() || std::ssize(level.MatchedPiecesIds) == level.PiecesCount;
        });
    });
    return true;
}

// Adds the hints bought with the coins to the number of all boosters, whatever their type. 25
// coins, 2 hints and 3 other boosters make 3 + 2 + 3 = 8.
int HintsAfterConversion(SaveDataStorage& storage) {
    constexpr int CoinsForAHint = 11;
    const int coins = SyncPlayerDataWrapper::Create(storage)->Data()->SyncPlayerData->CoinsCount;
    // Fewer than 11 coins give nothing; from there on the division rounds up, so 11 coins give 1
    // hint and 12 give 2. The sum is kept in 64 bits, because it could overflow an int.
    int64_t hints = coins < CoinsForAHint ? 0 : (int64_t{coins} + CoinsForAHint - 1) / CoinsForAHint;
    const auto boosters = BoostersDataWrapper::Create(storage)->Data();
    // A negative count is taken as zero and doesn't reduce the others.
    for (const auto& [type, count] : boosters->BoostersCount) hints += std::max(count, 0);
    return static_cast<int>(std::min<int64_t>(hints, INT32_MAX));
}

// Coins and hints lie in two files. The result is noted first, so that a run that goes on after a kill between the two
// saves does not convert the coins again.
bool ConvertCoinsAndBoosters(MigrationRun& run) {
    constexpr const char* NotedResult = "migration_hints_after_conversion";
    // A missing version counts as 4, which leaves nothing to convert. A version without a readable
    // number counts as 0 and is converted.
    if (ReadNativeNumber("migration_version", 0).value_or(4) > 3) return true;
    Preferences& preferences = App().GetPreferences();
    // The noted number wins over a new calculation. If 25 coins and 5 boosters have become 8 hints
    // and the coins are still there, calculating again would give 3 + 8 = 11.
    const int hints = preferences.Number(NotedResult).value_or(HintsAfterConversion(run.Storage));
    preferences.Set(NotedResult, hints);
    // The note has to be on disk before the first record changes, or a repeated run could not rely
    // on it.
    preferences.Save();
    if (hints > 0) {
        run.Change<BoostersDataWrapper>([hints](BoostersDataContainer& data) {
            // Read before the loop, which sets the hints to zero along with the other types.
            // Taking the larger number instead of the sum lets a repeated run leave 8 hints at 8.
            const int present = data.BoostersCount[BoosterType::Hint];
            for (auto& [type, count] : data.BoostersCount) count = 0;
            data.BoostersCount[BoosterType::Hint] = std::max(present, hints);
        });
    }
    // The coins go last: a kill before this save leaves them beside the hints, and the repeated
    // run clears them without paying twice.
    run.Change<SyncPlayerDataWrapper>([](auto& data) { data.SyncPlayerData->CoinsCount = 0; });
    return true;
}

bool SetPlayerDataVersion(MigrationRun& run) {
    run.Change<PlayerDataWrapper>([](auto& data) { data.PlayerData.PlayerDataVersion = 5; });
    return true;
}

bool MigrateSyncKey(MigrationRun& run) {
    // Only 1 switches the sync on. A key without a number reads as 0 and switches it off, while a
    // missing key leaves the setting alone.
    if (std::optional<int> enabled = ReadNativeNumber("sync_progress_enabled", 0)) {
        run.Change<PlayerDataWrapper>([&](auto& data) { data.PlayerData.SyncProgressEnabled = *enabled == 1; });
    }
    return true;
}

// Its record is open already, so this step goes through the owner.
bool MigrateAnalyticParams(MigrationRun& run) {
    // AnalyticParams is null by default and is dereferenced here, so the services must carry it
    // for the early steps.
    AnalyticParamsController& counters = *run.AnalyticParams;
    if (auto opened = ReadPreference(run, "events_game_number_open", 0)) counters.SetGameNumberOpens(*opened);
    if (auto completed = ReadPreference(run, "events_game_number_complete", 0)) {
        counters.SetGameNumberComplete(*completed);
    }
    // The counts are collected first and handed over in one call. Screens without a stored count
    // are left out, and with none at all the owner is not called.
    std::map<std::string, int> openings;
    for (const char* screen : {"dc_screen", "game_screen", "gallery_screen", "lo_screen", "settings", "me",
                               "win_screen", "about", "undefined_screen"}) {
        const std::string key = AnalyticParamsController::GetKey(screen);
        if (auto count = ReadPreference(run, key, 0)) openings[key] = *count;
    }
    // Replaces the text for the last key read, since a failure from here on concerns all of them.
    run.FailureText = "' failed (windows_openings_number keys). ";
    if (!openings.empty()) counters.SetWindowOpenings(openings);
    return true;
}

bool MigrateOrvilData(MigrationRun& run) {
    using Data = OrvilDataContainer;
    CopyPreference<OrvilDataWrapper>(run, "orvil.default_catalog_applied", &Data::DefaultRegularCatalogApplied);
    CopyPreference<OrvilDataWrapper>(run, "orvil.default_bonus_catalog_applied", &Data::DefaultBonusCatalogApplied);
    CopyPreference<OrvilDataWrapper>(run, "orvil.progress_catalog_etag", &Data::ETagRegular);
    CopyPreference<OrvilDataWrapper>(run, "orvil.bonus_catalog_etag", &Data::ETagBonus);
    return true;
}

bool MigratePushNotifications(MigrationRun& run) {
    using Data = NotificationsDataContainer;
    using Wrapper = NotificationsDataWrapper;
    // Taken once, so that month and day fit together even at midnight. They are fallbacks for keys
    // that exist without a value; a missing key does not store today's date.
    const DateTime now = ETime::Now();
    CopyPreference<Wrapper>(run, "local_notifications_app_install_date_month", &Data::AppInstallMonth, now.Month());
    CopyPreference<Wrapper>(run, "local_notifications_app_install_date_day", &Data::AppInstallDay, now.Day());
    CopyPreference<Wrapper>(run, "local_notifications_session_repeat_notification_index",
                            &Data::LastPhraseIndexSRNotif);
    CopyPreference<Wrapper>(run, "local_notifications_daily_notification_index", &Data::LastPhraseIndexDailyNotif);
    return true;
}

bool MigrateAwardsRecord(MigrationRun& run) {
    CopyPreference<MiscDataWrapper>(run, "AwardsManager.ClientData.160-200.Migrated",
                                    &MiscDataContainer::Awards160To200Migrated);
    return true;
}

// The result has at least one part: a text without the separator comes back whole, and one that
// ends with it adds an empty part. The separator must not be empty, or the loop would not end. The
// parts are views into the text, which has to outlive them.
std::vector<std::string_view> SplitAt(std::string_view text, std::string_view separator) {
    std::vector<std::string_view> parts;
    for (size_t end; (end = text.find(separator)) != std::string_view::npos;
         text.remove_prefix(end + separator.size())) {
        parts.push_back(text.substr(0, end));
    }
    parts.push_back(text);
    return parts;
}

std::string WithoutEscapes(std::string_view text) {
    std::string plain;
    for (size_t i = 0; i < text.size(); ++i) {
        // A backslash is dropped only before a semicolon, a colon or another backslash, and the
        // sign after it is taken as it is. So a\:b becomes a:b, while a\n and a backslash at the
        // very end stay unchanged.
        const bool isEscape = text[i] == '\\' && text.find_first_of(";:\\", i + 1) == i + 1;
        plain += text[isEscape ? ++i : i];
    }
    return plain;
}

}  // namespace

bool MigratePreferences(MigrationRun& run) {
    using Flags = MigrationFlagsContainer;
    static constexpr MigrationStep IosSteps[] = {
        {"IosPushNotificationPrefsMigrationStep", &Flags::IosPushNotifMigrated, MigrateIosPushNotification},
    };
    static constexpr MigrationStep Steps[] = {
        {"TooltipPrefsMigrationStep", &Flags::TooltipPrefsMigrated, MigrateTooltip},
        {"AssetsManagerPrefsMigrationStep", &Flags::AssetsManagerPrefsMigrated, MigrateAssetsManager},
        {"DeleteEmptyLevelsDataMigrationStep", &Flags::EmptyLevelDeleteMigrated, DeleteEmptyLevelsData},
        {"FourthMigrationStep", &Flags::CoinsAndBoostersMigrated, ConvertCoinsAndBoosters},
        {"FifthMigrationStep", &Flags::MigrationVersionMigrated, SetPlayerDataVersion},
        {"SyncKeyMigrationStep", &Flags::SyncKeyMigrated, MigrateSyncKey},
        {"AnalyticParamsMigrationStep", &Flags::AnalyticParamsMigrated, MigrateAnalyticParams},
        {"OrvilDataMigrationStep", &Flags::OrvilDataMigrated, MigrateOrvilData},
        {"PushNotificationPrefsMigrationStep", &Flags::PushNotificationsMigrated, MigratePushNotifications},
        {"AwardsMigrationRecordMigrationStep", &Flags::Awards160To200Migrated, MigrateAwardsRecord},
    };
    // On other platforms the iOS step counts as done without its flag being set. The result is
    // kept for later, so a failure here doesn't hold back the common steps.
    const bool areIosStepsDone = !run.IsIos || RunMigrationSteps(IosSteps, run);
    // The common steps stand on the left of the &&, so they run in any case. True lets the caller
    // set the flag for the whole group, after which none of these steps is looked at again.
    return RunMigrationSteps(Steps, run) && areIosStepsDone;
}

std::map<std::string, std::string> ParseLegacyTable(std::string_view text) {
    constexpr std::string_view Types[] = {"System.String", "System.Int32", "System.Boolean", "System.Single",
                                          "System.Int64"};
    std::map<std::string, std::string> table;
    // Splitting comes before the escapes are removed: an escaped sign has a backslash in front of
    // it instead of a blank, so it can't match a separator.
    for (std::string_view entry : SplitAt(text, " ; ")) {
        const std::vector<std::string_view> parts = SplitAt(entry, " : ");
        // An entry without exactly three parts is dropped, and so is the single empty entry that
        // an empty text yields.
        if (parts.size() != 3) continue;
        // A type outside the list keeps its key but gets an empty value, which
        // MigrateAssetsManager treats like a missing one.
        table[WithoutEscapes(parts[0])] = std::ranges::count(Types, parts[2]) > 0 ? WithoutEscapes(parts[1]) : "";
    }
    return table;
}

}  // namespace vellicor::savedata

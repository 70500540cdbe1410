#pragma once

#include <optional>

#include "core/extensions/OrderedMap.h"
#include "liveops/tournaments/records/TournamentsMessages.h"

// What the module keeps between runs. The class ids share one space with those of the messages.
namespace vellicor::tournaments {

struct CommonPersistentData {
    std::string ModuleVersion;
    bool ShouldUpgradeEvent = false;  // a migration wants the stored tournament to be sent again
    std::string UserNickname;
    bool IsOnMaintenance = false;
    bool WasMaintenancePopupShown = false;
    bool WasPromoPopupShown = false;

    static void Describe(auto& fields) {
        using Self = CommonPersistentData;
        fields.template Class<Self>(ClassId(1), ContainerId(1));
        fields("ModuleVersion", &Self::ModuleVersion, At(1));
        fields("ShouldUpgradeEvent", &Self::ShouldUpgradeEvent, At(2));
        fields("UserNickname", &Self::UserNickname, At(3));
        fields("IsOnMaintenance", &Self::IsOnMaintenance, At(4));
        fields("WasMaintenancePopupShown", &Self::WasMaintenancePopupShown, At(5));
        fields("WasPromoPopupShown", &Self::WasPromoPopupShown, At(6));
    }
};

// The remote resources that this version of the game has fetched.
struct CachedResourcesData {
    std::string CachedAppVersion;
    std::vector<std::string> CachedResources;

    static void Describe(auto& fields) {
        using Self = CachedResourcesData;
        fields.template Class<Self>(ClassId(2), ContainerId(2));
        fields("CachedAppVersion", &Self::CachedAppVersion, At(1));
        fields("CachedResources", &Self::CachedResources, At(2));
    }
};

// What the server knows from the last successful exchange.
struct LastRequestData {
    int32_t TimeZone = 0;
    int32_t ScoreGroup = -1;
    std::string ServerState;  // goes back unchanged with the next request

    static void Describe(auto& fields) {
        using Self = LastRequestData;
        fields.template Class<Self>(ClassId(3), ContainerId(3));
        fields("TimeZone", &Self::TimeZone, At(1));
        fields("ScoreGroup", &Self::ScoreGroup, At(2));
        fields("ServerState", &Self::ServerState, At(3));
    }
};

struct UserTokenData {
    std::string Value;  // empty while nobody is logged in

    static void Describe(auto& fields) {
        using Self = UserTokenData;
        fields.template Class<Self>(ClassId(4), ContainerId(4));
        fields("Value", &Self::Value, At(1));
    }
};

struct SavedGameInfoData {
    TournamentsRequestGameData GameInfo;
    bool HasServerTimeStamp = false;  // the time is already on the server's clock

    bool IsValid() const { return GameInfo.IsValid(); }

    static void Describe(auto& fields) {
        using Self = SavedGameInfoData;
        fields.template Class<Self>(ClassId(6), ContainerId(6));
        fields("GameInfo", &Self::GameInfo, At(1));
        fields("HasServerTimeStamp", &Self::HasServerTimeStamp, At(2));
    }
};

struct TournamentsSavedGameResultData {
    int64_t ResultId = 0;  // the UTC ticks at which it was saved
    std::string Token;     // empty if no user was known
    SavedGameInfoData Result;

    bool IsValid() const { return !Token.empty() && ResultId >= 1 && Result.IsValid(); }

    static void Describe(auto& fields) {
        using Self = TournamentsSavedGameResultData;
        fields.template Class<Self>(ClassId(13));
        fields("ResultId", &Self::ResultId, At(1));
        fields("Token", &Self::Token, At(2));
        fields("Result", &Self::Result, At(3));
    }
};

using SavedGameResults = std::vector<std::shared_ptr<TournamentsSavedGameResultData>>;

// The results that the server has not confirmed yet, oldest first. A request in flight shares its entries.
struct TournamentsSavedGameResultsData {
    SavedGameResults GameResults;

    static void Describe(auto& fields) {
        using Self = TournamentsSavedGameResultsData;
        fields.template Class<Self>(ClassId(7), ContainerId(7));
        fields("GameResults", &Self::GameResults, At(1));
    }
};

struct TournamentsSavedExtraScoresData {
    std::vector<std::shared_ptr<TournamentsRequestExtraScoreData>> ExtraScores;

    static void Describe(auto& fields) {
        using Self = TournamentsSavedExtraScoresData;
        fields.template Class<Self>(ClassId(28), ContainerId(27));
        fields("ExtraScores", &Self::ExtraScores, At(1));
    }
};

// What the client must know of an extra score, and the server's record has no fields for.
struct ExtraScoreNote {
    std::string Token;  // of the user who earned it
    bool HasServerTimeStamp = false;

    static void Describe(auto& fields) {
        using Self = ExtraScoreNote;
        fields.template Class<Self>(ClassId(41));
        fields("Token", &Self::Token, At(1));
        fields("HasServerTimeStamp", &Self::HasServerTimeStamp, At(2));
    }
};

struct ExtraScoreNotesData {
    OrderedMap<int64_t, ExtraScoreNote> Notes;  // by the time of the extra score

    static void Describe(auto& fields) {
        using Self = ExtraScoreNotesData;
        fields.template Class<Self>(ClassId(40), ContainerId(40));
        fields("Notes", &Self::Notes, At(1));
    }
};

struct TournamentsUiData {
    bool IsBannerShown = false;
    bool IsTutorialShown = false;

    static void Describe(auto& fields) {
        using Self = TournamentsUiData;
        fields.template Class<Self>(ClassId(8), ContainerId(8));
        fields("IsBannerShown", &Self::IsBannerShown, At(1));
        fields("IsTutorialShown", &Self::IsTutorialShown, At(2));
    }
};

// An older storage layout kept the id of the tournament in a record of its own.
struct TournamentInfoData {
    std::string Id;

    static void Describe(auto& fields) {
        using Self = TournamentInfoData;
        fields.template Class<Self>(ClassId(16), ContainerId(16));
        fields("Id", &Self::Id, At(1));
    }
};

namespace ApiMigration {

// How far the move from the preferences into record files has come.
struct TournamentsMigrationData {
    bool AreGamesMigrated = false;
    bool IsDataMigratedToLocalStorage = false;

    static void Describe(auto& fields) {
        using Self = TournamentsMigrationData;
        fields.template Class<Self>(ClassId(17), ContainerId(17));
        fields("AreGamesMigrated", &Self::AreGamesMigrated, At(1));
        fields("IsDataMigratedToLocalStorage", &Self::IsDataMigratedToLocalStorage, At(2));
    }
};

}  // namespace ApiMigration

enum class TournamentFlags : uint64_t {
    GradualConditionsPassed = 1,
    GradualAnimationShown = 2,
    GradualBannerAnimationShown = 4,
};

// What the player has seen and been told in the current tournament. Index 6 is retired.
struct TournamentsEventProgressData {
    std::vector<int32_t> SeenPlayerRanks;  // by leaderboard; -1 if not seen yet
    std::vector<int32_t> SeenPlayerScores;
    bool VisitedTournamentScreen = false;
    bool VisitedLeaderboards = false;
    int32_t InitialGamesToCalibrate = 0;
    bool CalibrationEventSend = false;
    bool NewTournamentEventSend = false;
    bool FinishEventSend = false;
    OrderedMap<std::string, std::string> CustomValues;
    std::string TournamentId;
    uint64_t Flags = 0;                                       // TournamentFlags
    OrderedMap<uint32_t, uint32_t> GradualLaunchShownValues;  // by the id of the condition
    uint32_t CalibrationScoreTotal = 0;
    uint32_t CalibrationScoreMax = 0;
    bool WasCalibrationFinishedPopupShown = false;

    void TryPopulateSeen();  // older records have ranks but no scores
    void CreateSeenData(size_t count);
    void ModifySeenData(size_t index, int32_t rank, int32_t score);  // a negative value changes nothing

    // Setting returns whether the value changed. Setting and getting throw std::invalid_argument for an empty key.
    bool TrySetCustomValue(const std::string& key, const std::string& value);
    std::optional<std::string> TryGetCustomValue(const std::string& key) const;
    bool IsCustomValue(const std::string& key) const { return CustomValues.contains(key); }

    bool TryAddCalibrationScore(int32_t score);

    bool HasFlag(TournamentFlags flag) const { return (~Flags & static_cast<uint64_t>(flag)) == 0; }
    void SetFlag(TournamentFlags flag) { Flags |= static_cast<uint64_t>(flag); }

    static void Describe(auto& fields) {
        using Self = TournamentsEventProgressData;
        fields.template Class<Self>(ClassId(18), ContainerId(18));
        fields("SeenPlayerRanks", &Self::SeenPlayerRanks, At(1));
        fields("SeenPlayerScores", &Self::SeenPlayerScores, At(2));
        fields("VisitedTournamentScreen", &Self::VisitedTournamentScreen, At(3));
        fields("VisitedLeaderboards", &Self::VisitedLeaderboards, At(4));
        fields("InitialGamesToCalibrate", &Self::InitialGamesToCalibrate, At(5));
        fields("CalibrationEventSend", &Self::CalibrationEventSend, At(7));
        fields("NewTournamentEventSend", &Self::NewTournamentEventSend, At(8));
        fields("FinishEventSend", &Self::FinishEventSend, At(9));
        fields("CustomValues", &Self::CustomValues, At(10));
        fields("TournamentId", &Self::TournamentId, At(11));
        fields("Flags", &Self::Flags, At(12));
        fields("GradualLaunchShownValues", &Self::GradualLaunchShownValues, At(13));
        fields("CalibrationScoreTotal", &Self::CalibrationScoreTotal, At(14));
        fields("CalibrationScoreMax", &Self::CalibrationScoreMax, At(15));
        fields("WasCalibrationFinishedPopupShown", &Self::WasCalibrationFinishedPopupShown, At(16));
    }
};

// The overrides of the developer menu. Index 6 is retired.
struct TournamentsPirkData {
    bool OverrideLeaderboardsSettings = false;
    bool HasTotalLeaderboard = false;
    bool HasMaxLeaderboard = false;
    bool OverridePirkSettingsValues = false;
    bool UseStars = false;
    std::string WidgetSecondRowTotalCustomKey;
    std::string WidgetSecondRowMaxCustomKey;
    std::string DefaultResourcesBundleName;
    bool IsNicknameChangeEnabled = false;
    bool IsRankOnBannerEnabled = false;
    bool OverrideMaintenanceValue = false;
    bool IsOnMaintenance = false;

    static void Describe(auto& fields) {
        using Self = TournamentsPirkData;
        fields.template Class<Self>(ClassId(26), ContainerId(26));
        fields("OverrideLeaderboardsSettings", &Self::OverrideLeaderboardsSettings, At(1));
        fields("HasTotalLeaderboard", &Self::HasTotalLeaderboard, At(2));
        fields("HasMaxLeaderboard", &Self::HasMaxLeaderboard, At(3));
        fields("OverridePirkSettingsValues", &Self::OverridePirkSettingsValues, At(4));
        fields("UseStars", &Self::UseStars, At(5));
        fields("WidgetSecondRowTotalCustomKey", &Self::WidgetSecondRowTotalCustomKey, At(7));
        fields("WidgetSecondRowMaxCustomKey", &Self::WidgetSecondRowMaxCustomKey, At(8));
        fields("DefaultResourcesBundleName", &Self::DefaultResourcesBundleName, At(9));
        fields("IsNicknameChangeEnabled", &Self::IsNicknameChangeEnabled, At(10));
        fields("IsRankOnBannerEnabled", &Self::IsRankOnBannerEnabled, At(11));
        fields("OverrideMaintenanceValue", &Self::OverrideMaintenanceValue, At(12));
        fields("IsOnMaintenance", &Self::IsOnMaintenance, At(13));
    }
};

}  // namespace vellicor::tournaments

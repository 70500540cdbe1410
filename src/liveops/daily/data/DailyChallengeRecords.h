#pragma once

#include "core/extensions/OrderedMap.h"
#include "liveops/daily/DailyChallengeTime.h"
#include "liveops/daily/content/DailyChallengeMessages.h"

// What the daily challenge keeps on the device. Times are seconds since 1970 on the device's clock, and a month's key
// is its GetMonthUnixDate.
namespace vellicor::daily {

struct DailyChallengeMonthDataModel {
    uint32_t Key = 0;
    bool IsAwardReceived = false;  // the player has been shown the cup
    bool IsCompletedMonth = false;
    std::vector<float> Days;  // the progress of each, the first day first

    int Length() const { return DaysInMonthOf(FromUnixTimestamp(Key)); }
    // Days are counted from 1. A day that a damaged record lacks has not been played.
    float ProgressOf(int day) const { return day <= std::ssize(Days) ? Days[day - 1] : 0; }
    int OpenDaysUpTo(int lastDay) const;
    bool IsUntouched() const {
        return !IsAwardReceived && !IsCompletedMonth && std::ranges::all_of(Days, [](float day) { return !(day > 0); });
    }
    int CompletedDays() const { return IsCompletedMonth ? Length() : Length() - OpenDaysUpTo(Length()); }

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeMonthDataModel>(ClassId(3));
        fields("Key", &DailyChallengeMonthDataModel::Key, At(1));
        fields("IsAwardReceived", &DailyChallengeMonthDataModel::IsAwardReceived, At(2));
        fields("IsCompletedMonth", &DailyChallengeMonthDataModel::IsCompletedMonth, At(3));
        fields("Days", &DailyChallengeMonthDataModel::Days, At(4), Array);
    }
};

using MonthRecords = OrderedMap<uint32_t, std::shared_ptr<DailyChallengeMonthDataModel>>;

// The player's progress. The cloud holds the same record.
struct DailyChallengeModuleDataModel {
    uint32_t InstallDate = 0;
    uint32_t FirstMonthDate = 0;  // any moment in the calendar's first month
    bool IsTutorialShown = false;
    MonthRecords Months;
    std::string Version;
    bool IsMigrateTo330 = false;
    bool IsMigrateTo341 = false;

    DateTime FirstMonthDateTime() const { return FromUnixTimestamp(FirstMonthDate); }
    // Takes everything but the flags of the migrations, which describe this device's files.
    void TakeProgressOf(const DailyChallengeModuleDataModel& other);

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeModuleDataModel>(ClassId(2), ContainerId(1));
        fields("InstallDate", &DailyChallengeModuleDataModel::InstallDate, At(1));
        fields("FirstMonthDate", &DailyChallengeModuleDataModel::FirstMonthDate, At(2));
        fields("IsTutorialShown", &DailyChallengeModuleDataModel::IsTutorialShown, At(3));
        fields("Months", &DailyChallengeModuleDataModel::Months, At(4));
        fields("Version", &DailyChallengeModuleDataModel::Version, At(5));
        fields("IsMigrateTo330", &DailyChallengeModuleDataModel::IsMigrateTo330, At(6));
        fields("IsMigrateTo341", &DailyChallengeModuleDataModel::IsMigrateTo341, At(7));
    }
};

// The last catalogue that was accepted.
struct DailyChallengeBackendDataModel {
    DailyChallengeBackendResponseModel Response;
    uint32_t ServerTime = 0;  // universal time, or 0 if the last reply had none
    std::string ResponseEtag;

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeBackendDataModel>(ClassId(5), ContainerId(4));
        fields("Response", &DailyChallengeBackendDataModel::Response, At(1));
        fields("ServerTime", &DailyChallengeBackendDataModel::ServerTime, At(2));
        fields("ResponseEtag", &DailyChallengeBackendDataModel::ResponseEtag, At(3));
    }
};

// The index of the packs on the device.
struct DailyChallengeCacheManagerDataModel {
    OrderedMap<uint32_t, DailyChallengeBackendFileModel> CachedFiles;       // by file id
    OrderedMap<uint32_t, DailyChallengeBackendContentModel> CachedContent;  // by month
    // Newer entries of months that go on playing their old pack until the new one has arrived.
    OrderedMap<uint32_t, DailyChallengeBackendContentModel> CachedContentToUpdate;

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeCacheManagerDataModel>(ClassId(7), ContainerId(6));
        fields("CachedFiles", &DailyChallengeCacheManagerDataModel::CachedFiles, At(1));
        fields("CachedContent", &DailyChallengeCacheManagerDataModel::CachedContent, At(3));
        fields("CachedContentToUpdate", &DailyChallengeCacheManagerDataModel::CachedContentToUpdate, At(4));
    }
};

// No container holds this record any more, but its class id stays taken.
struct DailyChallengeCacheManagerFileToUpdateModel {
    DailyChallengeBackendFileModel File;
    std::string OriginalPackPath, CurrentPackPath;

    std::string ToString() const;

    static void Describe(auto& fields) {
        fields.template Class<DailyChallengeCacheManagerFileToUpdateModel>(ClassId(8));
        fields("File", &DailyChallengeCacheManagerFileToUpdateModel::File, At(1));
        fields("OriginalPackPath", &DailyChallengeCacheManagerFileToUpdateModel::OriginalPackPath, At(2));
        fields("CurrentPackPath", &DailyChallengeCacheManagerFileToUpdateModel::CurrentPackPath, At(3));
    }
};

}  // namespace vellicor::daily

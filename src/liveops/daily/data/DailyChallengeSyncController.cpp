/*
 * Exchanges the player's progress with the outside and merges what arrives into the local record.
 * GetSyncData encodes the current progress; SetSyncData and SetLegacyModuleData convert their
 * input to the current record and then share SetModuleData, which gives the merged result to the
 * data controller. MergeData keeps no state, so the migration of late files uses it as well.
 */
#include "liveops/daily/data/DailyChallengeSyncController.h"

#include <cmath>

#include "core/time/WrongClock.h"
#include "liveops/daily/DailyChallengeAnalytics.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "liveops/daily/data/DailyChallengeMigrator.h"
#include "liveops/daily/data/DailyChallengeSerializer.h"

namespace vellicor::daily {

namespace {

std::shared_ptr<DailyChallengeMonthDataModel> MergeMonthData(uint32_t key, const DailyChallengeMonthDataModel& data1,
                                                             const DailyChallengeMonthDataModel& data2) {
    auto merged = std::make_shared<DailyChallengeMonthDataModel>();
    // Must come before Length, which derives the number of days from the key.
    merged->Key = key;
    merged->IsAwardReceived = data1.IsAwardReceived || data2.IsAwardReceived;
    const int length = merged->Length();
    for (int day = 1; day <= length; ++day) {
        // The better value of each day wins: 1 and 0.2 merged with 0.5 and 0.7 give 1 and 0.7, and
        // the rest of the month is filled with 0. If one value is not a number, fmax takes the
        // other.
        merged->Days.push_back(std::fmax(data1.ProgressOf(day), data2.ProgressOf(day)));
    }
    // Worked out from the merged days, because two devices may each have played a part and
    // complete the month only together.
    merged->IsCompletedMonth = merged->OpenDaysUpTo(length) == 0;
    return merged;
}

MonthRecords CreateMonthsDictionary(MonthRecords months, const MonthRecords& external) {
    for (const auto& [key, month] : external) {
        // Inserts a null pointer for a month not known locally, which the next line then replaces
        // with the external one.
        auto& known = months[key];
        known = known ? MergeMonthData(key, *known, *month) : month;
    }
    return months;
}

}  // namespace

storage::Bytes DailyChallengeSyncController::GetSyncData() const {
    storage::Bytes bytes;
    std::string error;
    if (!DailyChallengeSerializer().TrySerialize(_dataController->Data(), bytes, &error)) {
        Analytics::SendGameHandledException("GetSyncData", GameHandledException::serialize_error, "GetSyncData", error);
    }
    return bytes;
}

bool DailyChallengeSyncController::SetSyncData(storage::ByteView data) {
    // Returning false here or after a failed decoding leaves the local progress untouched.
    if (data.empty()) return false;
    std::shared_ptr<DailyChallengeModuleDataModel> externalData;
    std::string error;
    if (!DailyChallengeSerializer().TryDeserialize(data, externalData, &error)) {
        Analytics::SendGameHandledException("SetSyncData", GameHandledException::parse_error, "SetSyncData", error);
        return false;
    }
    SetModuleData(*externalData);
    return true;
}

void DailyChallengeSyncController::SetLegacyModuleData(const DailyChallengeCommonData& legacyData) {
    SetModuleData(DailyChallengeMigrator::MigrateModuleData(legacyData, *_settings));
}

void DailyChallengeSyncController::SetModuleData(const DailyChallengeModuleDataModel& externalData) {
    _dataController->SetModuleData(MergeData(_dataController->Data(), externalData));
}

DailyChallengeModuleDataModel DailyChallengeSyncController::MergeData(
    const DailyChallengeModuleDataModel& local, const DailyChallengeModuleDataModel& externalData) {
    // Either may lack a first month, or come from a device whose clock had lost the time.
    const bool isExternalOlder =
        !IsLostTime(externalData.FirstMonthDate) && IsBelievable(externalData.FirstMonthDate, LocalNowSeconds()) &&
        (externalData.FirstMonthDate < local.FirstMonthDate || IsLostTime(local.FirstMonthDate));
    const DailyChallengeModuleDataModel& older = isExternalOlder ? externalData : local;
    // Both dates come from the same record, so they still belong together. The migration flags
    // keep their defaults here, and TakeProgressOf does not copy them.
    return {.InstallDate = older.InstallDate,
            .FirstMonthDate = older.FirstMonthDate,
            .IsTutorialShown = local.IsTutorialShown || externalData.IsTutorialShown,
            .Months = CreateMonthsDictionary(local.Months, externalData.Months)};
}

}  // namespace vellicor::daily

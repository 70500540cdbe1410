/*
 * Implements the stored records' longer methods and the serializer they share. The sync and
 * migration code uses these to count open days and to copy progress from one record to another.
 */
#include "liveops/daily/data/DailyChallengeRecords.h"

#include <fmt/format.h>

#include "core/json/JsonValue.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/data/DailyChallengeSerializer.h"

namespace vellicor::daily {

// Days missing from the record count as open: with one complete day stored, a lastDay of 3 gives
// 2.
int DailyChallengeMonthDataModel::OpenDaysUpTo(int lastDay) const {
    int open = 0;
    for (int day = 1; day <= lastDay; ++day) open += !IsComplete(ProgressOf(day));
    return open;
}

void DailyChallengeModuleDataModel::TakeProgressOf(const DailyChallengeModuleDataModel& other) {
    InstallDate = other.InstallDate;
    FirstMonthDate = other.FirstMonthDate;
    IsTutorialShown = other.IsTutorialShown;
    // The copy shares its month objects with the other record, so a change to one shows in both.
    Months = other.Months;
    Version = other.Version;
}

std::string DailyChallengeCacheManagerFileToUpdateModel::ToString() const {
    return fmt::format("Content: {}, OriginalPackPath: {}, CurrentPackPath: {}", ToJson(File), OriginalPackPath,
                       CurrentPackPath);
}

const storage::SerializationFacade& DailyChallengeSerializer() {
    // Built once, on first use. A new top-level record must be added to this list.
    static const auto facade =
        storage::SerializationFacade::Of<DailyChallengeModuleDataModel, DailyChallengeBackendResponseModel,
                                         DailyChallengeBackendDataModel, DailyChallengeCacheManagerDataModel>(
            "DailyChallengeSerializer");
    return facade;
}

}  // namespace vellicor::daily

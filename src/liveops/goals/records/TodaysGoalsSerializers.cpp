/*
 * Builds the module's serialization facades, each from the list of records that it handles. Each
 * is a local static: the first call builds it, even with several threads calling, and later calls
 * return the same object. Records that occur only inside others, such as TodaysGoalsModel, are not
 * listed.
 */
#include "liveops/goals/records/TodaysGoalsSerializers.h"

#include "liveops/goals/records/TodaysGoalsCacheRecords.h"
#include "liveops/goals/records/TodaysGoalsStateRecords.h"

namespace vellicor::goals {

using storage::SerializationFacade;

const SerializationFacade& TodaysGoalsBackendSerializer() {
    static const auto facade =
        SerializationFacade::Of<ResourceManagerData, TodaysGoalsBackendBalanceModel, TodaysGoalsBackendContentModel,
                                TodaysGoalsRewardsContentModel>("TodaysGoalsBackendSerializer");
    return facade;
}

// Reads content, not the player's state; the level package selector parses its packages with it.
const SerializationFacade& TodaysGoalsBalanceSerializer() {
    static const auto facade =
        SerializationFacade::Of<TodaysGoalsBalance, TodaysGoalsSettingsModel, TodaysGoalsLevelsPackContentModel>(
            "TodaysGoalsBalanceSerializer");
    return facade;
}

// The default of TodaysGoalsFile, so a new record whose file names no serializer has to be added
// to this list.
const SerializationFacade& TodaysGoalsModuleDataSerializer() {
    static const auto facade =
        SerializationFacade::Of<TodaysGoalsData, TodaysGoalsSyncData, TodaysGoalsCachedSyncDataContainer,
                                TodaysGoalsTasks, TodaysGoalsLevelsProviderData, CacheManagerData,
                                TodaysGoalsWidgetData, TodaysGoalsRewardsProviderData, TodaysGoalsSegmentDataModel,
                                TodaysGoalsOtherDay>("TodaysGoalsModuleDataSerializer");
    return facade;
}

}  // namespace vellicor::goals

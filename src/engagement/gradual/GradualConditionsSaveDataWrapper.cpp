/*
 * Supplies the serializer for the module's records and tidies the saved progress after it is read.
 */
#include "engagement/gradual/GradualConditionsSaveDataWrapper.h"

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"

namespace vellicor::engagement {

const storage::SerializationFacade& GradualConditionsSerializer() {
    // Built at the first call and shared afterwards; the language makes this initialisation
    // thread-safe.
    static const auto facade =
        storage::SerializationFacade::Of<GradualConditionsMasterConfig, GradualConditionsCommonDataModel>(
            "GradualConditionsSerializer");
    return facade;
}

void GradualConditionsSaveDataWrapper::ValidateDataAfterRead(GradualConditionsCommonDataModel& data) {
    const int64_t oldest = ToFileTimeUtc(ETime::UtcNow().AddMonths(-3));
    for (GradualConditionsSubItem& sub : data.InProgress) {
        std::erase_if(sub.Events, [oldest](const GradualConditionsEventItem& event) {
            // An event without a banner condition must go as well, because a waiting controller
            // would throw on it. A sub-module bound to set 2 keeps that index even if all its
            // events are dropped here.
            return event.CreationDate < oldest || !event.Conditions.BannerShowCondition;
        });
    }
    // A sub-module that is not done keeps its entry, and with it its set.
    std::erase_if(data.InProgress, [&](const auto& sub) { return sub.Events.empty() && data.IsDone(sub.SubId); });
}

}  // namespace vellicor::engagement

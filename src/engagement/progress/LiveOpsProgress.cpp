/*
 * Looks up custom values, reads saved times and merges an event's progress with the copy of
 * another device. Merge goes field by field, changes this record and leaves the other as it is. It
 * does not ask IsNeedToMerge itself, so that is left to the caller.
 */
#include "engagement/progress/LiveOpsProgress.h"

#include <algorithm>
#include <stdexcept>

#include "core/extensions/DateTimeExtensions.h"
#include "core/time/ETime.h"

namespace vellicor::engagement {

namespace {

std::optional<std::string> FindCustomValue(const std::vector<LiveOpsProgressKeyValue>& values, const std::string& key) {
    if (key.empty()) throw std::invalid_argument("key is empty");
    // With duplicate keys the first entry wins.
    const auto found = std::ranges::find(values, key, &LiveOpsProgressKeyValue::Key);
    return found == values.end() ? std::nullopt : std::optional(found->Value);
}

}  // namespace

bool LiveOpsTimeManager::TryFromLiveopsLong(int64_t longTime, DateTime& dateTime) {
    const DateTime invalid = DateTime::MaxValue();  // no number gives this, since it has a fraction of a second
    const DateTime read = FromSecondsPrecision(longTime, invalid);
    dateTime = read == invalid ? ETime::Now() : read;
    return read != invalid;
}

bool LiveOpsEventProgress::IsCustomValue(const std::string& key) const {
    return std::ranges::count(CustomValues, key, &LiveOpsProgressKeyValue::Key) > 0;
}

std::optional<std::string> LiveOpsEventProgress::GetCustomValue(const std::string& key) const {
    return FindCustomValue(CustomValues, key);
}

std::optional<std::string> LiveOpsEventProgress::GetNonSyncableCustomValue(const std::string& key) const {
    return FindCustomValue(NotSyncableCustomValues, key);
}

bool LiveOpsEventProgress::IsNeedToMerge(const LiveOpsEventProgress* sync) const {
    // Idle (0) is below Started (20), so a local event that has not begun accepts a copy of
    // another segment. One that has begun needs the same segment.
    return sync && (State < LiveOpsEventState::Started || Segment == sync->Segment);
}

bool LiveOpsEventProgress::Merge(const LiveOpsEventProgress* sync) {
    if (!sync) return false;
    bool isChanged = false;
    const auto takeIf = [&](bool isNewer, auto member) {
        if (isNewer) this->*member = sync->*member;
        isChanged |= isNewer;
    };
    using Data = LiveOpsEventProgress;
    takeIf(sync->State > State, &Data::State);
    takeIf(sync->Segment != Segment, &Data::Segment);
    takeIf(sync->StartTimeLong > StartTimeLong, &Data::StartTimeLong);
    // The rewards must go before the stage. Once a local stage 2 has become 3, the same comparison
    // would be false and the old rewards would stay.
    takeIf(sync->EventStage > EventStage, &Data::NotVisitedRewards);
    takeIf(sync->EventStage > EventStage, &Data::EventStage);
    takeIf(sync->FinishTimeLong > FinishTimeLong, &Data::FinishTimeLong);
    // The longer list replaces the shorter one whole; the two are not joined.
    takeIf(sync->CompletedOnBoardingSteps.size() > CompletedOnBoardingSteps.size(), &Data::CompletedOnBoardingSteps);
    for (const LiveOpsProgressKeyValue& value : sync->CustomValues) {
        // A local value stays even if the other copy has a different one, so just the missing keys
        // are added.
        if (IsCustomValue(value.Key)) continue;
        CustomValues.push_back(value);
        isChanged = true;
    }
    return isChanged;
}

}  // namespace vellicor::engagement

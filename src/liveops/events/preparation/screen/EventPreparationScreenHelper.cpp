/*
 * Turns an event's progress into what the screen draws: the items in the scene, the steps still
 * owed an animation, and the row's cells. Of copies the counters but keeps a reference to the
 * balance, so a helper must not outlive that balance and does not follow later progress.
 */
#include "liveops/events/preparation/screen/EventPreparationScreenHelper.h"

#include <algorithm>

#include "liveops/events/preparation/PreparationEvent.h"

namespace vellicor::preparation {

EventPreparationScreenHelper EventPreparationScreenHelper::Of(const PreparationEvent& event) {
    if (!event.GetSegmentBalance()) throw NoneError("SegmentBalance");
    return {*event.GetSegmentBalance(), event.EventProgress(), event.Variant().LastAwardedEventProgress, event.IsWon(),
            event.NeedSkipFinishPopup()};
}

ItemIds EventPreparationScreenHelper::GetItemsIdsAt(int progress) const {
    ItemIds ids = Balance.StartItemIds;
    // Steps are replayed in order over the starting items. Within a step the hiding comes first,
    // so an item that it both hides and shows ends up shown. Hiding an absent id does nothing.
    for (const RewardInfo& step : Balance.GetRewardsInfo(0, progress)) {
        for (const ItemIds* hidden : {&step.HideItemIds, &step.FinalHideItemIds}) {
            for (const uint32_t id : *hidden) {
                if (const auto found = std::ranges::find(ids, id); found != ids.end()) ids.erase(found);
            }
        }
        ids.insert(ids.end(), step.ShowItemIds.begin(), step.ShowItemIds.end());
    }
    return ids;
}

// Only a win counts the unit that the stored progress stops short of.
ItemIds EventPreparationScreenHelper::GetOpenedItemsIds() const {
    return GetItemsIdsAt(NeedSkipFinishPopup ? Progress + IsWon : LastAwarded);
}

std::vector<RewardInfo> EventPreparationScreenHelper::GetNewAwardedLevelsInfo() const {
    // The sum is made in 64 bits, so adding the win's unit cannot overflow an int.
    return Balance.GetRewardsInfo(LastAwarded, int64_t{Progress} + IsWon);
}

ItemIds EventPreparationScreenHelper::GetCurrentItemsWithSpritesIds(const EventPreparationItemsSettings& items) const {
    ItemIds ids = GetOpenedItemsIds();
    for (const RewardInfo& step : GetNewAwardedLevelsInfo()) {
        ids.insert(ids.end(), step.ShowItemIds.begin(), step.ShowItemIds.end());
    }
    std::erase_if(ids, [&](uint32_t id) { return items.FindLighting(id) != nullptr; });
    return ids;
}

LevelsPanelData EventPreparationScreenHelper::GetDataForLevelsPanel(int progress, CurrentStep look) const {
    using enum EventPreparationStepState;
    LevelsPanelData row;
    for (const RewardInfo& step : Balance.RewardsInfo) {
        // Both ends of a step belong to it. For a step from 4 to 7, progress 8 makes it completed,
        // 3 locked, and 4 to 7 current; the look matters just in that last case.
        if (step.EventProgressTo < progress) {
            row.Steps.push_back({step.Index, Completed, "", 1});
        } else if (progress < step.EventProgressFrom) {
            row.Steps.push_back({step.Index, Locked, "", 0});
        } else if (look == CurrentStep::Won) {
            row.Steps.push_back({row.Index = step.Index, CompletedLast, "", 1});
        } else {
            // With a size of 4 and a start at 4, progress 6 gives 2 done and a fill of 0.5, while
            // Full gives 4 and 1.
            const int done = look == CurrentStep::Full ? step.Size() : progress - step.EventProgressFrom;
            row.Steps.push_back({row.Index = step.Index, Current, GetProgressText(done, step.Size()),
                                 static_cast<float>(done) / static_cast<float>(step.Size())});
        }
    }
    return row;
}

}  // namespace vellicor::preparation

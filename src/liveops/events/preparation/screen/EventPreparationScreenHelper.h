#pragma once

#include <vector>

#include "liveops/events/preparation/field/FieldSettings.h"
#include "liveops/events/preparation/records/PreparationBalance.h"
#include "liveops/events/preparation/steps/EventPreparationStepData.h"

namespace vellicor::preparation {

class PreparationEvent;

struct LevelsPanelData {
    StepsData Steps;
    int Index = 0;  // of the step that holds the progress
};

// Works out what the screen has shown of an event's progress, and what it still owes the player.
struct EventPreparationScreenHelper {
    enum class CurrentStep { AsItIs, Full, Won };

    // The event must have a valid balance.
    static EventPreparationScreenHelper Of(const PreparationEvent& event);

    const SegmentBalance& Balance;
    int Progress = 0;
    int LastAwarded = -1;  // the progress that the screen has shown, or -1
    bool IsWon = false;
    bool NeedSkipFinishPopup = false;  // the player has seen the event end, so nothing is animated any more

    ItemIds GetItemsIdsAt(int progress) const;
    ItemIds GetOpenedItemsIds() const;  // those that the field shows before any animation

    // The steps that were completed since. The last step of a won event stays among them for good.
    std::vector<RewardInfo> GetNewAwardedLevelsInfo() const;

    // The items that are shown, and those that the new steps will show. Lighting has no sprite, and is left out.
    ItemIds GetCurrentItemsWithSpritesIds(const EventPreparationItemsSettings& items) const;

    LevelsPanelData GetDataForLevelsPanel(int progress, CurrentStep look = CurrentStep::AsItIs) const;
};

}  // namespace vellicor::preparation

#include "desktop/Progress.h"
#include "desktop/progress/RunningEvent.h"
#include "liveops/events/teamgoal/TeamGoalController.h"
#include "liveops/events/teamgoal/records/TeamGoalRecords.h"

namespace vellicor::desktop {
namespace {

// {"Cleared": 4, "Stage": 1, "StageJewels": 4, "Moves": 20, "Jewels": [3, 2, 1, 0, 6]} in the event that runs at the
// scenario's date: fields, the stage from 0, and each member's jewels with the player's last. The player knows the rules.
const Progress TeamGoal("TeamGoal", [](const JsonValue& progress) {
    using namespace teamgoal;
    TeamGoalController& type = *Ref(TeamGoalController::Instance());
    type.SetCommonFlag(TeamGoalCommonFlags::TutorialShown);

    const uint32_t id = RunningEventOfType(type.EventTypeId());
    events::EventRecordFile<TeamGoalEventDataModel> file(type, events::RecordPlace::Progress(type.EventTypeId(), id));
    const auto running = type.GetEvent(id);
    TeamGoalEventDataModel& data = running ? running->Data() : *file;
    data.Progress = std::make_shared<TeamGoalEventLevelProgressDataModel>();
    data.CurrentSequenceIndex = progress["Cleared"].To<uint32_t>();
    data.CurrentStageIndex = progress["Stage"].To<uint32_t>();
    data.JewelsFound = progress["StageJewels"].To<uint32_t>();
    data.Currency = progress["Moves"].To<uint32_t>();
    data.CurrencySpentTotal = 1;
    data.CurrencyEarnedTotal = data.Currency + 1;  // so the first moves are not granted on top
    for (uint32_t member = 0; uint32_t jewels : progress["Jewels"].To<std::vector<uint32_t>>()) {
        data.Member(member++).JewelsFound = jewels;
    }
    running ? running->SaveProgress() : file.Save();
});

}  // namespace
}  // namespace vellicor::desktop

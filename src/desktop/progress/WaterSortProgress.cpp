#include "desktop/Progress.h"
#include "desktop/progress/RunningEvent.h"
#include "liveops/events/kit/EventRecordFile.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/records/WaterSortRecords.h"

namespace vellicor::desktop {
namespace {

// {"Solved": 7, "Stage": 3, "Moves": 40} in the event that runs at the scenario's date. The player knows the rules.
const Progress WaterSort("WaterSort", [](const JsonValue& progress) {
    watersort::WaterSortController& type = *Ref(watersort::WaterSortController::Instance());
    type.SetCommonFlag(watersort::WaterSortCommonFlags::TutorialShown);

    const uint32_t id = RunningEventOfType(type.EventTypeId());
    events::EventRecordFile<watersort::WaterSortEventDataModel> file(
        type, events::RecordPlace::Progress(type.EventTypeId(), id));
    const auto running = type.GetEvent(id);
    watersort::WaterSortEventDataModel& data = running ? running->Data() : *file;
    data.CurrentSequenceIndex = progress["Solved"].To<uint32_t>();
    data.CurrentStage = progress["Stage"].To<uint32_t>();
    data.Currency = progress["Moves"].To<uint32_t>();
    data.CurrencyEarnedTotal = data.Currency + 1;  // so the first moves are not granted on top
    running ? running->SaveProgress() : file.Save();
});

}  // namespace
}  // namespace vellicor::desktop

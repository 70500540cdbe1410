#include "desktop/Progress.h"
#include "desktop/progress/RunningEvent.h"
#include "liveops/events/postcard/PostcardController.h"

namespace vellicor::desktop {
namespace {

// The cells get the ids of their levels when the balance is applied.
void SetStageProgress(events::StageProgressData& data, const JsonValue& progress) {
    auto count = [&](const char* name) { return progress[name].IsNone() ? 0 : progress[name].To<uint32_t>(); };
    data.CurrentStageIndex = count("Stage");
    data.LevelsTotalCached = 0;
    for (uint32_t cell = 0; cell < count("Cells"); ++cell) {
        data.AddLevel({data.CurrentStageIndex, cell, "", 1, 0, events::StageLevelState::Complete});
    }
    data.Currency = count("Keys");
    data.CurrencyEarnedTotal = data.Currency + 1;  // so the first keys are not granted on top
}

// {"Stage": 1, "Cells": 2, "Keys": 20} in the event that runs at the scenario's date: the second postcard has two open
// cells. The player knows the rules.
const Progress Postcard("Postcard", [](const JsonValue& progress) {
    postcard::PostcardController& type = *Ref(postcard::PostcardController::Instance());
    type.SetCommonFlag(postcard::PostcardCommonFlags::TutorialShown);

    const uint32_t id = RunningEventOfType(type.EventTypeId());
    if (const auto running = type.GetEvent(id)) {
        SetStageProgress(running->Progress().Data(), progress);
        return running->SaveProgress();
    }
    const events::EventRecordFile<postcard::PostcardEventData> file(
        type, events::RecordPlace::Progress(type.EventTypeId(), id));
    SetStageProgress(file->ProgressData, progress);
    file.Save();
});

}  // namespace
}  // namespace vellicor::desktop

#include "desktop/Progress.h"
#include "desktop/progress/RunningEvent.h"
#include "liveops/events/postcard/PostcardController.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"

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
template <class Controller, class EventData, uint64_t TutorialShown>
void SetPostcardProgress(const JsonValue& progress) {
    Controller& type = *Ref(Controller::Instance());
    type.SetCommonFlag(TutorialShown);

    const uint32_t id = RunningEventOfType(type.EventTypeId());
    if (const auto running = type.GetEvent(id)) {
        SetStageProgress(running->Progress().Data(), progress);
        return running->SaveProgress();
    }
    const events::EventRecordFile<EventData> file(type, events::RecordPlace::Progress(type.EventTypeId(), id));
    SetStageProgress(file->ProgressData, progress);
    file.Save();
}

const Progress Postcard("Postcard", SetPostcardProgress<postcard::PostcardController, postcard::PostcardEventData,
                                                        postcard::PostcardCommonFlags::TutorialShown>);

const Progress PostcardLeaderboards(
    "PostcardLeaderboards", SetPostcardProgress<postcardleaderboards::PostcardsLeaderboardsController,
                                                postcardleaderboards::PostcardsLeaderboardsEventData,
                                                postcardleaderboards::PostcardsLeaderboardsCommonFlags::TutorialShown>);

}  // namespace
}  // namespace vellicor::desktop

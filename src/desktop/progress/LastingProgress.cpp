#include "desktop/Progress.h"
#include "desktop/progress/RunningEvent.h"
#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/preparation/EventPreparationController.h"

namespace vellicor::desktop {
namespace {

// Changes the record of the event that runs at the scenario's date. Its player knows the rules.
template <class Record>
void ChangeRunningEvent(events::LastingController& type, const std::function<void(Record&)>& change) {
    type.Common()->IsTutorialPopUpShown = true;
    type.Common().Save();

    const uint32_t id = RunningEventOfType(type.EventTypeId());
    const events::EventRecordFile<events::LastingProgressData> file = type.OpenProgress(id);
    const std::shared_ptr<events::LastingEvent> running = type.Processor().GetEvent(id);
    change(static_cast<Record&>(running ? running->Stored() : *file));
    running ? running->SaveProgress() : file.Save();
}

int SeenOf(const JsonValue& progress, int otherwise) {
    return progress["Seen"].IsNone() ? otherwise : progress["Seen"].To<int>();
}

// {"Solved": 7, "Seen": 5}: the levels of the book, and how many of them its screen has shown; by default, all.
const Progress BookStory("BookStory", [](const JsonValue& progress) {
    using namespace bookstory;
    ChangeRunningEvent<EventProgressModel>(*Ref(EventsBookStoryController::Instance()), [&](EventProgressModel& data) {
        const int solved = progress["Solved"].To<int>();
        const int inChapter = solved % PicturePiecesCount;  // each level of the shipped book opens a piece
        data.MigrateDefaultVariant();
        EventProgressVariantModel& variant = data.VariantProgress[0];
        variant.EventProgress = solved;
        variant.CurrentLevelId.clear();
        // A position in another chapter or piece would pass for one of another balance, and count as seen.
        variant.CurrentChapter = static_cast<uint8_t>(solved / PicturePiecesCount + 1);
        variant.CurrentStage = static_cast<uint32_t>(inChapter + 1);
        variant.LastAwardedEventProgress = variant.LastAwardedOnWidgetEventProgress = SeenOf(progress, solved) - 1;
    });
});

// {"Units": 40, "Seen": 30, "Currency": 25}: the progress, how much of it the screen has shown, and what is to spend.
const Progress Preparation("Preparation", [](const JsonValue& progress) {
    using namespace preparation;
    ChangeRunningEvent<EventPersistantData>(
        *Ref(EventPreparationController::Instance()), [&](EventPersistantData& data) {
            data.MigrateLastAwardedEventProgress();
            data.EventProgress = progress["Units"].To<int>();
            data.LastAwardedEventProgress = data.LastAwardedOnWidgetEventProgress =
                SeenOf(progress, data.EventProgress);
            if (!progress["Currency"].IsNone())
                data.Currency = data.CurrencyEarnedTotal = progress["Currency"].To<uint32_t>();
        });
});

}  // namespace
}  // namespace vellicor::desktop

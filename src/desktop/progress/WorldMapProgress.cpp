#include "desktop/Progress.h"
#include "desktop/progress/RunningEvent.h"
#include "liveops/events/worldmap/WorldMapController.h"

namespace vellicor::desktop {
namespace {

// {"Tickets": 5, "Points": "xxo........."} in the event that runs at the scenario's date, with a sign for each point of
// its map: x is finished, o is unlocked. The player knows the rules.
const Progress WorldMap("WorldMap", [](const JsonValue& progress) {
    using namespace worldmap;
    WorldMapController& type = *Ref(WorldMapController::Instance());
    const uint32_t id = RunningEventOfType(type.EventTypeId());
    events::EventRecordFile<WorldMapEventDataModel> file(type, events::RecordPlace::Progress(type.EventTypeId(), id));
    const auto running = type.GetEvent(id);
    WorldMapEventDataModel& data = running ? running->Data() : *file;
    data.Tickets = progress["Tickets"].To<uint32_t>();
    data.TicketsEarnedEver = data.TutorialShown = true;
    const auto signs = progress["Points"].To<std::string>();
    data.Points.resize(signs.size());
    for (size_t i = 0; i < signs.size(); ++i) {
        using enum PointStatus;
        data.Points[i].Status = signs[i] == 'x' ? Finished : signs[i] == 'o' ? Unlocked : Locked;
    }
    running ? running->SaveProgress() : file.Save();
});

}  // namespace
}  // namespace vellicor::desktop

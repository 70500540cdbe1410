/*
 * Registers an event's sounds with the PlaybackController under marked ids, and remembers the
 * registered object by its marker so that exactly this object can be withdrawn later.
 */
#include "liveops/events/ui/CommonEventSoundsController.h"

#include <fmt/format.h>

#include "presentation/sound/PlaybackController.h"
#include "presentation/sound/SoundModels.h"

namespace vellicor::events {

using presentation::PlaybackController;

std::string CommonEventSoundsController::GetMarker(uint32_t eventId, Part part) {
    // This tests whether a part is given, not its value: event 5 with part 0 gives "_5_0", without
    // a part "_5".
    return part ? fmt::format("_{}_{}", eventId, *part) : fmt::format("_{}", eventId);
}

void CommonEventSoundsController::AddSettings(uint32_t eventId, const presentation::ISoundEngineSettings& settings,
                                              Part part) {
    // Removal comes first, since the assignment below would drop the pointer needed to withdraw
    // the earlier settings.
    RemoveSettings(eventId, part);
    const std::string marker = GetMarker(eventId, part);
    // The marker is added to a local list, which leaves the caller's settings untouched.
    std::vector<presentation::SoundModel> sounds = settings.SoundsModels();
    for (presentation::SoundModel& sound : sounds) sound.Id += marker;
    _settings[marker] = std::make_shared<presentation::SoundEngineSettingsDynamic>(
        std::move(sounds), settings.Playlists(), settings.Priority());
    PlaybackController::AddSettings(_settings[marker]);
}

void CommonEventSoundsController::RemoveSettings(uint32_t eventId, Part part) {
    // Extracting takes the entry out of the map and keeps it alive for the call. An unknown marker
    // yields an empty handle, and nothing happens.
    if (auto entry = _settings.extract(GetMarker(eventId, part))) PlaybackController::RemoveSettings(entry.mapped());
}

void CommonEventSoundsController::SoundClick() const {
    PlaybackController::PlaySound(ClickId);
}

}  // namespace vellicor::events

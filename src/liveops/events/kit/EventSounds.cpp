/*
 * Plays an event's sounds under ids that carry a marker, which keeps equal names of different
 * events apart. Register makes a package's sounds known, Play builds the marked id and remembers
 * it, and StopAll stops what was remembered.
 */
#include "liveops/events/kit/EventSounds.h"

#include "liveops/events/kit/KitController.h"
#include "presentation/sound/PlaybackController.h"
#include "presentation/sound/SoundModels.h"

namespace vellicor::events {

namespace {

void PlayOrSkip(const std::string& id, const Action& onFinished) {
    // A sound that can't start won't report its end, so the callback is called here; otherwise
    // whoever waits for it would be stuck.
    if (!presentation::PlaybackController::TryPlaySound(id, 0, 1, onFinished)) Call(onFinished);
}

}  // namespace

CommonEventSoundsController::Part EventSounds::Marked(uint32_t part) const {
    return _event.Info().Sounds == SoundMarker::EventAndPart ? std::optional(part) : std::nullopt;
}

void EventSounds::Register(const presentation::ISoundEngineSettings& settings, uint32_t part) {
    _registry.AddSettings(_event.EventId(), settings, Marked(part));
    _parts.insert(part);
    // Registering a part again replaces its names, so Has doesn't find those of the earlier
    // settings.
    std::erase_if(_names, [part](const auto& name) { return name.first == part; });
    for (const presentation::SoundModel& sound : settings.SoundsModels()) _names.emplace(part, sound.Id);
}

void EventSounds::Unregister() {
    _names.clear();
    // The exchange empties _parts, so a second call does nothing.
    for (uint32_t part : std::exchange(_parts, {})) _registry.RemoveSettings(_event.EventId(), Marked(part));
}

void EventSounds::Play(const std::string& name, Action onFinished, uint32_t part) {
    const bool isMarked = _event.Info().Sounds != SoundMarker::None;
    const std::string id = isMarked ? name + _registry.GetMarker(_event.EventId(), Marked(part)) : name;
    _played.insert(id);
    PlayOrSkip(id, onFinished);
}

void EventSounds::Click(Action onFinished) const {
    const KitSetup& setup = _event.Controller().Setup();
    // The click's marker depends on the setup's part, not on the type's SoundMarker. Its id isn't
    // remembered, so StopAll leaves it playing.
    const std::string marker = setup.ClickSoundPart ? _registry.GetMarker(_event.EventId(), setup.ClickSoundPart) : "";
    PlayOrSkip(setup.ClickSoundId + marker, onFinished);
}

void EventSounds::StopAll() {
    for (const std::string& id : std::exchange(_played, {})) presentation::PlaybackController::StopAllSounds(id);
}

}  // namespace vellicor::events

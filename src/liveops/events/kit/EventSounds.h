#pragma once

#include <set>
#include <string>

#include "engine/EnumNames.h"
#include "engine/Object.h"
#include "liveops/events/ui/CommonEventSoundsController.h"

namespace vellicor::events {

class KitEvent;

// The sounds of one event, by the names that its package gives them. Where a sound can't be played, its callback is
// called at once. The part matters only to a type that marks its sounds with one.
class EventSounds {
public:
    explicit EventSounds(KitEvent& event) : _event(event) {}

    void Register(const presentation::ISoundEngineSettings& settings, uint32_t part = 0);
    void Unregister();

    bool Has(const std::string& name, uint32_t part = 0) const { return _names.contains({part, name}); }
    void Play(const std::string& name, Action onFinished = {}, uint32_t part = 0);
    template <class E>
    requires std::is_enum_v<E>
    void Play(E sound, Action onFinished = {}) { Play(EnumName(sound), std::move(onFinished)); }
    void Click(Action onFinished = {}) const;  // the sound that the type's setup names
    void StopAll();                            // those that Play has started

private:
    CommonEventSoundsController::Part Marked(uint32_t part) const;

    KitEvent& _event;
    CommonEventSoundsController _registry;
    std::set<uint32_t> _parts;
    std::set<std::pair<uint32_t, std::string>> _names;  // with their parts
    std::set<std::string> _played;
};

}  // namespace vellicor::events

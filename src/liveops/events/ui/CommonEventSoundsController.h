#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>

namespace vellicor::presentation {
class ISoundEngineSettings;
}

namespace vellicor::events {

// The sounds of one event type. An event's sounds are registered with a marker after their ids, so that two events
// never play or stop each other's: "win" of event 5 is "win_5", or "win_5_2" if it came with part 2.
class CommonEventSoundsController {
public:
    using Part = std::optional<uint32_t>;

    std::string ClickId;

    static std::string GetMarker(uint32_t eventId, Part part = {});

    // Replaces earlier settings in their place. The settings themselves stay as they are.
    void AddSettings(uint32_t eventId, const presentation::ISoundEngineSettings& settings, Part part = {});
    void RemoveSettings(uint32_t eventId, Part part = {});

    void SoundClick() const;

private:
    std::map<std::string, std::shared_ptr<presentation::ISoundEngineSettings>> _settings;  // by their markers
};

}  // namespace vellicor::events

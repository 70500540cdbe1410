#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <utility>

namespace vellicor::worldmap {

// Remembers the point whose picture is being played. The game reports that picture twice, as the event's own level and
// then like any other level, and the second report must earn no tickets.
class WorldMapLevelRequests {
public:
    // Returns true only for the first call in a frame.
    bool TryTakeFrame(int64_t frame) { return std::exchange(_lastRequestFrame, frame) != frame; }

    void MarkNextStartContinued(bool isContinued) { _state.IsNextStartContinued = isContinued; }
    // Returns whether this start continues a picture that the player had left.
    bool Started(uint32_t eventId, const std::string& levelId) {
        return std::exchange(_state, {.StartedLevelId = levelId, .LastPoint = Point{eventId, levelId}})
            .IsNextStartContinued;
    }
    void Completed(uint32_t eventId, const std::string& levelId) {
        _state = {.CompletedLevelId = levelId, .CompletedPointEventId = eventId, .LastPoint = Point{eventId, levelId}};
    }

    // Any start but that of the point itself means that the player has left the point behind.
    void OnAnyLevelStarted(const std::string& levelId) {
        if (std::exchange(_state.StartedLevelId, {}) != levelId) _state = {};
    }
    bool TryConsumeOwnCompletion(const std::string& levelId) {
        if (_state.CompletedLevelId != levelId) return false;
        _state.CompletedLevelId.reset();
        return true;
    }
    bool IsCompletedPointEvent(uint32_t eventId) const { return _state.CompletedPointEventId == eventId; }
    // The point that the player comes back from: the last level that was played, if it is this event's. Returns it once.
    std::optional<std::string> TakeLastPoint(uint32_t eventId) {
        const std::optional<Point> last = std::exchange(_state.LastPoint, {});
        return last && last->EventId == eventId ? std::optional(last->LevelId) : std::nullopt;
    }

private:
    struct Point {
        uint32_t EventId;
        std::string LevelId;
    };
    struct State {
        bool IsNextStartContinued = false;
        std::optional<std::string> StartedLevelId, CompletedLevelId;  // each until its second report
        std::optional<uint32_t> CompletedPointEventId;                // until the next level starts
        std::optional<Point> LastPoint;
    };

    State _state{};
    int64_t _lastRequestFrame = -1;
};

}  // namespace vellicor::worldmap

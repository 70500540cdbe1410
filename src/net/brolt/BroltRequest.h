#pragma once

#include <cstdint>

#include "engine/Event.h"

namespace vellicor::net {

// The handle of a request for resources. Callers may ignore it.
class BroltRequest {
public:
    explicit BroltRequest(uint64_t id) : _id(id) {}

    uint64_t Id() const { return _id; }
    bool IsFinished() const { return _isFinished; }

    Event<bool> CachedStateChanged;  // with the result of each write to the cache
    // Raised when the cache has served the request, when the server has listed fewer resources than were asked for, and
    // when every download has arrived; so it may be raised twice.
    Event<> Finished;

    void OnFinished() {
        _isFinished = true;
        Finished();
    }

private:
    uint64_t _id;
    bool _isFinished = false;
};

}  // namespace vellicor::net

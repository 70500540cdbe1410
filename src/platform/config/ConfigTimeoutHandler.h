#pragma once

#include "engine/Event.h"
#include "engine/Routine.h"

namespace vellicor::platform {

// The wait for a current document, in real seconds. It ends once, by itself or early by Stop.
class ConfigTimeoutHandler : public Object {
public:
    Event<> TimeoutReached;

    bool IsFinished() const { return _isFinished; }
    void Start(float timeout);
    void Stop();  // without the event

private:
    static Routine Wait(std::shared_ptr<ConfigTimeoutHandler> handler, float timeout);

    bool _isFinished = false;
    RoutineHandle _wait;
};

}  // namespace vellicor::platform

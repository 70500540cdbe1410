#include "host/modules/LifecycleModule.h"

#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::host {

namespace {
constexpr const char* AppState = "ELApplicationStateChanged";
constexpr const char* SessionState = "ELSessionStateChanged";
constexpr double LongestPause = 30;  // seconds that a session survives
}  // namespace

LifecycleModule::LifecycleModule(std::shared_ptr<Device> device) : DeviceModule(std::move(device)) {
    Method("LifecycleInit", [this] {
        BeginSession();
        ToGame().SendState(AppState, "foreground");
        App().PauseChanged.Add(this, &LifecycleModule::OnPauseChanged);
        App().Quitting.Add(this, &LifecycleModule::OnQuitting);
    });
    Method("GetCurrentSessionId", [this] { return _device->State().Sessions; });
    Method("GetCurrentSessionNs", [this] { return _device->State().Sessions; });
}

void LifecycleModule::BeginSession() {
    ++_device->State().Sessions;
    _device->SaveState();
    ToGame().SendState(SessionState, "started");
}

void LifecycleModule::OnPauseChanged(bool isPaused) {
    double now = App().GetClock().RealTime();
    if (isPaused) {
        _pausedAt = now;
        ToGame().SendState(AppState, "background");
        ToGame().SendState(SessionState, "may_stop");
        return;
    }
    ToGame().SendState(AppState, "foreground");
    if (now - _pausedAt <= LongestPause) {
        ToGame().SendState(SessionState, "merged");
    } else {
        ToGame().SendState(SessionState, "stopped");
        BeginSession();
    }
}

// There is no next frame: what the game saves in the background is saved within this call.
void LifecycleModule::OnQuitting() {
    ToGame().SendState(AppState, "background");
    ToGame().SendState(SessionState, "stopped");
    ToGame().Deliver();
}

}  // namespace vellicor::host

#pragma once

#include "engine/Application.h"
#include "engine/Event.h"

namespace vellicor::savedata {

// The moments at which the player's records may be exchanged with the platform's saved games: nothing of them is on the
// screen, and nobody is changing them.
struct SyncDataPoint {
    // Shortly before the two points, so that what other devices have saved can be here by then.
    static Event<>& OnApproaching() { return Points().Approaching; }
    static Event<>& OnSyncRemoteToLocal() { return Points().RemoteToLocal; }
    static Event<>& OnSyncLocalToRemote() { return Points().LocalToRemote; }
    static void Approach() { OnApproaching()(); }
    static void SyncRemoteToLocal() { OnSyncRemoteToLocal()(); }
    static void SyncLocalToRemote() { OnSyncLocalToRemote()(); }

private:
    struct Events {
        Event<> Approaching, RemoteToLocal, LocalToRemote;
    };
    static Events& Points() { return App().Shared<Events>(); }
};

}  // namespace vellicor::savedata

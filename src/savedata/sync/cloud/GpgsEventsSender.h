#pragma once

#include "engine/Object.h"
#include "platform/games/IGamesClient.h"

namespace vellicor::savedata {

class SyncDestinationManagerCloud;

// Reports once in a run, after the first sign-in result, whether the player is signed in and syncs.
class GpgsEventsSender : public Object {
public:
    void Init(Ref<SyncDestinationManagerCloud> cloud);

private:
    void OnAuthenticated(platform::SignInStatus);
    void SendIsAuthenticated();

    Ref<SyncDestinationManagerCloud> _cloud;
};

}  // namespace vellicor::savedata

#pragma once

#include <string>
#include <vector>

#include "engine/Object.h"
#include "engine/Routine.h"
#include "storage/Bytes.h"

namespace vellicor::net {
struct ENetworkRequestFailedResult;
struct ENetworkRequestSucceedResult;
}  // namespace vellicor::net
namespace vellicor::platform {
enum class JexoAppState : int32_t;
}

namespace vellicor::teamgoal {

class TeamGoalEvent;

// Fetches the names of one event's team-mates. Until it has them, it asks again whenever the game returns to the
// foreground or the network changes. The event doesn't wait for them.
class TeamGoalEventBackendController : public Object {
public:
    explicit TeamGoalEventBackendController(TeamGoalEvent& event) : _event(event) {}

    void Initialize();

private:
    static Routine CheckInternetReachabilityState(Ref<TeamGoalEventBackendController> self);
    void OnAppStateChanged(platform::JexoAppState state);
    bool NeedsNames() const;

    void RequestBotsNames();
    void OnSuccessBotsNamesResult(const net::ENetworkRequestSucceedResult& result);
    void OnFailedBotsNamesResult(const net::ENetworkRequestFailedResult&) { _isRequestInProgress = false; }
    std::vector<std::string> ParseServerResponse(storage::ByteView data) const;  // reports why it returns none
    void StoreNames(std::vector<std::string> names);

    TeamGoalEvent& _event;
    bool _isRequestInProgress = false;
};

}  // namespace vellicor::teamgoal

/*
 * Fetches the team-mates' names from a service and puts them into the event's record. A request
 * goes out at the start, when the app comes to the foreground and when the internet's reachability
 * changes, until the names are there or the event is terminated. One flag keeps requests from
 * overlapping. An answer passes through ParseServerResponse and StoreNames, and then the event
 * tries to launch.
 */
#include "liveops/events/teamgoal/bots/TeamGoalEventBackendController.h"

#include <fmt/format.h>

#include "core/threading/RoutineManager.h"
#include "core/utils/ApplicationUtils.h"
#include "liveops/events/teamgoal/TeamGoalController.h"
#include "liveops/events/teamgoal/records/TeamGoalEventBotsNames.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::teamgoal {

void TeamGoalEventBackendController::Initialize() {
    if (!NeedsNames()) return;
    _event.TeamGoal().AppController()->AppStateChanged.Add(this, &TeamGoalEventBackendController::OnAppStateChanged);
    RequestBotsNames();
    RoutineManager::Instance()->StartCor(CheckInternetReachabilityState(this));
}

bool TeamGoalEventBackendController::NeedsNames() const {
    return !_event.Data().HasNames() && !_event.IsTerminated();
}

// Takes a Ref by value and doesn't use this, because the controller may be gone after a wait. That
// is why self is tested again before it is used.
Routine TeamGoalEventBackendController::CheckInternetReachabilityState(Ref<TeamGoalEventBackendController> self) {
    while (self && self->NeedsNames()) {
        // Compared with the state a second later, so a failed request isn't repeated here while
        // the connection stays the same; that takes a change or a return to the foreground.
        const NetworkReachability before = ApplicationUtils::InternetReachability();
        co_await WaitReal(1);
        if (self && ApplicationUtils::InternetReachability() != before) self->RequestBotsNames();
    }
}

void TeamGoalEventBackendController::OnAppStateChanged(platform::JexoAppState state) {
    if (state == platform::JexoAppState::foreground) RequestBotsNames();
}

void TeamGoalEventBackendController::RequestBotsNames() {
    constexpr float TimeoutSeconds = 15;
    // NeedsNames comes first so that the flag isn't set when no names are wanted. The exchange
    // sets it and tells whether it was set already.
    if (!NeedsNames() || std::exchange(_isRequestInProgress, true)) return;
    TeamGoalController& type = _event.TeamGoal();
    const uint64_t id =
        type.Network()->Get({.Url = fmt::format("{}?count={}", type.Settings().NamesUrl, BotsCount),
                             .Headers = {{"X-Jexo-Module-Ver", type.Version()},
                                         {"user-agent", net::ClientHeaders::UserAgentOf(type.AppController()->Qorv())}},
                             .TimeOutSeconds = TimeoutSeconds,
                             .DisposeDownloadHandlerAfterSuccess = false,
                             .OnSuccess = WhileAlive(this, &TeamGoalEventBackendController::OnSuccessBotsNamesResult),
                             .OnFailed = WhileAlive(this, &TeamGoalEventBackendController::OnFailedBotsNamesResult)});
    if (id == 0) _isRequestInProgress = false;  // nothing was sent, so no answer will come
}

void TeamGoalEventBackendController::OnSuccessBotsNamesResult(const net::ENetworkRequestSucceedResult& result) {
    // Cleared before the names are judged, so that a refused reply still allows another request.
    _isRequestInProgress = false;
    std::vector<std::string> names = ParseServerResponse(result.DownloadHandler->Data());
    // A refused reply arrives here as an empty list. The count must match exactly, so a partial
    // list isn't stored, and the event may have been terminated while the request was under way.
    if (names.size() != BotsCount || _event.IsTerminated()) return;
    const auto held = Shared(&_event);
    StoreNames(std::move(names));
    held->TryLaunch();
}

std::vector<std::string> TeamGoalEventBackendController::ParseServerResponse(storage::ByteView data) const {
    using enum events::ExceptionReason;
    // Reports the reason and returns an empty list, so that each refusal below is a single
    // statement.
    const auto refuse = [this](events::ExceptionReason reason, const std::string& message) {
        _event.Info().ReportFailure(_event.TeamGoal().Settings().NamesUrl, reason, "Bots Name recieve error", message);
        return std::vector<std::string>();
    };
    std::shared_ptr<TeamGoalEventBotsNames> reply;
    std::string error;
    if (!storage::JexoSerializer::TryDeserialize(data, reply, &error) || !reply) return refuse(parse_error, error);
    if (reply->Content.empty()) return refuse(parse_error, "Content is null");
    if (reply->Success) return reply->Content;
    return refuse(invalid_value,
                  reply->Errors.empty() ? "unknown server errors" : fmt::format("{}", fmt::join(reply->Errors, ", ")));
}

// The names may come late, so each member keeps the jewels found until now.
void TeamGoalEventBackendController::StoreNames(std::vector<std::string> names) {
    TeamGoalEventDataModel& data = _event.Data();
    names.emplace_back();  // the player's
    std::vector<TeamGoalEventPlayerDataModel> members;
    // Copies each member with its counts and then names the copy. The new list is built apart,
    // since Member is still asked for data from the record whose list is replaced below.
    for (uint32_t id = 0; id <= PlayerId; ++id) members.emplace_back(data.Member(id)).Name = names[id];
    data.Players = std::move(members);
    _event.SaveProgress();
}

}  // namespace vellicor::teamgoal

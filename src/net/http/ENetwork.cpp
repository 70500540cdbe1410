/*
 * Takes each request from Send to its final callback. Admit queues it, refuses it, lets it await
 * the probe or hands it to the executor, which answers through the two lambdas set up in
 * Initialize. A failure goes to RetryOrFail, which parks the request in the delayed list or ends
 * it. Update counts the delays down, admits what is due and then polls the executor. Running and
 * pending requests hold a slot, while waiting and delayed ones don't.
 */
#include "net/http/ENetwork.h"

#include <algorithm>

#include "core/extensions/CollectionExtensions.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Clock.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "platform/app/IJexoAppController.h"
#include "platform/config/IConfigController.h"

namespace vellicor::net {

namespace {

ENetworkRequestPtr FindRequest(const std::vector<ENetworkRequestPtr>& requests, uint64_t id) {
    auto found = std::ranges::find(requests, id, &ENetworkRequest::Id);
    return found == requests.end() ? nullptr : *found;
}

ENetworkRequestPtr TakeRequest(std::vector<ENetworkRequestPtr>& requests, uint64_t id) {
    ENetworkRequestPtr request = FindRequest(requests, id);
    RemoveFirst(requests, request);
    return request;
}

// An error in a caller's callback is logged and doesn't reach the client.
template <class Result>
void CallBack(const std::function<void(const Result&)>& callback, const Result& result) {
    if (callback) Contain([&] { callback(result); });
}

}  // namespace

ENetwork::ENetwork(int concurrentRequestsLimit, ENetworkPingSettings pingSettings, bool usePingForRequests)
    : _limit(concurrentRequestsLimit),
      _usePingForRequests(usePingForRequests),
      _helper(App().GetScenes().PersistentRoot()->AddChild("[NTWK]RequestHelper")->Add<ENetworkRequestHelper>()),
      _ping(_helper) {
    _ping.Initialize(std::move(pingSettings));
}

void ENetwork::Initialize(Ref<platform::IJexoAppController> appController,
                          Ref<platform::IConfigController> configController) {
    if (IsInitialized()) return;
    auto onFailed = [this](const ENetworkRequestPtr& request, const auto& result, bool canTryRetry) {
        RetryOrFail(request, result, canTryRetry && request->Model.InternetCheck && !request->IsForceLastAttempt);
        FillFreeSlots();
    };
    auto onSuccess = [this](const ENetworkRequestPtr& request, const ENetworkRequestSucceedResult& result) {
        CallBack(request->Model.OnSuccess, result);
        FillFreeSlots();
    };
    _execute.emplace(std::move(appController), onFailed, onSuccess);
    _helper->Updated.Add(this, &ENetwork::Update);
    _configController = std::move(configController);
    _configController->ConfigUpdated.Add(this, &ENetwork::ReadSettings);
    if (_configController->IsInitialized()) ReadSettings();
}

void ENetwork::ReadSettings() {
    _execute->SetSettings(_configController->GetConfigValue("enetwork_settings", Settings()));
}

bool ENetwork::HasInternet() {
    return ApplicationUtils::IsInternetConnection();
}

uint64_t ENetwork::Send(ENetworkRequestType type, ENetworkRequestModel model) {
    if (!IsInitialized()) return 0;
    // Ids start at 1, which leaves 0 to mean that nothing was sent.
    auto request = std::make_shared<ENetworkRequest>(ENetworkRequest{++_lastId, type, std::move(model)});
    Admit(request);
    return request->Id;
}

void ENetwork::Abort(uint64_t requestId) {
    if (!IsInitialized()) return;
    if (_execute->TryAbortRequest(requestId)) {
        FillFreeSlots();
    } else if (TakeRequest(_pending, requestId)) {
        // With no request left to answer, the probe's callback is withdrawn. Clearing the ticket
        // lets the next WaitForPing start a new probe.
        if (_pending.empty()) _ping.RemovePingCallback(std::exchange(_pingTicket, 0));
        FillFreeSlots();
    } else if (!TakeRequest(_delayed, requestId)) {
        TakeRequest(_waiting, requestId);
    }
}

void ENetwork::ForceRunLastAttempt(uint64_t requestId) {
    if (!IsInitialized() || _execute->TryMarkLastAttempt(requestId)) return;
    for (const auto* requests : {&_pending, &_delayed, &_waiting}) {
        if (ENetworkRequestPtr request = FindRequest(*requests, requestId)) request->IsForceLastAttempt = true;
    }
    // A delayed request gives up the rest of its delay. If no slot is free, Admit queues it with
    // its mark.
    if (ENetworkRequestPtr request = TakeRequest(_delayed, requestId)) Admit(request);
}

void ENetwork::Update() {
    for (const ENetworkRequestPtr& request : _delayed) request->AttemptDelaySeconds -= App().GetClock().DeltaTime();
    // Admit can run callbacks that change the list, so each round searches afresh. The loop ends
    // because a request that is refused at once returns with a delay of at least 0, and only a
    // delay below 0 is due.
    for (;;) {
        auto due = std::ranges::find_if(_delayed, &ENetworkRequest::IsReadyToNewAttempt);
        if (due == _delayed.end()) break;
        Admit(TakeRequest(_delayed, (*due)->Id));
    }
    _execute->Update();
}

void ENetwork::Admit(const ENetworkRequestPtr& request) {
    const ENetworkRequestModel& model = request->Model;
    if (!IsCanAddNewRequest()) {
        // Inserting before the first entry that is no higher keeps the queue sorted: a new 3 in 5,
        // 3, 1 lands between the 5 and the old 3.
        auto isNoHigher = [&](const ENetworkRequestPtr& other) { return other->Model.Priority <= model.Priority; };
        _waiting.insert(std::ranges::find_if(_waiting, isNoHigher), request);
    } else if (model.InternetCheck && !HasInternet()) {
        RefuseWithoutInternet(request, !request->IsForceLastAttempt);
    } else if (model.InternetCheck && _usePingForRequests) {
        WaitForPing(request);
    } else {
        _execute->ExecuteRequest(request);
    }
}

// An admitted request may be refused without taking its slot, and its callbacks may change the list.
void ENetwork::FillFreeSlots() {
    while (!_waiting.empty() && IsCanAddNewRequest()) Admit(GetFirstAndRemove(_waiting));
}

// The request must be in the list before Ping is called, as an answer given inside that call walks
// the list. A ticket that is already set means a probe is under way, and its answer covers this
// request too.
void ENetwork::WaitForPing(const ENetworkRequestPtr& request) {
    _pending.push_back(request);
    if (_pingTicket) return;
    // A probe that can't work answers inside the call and returns no ticket.
    if (ENetworkPing::Ticket ticket = _ping.Ping(WhileAlive(this, &ENetwork::OnPingAnswered))) _pingTicket = ticket;
}

void ENetwork::OnPingAnswered(bool isConnected) {
    // Cleared first, so that a request which joins the list from a callback starts a new probe and
    // isn't left without an answer.
    _pingTicket = 0;
    for (const ENetworkRequestPtr& request : std::vector(_pending)) {
        if (!RemoveFirst(_pending, request)) continue;
        if (isConnected) {
            _execute->ExecuteRequest(request);
        } else {
            RefuseWithoutInternet(request, true);
            FillFreeSlots();
        }
    }
}

void ENetwork::RefuseWithoutInternet(const ENetworkRequestPtr& request, bool mayRetry) {
    // The executor counts only the attempts it is given, so a refused one is counted here. This
    // also keeps the number at 1 or more, which the index in RetryOrFail relies on.
    ++request->AttemptNumber;
    RetryOrFail(request, request->Failure(ENetworkRequestFailedReason::NoInternet, "no internet"), mayRetry);
}

// With delays of 60 and 120 there can be three attempts: a wait of 60 follows the first and 120
// the second, and a failure of the third calls OnFailed.
void ENetwork::RetryOrFail(const ENetworkRequestPtr& request, const ENetworkRequestFailedResult& result,
                           bool mayRetry) {
    bool isRetried = mayRetry && request->HasTries();
    if (isRetried) {
        int delay = request->Model.RetryDelays[static_cast<size_t>(request->AttemptNumber - 1)];
        request->AttemptDelaySeconds = static_cast<float>(std::max(delay, 0));
        // Listed before the callback runs, so that OnFailedAttempt can already abort the request
        // or force it by its id.
        _delayed.push_back(request);
    }
    CallBack(request->Model.OnFailedAttempt, result);
    if (!isRetried) CallBack(request->Model.OnFailed, result);
}

}  // namespace vellicor::net

/*
 * Talks to two servers: the catalogue, for award descriptions and the migration of old ids, and
 * the profile, for the awards that a user has claimed. Each server has its own state, which is
 * asked before a request whether it may be sent. Requests share their headers through RequestTo,
 * and PostTo adds a serialized body. Replies are sorted into failed, unchanged and fresh before a
 * callback runs. Claimed awards are posted one batch at a time, while the other calls don't wait
 * for each other.
 */
#include "liveops/awards/backend/AwardsBackendController.h"

#include "engine/Log.h"
#include "liveops/awards/Constants.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"
#include "platform/ab/IJexoAbController.h"
#include "platform/app/IJexoAppController.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::awards {

using net::Revalidation;

namespace {

// Returns null for a failed request and for a body that is no such message.
template <class Message>
std::shared_ptr<Message> MessageOf(const Revalidation& reply) {
    // Stays null for an unchanged reply as well, since only a fresh one has its body read.
    std::shared_ptr<Message> message;
    if (reply.Outcome == Revalidation::Fresh) AwardsSystemSerializer().TryDeserialize(reply.Body, message);
    return message;
}

AwardsRequestFailedResult FailureOf(const Revalidation& reply) {
    return {reply.Failure.Reason, reply.ResponseCode};
}

}  // namespace

AwardsBackendController::AwardsBackendController(const AwardsManagerSetup& setup, const AwardsManagerSettings& settings,
                                                 Ref<AwardsDataManager> dataManager)
    : _setup(setup),
      _dataManager(std::move(dataManager)),
      _catalog{settings.CatalogServer + Constants::CatalogPath},
      _profile{settings.ProfileServer + Constants::UserProfilePath} {
    _setup.LocalizationController->OnLanguageChange.Add(this, &AwardsBackendController::OnLanguageChange);
}

// The base of every request here. The user agent is built from the same value that goes into the
// header before it, so the two can't disagree.
net::RevalidateRequest AwardsBackendController::RequestTo(const std::string& url) const {
    const std::string qorv = _setup.JexoAppController->Qorv();
    return {.Model = {.Url = url,
                      .Headers = {{"Content-Type", "application/octet-stream"},
                                  {Constants::QorvHeader, qorv},
                                  {Constants::ZolmHeader, _setup.JexoAppController->Zolm()},
                                  {Constants::UserAgentHeader, net::ClientHeaders::UserAgentOf(qorv)}},
                      .StallSeconds = Constants::StallSeconds}};
}

template <class Body>
net::RevalidateRequest AwardsBackendController::PostTo(const std::string& url, const Body& body) const {
    net::RevalidateRequest request = RequestTo(url);
    request.Type = net::ENetworkRequestType::Post;
    AwardsSystemSerializer().TrySerialize(body, request.Model.Data);
    return request;
}

// Returns true if a request was made. A refusal calls onFailed before it returns false, but when
// there is no content to ask for, false is the only sign and no callback runs.
bool AwardsBackendController::GetAwardMetas(const std::string& etag, std::function<void(const Revalidation&)> onSuccess,
                                            OnFailure onFailed, Action onFailedAttempt) {
    if (!_catalog.IsAllowed()) {
        onFailed(_catalog.Refusal());
        return false;
    }
    const AwardsCatalogRequestModel body{_setup.AbController->ActualGroups(), _dataManager->GetRequestContent()};
    if (body.Content.empty()) return false;

    // Set before the request is made, because one that fails at once runs onDone inside the call,
    // and the flag would then stay set with nothing under way.
    _catalogRequestInProgress = true;
    // Remembered so that a language change can be compared with what was last requested.
    _actualLocalizationCode = _setup.LocalizationController->GetActualFileCode();
    net::RevalidateRequest request = PostTo(_catalog.ServerUrl + Constants::AwardMetaCall, body);
    request.Model.Headers.Set(Constants::LanguageHeader, _actualLocalizationCode);
    request.Model.OnFailedAttempt = [onFailedAttempt](const auto&) { Call(onFailedAttempt); };
    auto onDone = [this, onSuccess, onFailed](const Revalidation& reply) {
        _catalog.StopIfServerError(reply.ResponseCode);
        // Cleared before the callbacks, so that a new request sent from one of them can set it
        // again and keep it.
        _catalogRequestInProgress = false;
        // An unchanged reply counts as success too; the caller gets the whole reply and can tell
        // the two apart by its outcome.
        reply.Outcome == Revalidation::Failed ? onFailed(FailureOf(reply)) : onSuccess(reply);
        if (_catalogRequestInQueue) OnLanguageChange();
    };
    // Ids are compared and the larger is kept: if this call returns 7 after its callback has
    // already stored 8, 8 remains the one that can be forced.
    const uint64_t id = net::Revalidate(*_setup.Network, std::move(request), etag, WhileAlive(this, onDone));
    // If the request has failed at once, its callback may have sent a later one.
    _getAwardMetasRequestId = std::max(_getAwardMetasRequestId, id);
    return true;
}

void AwardsBackendController::ForceLastAttemptGetAwardMetas() {
    // The stored id outlives its request, so it is used only while one is under way.
    if (_catalogRequestInProgress) _setup.Network->ForceRunLastAttempt(_getAwardMetasRequestId);
}

void AwardsBackendController::OnLanguageChange() {
    if (_catalogRequestInProgress && !std::exchange(_catalogRequestInQueue, true)) return;
    if (_actualLocalizationCode != _setup.LocalizationController->GetActualFileCode()) NeedUpdateCatalog();
}

// Calls exactly one of the two callbacks once a reply is handled. A refusal, a failed request and
// an unreadable body all end in onFailed, without a reason.
void AwardsBackendController::Migrate(std::vector<std::string> legacyAwardIds, OnMigrated onSuccess, Action onFailed) {
    if (!_catalog.IsAllowed()) return Call(onFailed);
    auto onDone = [this, onSuccess, onFailed](const Revalidation& reply) {
        _catalog.StopIfServerError(reply.ResponseCode);
        const auto answer = MessageOf<AwardsMigrationResponseModel>(reply);
        answer ? onSuccess(answer->Awards) : Call(onFailed);
    };
    const AwardsMigrationRequestModel body{std::move(legacyAwardIds)};
    net::Revalidate(*_setup.Network, PostTo(_catalog.ServerUrl + Constants::MigrateCall, body), {},
                    WhileAlive(this, onDone));
}

// The only answer a caller can get is onSuccess, with the awards that the server sends back. If
// the profile is refused, the awards are not queued and no callback runs, so a caller must not
// take silence for a confirmation.
void AwardsBackendController::PostUserClaimedAwards(std::vector<UserClaimedAwardModel> userAwards,
                                                    OnConfirmed onSuccess) {
    if (!_profile.IsAllowed()) return;
    _requestsList.push_back({{std::move(userAwards)}, std::move(onSuccess)});
    StartNextPost();
}

void AwardsBackendController::StartNextPost() {
    // Called both for a new batch and after each reply. The flag keeps the batches in the order
    // they were added, with one on its way at a time.
    if (_userProfilePostInProgress || _requestsList.empty() || !_profile.IsAllowed()) return;
    // The batch leaves the queue before it is sent, and a failed one is not put back; the next one
    // follows.
    const UserProfilePostRequestData post = std::move(_requestsList.front());
    _requestsList.pop_front();
    // Set before sending, since the reply may come within the call and clears it.
    _userProfilePostInProgress = true;
    auto onDone = [this, onSuccess = post.OnSuccess](const Revalidation& reply) {
        if (const auto echo = MessageOf<UserClaimedAwardsModel>(reply)) Contain([&] { onSuccess(echo->Awards); });
        // Cleared only after the callback, so a batch posted from onSuccess joins the queue and is
        // started by the call below.
        _userProfilePostInProgress = false;
        StartNextPost();
    };
    net::Revalidate(*_setup.Network, PostTo(_profile.ServerUrl, post.UserAwards), {}, WhileAlive(this, onDone));
}

// A refused profile reports its failure at once, before any request is built. Otherwise the reply
// leads to one of the three callbacks.
void AwardsBackendController::GetUserAwards(std::function<void(const UserAwardsResponseModel&)> onSuccess,
                                            OnFailure onFailed, Action notModified) {
    if (!_profile.IsAllowed()) return onFailed(_profile.Refusal());
    net::RevalidateRequest request = RequestTo(_profile.ServerUrl);
    // Without a stored timestamp the header is left out altogether, and no zero is sent.
    if (const int64_t from = _dataManager->GetUserAwardsRequestTimestamp(); from > 0)
        request.Model.Headers.Set(Constants::FromHeader, std::to_string(from));
    auto onDone = [this, onSuccess, onFailed, notModified](const Revalidation& reply) {
        if (reply.Outcome == Revalidation::Failed) return onFailed(FailureOf(reply));
        if (reply.Outcome == Revalidation::Unchanged) return Call(notModified);
        _profile.StopIfServerError(reply.ResponseCode);
        const auto answer = MessageOf<UserAwardsResponseModel>(reply);
        // A body that can't be read becomes a failure with default values, as the request itself
        // has not failed and gives no reason.
        answer ? onSuccess(*answer) : onFailed({});
    };
    net::Revalidate(*_setup.Network, std::move(request), {}, WhileAlive(this, onDone));
}

}  // namespace vellicor::awards

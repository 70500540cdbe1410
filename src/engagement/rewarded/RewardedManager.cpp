/*
 * Carries one reward request at a time from GetReward to FinallyDone, through a popup, a video or
 * both. The running request is in _request and at most one successor in _waiting, which starts
 * when the running one is over and no popup is open. Video states arrive in OnRewardedCallback,
 * which informs the popup's listener and the caller's callback. Flags on the request record what
 * the caller is still owed, so that each opening state is matched by its closing state even after
 * an abort. Methods hold their own pointer to the request, because a callback may start another.
 */
#include "engagement/rewarded/RewardedManager.h"

#include "core/extensions/TextMask.h"
#include "core/utils/ApplicationUtils.h"
#include "engine/Log.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/config/IConfigController.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::engagement {

using platform::AdState;
using platform::TalvenorAnalytics;
using presentation::LocalizationControllerBase;

namespace {

void LogManagerStep(const std::string& step) {
    LogInfo("[Rewarded] [Manager]. " + step);
}

// No request exists yet at this point, so Error is the last thing the caller hears and no
// FinallyDone follows. The fallback lives on the stack and is valid just during the callback.
void ReportRewardError(const RewardCallback& callback, const std::string& message) {
    const MessageFallbackData fallback("[Rewarded] " + message);
    LogWarning(fallback.Message);
    if (callback) callback(RewardedState::Error, 0, &fallback, nullptr);
}

}  // namespace

void RewardedManager::Init(RewardedManagerSetup setup, std::shared_ptr<RewardedManagerSettings> settings) {
    // The adapter doubles as the mark of initialisation. The test comes before any change, so a
    // second call throws and leaves the first setup intact.
    if (_setup.UiAdapter) throw std::logic_error("the rewarded manager is initialised already");
    _setup = std::move(setup);
    _settings = std::move(settings);
    _setup.Ads->RewardedStateChanged.Add(this, &RewardedManager::OnRewardedCallback);
}

// Takes effect with the next request that starts; a running one keeps the value it copied in
// StartWaitingRequest.
void RewardedManager::SetFreeStatus(const std::string& rewardKey, bool isFree) {
    if (isFree) {
        _freeToGet.insert(rewardKey);
    } else {
        _freeToGet.erase(rewardKey);
    }
}

// ---- Requests ----

void RewardedManager::GetReward(const std::string& rewardKey, RewardCallback callback, bool overrideSorting,
                                int sortingOrder, ContentPointer contentData) {
    // A count of 0 selects the item's own number of rewards.
    GetReward(rewardKey, 0, std::move(callback), overrideSorting, sortingOrder, std::move(contentData));
}

void RewardedManager::GetReward(const std::string& rewardKey, int countRewards, RewardCallback callback,
                                bool overrideSorting, int sortingOrder, ContentPointer contentData) {
    GetReward(rewardKey, countRewards, "", std::move(callback), overrideSorting, sortingOrder, std::move(contentData));
}

void RewardedManager::GetReward(const std::string& rewardKey, int countRewards, std::string countRewardFormatted,
                                RewardCallback callback, bool overrideSorting, int sortingOrder,
                                ContentPointer contentData) {
    // Before Init there are no settings, and each key is then reported as unknown.
    const RewardedItem* item = _settings ? _settings->GetItemByKey(rewardKey) : nullptr;
    if (!item) return ReportRewardError(callback, "reward key \"" + rewardKey + "\" not exist in settings");
    if (item->IsDynamicContent && !(contentData && contentData->Template)) {
        return ReportRewardError(callback, "the content data of \"" + rewardKey + "\" or its template is null");
    }
    // The item is copied, so the request does not depend on the settings list. A count below 1
    // falls back to the item: with CountRewards 5, a count of 0 gives 5 and a count of 3 gives 3.
    auto request = std::make_shared<Request>(Request{.Callback = std::move(callback),
                                                     .Item = *item,
                                                     .ContentData = std::move(contentData),
                                                     .Count = countRewards < 1 ? item->CountRewards : countRewards,
                                                     .CountFormatted = std::move(countRewardFormatted),
                                                     .OverrideSorting = overrideSorting,
                                                     .SortingOrder = sortingOrder});
    // A running video is not interrupted. The new request ends unstarted, and its caller gets
    // FinallyDone at once.
    if (_request && _request->IsVideoRunning && !_request->IsOver) return request->End();
    // The newest request wins the single waiting place. It is stored before the replaced one ends,
    // because that one's callback may call GetReward again.
    if (RequestPointer replaced = std::exchange(_waiting, request)) replaced->End();
    // Abort ends the current request but does not clear _hasPopup. With a popup still open the new
    // request stays in _waiting until InvokePopupClosed starts it.
    Abort();
    StartWaitingRequest();
}

void RewardedManager::Abort() {
    const RequestPointer request = _request;
    if (!request || request->IsOver) return;
    // Set before anything is notified, so that video states arriving later for this request are
    // skipped.
    request->IsAborted = true;
    OnAborted();
    request->End();
}

void RewardedManager::StartWaitingRequest() {
    if (!_waiting || _hasPopup || (_request && !_request->IsOver)) return;
    _request = std::exchange(_waiting, nullptr);
    // The free status is fixed here for the whole request.
    _request->IsFree = _freeToGet.contains(Item().Key);
    if (Item().ShowPopup) return OpenPopup(OpenReason::show_popup);
    // A video without a popup counts as the first try. For an offered popup,
    // SendAnalyticsPopupOpen starts the count instead.
    _request->Tries = 1;
    ShowReward({});
}

void RewardedManager::Request::Report(RewardedState state, int count, const RewardedAdditionalData* data) const {
    // The callback may end the request, which releases it.
    if (RewardCallback callback = Callback) callback(state, count, nullptr, data);
}

void RewardedManager::Request::Tell(AdState state) const {
    if (AdListener listener = Listener) listener(state);
}

void RewardedManager::Request::End() {
    // The flag is set before any callback runs, so a second or nested End returns here and
    // FinallyDone is sent once.
    if (std::exchange(IsOver, true)) return;
    LogManagerStep("FinallyDone");
    Listener = {};
    // An accepted request has sent its status from InvokeCompleted; this covers the rest, with
    // state 0.
    if (!IsAccepted) SendAnalyticsPopupStatus();
    const RewardCallback callback = std::exchange(Callback, {});
    if (!callback) return;
    // Settles what is still owed, from the inside out. A request aborted while its video plays
    // over the popup reports ClosedAd, then ClosedPopup, then FinallyDone.
    if (std::exchange(OwesClosedAd, false)) callback(RewardedState::ClosedAd, 0, nullptr, nullptr);
    if (std::exchange(OwesClosedPopup, false)) callback(RewardedState::ClosedPopup, 0, nullptr, nullptr);
    callback(RewardedState::FinallyDone, 0, nullptr, nullptr);
}

// ---- The popup ----

void RewardedManager::OpenPopup(OpenReason reason) {
    const RequestPointer request = _request;
    request->Reason = reason;
    // _hasPopup tells whether a popup is open now, while HadPopup stays true for the request and
    // later decides how OnNoVideo reacts. Both are set before the adapter is called, so a request
    // made during that call has to wait.
    request->HadPopup = _hasPopup = true;
    const auto adapter = _setup.UiAdapter;
    const bool isOpen = adapter->OpenPopup({.Manager = this,
                                            .Opening = ++_opening,
                                            .CloseAction = [adapter] { adapter->PopupClose(); },
                                            .BackAction = [adapter] { adapter->PopupBack(); },
                                            .ClickCrossAction = [adapter] { adapter->PopupCrossClick(); },
                                            .OverrideSorting = request->OverrideSorting,
                                            .SortingOrder = request->SortingOrder,
                                            .IsTitleEnabled = request->Item.IsTitleEnabled,
                                            .MaskTargetGetter = [adapter] { return adapter->GetMaskTarget(); }});
    // A popup that could not open is treated as closed. PopupShown was not sent, so no ClosedPopup
    // is reported and the request just ends.
    if (!isOpen) InvokePopupClosed();
}

void RewardedManager::InvokePopupShown() {
    const RequestPointer request = _request;
    // Noted before the report, so that a callback which aborts the request still receives
    // ClosedPopup.
    request->OwesClosedPopup = true;
    request->Report(RewardedState::PopupShown);
}

void RewardedManager::InvokePopupClosed() {
    const RequestPointer request = _request;
    // Cleared first, because StartWaitingRequest refuses to start anything while it is set.
    _hasPopup = false;
    request->Listener = {};
    if (std::exchange(request->OwesClosedPopup, false)) request->Report(RewardedState::ClosedPopup);
    // A change of scene can take the popup away from under its video, which still has to pay.
    if (!request->IsVideoRunning) request->End();
    StartWaitingRequest();
}

void RewardedManager::EndUnlessPopupDoes(const RequestPointer& request) {
    // With a popup open the request lives on, so the player can try again; InvokePopupClosed then
    // ends it.
    if (!_hasPopup) request->End();
}

// ---- The video ----

bool RewardedManager::IsRewardedReady() const {
    return _setup.Ads->IsRewardedReady(Item().Placement);
}

bool RewardedManager::IsReachable() const {
    return ApplicationUtils::IsInternetConnection();
}

bool RewardedManager::NeedForceAttempt() const {
    return _setup.ConfigController->GetConfigValue(RewardedConstants::ImmediateShowAttemptKey,
                                                   RewardedConstants::ImmediateShowAttemptDefault) == 1;
}

void RewardedManager::ShowReward(AdListener listener) {
    // Repeated presses are ignored while a video runs, and after the reward has been paid.
    if (_request->IsOver || _request->IsVideoRunning || _request->IsAccepted) return;
    LogManagerStep("ShowReward " + Item().Key);
    _request->Listener = std::move(listener);
    if (IsFree()) return CompleteWithoutVideo();
    // Set before the call, because OnRewardedCallback drops any state that arrives while the flag
    // is false. A refusal to start is then handled like a missing video.
    _request->IsVideoRunning = true;
    if (!_setup.Ads->ShowRewardedVideo(Item().Placement)) OnRewardedCallback(AdState::noads);
}

void RewardedManager::ShowBySpecial(AdListener listener) {
    if (_request->IsOver || _request->IsAccepted) return;
    // Makes InvokeCompleted pay SpecialCountReward and the status event report state 2.
    _request->IsSpecial = true;
    _request->Listener = std::move(listener);
    CompleteWithoutVideo();
}

// Follows the order of a real video, with completed before closed, so that listeners need no
// separate path. ShownAd is left out because nothing was shown.
void RewardedManager::CompleteWithoutVideo() {
    const RequestPointer request = _request;
    LogManagerStep("ForceComplete");
    request->Tell(AdState::completed);
    InvokeCompleted(request->IsFree, false, request->IsSpecial);
    request->Report(RewardedState::ClosedAd);
    request->Tell(AdState::closed);
    EndUnlessPopupDoes(request);
}

void RewardedManager::InvokeCompleted(bool isFreeKey, bool isFreeAfter, bool isSpecial) {
    const RequestPointer request = _request;
    // The exchange lets a request pay once, however often completion is signalled.
    if (request->IsOver || std::exchange(request->IsAccepted, true)) return;
    LogManagerStep("Completed");
    // Goes out before the report, since the callback may end the request, and End sends no status
    // for an accepted one.
    request->SendAnalyticsPopupStatus();
    const RewardedAdditionalData data{isFreeKey, isFreeAfter};
    // With Count 3 and SpecialCountReward 10, a video pays 3 and the special button pays 10.
    request->Report(RewardedState::CompletedAd, isSpecial ? request->Item.SpecialCountReward : request->Count, &data);
}

void RewardedManager::OnRewardedCallback(AdState state) {
    const RequestPointer request = _request;
    // States that arrive after the video has closed are dropped here, so the reward depends on
    // completed coming before closed.
    if (!request || !request->IsVideoRunning) return;
    if (request->IsAborted) {
        return LogManagerStep("OnRewardedCallback. SKIPPED due to IsAborted. state: " + EnumName(state));
    }
    LogManagerStep("OnRewardedCallback. state: " + EnumName(state));
    switch (state) {
        case AdState::noads:
            // A video that breaks off after it has appeared is over, like one that was closed.
            return request->OwesClosedAd || request->IsAccepted ? OnVideoClosed() : OnNoVideo();
        case AdState::shown:
            request->Tell(state);
            // The listener hears each shown state, but the caller gets ShownAd once per video.
            if (!std::exchange(request->OwesClosedAd, true)) request->Report(RewardedState::ShownAd);
            return;
        case AdState::completed:
            request->Tell(state);
            // Pays the reward but leaves the video running; the request goes on until closed
            // arrives.
            return InvokeCompleted(request->IsFree, false, request->IsSpecial);
        case AdState::closed:
            return OnVideoClosed();
        default:
            return;
    }
}

void RewardedManager::OnNoVideo() {
    const RequestPointer request = _request;
    request->IsVideoRunning = false;
    // A request that has had a popup does not open a second one. Its listener is told, and the
    // request ends here if that popup is gone.
    if (request->HadPopup) {
        request->Tell(AdState::noads);
        // The popup may have been taken away during the video, and then nothing else would end the
        // request.
        EndUnlessPopupDoes(request);
    } else if (request->Item.FreeAfter == 1) {
        // The failed video was the one try that FreeAfter asks for, so the reward is granted
        // without a popup. Other values, including 0 and NeverFree, open the no_ads popup.
        InvokeCompleted(false, true, false);
        request->End();
    } else {
        OpenPopup(OpenReason::no_ads);
    }
}

void RewardedManager::OnVideoClosed() {
    const RequestPointer request = _request;
    // Both flags are cleared before the report, so an End reached from the callback does not send
    // ClosedAd a second time.
    request->IsVideoRunning = request->OwesClosedAd = false;
    request->Report(RewardedState::ClosedAd);
    request->Tell(AdState::closed);
    EndUnlessPopupDoes(request);
}

// ---- Analytics ----

AnalyticsPopup RewardedManager::PopupType() const {
    const RewardedItem& item = Item();
    // The reason outranks the item's looks, and custom parts outrank the graphic style.
    if (Reason() == OpenReason::no_ads) return AnalyticsPopup::no_ads;
    if (item.IsCustomContent || item.IsDynamicContent || item.IsCustomAdButton || item.IsCustomCancelButton) {
        return AnalyticsPopup::custom;
    }
    return item.IsGraphicPopup ? AnalyticsPopup::icon_based : AnalyticsPopup::text_based;
}

void RewardedManager::SendAnalyticsPopupOpen() {
    Request& request = *_request;
    const bool isReady = IsRewardedReady(), isOffer = Reason() == OpenReason::show_popup;
    // A no_ads popup follows a video that has already failed, so its count starts at 1; an offer
    // starts at 0.
    request.Tries = isOffer ? 0 : 1;
    request.Attempts = 0;
    request.LastPopup = PopupType();
    // An offer with a ready video gives success. Otherwise the connection decides: no_ads online,
    // no_internet offline. A popup opened for no_ads does not report success, even if a video has
    // become ready since.
    request.LastReason = isOffer && isReady ? AnalyticsShowReason::success
                         : IsReachable()    ? AnalyticsShowReason::no_ads
                                            : AnalyticsShowReason::no_internet;
    request.Send(TalvenorAnalytics::Create(AnalyticsEvents::rewarded_popup_open)
                     .AddParam("reason", EnumName(request.LastReason))
                     .AddParam("is_ready", isReady ? 1 : 0)
                     .AddParam("type", EnumName(request.LastPopup)));
}

void RewardedManager::SendAnalyticsPopupAction(AnalyticsAction action) {
    Request& request = *_request;
    // Tries counts presses of the video button and goes into the status event, while Attempts goes
    // into this one. In an offered popup, one press followed by close sends attempt 1 both times,
    // because close raises neither.
    if (action == AnalyticsAction::action) ++request.Tries;
    if (action != AnalyticsAction::close) ++request.Attempts;
    request.Send(TalvenorAnalytics::Create(AnalyticsEvents::rewarded_popup_action)
                     .AddParam("action", EnumName(action))
                     .AddParam("attempt", request.Attempts)
                     .AddParam("reason", EnumName(request.LastReason))
                     .AddParam("is_ready", IsRewardedReady() ? 1 : 0)
                     .AddParam("type", EnumName(request.LastPopup)));
}

void RewardedManager::Request::SendAnalyticsPopupStatus() const {
    // 0 means no reward was accepted, 1 accepted by video or for free, and 2 accepted through the
    // special button.
    const int state = !IsAccepted ? 0 : IsSpecial ? 2 : 1;
    Send(TalvenorAnalytics::Create(AnalyticsEvents::rewarded_popup_status)
             .AddParam("type", EnumName(LastPopup))
             .AddParam("state", state)
             .AddParam("attempt", Tries));
}

void RewardedManager::Request::Send(TalvenorAnalytics& event) const {
    event.AddOptionalParam("placement", !Item.Placement.empty(), Item.Placement)
        .AddOptionalParam("element_key", !Item.Key.empty(), Item.Key)
        .Send();
}

// ---- Texts ----

std::string RewardedManager::GetTextLocalized(const std::string& key) {
    return GetTextFixed(Ref(LocalizationControllerBase::Instance())->GetValueByKey(key));
}

std::string RewardedManager::GetTextLocalized(const std::string& key, int argument) {
    // The number is filled in before the Arabic fix, so that the fix works on the complete text.
    return GetTextFixed(FillMask(Ref(LocalizationControllerBase::Instance())->GetValueByKey(key), argument));
}

std::string RewardedManager::GetTextFixed(const std::string& text) {
    return presentation::FixIfArabic(*Ref(LocalizationControllerBase::Instance()), text);
}

}  // namespace vellicor::engagement

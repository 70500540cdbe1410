#pragma once

#include <optional>
#include <set>

#include "engagement/rewarded/IRewardedUiAdapter.h"
#include "engagement/rewarded/RewardedItem.h"
#include "platform/ads/IAdsManager.h"
#include "ui/cards/wallets/IRewardedManager.h"

namespace vellicor::platform {
class IConfigController;
class TalvenorAnalytics;
}  // namespace vellicor::platform

namespace vellicor::engagement {

using ui::cards::RewardCallback;
using ui::cards::RewardedAdditionalData;
using ui::cards::RewardedState;

enum class OpenReason : int32_t { no_ads = 0, show_popup = 1 };
enum class SoundPlacement : int32_t { click = 0 };

// Analytics sends these by their names.
enum class AnalyticsEvents : int32_t { rewarded_popup_open = 0, rewarded_popup_action = 1, rewarded_popup_status = 2 };
enum class AnalyticsShowReason : int32_t { no_ads = 0, no_internet = 1, success = 2 };
enum class AnalyticsPopup : int32_t { icon_based = 0, text_based = 1, no_ads = 2, no_popup = 3, custom = 4 };
enum class AnalyticsAction : int32_t { close = 0, action = 1, custom_button = 2 };

struct RewardedLocalizationKeys {
    static constexpr const char* NoAdsTitle = "noads_title";
    static constexpr const char* TryAgainButton = "noads_tryagain_button";
    static constexpr const char* CancelButton = "noads_cancel_button";
    static constexpr const char* LoadingAdButton = "noads_loadingad_button";
    static constexpr const char* RewardsCountMask = "rewarded_rewards_count_mask";
};

struct RewardedConstants {
    static constexpr const char* ImmediateShowAttemptKey = "immediate_cash_attempt";
    static constexpr int ImmediateShowAttemptDefault = 0;
};

struct RewardedManagerSetup {
    Ref<platform::IAdsManager> Ads;
    Ref<platform::IConfigController> ConfigController;
    std::shared_ptr<IRewardedUiAdapter> UiAdapter;
};

// Grants rewards for watching a video, with an offer before it or a popup that waits when there is no video.
//
// Every request reports CompletedAd at most once, closes what it has opened (ShownAd with ClosedAd, PopupShown with
// ClosedPopup), and ends with exactly one FinallyDone or Error. One request runs at a time. A new one ends the old one,
// unless the old one's video is playing: then the player gets what the video is for, and the new one ends at once.
class RewardedManager : public Object, public ui::cards::IRewardedManager {
public:
    using AdListener = std::function<void(platform::AdState)>;
    using ContentPointer = std::shared_ptr<RewardedDynamicContentData>;

    Event<SoundPlacement> SoundRequested;

    void Init(RewardedManagerSetup setup, std::shared_ptr<RewardedManagerSettings> settings);
    void SetSettings(std::shared_ptr<RewardedManagerSettings> settings) { _settings = std::move(settings); }
    // A free reward is granted without a video.
    void SetFreeStatus(const std::string& rewardKey, bool isFree);

    void GetReward(const std::string& rewardKey, RewardCallback callback, bool overrideSorting, int sortingOrder,
                   ContentPointer contentData) override;
    // A count below 1 stands for the item's own.
    void GetReward(const std::string& rewardKey, int countRewards, RewardCallback callback, bool overrideSorting,
                   int sortingOrder, ContentPointer contentData);
    // The popup shows the formatted count, unless it is empty.
    void GetReward(const std::string& rewardKey, int countRewards, std::string countRewardFormatted,
                   RewardCallback callback, bool overrideSorting, int sortingOrder, ContentPointer contentData);
    // Ends the current request without a reward.
    void Abort();

    // ---- For the popup and its parts ----
    Event<> OnAborted;

    int WaitSeconds() const { return _settings->WaitSeconds; }
    const RewardedItem& Item() const { return _request->Item; }
    const ContentPointer& ContentData() const { return _request->ContentData; }
    OpenReason Reason() const { return _request->Reason; }
    int CountRewards() const { return _request->Count; }
    const std::string& CountRewardsFormatted() const { return _request->CountFormatted; }
    bool UseCountRewardsFormatted() const { return !_request->CountFormatted.empty(); }
    bool IsFree() const { return _request->IsFree; }
    bool IsAborted() const { return _request->IsAborted; }
    bool IsRewardedReady() const;
    bool IsReachable() const;
    bool NeedForceAttempt() const;
    bool IsOpening(int opening) const { return _hasPopup && opening == _opening; }

    // Starts the video. The listener, if any, is the popup's.
    void ShowReward(AdListener listener);
    void ShowBySpecial(AdListener listener);
    void InvokeCompleted(bool isFreeKey, bool isFreeAfter, bool isSpecial);
    void InvokePopupShown();
    void InvokePopupClosed();  // also ends the request, at once or when its video is over
    void InvokeSoundRequested(SoundPlacement placement) { SoundRequested(placement); }
    void SendAnalyticsPopupOpen();
    void SendAnalyticsPopupAction(AnalyticsAction action);

    // These return Arabic in the order in which it is seen.
    static std::string GetTextLocalized(const std::string& key);
    static std::string GetTextLocalized(const std::string& key, int argument);
    static std::string GetTextFixed(const std::string& text);

private:
    struct Request {
        RewardCallback Callback;
        RewardedItem Item;
        ContentPointer ContentData;
        int Count = 0;
        std::string CountFormatted;
        bool OverrideSorting = false;
        int SortingOrder = 0;

        OpenReason Reason = OpenReason::no_ads;
        AdListener Listener;
        bool IsFree = false, IsAccepted = false, IsSpecial = false, IsAborted = false, IsOver = false;
        bool IsVideoRunning = false;
        bool OwesClosedAd = false, OwesClosedPopup = false;
        bool HadPopup = false;

        AnalyticsPopup LastPopup = AnalyticsPopup::no_popup;
        AnalyticsShowReason LastReason = AnalyticsShowReason::no_ads;
        int Tries = 0, Attempts = 0;

        void Report(RewardedState state, int count = 0, const RewardedAdditionalData* data = nullptr) const;
        void Tell(platform::AdState state) const;
        void End();
        void SendAnalyticsPopupStatus() const;
        void Send(platform::TalvenorAnalytics& event) const;
    };
    using RequestPointer = std::shared_ptr<Request>;

    void StartWaitingRequest();
    void OpenPopup(OpenReason reason);
    void CompleteWithoutVideo();
    void OnRewardedCallback(platform::AdState state);
    void OnNoVideo();
    void OnVideoClosed();
    void EndUnlessPopupDoes(const RequestPointer& request);
    AnalyticsPopup PopupType() const;

    RewardedManagerSetup _setup;
    std::shared_ptr<RewardedManagerSettings> _settings;
    std::set<std::string> _freeToGet;
    RequestPointer _request;  // the current or last one
    RequestPointer _waiting;  // starts when the popup of the last one has gone
    bool _hasPopup = false;
    int _opening = 0;
};

}  // namespace vellicor::engagement

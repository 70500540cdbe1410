#pragma once

#include "ui/cards/collect/JexoRewardBadgeBehaviour.h"
#include "ui/cards/collect/JexoWalletsCollectScreenData.h"
#include "ui/cards/collect/JexoWalletsCollectScreenView.h"
#include "ui/cards/collect/JexoWidgetAnalytics.h"
#include "ui/cards/wallets/WalletRows.h"

namespace vellicor::ui::cards {

// What a strategy asks of the collect screen's controller.
class ICollectScreen {
public:
    virtual ~ICollectScreen() = default;

    virtual void UpdateAdditionalAmountForChips() = 0;
    virtual void ShowWinScreenButtons() = 0;
    virtual void HideWinScreenButtons() = 0;
    // While allowed, a tap anywhere skips the running animation, if the card's data switches that on.
    virtual void AllowForceQuit(bool allowed) = 0;
    virtual void CloseWindow() = 0;
};

// One opening of the collect screen, with all that has happened in it, shared by the controller and its strategy. An ad
// may answer after the screen has closed or was opened again, so nothing in here is used for a second opening.
struct CollectSession {
    Ref<ICollectScreen> Screen;  // null once the opening is over
    Ref<JexoWalletsCollectScreenView> View;
    JexoWalletsCollectScreenData Data;
    RewardBadges Badges;  // in wallet order; shrinks when a wallet is removed
    WalletRows Rows;
    JexoWalletLayoutType Layout{};
    bool IsLaidOut = false;

    // ---- Who may close it, and when. While boosting, the player can neither collect nor boost again ----
    enum class Stage { Open, Boosting, Leaving };
    Stage Now = Stage::Open;
    bool HasOffer = false;              // it opened with one, and so waits for the player instead of closing by itself
    bool IsBoosted = false;             // the offer was taken and paid for
    bool CollectsAfterBoost = false;    // the player has tapped on while the boost was still counted up
    bool ClosesWhenSubscribed = false;  // it was to close while another window lay over it
    bool IsForcedToQuit = false;        // a tap skips whatever is playing, and the way out too
    bool HasShownWinScreenButtons = false;

    bool IsLive() const { return Screen && View; }
    bool IsOpen() const { return IsLive() && Now != Stage::Leaving; }
    bool IsLeaving() const { return IsLive() && Now == Stage::Leaving; }
    void EndBoosting() {
        if (Now == Stage::Boosting) Now = Stage::Open;
    }
};

// Everything on the collect screen that depends on the boost offer: which buttons there are, how the screen comes in
// and what a tap does. This base has the steps that all offers share, and the way in which the badges leave.
//
// One screen sequence runs at a time, tagged with the view's node. Killing it finishes its step at once, so every
// callback that the controller hands in runs exactly once.
class CollectStrategy : public Object {
public:
    explicit CollectStrategy(std::shared_ptr<CollectSession> session);

    // Whether any wallet can still be boosted.
    static bool GetAsdAvailability(const JexoWalletsWidgetData& data);

    bool IsAdsEnable() const { return _isAdsEnable; }
    void UpdateAdsAvailability() { _isAdsEnable = GetAsdAvailability(Widget); }
    virtual bool IsAdsButtonOnBadgeEnable() const { return false; }

    // ---- The controller calls these, in this order ----
    // Chooses the buttons. The badges exist by now.
    virtual void Initialize();
    // Fits the items area and the buttons to the view.
    virtual void SetButtonLayout();
    void PlayShow(Action onShow, Action onComplete);
    virtual void OnSubscribe();
    virtual void OnRewardedBadgeClick(JexoRewardBadgeBehaviour& badge) {}
    // Puts the buttons back after their tweens were killed.
    virtual void RestoreButtonsState();
    virtual void OnUnsubscribe();
    void PlayHide(Action onHide, Action onComplete);
    virtual void StopAnimations();

protected:
    using Stage = CollectSession::Stage;
    using Layout = JexoWalletsCollectScreenView::LayoutSettings;

    virtual JexoWidgetAnalytics::BoosterType AnalyticsBoosterType() const = 0;
    virtual Vec2 ItemsOffset(const Layout& layout) const = 0;
    // Adds the badges and the buttons to the show sequence, whose last item is the fade of the background.
    virtual void BuildShow(Sequence& show) = 0;
    // Runs when the show sequence has completed or was killed, before the window takes input.
    virtual void OnShowEnded(bool wasCutShort) {}
    virtual bool SkipsShowInScreencast() const { return true; }
    // The boost button's handler.
    virtual void OnRewardedClick() {}

    void SetButtonsContent(bool needAdsButton);
    // Kills the running screen sequence and returns the next one.
    Sequence& BeginSequence();
    // The same for an animation that a tap may skip. The callback runs once, however the animation ends.
    Sequence& BeginSkippableSequence(Action onEnd);
    Sequence::Pointer ShowBadgesSequence(bool needShowAdsBadge) const;
    // Appends the modules' animations, each followed by the count-up of the badges that it raises.
    void TryAddModifierAnimations(Sequence& sequence);
    bool HasModifierAnimations() const;

    void ReportBoost(JexoWidgetAnalytics::PaymentType source) const;
    // The callback gets CompletedAd at most once, and then FinallyDone exactly once, also for an error.
    void RequestAd(std::function<void(RewardedState)> callback);
    void Credit(JexoRewardBadgeBehaviour& badge);
    void EndBoost();

    // Returns a callback that does nothing once the opening is over.
    Action WhileLive(Action action) const;
    ICollectScreen& Screen() const { return *Session->Screen; }
    JexoWalletsCollectScreenView& View() const { return *Session->View; }

    const std::shared_ptr<CollectSession> Session;
    JexoWalletsWidgetData& Widget;
    const RewardBadges& RewardBadgeInstances;
    Ref<JexoWalletsCollectScreenButtonsContentBase> ButtonsContent;
    float RewardedMultiplier = 2;

private:
    void OnCollectClick();
    void AddModifierAnimation(Sequence& sequence, const JexoWalletsWidgetModifierAnimationDataPair& animation);
    float RiseDistance() const;
    Sequence::Pointer MoveBadgesSequence();
    void MoveToTargetSequence(Action onComplete);

    Sequence::Pointer _sequence;
    bool _isAdsEnable = false;
};

}  // namespace vellicor::ui::cards

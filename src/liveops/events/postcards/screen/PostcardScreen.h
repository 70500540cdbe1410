#pragma once

#include "engine/Routine.h"
#include "liveops/events/postcards/screen/ILevelPreviewController.h"
#include "liveops/events/postcards/screen/PostcardScreenParts.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::postcards {

// Everything in which the screens of the two postcard types differ, except for code and templates.
struct PostcardScreenRules {
    std::string WinSound, CoinSound;
    std::string BuyAction = "play";  // what analytics calls a press of the play button that pays keys
    bool ReportsGetMore = false;
    // Otherwise only the play button is off, and a swipe or a tap on the dots cuts the purchase short.
    bool PurchaseLocksNavigation = false;
    bool SavesBatchOnce = false;
    // As after a batch, the next card reveals its first level and may start a batch.
    bool SinglePurchaseLeadsOn = false;
    bool PlaysIfOpenedActive = false;  // otherwise the event must still be active
    bool RewardEndsLastChance = false;
    bool BackKeyWhileWaiting = false;  // for the tutorial or a reward
    bool FadesOut = false;
};

// The screen of a postcard event: the cards, the selected level, and the button that plays or buys it. A type derives
// its window from it and hands it its rules; postcard/ui/PostcardEventScreenVc.h is the example.
//
// A purchase changes the event at once, and the screen only shows it. So it may be cut short or left at any moment;
// a finished stage that the player has not seen is presented at the next opening.
class PostcardScreen : public ui::AbstractWindowViewController, public ui::IHideAnimation {
public:
    static void Describe(auto& fields) { fields.template Class<PostcardScreen, ui::AbstractWindowViewController>(); }

    std::string ScreenId() const override { return "ge_screen"; }

    events::StageEvent& Ev() const { return *_settings.Ev; }
    PostcardScreenParts& Parts() const { return *Ref(Get<PostcardScreenParts>()); }
    PostcardLevelView* SelectedLevelView() const { return _selectedLevelView.Get(); }
    // Returns true while the screen is about to show something by itself, or is showing it.
    bool IsAnyAnimationPlayed() const { return _isIntroducing || _purchase || _course != Course::Free; }

    void OnDestroyed() override;

protected:
    struct Purchase {
        uint32_t Stage = 0;
        uint32_t CompletedBefore = 0;  // levels of that stage
        PostcardStageView::Cells Cells;
        bool IsBatch = false, CompletesStage = false;
    };
    enum class PurchaseEnd { Shown, CutShort, ScreenLeft };

    // A type's window calls it from its Open.
    void OpenWith(PostcardEventScreenSettings settings);

    // ---- Hooks ----
    virtual const PostcardScreenRules& Rules() const = 0;
    virtual std::shared_ptr<events::ILevelPreviewController> LevelPreviewOfHost() const { return nullptr; }
    virtual std::shared_ptr<events::IPostcardLeaderboardAnimationController> CardAnimationOfHost() const {
        return nullptr;
    }
    virtual void OnShowing() {}                  // the screen is active, and its cards are about to be built
    virtual void OnCardShown(uint32_t stage) {}  // at the opening, and whenever a turn begins
    virtual void OnLevelChosen(const events::StageLevel& level) {}  // at the opening or by a tap; may be null
    virtual void OnControlsChanged(bool acceptsInput) {}
    // The first comes before anything is paid. The second follows it exactly once, even if nothing could be bought.
    virtual void OnPurchaseStarting() {}
    virtual void OnPurchaseEnded(const Purchase& purchase, PurchaseEnd how) {}
    // The tutorial is out of the way. A type with an introduction of its own calls SetIntroducing while that is due.
    virtual void OnIntroduced() { GoOn(); }

    // ---- Helpers ----
    events::StageProgress& Progress() const { return Ev().Progress(); }
    const PostcardEventScreenSettings& Settings() const { return _settings; }
    bool AcceptsInput() const { return IsSubscribed() && !IsWaiting(); }
    void SetIntroducing(bool isIntroducing);
    void GoOn();  // shows the preview, and buys what the keys cover, unless something else is due first
    void TerminateAnimations(bool leaveScreen = false);

    // ---- The window ----
    void OnInit() override;
    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    void OnUnsubscribe() override;
    void HideLogic(Action onComplete) override;

private:
    // What the screen does by itself. A purchase may be under way besides, but only until a step is presented.
    enum class Course {
        Free,
        UnlockDue,   // a batch is about to be bought
        RewardDue,   // since the opening; there is no input until its popup opens
        Presenting,  // from a finished step until the next card has arrived
    };
    // What has led to the popup of a step's rewards.
    enum class Cause { RewardAtOpening, AwardAtOpening, SinglePurchase, Batch };

    // ---- Showing and hiding ----
    void BuildCards();
    void ShowUnwatchedStep();
    void StartOnboarding();
    void OnSafeAreaApplied();
    void PlayHide(Action hideLogic, Action onComplete) override;
    void StopEverything();
    void OpenStartScreen();
    Routine LeaveAfterPopup();

    // ---- Controls ----
    bool IsWaiting() const { return _isIntroducing || _course == Course::RewardDue; }
    bool IsBusy() const { return _purchase || _course == Course::UnlockDue || _course == Course::RewardDue; }
    template <class... Args>
    std::function<void(Args...)> WhenAccepted(void (PostcardScreen::*handler)(Args...));
    void UpdateControls();
    void UpdatePlayButton();
    bool ReturnToStartScreenForCompletedEvent();
    void OnBack();
    void OnInfo();
    void OnPlayButtonClick();
    void OnPreviewClick();
    void TryRun();

    // ---- Cards and levels ----
    PostcardLevelView* NextLevelView() const;
    void TurnToCard(int index, Action onArrived = {});
    void FollowTurn();
    void FollowCard();
    void OnPaginatorClick(bool isForwardMove);
    void OnSwiped();
    void OnLevelClick(PostcardLevelView& cell);
    void OnStageMissClick() { _preview->HideAnimation(true, {}); }
    void SetSelectedLevelView(PostcardLevelView* cell);
    void TellPreviewOfSelection();
    void RevealNextLevel();

    // ---- Purchases and rewards, in PostcardScreenPurchases.cpp ----
    const PostcardWalletAnimationSettings& Times() const {
        return _settings.EventScreenSettings->WalletAnimationSettings;
    }
    void ShowBalance();
    uint32_t Buy(const PostcardStageView::Cells& cells, bool isBatch);
    void TryPurchaseLevel();
    PostcardStageView::Cells DueBatch() const;
    void StartAutoUnlocking();
    void DoBatchAnimation();
    void EndPurchase(PurchaseEnd how);
    void CountUp(const Purchase& purchase, bool withAnimation);
    void OpenNextStage(Cause cause);
    bool LeadsOn(Cause cause) const;
    void ShowRewardAnimation(uint32_t stage, Cause cause);
    void ShowRewardsPopup(Cause cause);
    void AfterRewardPopupLogic(Cause cause);
    void OpenEndOfMovesPopup();
    Routine LaunchAnimationWithDelay(uint32_t value);

    PostcardEventScreenSettings _settings;
    std::shared_ptr<events::ILevelPreviewController> _preview;  // never null once the screen is opened
    Ref<PostcardLevelView> _selectedLevelView;
    int _playableCardIndex = 0;  // it follows the progress once a purchase has been shown
    std::optional<Purchase> _purchase;
    Tween::Pointer _unlockSequence, _rewardDelay;
    bool _wasActiveWhenOpened = false;
    bool _wasVisible = false;     // a popup has covered it since it was shown
    bool _isIntroducing = false;  // the tutorial or the type's own introduction is due
    Course _course = Course::Free;
};

}  // namespace vellicor::postcards

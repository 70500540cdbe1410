#pragma once

#include <string>
#include <vector>

namespace vellicor::events {

// Everything in which the screens of one type of event differ from the others, except for code and assets. A type has
// one constant of this.
struct EventUiRules {
    // The names of the popups' texts, after the type's prefix.
    struct TextNames {
        std::string Title = "title", Ok = "ok", Next = "continue", Play = "play_now";
        std::string PromoText = "promo_popup_text";
        std::string TutorialTitle = "tutorial_title", RewardTitle = "finish_win_title";
        std::string LoseText = "finish_time_desc", LoseTimer = "finish_lose_timer";
        std::string GetMoreTitle = "get_more_title", GetMoreText = "get_more_text", Cancel = "cancel";
        // Where one of these is empty, the general text of the first line serves.
        std::string TutorialNext, TutorialOk, RewardNext, RewardOk, LoseTitle, LoseOk;
    };

    // How far each popup lies above the framework's sorting order and the addition of the event's package.
    struct SortingSteps {
        int Alert = 0, Tutorial = 0, Finish = 0, Reward = 0, GetMore = 0, Promo = 0, Locked = 0;
        bool AlertsTakeAddition = true, LockedTakesAddition = true;
    };

    struct GetMoreRules {
        std::string ScreenId, Placement;
        bool ReportsBackKey = false;  // as "cancel"
        float TitleMinHeight = 0;
        float HeightAfterText = 158;
    };

    struct BannerRules {
        bool LocksAfterFinishPopup = true;  // otherwise a banner is never locked once that popup was shown
        bool ReportsPendingUnlock = false;  // once more, as an active banner
        bool TapSkipsUnlock = false;        // once the conditions are met, a tap opens the event under the closed lock
        bool LockedTapFallsBack = false;    // to the event's screen, if the locked popup can't open
        bool TakesTapsWhenOver = false;     // until the event has gone; otherwise only while it is active
        bool ReportsTapFirst = false;       // before the tap opens anything; otherwise afterwards
    };

    struct WidgetRules {
        enum class Setup { First, FirstOfMode, LastOfMode };

        Setup CardSetup = Setup::First, WalletSetup = Setup::First;
        bool RemembersUnmovedLock = false;  // a lock that a card has shown opens before the player's eyes in any case
        bool ReportsModifiers = false;      // a wallet's reported amount includes what they add
        std::string Placement = "g_event_winscreen";
        std::string ToEvent = "widget_to_event";  // the text of the progress card's button, after the type's prefix
        std::string PromoTitle = "promo_widget_title", PromoButton = "promo_widget_button";
        std::string PromoText = "promo_widget_text";
        bool ReportsLockedPromoAsLocked = true;  // otherwise only the lock's own card is reported so
        bool ReportsEmptyBoost = false;          // a wallet that is collected without a boost reports an income of 0
    };

    std::string ColorPrefix;  // of the type's theme keys, as in "um_sort_"
    TextNames Texts;
    bool TextsFallBack = false;                      // the game's own text stands in for one that a popup lacks
    std::string BannerSource = "GetBannerTemplate";  // in the report of a banner without a path
    SortingSteps Sorting;

    bool PopsUpOnWinScreen = false;
    bool AlertWaitsForClick = false;     // its second button acts when the click has sounded
    bool LockedSliderShowsLast = false;  // the locked popup's slider shows what the player saw last, not the present
    bool NeedsHostColors = false;        // without all of its colours, the game's own screens take none from an event

    GetMoreRules GetMore;
    BannerRules Banner;
    WidgetRules Widgets;
};

// Where the packages of one event keep what the shared screens need. What has no path is not shown.
struct EventUiPaths {
    // ---- In the banner package ----

    std::string Banner;     // a template with an EventBanner
    std::string BannerArt;  // an EventArtScriptableData

    // ---- In the resources package ----

    std::string Tutorials;                         // a CommonTutorialSliderPagesScriptable
    std::string Rewards;                           // an EventRewardsSliderPagesScriptable
    std::string LoseContent, GetMoreContent;       // templates with a CommonPopupContentBase
    std::string PromoPopup, LockedPopup;           // each an EventPopupScriptableData
    std::string LockedBackground;                  // a CommonPopupBackgroundScriptable; it replaces that of LockedPopup
    std::string AppIcon;                           // an EventAppIconScriptableData
    std::string ProgressFrame;                     // a card that replaces the standard one around ProgressCard
    std::string ProgressCard;                      // a template with an EventCardContent
    std::string ProgressArt, PromoArt, WalletArt;  // each an EventArtScriptableData

    int AdditionalSortingIndex = 0;  // of the popups
    bool EnableRewardedForWallet = true;
};

}  // namespace vellicor::events

/*
 * Registers the component classes of the daily challenge's screens with the application's asset
 * registry, in groups that roughly follow the screens.
 */
#include "liveops/daily/ui/InstallDailyChallengeUi.h"

#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/daily/ui/DailyChallengeCupWindow.h"
#include "liveops/daily/ui/DailyChallengeTutorialPopupVc.h"
#include "liveops/daily/ui/banners/DailyChallengeBannerView.h"
#include "liveops/daily/ui/calendar/DailyChallengeCalendarWindow.h"
#include "liveops/daily/ui/results/DailyChallengeResultScreens.h"

namespace vellicor::daily {

void InstallDailyChallengeUiClasses() {
    // This must stay a reference, because the classes have to reach the application's own registry
    // and not a copy.
    ComponentRegistry& registry = App().GetAssets().Registry();
    // Components used by several screens come first. DailyChallengeScreencastSettings isn't among
    // them: it is a plain struct that is reached through App().Shared.
    registry.Add<DailyChallengeCircleMeshEffect, DailyThemedMeshEffectColor, DailyChallengeMovingObject,
                 DailyChallengeRectDuplication, PopupDefaultAnimation, DailyChallengePopoverLayoutController,
                 DailyChallengeAnimatedButton, DailyChallengeParticles, DailyChallengeToast>();
    registry.Add<DailyChallengeCalendarWindow, DailyChallengeMonthPager, DailyChallengeCalendarBackdrop,
                 DailyChallengePlayButton, DailyChallengeStarFlight, DailyChallengeScrollController,
                 DailyChallengeScrollRow>();
    registry.Add<DailyChallengeCalendarMonthBehaviour, DailyChallengeCalendarMonthInfo,
                 DailyChallengeMonthContentLayoutController, DailyChallengeCalendarRowLayoutController,
                 DailyChallengeCalendarDayStarBehaviour, DailyChallengeCalendarDayImageBehaviour,
                 DailyChallengeCompletedDayBehaviour, DailyChallengeNumberSprites>();
    // The popup and its page are separate entries, because the popup creates its pages from
    // templates of their own.
    registry.Add<DailyChallengeCupImage, DailyChallengeCupWindow, DailyChallengeTutorialPopupVc,
                 DailyChallengeTutorialSliderPage>();
    // The two abstract banner bases are left out: their UpdateView is pure virtual, so no object
    // of them can be created.
    registry.Add<DailyChallengeBannerContent, DailyChallengeBannerView, DailyChallengeBannerControllerLegacy>();
    registry.Add<DailyChallengeWinScreen, DailyChallengeLoseScreen, DailyChallengeWidgetList,
                 DailyChallengeWinScreenDynamicEmptySpace, DailyChallengeWinScreenWidgetsDependentLayoutElement>();
}

}  // namespace vellicor::daily

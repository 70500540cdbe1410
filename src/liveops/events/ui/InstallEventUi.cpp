/*
 * Puts the events' shared UI classes into the registry of the application's assets: settings,
 * theme and text data first, then small controls, banners and popups. The classes go in as
 * template arguments, without instances, and this code keeps no state of its own. App() and its
 * assets have to be available before the call.
 */
#include "liveops/events/ui/InstallEventUi.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/kit/EventBannerData.h"
#include "liveops/events/kit/EventTexts.h"
#include "liveops/events/ui/EventThemes.h"
#include "liveops/events/ui/EventUiSettings.h"
#include "liveops/events/ui/banners/BannerAdapters.h"
#include "liveops/events/ui/banners/ClientEventsBannersController.h"
#include "liveops/events/ui/components/AwardPicture.h"
#include "liveops/events/ui/components/CommonAvatarBadge.h"
#include "liveops/events/ui/components/CommonEventsButtons.h"
#include "liveops/events/ui/components/CommonEventsGiftBox.h"
#include "liveops/events/ui/components/CommonEventsLocalizedTmpText.h"
#include "liveops/events/ui/components/CommonEventsThemedLists.h"
#include "liveops/events/ui/popups/CommonAvatarPopups.h"
#include "liveops/events/ui/popups/CommonFinishPopup.h"
#include "liveops/events/ui/popups/CommonGradualLaunchLockedPopup.h"
#include "liveops/events/ui/popups/CommonPagedPopups.h"
#include "liveops/events/ui/popups/CommonPromoPopups.h"

namespace vellicor::events {

void InstallEventUiClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    // Both classes have a static Describe that pairs names with members, such as "vcsPhone" with
    // VcsPhone, so a member added to either needs its own line there to get a name.
    registry.Add<EventCoreSettingsSceneScriptable, EventCoreSettingsUiScriptable>();
    registry.Add<CommonEventThemesProviderSimpleScriptableStrings, EventBannerData, LocalizationKeysSwapDictionary>();

    registry.Add<CommonEventsLocalizedTmpText>();
    registry.Add<CommonEventsThemedColorList, CommonEventsThemedSpriteList, CommonEventsThemedStateList>();
    registry.Add<CommonEventsAnimatedButton, CommonEventsIconButton, CommonEventsButtonStyle>();
    registry.Add<AwardPicture, CommonAvatarBadge, CommonEventsGiftBox>();

    registry.Add<EventBannerAdapter, EventBannerUiAdapter, SimpleBannerHolder, ClientEventsBannersController>();

    // One call takes several classes, so another popup can join a list here once its header is
    // included above.
    registry.Add<FixedHeightContent, CommonEventsPopupBackgroundController, CommonPopupBackgroundScriptable>();
    registry.Add<CommonPromoPopupVc, CommonPromoPopupWithGradientVc, CommonFinishPopupVc>();
    registry.Add<CommonGradualLaunchLockedPopupVc, CommonAvatarPromotionPopupVc, CommonAvatarRewardPopupVc>();
    registry.Add<CommonRewardPopupVc, CommonTutorialPopupVc, CommonTutorialSliderPagesScriptable>();
    registry.Add<CommonSliderPage, CommonRewardSliderPageAward, CommonRewardSliderPageCounted>();
}

}  // namespace vellicor::events

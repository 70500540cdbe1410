/*
 * Registers the component and asset classes of the rewarded popup with the application's asset
 * registry, grouped as settings, popup, buttons and content.
 */
#include "engagement/rewarded/InstallRewarded.h"

#include "engagement/rewarded/RewardedPopupVc.h"
#include "engagement/rewarded/RewardedTheme.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"

namespace vellicor::engagement {

void InstallRewardedClasses() {
    // The registry belongs to the running application, so App() and its assets must exist before
    // this is called. A new rewarded class that assets refer to has to be added to one of the
    // lists here.
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<RewardedManagerSettings, ThemeSettingRewarded>();
    registry.Add<RewardedPopupVc, RewardedUiConfigurator, RewardedMask, RewardedPopupAnimation>();
    registry.Add<RewardedAdButton, RewardedCancelButton, RewardedSpecialButtonSample>();
    registry.Add<RewardedPopupContentComposite, RewardedPopupContentPartSprite, RewardedPopupContentPartText>();
    registry.Add<RewardedPopupContentNoAds, RewardedPopupContentSprite, RewardedPopupContentSpriteCounted,
                 RewardedPopupContentText>();
}

}  // namespace vellicor::engagement

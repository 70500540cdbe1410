/*
 * Adds the postcard event's settings, data, screen and widget classes to the registry of the
 * application's assets, then lets the postcard views add their own, so App() and its assets must
 * be ready before the one call that does both.
 */
#include "liveops/events/postcard/InstallPostcard.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/postcard/PostcardSettings.h"
#include "liveops/events/postcard/ui/PostcardEventScreenVc.h"
#include "liveops/events/postcard/ui/PostcardWinScreenWidgets.h"
#include "liveops/events/postcards/InstallPostcardViews.h"

namespace vellicor::postcard {

void InstallPostcardClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<PostcardSettingsScriptable, PostcardEventBannerData, PostcardEventBundleData>();
    registry.Add<events::PostcardEventPostcardSpritesScriptable>();
    registry.Add<PostcardEventScreenVc, PostcardWinScreenWidgetContent>();
    postcards::InstallPostcardViewClasses();
}

}  // namespace vellicor::postcard

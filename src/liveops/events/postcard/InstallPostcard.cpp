#include "liveops/events/postcard/InstallPostcard.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/postcard/PostcardSettings.h"

namespace vellicor::postcard {

void InstallPostcardClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<PostcardSettingsScriptable, PostcardEventBannerData, PostcardEventBundleData>();
    registry.Add<events::PostcardEventPostcardSpritesScriptable>();
}

}  // namespace vellicor::postcard

/*
 * Prepares the platform layer in one pass: it asks the device about its screen, registers
 * components, declares log tags and then starts analytics. It keeps no state of its own.
 */
#include "platform/InstallPlatform.h"

#include "core/log/ELog.h"
#include "core/screen/CoreDeviceOrientationManager.h"
#include "core/screen/SafeAreaAnchors.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "platform/ab/JexoAbController.h"
#include "platform/ads/AdsManager.h"
#include "platform/ads/BannerRectHandler.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/app/JexoAppController.h"
#include "platform/config/JexoConfig.h"
#include "platform/crash/JexoCrashlytics.h"
#include "platform/helpdesk/JexoZendesk.h"
#include "platform/metrics/InAppUpdate.h"
#include "platform/metrics/JexoMetrics.h"
#include "platform/screen/NativeScreen.h"
#include "platform/store/JexoStoreController.h"
#include "platform/transport/WrapperContext.h"
#include "platform/utils/JexoDeeplink.h"
#include "platform/utils/JexoUtils.h"

namespace vellicor::platform {

void InstallPlatform() {
    AskDeviceAboutItsScreen();
    // The components of the core come first, then those of the platform; a new component type has
    // to be added to one of these calls.
    App().GetAssets().Registry().Add<CoreDeviceOrientationManager, SafeAreaAnchors>();
    App().GetAssets().Registry().Add<BannerRectHandler, JexoCrashlytics, HelpDeskFields>();
    // Only the tags in this list are declared, so a module with a new tag needs an entry here.
    for (const char* tag : {JexoAbController::Tag, AdsManager::Tag, TalvenorAnalytics::Tag, JexoAppController::Tag,
                            InAppUpdate::Tag, JexoConfig::Tag, JexoDeeplink::Tag, JexoMetrics::Tag,
                            JexoStoreController::Tag, JexoUtils::Tag, JexoZendesk::Tag, WrapperContext::Tag}) {
        ELog::Declare(ELogAttribute(tag));
    }
    // Comes last, when the components are registered and the tags declared.
    TalvenorAnalytics::OnBeforeSplashScreen();
}

}  // namespace vellicor::platform

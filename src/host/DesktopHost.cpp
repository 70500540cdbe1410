/*
 * Answers the game's calls for Android classes with objects of the desktop. The constructor fills
 * one table from class path to module, and FindClass looks in it, so a class that isn't entered
 * there doesn't exist for the game. The modules that take _device share its settings, state and
 * message queue. Start has to come before Running, which finds the host through a record in the
 * application.
 */
#include "host/DesktopHost.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "host/AchievementsPage.h"
#include "host/Card.h"
#include "host/MakerSite.h"
#include "host/Notice.h"
#include "host/NotificationBanner.h"
#include "host/modules/AdsModule.h"
#include "host/modules/ConsentModule.h"
#include "host/modules/ContentModules.h"
#include "host/modules/DebugModules.h"
#include "host/modules/GamesModule.h"
#include "host/modules/HelpDeskModule.h"
#include "host/modules/LifecycleModule.h"
#include "host/modules/NotificationsModule.h"
#include "host/modules/RateUsHelper.h"
#include "host/modules/ReportModules.h"
#include "host/modules/ScreenModules.h"
#include "host/modules/StoreModule.h"
#include "host/modules/SystemModules.h"
#include "host/modules/UtilsModule.h"
#include "host/modules/VibratorModules.h"
#include "platform/games/IGamesClient.h"
#include "platform/transport/AndroidInvoker.h"

namespace vellicor::host {

using platform::AndroidInvoker;
using platform::AndroidModule;

namespace {

// The record doesn't own the host: once its last owner is gone, Running throws instead of handing
// out a dead object.
struct RunningHost {
    std::weak_ptr<DesktopHost> Host;
};

}  // namespace

DesktopHost& DesktopHost::Running() {
    std::shared_ptr<DesktopHost> host = App().Shared<RunningHost>().Host.lock();
    if (!host) throw std::logic_error("no desktop host is running");
    return *host;
}

std::shared_ptr<DesktopHost> DesktopHost::Start() {
    // Registered before the modules exist, so that the types are known by the time one of them
    // opens a card or a notice.
    App().GetAssets().Registry().Add<Notice, NotificationBanner, Card, BannerCard, RatingDialog>();
    App().GetAssets().Registry().Add<AchievementsPage, AchievementRow>();
    StandInForMakerSite();
    std::shared_ptr<DesktopHost> host(new DesktopHost);
    AndroidInvoker::Connect(host);
    // Recorded last: on a first start, Running still throws while the constructor and Connect are
    // at work.
    App().Shared<RunningHost>().Host = host;
    return host;
}

DesktopHost::DesktopHost() {
    // Takes the key from the invoker, so that both sides use one spelling; classes outside
    // AndroidModule are entered below by their path. A second entry under the same path would
    // replace the first.
    auto add = [&](AndroidModule module, std::shared_ptr<platform::IAndroidNativeInvoker> nativeClass) {
        _classes[AndroidInvoker::GetNativeClassName(module)] = std::move(nativeClass);
    };
    add(AndroidModule::Lifecycle, std::make_shared<LifecycleModule>(_device));
    add(AndroidModule::Consent, std::make_shared<ConsentModule>(_device));
    add(AndroidModule::Ads, std::make_shared<AdsModule>(_device));
    add(AndroidModule::Ab, std::make_shared<AbModule>(_device));
    add(AndroidModule::Analytics, std::make_shared<AnalyticsModule>(_device));
    add(AndroidModule::Rate, std::make_shared<RateModule>(_device));
    add(AndroidModule::CrossPromo, std::make_shared<CrossPromoModule>(_device));
    add(AndroidModule::Config, std::make_shared<ConfigModule>(_device));
    add(AndroidModule::EnginePlugin, std::make_shared<EnginePluginModule>(_device));
    add(AndroidModule::Id, std::make_shared<IdModule>(_device));
    add(AndroidModule::Stability, std::make_shared<StabilityModule>(_device));
    add(AndroidModule::JexoUtils, std::make_shared<UtilsModule>(_device, [this] {
            // Set before Quit, so that whoever ends the run can tell a restart from an ordinary
            // exit.
            _isRestartRequested = true;
            App().Quit();
        }));
    add(AndroidModule::Store, std::make_shared<StoreModule>(_device));
    add(AndroidModule::Zendesk, std::make_shared<HelpDeskModule>(_device));
    add(AndroidModule::WrapperAndroid, std::make_shared<WrapperModule>(_device));
    add(AndroidModule::Crashlytics, std::make_shared<CrashlyticsModule>(_device));
    add(AndroidModule::AppUpdatePlugin, std::make_shared<AppUpdateModule>(_device));
    add(AndroidModule::MetricsPlugin, std::make_shared<MetricsModule>(_device));
    _classes[platform::IGamesClient::NativeClass] = std::make_shared<GamesModule>(_device);
    _classes[App().Options().PackageId + ".Notifications"] = std::make_shared<NotificationsModule>(_device);
    _classes[platform::DeviceOrientationListenerAndroid::NativeClass] = std::make_shared<OrientationListenerModule>();
    _classes[platform::NativeScreenInsets::NativeClass] = std::make_shared<CoreEngineUtilsModule>();
    // The dollar sign is Java's mark for a nested class, here VERSION inside Build.
    _classes["android/os/Build$VERSION"] = std::make_shared<BuildVersion>();
    _classes["android/os/VibrationEffect"] = std::make_shared<VibrationEffect>();
    _classes[AppUtilsModule::ClassName] = std::make_shared<AppUtilsModule>(_device);
    _classes[CpuUtilsModule::ClassName] = std::make_shared<CpuUtilsModule>();
    _classes[RamUtilsModule::ClassName] = std::make_shared<RamUtilsModule>();
    _classes[CrashlyticsUtilsModule::ClassName] = std::make_shared<CrashlyticsUtilsModule>(_device);
    _classes[RateUsHelper::ClassName] = std::make_shared<RateUsHelper>(_device);
    _classes[App().Options().PackageId + ".MemoryUtils"] = std::make_shared<MemoryModule>();
    _classes[App().Options().PackageId + ".BuildConfig"] = std::make_shared<BuildConfig>();
}

// The path is compared as it stands, so slashes and dots are not interchangeable. Repeated calls
// for one path get the same object, and what a module keeps in its members lasts from call to
// call.
std::shared_ptr<platform::IAndroidNativeInvoker> DesktopHost::FindClass(const std::string& path) {
    auto found = _classes.find(path);
    if (found == _classes.end()) throw platform::NativeCallError("the desktop has no native class " + path);
    return found->second;
}

}  // namespace vellicor::host

#include "liveops/adapters/events/WaterSortHost.h"

#include "app/ads/interstitials/Interstitials.h"
#include "app/common/Constants.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "liveops/adapters/events/KitHost.h"
#include "liveops/events/watersort/WaterSortController.h"
#include "liveops/events/watersort/WaterSortSettings.h"

namespace vellicor::adapters {

namespace {

// Shows the game's own banner and interstitials on the event's screen.
class WaterSortAdvertiseController : public Object, public watersort::IWaterSortAdvertiseController {
public:
    explicit WaterSortAdvertiseController(Ref<app::AdsVellicorManager> adsManager) : _adsManager(adsManager) {}

    void ShowBanner(Vec2) override {
        _usesBanner = true;
        _adsManager->ShowBanner(platform::JexoBannerPosition::bottom, app::Constants::AdsPlacements::Bottom);
    }
    void HideBanner() override {
        _restoresBanner = false;
        if (_adsManager) _adsManager->HideBanner();
    }
    // The banner comes back afterwards, but not to an event that has it switched off and keeps no room for it, nor if
    // the event's screen has closed meanwhile.
    void ShowInterstitial() override {
        _restoresBanner = _usesBanner;
        const auto restoreBanner = [this] {
            if (_restoresBanner) ShowBanner({});
        };
        _adsManager->ShowInterstitial<app::WaterSortInter>({}, WhileAlive(this, restoreBanner));
    }

private:
    Ref<app::AdsVellicorManager> _adsManager;
    bool _usesBanner = false, _restoresBanner = false;
};

}  // namespace

std::shared_ptr<events::IEventTypeController> CreateWaterSort(IContext& services) {
    using watersort::WaterSortSettingsScriptable;
    const auto type = std::make_shared<watersort::WaterSortController>(watersort::WaterSortControllerInitializationData{
        .Settings = App().GetAssets().Get<WaterSortSettingsScriptable>(WaterSortSettingsScriptable::Shipped),
        .AdvertiseController =
            std::make_shared<WaterSortAdvertiseController>(services.GetInstance<app::AdsVellicorManager>()),
        .Setup = KitSetupWithVideosOf(services)});
    FollowAdsState(*type, services);
    return type;
}

}  // namespace vellicor::adapters

/*
 * Adds the carousel's component classes to the registry of the application's assets, which it
 * reaches through App(), so the application must exist by then. JexoBannerViewBase can't be
 * listed: it leaves IsFirstShow pure and has no instances of its own.
 */
#include "ui/banners/InstallBanners.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "ui/banners/BannerLook.h"
#include "ui/banners/ClientBannersController.h"
#include "ui/banners/JexoBannerHolder.h"
#include "ui/banners/TimerJexoBannerView.h"

namespace vellicor::ui::banners {

void InstallBannerClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<ClientBannersController, BannersScrollController, FocusStateController>();
    registry.Add<DeviceSpecificBannersLayoutSettings, AnimationSettings>();
    registry.Add<JexoBannerHolder, JexoBannerButton, TimerJexoBannerView>();
    registry.Add<BannerLook, LockedBannerLook>();
}

}  // namespace vellicor::ui::banners

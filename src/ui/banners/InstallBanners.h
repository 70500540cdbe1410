#pragma once

namespace vellicor::ui::banners {

// Tells the assets about the carousel, its holders and the standard banners.
void InstallBannerClasses();

}  // namespace vellicor::ui::banners

#pragma once

#include <string>

#include "core/screen/ScreenUtils.h"
#include "engine/assets/Asset.h"

namespace vellicor::events {

// The entry of a banner package: where in it the banner, its texts and its colours are.
class EventBannerData : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventBannerData, Asset>();
        fields("bannerUiPhonePath", &EventBannerData::BannerUiPhonePath);
        fields("bannerUiTabletPath", &EventBannerData::BannerUiTabletPath);
        fields("localizationsPath", &EventBannerData::LocalizationsPath);
        fields("themesPath", &EventBannerData::ThemesPath);
    }

    std::string BannerUiPhonePath, BannerUiTabletPath, LocalizationsPath, ThemesPath;

    const std::string& GetBannerPath() const { return ForDevice(BannerUiPhonePath, BannerUiTabletPath); }

protected:
    static const std::string& ForDevice(const std::string& phone, const std::string& tablet) {
        return ScreenUtils::IsTablet() && !tablet.empty() ? tablet : phone;
    }
};

}  // namespace vellicor::events

#pragma once

#include "ui/controls/DeviceSpecificValue.h"

namespace vellicor::ui::banners {

struct BannersLayoutSettings {
    static void Describe(auto& fields) {
        fields.template Class<BannersLayoutSettings>();
        fields("spacing", &BannersLayoutSettings::Spacing);
        fields("horizontalPadding", &BannersLayoutSettings::HorizontalPadding);
        fields("smallPadding", &BannersLayoutSettings::SmallHorizontalPadding);
        fields("maxBannersCount", &BannersLayoutSettings::MaxBannersCount);
        fields("preferredSize", &BannersLayoutSettings::PreferredSize);
        fields("isDynamicSize", &BannersLayoutSettings::IsDynamicSize);
        fields("minWidthForSmallPadding", &BannersLayoutSettings::MinWidthForSmallPadding);
    }

    float Spacing = 8;
    float HorizontalPadding = 16;
    float SmallHorizontalPadding = 8;
    int MaxBannersCount = 0;  // on screen at once; 0 is as many as fit
    Vec2 PreferredSize;
    bool IsDynamicSize = true;            // banners get narrower so that those on screen fit
    float MinWidthForSmallPadding = 320;  // viewports up to this width use the small padding
};

class DeviceSpecificBannersLayoutSettings : public DeviceSpecificValue<BannersLayoutSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<DeviceSpecificBannersLayoutSettings, DeviceSpecificValue<BannersLayoutSettings>>();
    }
};

}  // namespace vellicor::ui::banners

#pragma once

#include "engine/Describe.h"
#include "engine/Math.h"
#include "engine/Namespaces.h"

namespace vellicor::watersort {

// How the event screen divides its height.
struct WaterSortEventScreenLayoutSettings {
    struct Device {
        Vec2 BannerSize;      // on phones only its proportions count, since the advert is as wide as the screen
        float MinSpace = 10;  // above and below the field
        float TopContentHeight = 200;
        float TopContentMinHeight = 168;

        static void Describe(auto& fields) {
            fields.template Class<Device>();
            fields("bannerSize", &Device::BannerSize);
            fields("minSpace", &Device::MinSpace);
            fields("topContentHeight", &Device::TopContentHeight);
            fields("topContentMinHeight", &Device::TopContentMinHeight);
        }
    };
    struct Heights {
        float Top = 0, Bottom = 0;
        float FieldScale = 1;
    };

    Device Phone;
    Device TabletPortrait{.MinSpace = 12, .TopContentMinHeight = 192};
    Device TabletLandscape{.MinSpace = 12};
    float TopFieldSpace = 40;    // what the bottom content needs besides the field
    float BottomFieldSpace = 5;  // between the bottom content and the advert
    float BottomBackgroundOverlayOffset = 10;
    float FlowerOffset = 64;  // what the top content needs besides the garden

    static void Describe(auto& fields) {
        using Self = WaterSortEventScreenLayoutSettings;
        fields.template Class<Self>();
        fields("phone", &Self::Phone);
        fields("tabletPortrait", &Self::TabletPortrait);
        fields("tabletLandscape", &Self::TabletLandscape);
        fields("topFieldSpace", &Self::TopFieldSpace);
        fields("bottomFieldSpace", &Self::BottomFieldSpace);
        fields("bottomBackgroundOverlayOffset", &Self::BottomBackgroundOverlayOffset);
        fields("flowerOffset", &Self::FlowerOffset);
    }

    const Device& OfThisDevice() const;
    // On a screen that is too short, the top gives way first, down to its least height, and then the field shrinks.
    Heights Divide(const Device& device, float safeHeight, float fieldHeight, float bannerHeight) const;
};

}  // namespace vellicor::watersort

#pragma once

#include "engine/Rectangle.h"
#include "ui/banners/BannersLayoutSettings.h"
#include "ui/banners/BannersRegistry.h"

namespace vellicor::ui::banners {

// The numbers of the carousel's row. Positions are distances from the left edge of the scroll content, and exist for
// any index from 0 up. The banner size changes with the viewport only; the rest also follows the number of banners.
class LayoutApiMarkup : public Object {
public:
    Event<> LayoutMarkupChanged;

    void Initialize(std::shared_ptr<DeviceSpecificBannersLayoutSettings> settings, BannersRegistry& bannersRegistry,
                    Rectangle* viewport);
    void OnOrientationChanged();

    const BannersLayoutSettings& Settings() const { return _activeSettings; }
    float ViewportWidth() const { return _viewportWidth; }  // that the numbers were made for
    int MaxBannersOnScreen() const { return _maxBannersCount; }
    float Spacing() const { return _activeSettings.Spacing; }
    Vec2 BannerSize() const { return _bannerSize; }
    float DynamicPadding() const;  // centres the banners that are on screen
    float ContentSize() const;

    float GetLeftCornerPosition(int index) const;
    float GetRightCornerPosition(int index) const { return GetLeftCornerPosition(index) + _bannerSize.x; }
    float GetCenterPosition(int index) const { return GetLeftCornerPosition(index) + _bannerSize.x / 2; }

private:
    void OnCountChanged(int count);
    float WidthOfRow(int count) const;

    std::shared_ptr<DeviceSpecificBannersLayoutSettings> _settingsSet;
    Ref<Rectangle> _viewport;
    BannersLayoutSettings _activeSettings;
    float _viewportWidth = 0;
    int _activeBannersCount = 0;
    int _maxBannersCount = 1;
    Vec2 _bannerSize;
};

}  // namespace vellicor::ui::banners

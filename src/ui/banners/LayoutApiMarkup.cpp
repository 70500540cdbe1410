/*
 * Works out the row's numbers in two steps. OnOrientationChanged takes the settings and the
 * viewport's width, and fixes how many banners fit and how wide one is. The getters derive padding
 * and positions from these and the current count at each call, so LayoutMarkupChanged goes out
 * only after the fields are up to date.
 */
#include "ui/banners/LayoutApiMarkup.h"

#include <algorithm>
#include <cmath>

namespace vellicor::ui::banners {

void LayoutApiMarkup::Initialize(std::shared_ptr<DeviceSpecificBannersLayoutSettings> settings,
                                 BannersRegistry& bannersRegistry, Rectangle* viewport) {
    _settingsSet = std::move(settings);
    _viewport = viewport;
    _activeBannersCount = bannersRegistry.ActiveBannersCount();
    bannersRegistry.ActiveBannersCountChanged.Add(this, &LayoutApiMarkup::OnCountChanged);
    OnOrientationChanged();
}

void LayoutApiMarkup::OnOrientationChanged() {
    const BannersLayoutSettings& settings = _activeSettings = _settingsSet->Value();
    _viewportWidth = _viewport->Size().x;
    bool isWide = _viewportWidth > settings.MinWidthForSmallPadding;
    float room = _viewportWidth - 2 * (isWide ? settings.HorizontalPadding : settings.SmallHorizontalPadding);

    float step = std::max(settings.PreferredSize.x + settings.Spacing, 1.0f);
    // A row of n banners has n - 1 gaps, so one spacing is added to the room first. With room
    // 1000, width 300 and spacing 20, 1020 / 320 is 3.19, and 3 fit.
    int fitting = static_cast<int>(std::floor((room + settings.Spacing) / step));
    _maxBannersCount = settings.MaxBannersCount > 0 ? settings.MaxBannersCount : std::max(fitting, 1);

    _bannerSize = settings.PreferredSize;
    if (settings.IsDynamicSize) {
        // The same sum backwards: 4 banners in a room of 1000 with spacing 20 get 1020 / 4 - 20 =
        // 235 each. This only narrows the preferred width.
        float share = (room + settings.Spacing) / static_cast<float>(_maxBannersCount) - settings.Spacing;
        _bannerSize.x = std::min(_bannerSize.x, std::max(share, 0.0f));
    }
    LayoutMarkupChanged();
}

void LayoutApiMarkup::OnCountChanged(int count) {
    _activeBannersCount = count;
    LayoutMarkupChanged();
}

// The count must be at least 1, as both callers ensure; 0 would give minus one spacing.
float LayoutApiMarkup::WidthOfRow(int count) const {
    return (_bannerSize.x + Spacing()) * static_cast<float>(count) - Spacing();
}

float LayoutApiMarkup::DynamicPadding() const {
    if (_activeBannersCount < 1) return 0;
    // Two banners of 300 with spacing 20 in a viewport of 1000 leave (1000 - 620) / 2 = 190 on
    // each side.
    return (_viewportWidth - WidthOfRow(std::min(_maxBannersCount, _activeBannersCount))) / 2;
}

float LayoutApiMarkup::ContentSize() const {
    if (_activeBannersCount <= _maxBannersCount) return _viewportWidth;
    return 2 * DynamicPadding() + WidthOfRow(_activeBannersCount);
}

float LayoutApiMarkup::GetLeftCornerPosition(int index) const {
    return DynamicPadding() + (_bannerSize.x + Spacing()) * static_cast<float>(index);
}

}  // namespace vellicor::ui::banners

/*
 * Lays out the event screen from three inputs: the safe area, the size of the advert and the
 * unscaled size of the field. The settings turn these into heights, which are then applied to the
 * contents, the backgrounds, the garden and the ruler. It runs again whenever the screen is
 * resized or turned.
 */
#include "liveops/events/watersort/screen/WaterSortEventScreenView.h"

#include "core/screen/ScreenUtils.h"
#include "liveops/events/watersort/WaterSortController.h"

namespace vellicor::watersort {

Vec2 WaterSortEventScreenView::BannerSize() const {
    const WaterSortAdvertise& ads = _data.Ev->As<WaterSortEvent>().WaterSort().Advertise();
    if (ads.OverrideBannerRectSize()) return ads.GetBannerRectSize();
    const Vec2 size = _layoutSettings.OfThisDevice().BannerSize;
    // On a phone, a 320 by 50 banner on a screen 1080 wide becomes 1080 by 168.75. A width of zero
    // is returned as it is, since it can't be divided by.
    return ScreenUtils::IsTablet() || size.x <= 0 ? size : size * (GetRectangle()->Size().x / size.x);
}

void WaterSortEventScreenView::UpdateLayout() {
    // BannerSize() reads the event, so there is nothing to lay out before the data has arrived.
    if (!_data.Ev) return;
    const auto& device = _layoutSettings.OfThisDevice();
    const Area safe = ScreenUtils::ScaledSafeArea(*GetRectangle());
    const float banner = BannerSize().y;
    const auto heights = _layoutSettings.Divide(device, safe.height, Layout->FieldSize().y, banner);
    // The safe area counts from the bottom of the screen, so this is the strip above it. The
    // backgrounds cover such strips, while the contents stay inside.
    const float above = GetRectangle()->Size().y - safe.MaxY();
    const float below = safe.y + banner + _layoutSettings.BottomFieldSpace;

    _topBackgroundRect->SetInsetAndSize(Edge::Top, 0, above + heights.Top);
    _topContentRect->SetInsetAndSize(Edge::Top, above, heights.Top);
    _bottomContentRect->SetInsetAndSize(Edge::Top, above + heights.Top, heights.Bottom);
    _bottomBackgroundRect->SetInsetAndSize(Edge::Top, above + heights.Top, heights.Bottom + below);
    _bottomBackgroundOverlayRect->SetHeight(below + _layoutSettings.BottomBackgroundOverlayOffset);
    Layout->SetCalculatedScale(heights.FieldScale);

    const float gardenHeight = heights.Top - _layoutSettings.FlowerOffset;
    for (const auto& layer : _flowerRects) {
        layer->SetAnchoredPosition({0, -above - heights.Top});
        layer->GetNode()->SetScale(gardenHeight / layer->Size().y);
    }
    // With the phone defaults and a top of 168, the garden is 104 high instead of 136, and the
    // ruler's progress is enlarged by about 1.31 to make up for it.
    _rulerProgressRect->SetScale((device.TopContentHeight - _layoutSettings.FlowerOffset) / gardenHeight);
}

void WaterSortEventScreenView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowView::OnOrientationChanged(orientation);
    if (IsActive()) StartRoutine(FollowSafeArea());
}

// A device reports its new safe area a little after it has turned.
Routine WaterSortEventScreenView::FollowSafeArea() {
    for (int frame = 0; frame < 3; ++frame) {
        co_await EndOfFrame();
        UpdateLayout();
    }
}

}  // namespace vellicor::watersort

/*
 * Picks the measures for the current kind of device and splits the height that the advert leaves
 * into a top part and a bottom part, with the scale at which the field fits the latter.
 */
#include "liveops/events/watersort/screen/WaterSortEventScreenLayoutSettings.h"

#include "core/screen/ScreenUtils.h"

namespace vellicor::watersort {

auto WaterSortEventScreenLayoutSettings::OfThisDevice() const -> const Device& {
    if (!ScreenUtils::IsTablet()) return Phone;
    return ScreenUtils::IsLandscape() ? TabletLandscape : TabletPortrait;
}

auto WaterSortEventScreenLayoutSettings::Divide(const Device& device, float safeHeight, float fieldHeight,
                                                float bannerHeight) const -> Heights {
    constexpr float SmallestField = 0.1f;
    const float room = safeHeight - bannerHeight - BottomFieldSpace;
    const float aroundField = TopFieldSpace + 2 * device.MinSpace;
    // With the phone defaults, a safe height of 800, a field of 600 and a banner of 50, room is
    // 745, top 168, bottom 577 and the scale 517 / 600, about 0.86.
    const float top =
        std::min(std::max(room - fieldHeight - aroundField, device.TopContentMinHeight), device.TopContentHeight);
    const float bottom = room - top;
    return {top, bottom, std::clamp((bottom - aroundField) / std::max(fieldHeight, 1.f), SmallestField, 1.f)};
}

}  // namespace vellicor::watersort

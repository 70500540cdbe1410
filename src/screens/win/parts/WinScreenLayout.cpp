/*
 * Chooses a layout provider by whether the win screen has stars and a title, and scales a test
 * group's layout numbers. A pair with no entry of its own is logged and gets the default provider.
 */
#include "screens/win/parts/WinScreenLayout.h"

#include <fmt/format.h>

#include "app/common/EDebugUtils.h"

namespace vellicor::screens {

std::shared_ptr<IWinScreenLayoutProvider> WinScreenLayoutContainer::TryFindExact(bool hasStars, bool hasTitle) const {
    for (const auto& entry : _layouts) {
        // The first matching entry wins, so a second one with the same pair of flags has no
        // effect.
        if (entry.HasStars == hasStars && entry.HasTitle == hasTitle) return entry.Layout;
    }
    return nullptr;
}

std::shared_ptr<IWinScreenLayoutProvider> WinScreenLayoutContainer::GetClosestLayout(bool hasStars,
                                                                                     bool hasTitle) const {
    if (auto exact = TryFindExact(hasStars, hasTitle)) return exact;
    auto word = [](bool flag) { return flag ? "True" : "False"; };
    const std::string message = fmt::format("has no layout for params ({},{})", word(hasStars), word(hasTitle));
    app::EDebugUtils::LogToLocalAndAnalytics("resources", "win_screen_layout", message,
                                             app::GameHandledReason::no_data);
    return _defaultLayout;
}

void WinScreenAbTestSettings::NormalizeHeights(float coefficient) {
    // The product is cut, not rounded: 75 at a coefficient of 1.5 gives 112.5 and is stored as
    // 112. The fields change in place, so a second call scales the scaled values again.
    for (int* height : {&ContentTopPadding, &LevelBigPreviewVerticalPosition, &LevelBigPreviewHeight, &ShadowHeight,
                        &WidgetContainerTopPadding}) {
        *height = static_cast<int>(static_cast<float>(*height) * coefficient);
    }
    GlowRayScale *= coefficient;
    BigPreviewYPos *= coefficient;
}

}  // namespace vellicor::screens

/*
 * Measures the element's rectangle on the screen and hands it to the ads manager as the banner's
 * place. The world corners are reduced to two opposite ones, projected to pixels through the
 * node's camera and divided by the screen size.
 */
#include "platform/ads/BannerRectHandler.h"

#include <cmath>

#include "core/screen/DeviceScreen.h"
#include "engine/Rectangle.h"
#include "engine/ui/Places.h"
#include "platform/ads/IAdsManager.h"

namespace vellicor::platform {

void BannerRectHandler::Apply(IAdsManager& adsManager) const {
    adsManager.SetBannerNormalizedRect(NormalizedRect(), false);
}

Area BannerRectHandler::NormalizedRect() const {
    std::array<Vec3, 4> corners = GetRectangle()->WorldCorners();
    Vec3 topLeft = corners[1], bottomRight = corners[1];
    for (const Vec3& corner : corners) {
        if (corner.x <= topLeft.x && corner.y >= topLeft.y) topLeft = corner;
        if (corner.x >= bottomRight.x && corner.y <= bottomRight.y) bottomRight = corner;
    }
    const Camera* eye = engine::EyeOf(GetNode());
    Vec2 a = engine::WorldToPixel(topLeft, eye), b = engine::WorldToPixel(bottomRight, eye);
    auto screenWidth = static_cast<float>(DeviceScreen::Width()),
         screenHeight = static_cast<float>(DeviceScreen::Height());
    float x = a.x / screenWidth, width = std::fabs(b.x - a.x) / screenWidth;
    // Pixel y counts from the bottom, the result from the top: a top edge at 1728 of 1920 gives
    // 0.1.
    return {x > 0.5f ? 0 : x, 1 - a.y / screenHeight, width < 0.5f ? 1 : width, std::fabs(b.y - a.y) / screenHeight};
}

}  // namespace vellicor::platform

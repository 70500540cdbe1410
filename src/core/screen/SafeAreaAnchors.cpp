/*
 * Turns the safe area from pixels into anchors, which are fractions of the screen's height, once
 * at the start and again whenever the orientation or the screen changes.
 */
#include "core/screen/SafeAreaAnchors.h"

#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/Rectangle.h"

namespace vellicor::core {

void SafeAreaAnchors::OnStarted() {
    UpdateSafeArea();
    ScreenUtils::OrientationChanged().Add(this, &SafeAreaAnchors::OnOrientationChanged);
    App().ScreenChanged.Add(this, &SafeAreaAnchors::UpdateSafeArea);  // a window can be resized, too
}

void SafeAreaAnchors::UpdateSafeArea() {
    auto height = static_cast<float>(DeviceScreen::Height());
    Area area = ScreenUtils::SafeArea();
    Rectangle* rectangle = GetRectangle();
    // On a screen 2000 high, an area from 100 to 1900 gives anchors at 0.05 and 0.95.
    rectangle->SetAnchors({0, area.y / height}, {1, area.MaxY() / height});
    rectangle->SetAnchoredPosition({});
    rectangle->SetSizeDelta({});
}

}  // namespace vellicor::core

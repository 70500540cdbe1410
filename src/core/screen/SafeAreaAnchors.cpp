#include "core/screen/SafeAreaAnchors.h"

#include "core/screen/ScreenUtils.h"
#include "engine/Rectangle.h"

namespace vellicor::core {

void SafeAreaAnchors::OnStarted() {
    UpdateSafeArea();
    ScreenUtils::OrientationChanged().Add(this, &SafeAreaAnchors::OnOrientationChanged);
}

void SafeAreaAnchors::UpdateSafeArea() {
    auto height = static_cast<float>(DeviceScreen::Height());
    Area area = ScreenUtils::SafeArea();
    Rectangle* rectangle = GetRectangle();
    rectangle->SetAnchors({0, area.y / height}, {1, area.MaxY() / height});
    rectangle->SetAnchoredPosition({});
    rectangle->SetSizeDelta({});
}

}  // namespace vellicor::core

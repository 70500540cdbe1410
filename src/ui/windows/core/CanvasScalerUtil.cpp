/*
 * Chooses one of six reference sizes by the kind of device and the way it is held, and gives it to
 * the canvas scaler, on creation and at each later call of ApplyReferenceResolution.
 */
#include "ui/windows/core/CanvasScalerUtil.h"

#include "core/screen/ScreenUtils.h"
#include "engine/drawing/Canvas.h"
#include "engine/ui/CanvasScaler.h"

namespace vellicor::ui {

void CanvasScalerUtil::OnCreated() {
    _canvasScaler = Get<CanvasScaler>();
    ApplyReferenceResolution();
}

void CanvasScalerUtil::ApplyReferenceResolution() {
    if (!_canvasScaler) return;
    bool isLandscape = ScreenUtils::IsLandscape();
    Vec2 size;
    switch (ScreenUtils::DeviceType()) {
        case TypeOfMobileDevice::Tablet:
            size = isLandscape ? DefaultTabletLandscapeReferenceResolution : DefaultTabletReferenceResolution;
            break;
        case TypeOfMobileDevice::PhoneX:
            size = isLandscape ? DefaultTallPhoneLandscapeReferenceResolution : DefaultTallPhoneReferenceResolution;
            break;
        // Any other device counts as an ordinary phone, by default 375 by 667 upright and 667 by
        // 375 in landscape.
        default:
            size = isLandscape ? DefaultPhoneLandscapeReferenceResolution : DefaultPhoneReferenceResolution;
    }
    _canvasScaler->SetReferenceResolution(size);
    // An active canvas is fitted again at once, so it doesn't keep the old size.
    if (auto* canvas = Get<Canvas>(); canvas && canvas->IsActive()) canvas->Fit();
}

}  // namespace vellicor::ui

/*
 * Adapts sizes for the layout: it widens what a text reports, divides a layout element's heights
 * by the screen's scale, and keeps a rectangle as wide as its content up to a limit. The element's
 * heights are read once at the start, and each Apply computes from those stored values, so
 * repeated screen changes do not add up. Until they are read, Apply does nothing.
 */
#include "screens/common/ResolutionDepended.h"

#include <algorithm>

#include "core/screen/DeviceScreen.h"
#include "core/screen/ScreenUtils.h"
#include "engine/Application.h"
#include "engine/ui/Layout.h"

namespace vellicor::screens {

LayoutSize LocalizedTextLayoutElement::GetLayoutSize(Axis axis) const {
    if (!_textLayout) return {0, 0, 0};
    LayoutSize size = _textLayout->GetLayoutSize(axis);
    if (axis == Axis::Horizontal) {
        // A negative minimum counts as 0 first, so that it cannot swallow the extra space: -1 with
        // 0.2 extra gives 0.2.
        size.Min = std::max(size.Min, 0.f) + _extraSpace;
        size.Preferred += _extraSpace;
    }
    return size;
}

void ResolutionDependedLayoutElement::OnStarted() {
    if (!_layoutElement) _layoutElement = Get<LayoutElement>();
    if (!_layoutElement) return;
    _minHeight = _layoutElement->MinHeight();
    _preferredHeight = _layoutElement->PreferredHeight();
    _isInitialized = true;
    Apply();
    App().ScreenChanged.Add(this, &ResolutionDependedLayoutElement::Apply);  // a window may grow with all that is in it
}

void ResolutionDependedLayoutElement::OnDestroyed() {
    App().ScreenChanged.Remove(this, &ResolutionDependedLayoutElement::Apply);
}

void ResolutionDependedLayoutElement::Apply() {
    auto* scaler = _isInitialized ? GetInParents<CanvasScaler>() : nullptr;
    if (!scaler || !_layoutElement) return;
    Vec2 reference = scaler->ReferenceResolution();
    float byWidth = static_cast<float>(DeviceScreen::Width()) / reference.x;
    float byHeight = static_cast<float>(DeviceScreen::Height()) / reference.y;
    // The longer side over the shorter, whichever way the reference lies: 1000 by 2000 and 2000 by
    // 1000 both give 2.
    float referenceAspect = std::max(reference.y / reference.x, reference.x / reference.y);
    bool usesHeight =
        ScreenUtils::IsTablet() ? ScreenUtils::IsLandscape() : ScreenUtils::ScreenAspect() < referenceAspect;
    float scale = usesHeight ? byHeight : byWidth;
    if (scale <= 0) return;
    // On a screen 2000 wide with a reference width of 1000, scaling by width gives 2, and a stored
    // height of 100 becomes 50.
    _layoutElement->SetMinHeight(_minHeight / scale);
    _layoutElement->SetPreferredHeight(_preferredHeight / scale);
}

void ContentWidthFitter::OnLateUpdate() {
    Rectangle* own = GetRectangle();
    float width = std::min(Layout::PreferredWidth(GetNode()), _maxWidth);
    // This runs every frame, so the size is written only when it differs by more than rounding.
    if (!Approximately(width, own->SizeDelta().x)) own->SetSizeDelta({width, own->SizeDelta().y});
}

}  // namespace vellicor::screens

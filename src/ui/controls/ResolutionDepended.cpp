/*
 * Divides authored heights once, on creation, by the growth of the canvas above, so that they keep
 * their size on screen while the rest grows. A height of 90 under a scale of 1.5 becomes 60, which
 * the canvas draws as 90 again.
 */
#include "ui/controls/ResolutionDepended.h"

#include "core/screen/ScreenUtils.h"
#include "engine/ui/CanvasScaler.h"

namespace vellicor::ui {

float GetCanvasScale(const Node* node) {
    auto* scaler = node->GetInParents<CanvasScaler>();
    return scaler ? ScreenUtils::GetScaleForExpandMode(scaler->ReferenceResolution()) : 0;
}

void UiElementsResolutionDependedLayoutElement::OnCreated() {
    if (!_layoutElement) _layoutElement = Get<LayoutElement>();
    float scale = GetCanvasScale(GetNode());
    // Without a scaler above, the scale is 0; leaving here keeps the authored heights and avoids a
    // division by zero.
    if (!_layoutElement || scale <= 0) return;
    _layoutElement->SetMinHeight(_layoutElement->MinHeight() / scale);
    _layoutElement->SetPreferredHeight(_layoutElement->PreferredHeight() / scale);
}

void UiElementsResolutionDependedObject::OnCreated() {
    float scale = GetCanvasScale(GetNode());
    Rectangle* own = GetRectangle();
    if (own && scale > 0) own->SetHeight(own->Size().y / scale);
}

}  // namespace vellicor::ui

/*
 * Sizes controls from measured content: an opened list, a text that must fit on one line, and a
 * rectangle scaled by its canvas.
 */
#include "devtools/menu/widgets/PirkLabel.h"

#include "engine/Application.h"
#include "engine/drawing/Canvas.h"
#include "engine/ui/Layout.h"

namespace vellicor::devtools {

void PirkDropdownList::OnEnabled() {
    constexpr float Width = 300, Margin = 80;
    Rectangle& list = *GetRectangle();
    list.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
    list.SetAnchoredPosition({});
    list.SetWidth(Width);
    // The layout is rebuilt at once because the preferred height is read just below and has to
    // reflect the current rows.
    App().GetLayout().RebuildNow(_content.Get());
    // Leaves the margin above and below: a parent 800 high gives room for 640, and a shorter list
    // keeps its own height.
    const float room = GetNode()->Parent()->GetRectangle()->Size().y - 2 * Margin;
    list.SetHeight(std::min(Layout::PreferredHeight(_content.Get()), room));
}

void TrimWidth::SetText(Text& label, std::string text) {
    label.SetText(std::move(text));
    if (auto* trim = label.Get<TrimWidth>()) trim->Trim();
}

void TrimWidth::Trim() {
    Get<LayoutElement>()->SetMinWidth(Get<Text>()->PreferredWidth() + _rightPadding);
}

void PirkResolutionDepended::ScaleElementsVertical() {
    if (const auto* canvas = GetInParents<Canvas>()) {
        // At a scale factor of 2, a height of 1 becomes 0.5. Each call divides the current height
        // again.
        GetRectangle()->SetHeight(GetRectangle()->Size().y / canvas->ScaleFactor());
    }
}

}  // namespace vellicor::devtools

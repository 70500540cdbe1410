/*
 * Takes the panel's width from its parent, then walks down the rows, adding up gaps and heights,
 * to find the panel's height.
 */
#include "ui/windows/popups/PopupStack.h"

#include <algorithm>

#include "engine/text/Text.h"

namespace vellicor::ui {

float PopupStack::ConfigureWidth(const Rectangle* parent) {
    // With the defaults, a parent 320 wide gives min(327, 320 - 32) = 288, and one 400 wide gives
    // 327.
    if (parent) GetRectangle()->SetWidth(std::min(MaxWidth, parent->Size().x - 2 * MinIndent));
    return parent ? Width() : MaxWidth;
}

void PopupStack::ConfigureHeight(const std::vector<Row>& rows, float heightAfter) {
    float y = 0;
    for (const Row& row : rows) {
        if (!row.Part || !row.Part->GetNode()->ActiveSelf()) continue;
        const auto* text = row.Part->Get<Text>();
        float height =
            std::max(row.Height.value_or(text ? text->PreferredHeight() : row.Part->Size().y), row.MinHeight);
        row.Part->SetInsetAndSize(Edge::Top, y + row.GapBefore, height);
        y += row.GapBefore + height;
    }
    GetRectangle()->SetHeight(y + heightAfter);
}

}  // namespace vellicor::ui

/*
 * Works out the sizes of layout boxes from the text they hold, and marks the layout when such an
 * element is enabled, disabled or resized. The width has to be measured before the height, since
 * both height measurements wrap the text at Width.Preferred.
 */
#include "variants/layout/TextLayoutElements.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/ui/Layout.h"

namespace vellicor::variants {

void TextLayoutElement::MarkLayout() {
    if (GetNode()->Active()) App().GetLayout().Mark(GetNode());
}

LayoutSize MinMaxTextLayoutElement::Limited(float measured, float least, float most,
                                            OverflowDirection direction) const {
    // A measured 300 with a greatest size of 200 gives 200, or 300 if Overflow names this
    // direction or Both. The cap comes last, so it also wins over a larger least size.
    const bool isCapped = Label && most >= 0 && Overflow != direction && Overflow != OverflowDirection::Both;
    const float preferred = std::max(measured, least);
    return {least >= 0 ? least : -1, isCapped ? std::min(preferred, most) : preferred};
}

void MinMaxTextLayoutElement::MeasureWidth() {
    constexpr float NoWidthLimit = 100000;
    const float measured = Label ? Label->PreferredSizeWithin(NoWidthLimit).x : 0;
    Width = Limited(measured, MinWidth, MaxWidth, OverflowDirection::Horizontal);
}

void MinMaxTextLayoutElement::MeasureHeight() {
    const float measured = Label ? Label->PreferredSizeWithin(Width.Preferred).y : 0;
    Height = Limited(measured, MinHeight, MaxHeight, OverflowDirection::Vertical);
}

void ContainedTextLayoutElement::FitWidth(float allowance) {
    if (!Label || !Container) return;
    const float available = Container->Size().x - LeftPadding - RightPadding;
    // 180 available and a text of 100 give 100 plus the allowance. Paddings that use up the
    // container give 0.
    Width.Preferred = available <= 0 ? 0 : std::min(available, Label->PreferredSizeWithin(available).x + allowance);
}

void ParentConstraintTextLayout::ArrangeWidth() {
    if (Container && Width.Preferred >= 0) GetRectangle()->SetWidth(Width.Preferred);
}

void ParentConstraintTextLayoutElement::MeasureHeight() {
    if (Label && Container) Height.Preferred = Label->PreferredSizeWithin(Width.Preferred).y;
}

}  // namespace vellicor::variants

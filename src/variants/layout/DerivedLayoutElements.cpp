/*
 * Sizes a layout element by the larger of two others, measure by measure, and leaves the size as
 * it was unless both exist.
 */
#include "variants/layout/DerivedLayoutElements.h"

#include <algorithm>

namespace vellicor::variants {

void AggregateLayoutElement::Derive(Axis axis, LayoutSize& size) {
    if (!First || !Second) return;
    const LayoutSize a = First->GetLayoutSize(axis), b = Second->GetLayoutSize(axis);
    // For example, {10, 50, 0} and {20, 40, 1} give {20, 50, 1}.
    size = {std::max(a.Min, b.Min), std::max(a.Preferred, b.Preferred), std::max(a.Flexible, b.Flexible)};
}

}  // namespace vellicor::variants

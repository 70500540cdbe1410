/*
 * Writes stored layout values onto live layout parts, one Apply for each kind of settings. A null
 * target is skipped, so a caller can pass on the result of a failed lookup. The other values are
 * written as they stand, defaults included: applying replaces what the part had and doesn't merge
 * with it.
 */
#include "ui/controls/LayoutSettings.h"

namespace vellicor::ui {

void LayoutElementSettings::Apply(LayoutElement* element) const {
    if (!element) return;
    element->SetMinWidth(MinWidth);
    // A -1 is handed on like other values, so an unset size also clears one that the element had
    // before.
    element->SetPreferredWidth(PreferredWidth);
    element->SetFlexibleWidth(FlexibleWidth);
    element->SetMinHeight(MinHeight);
    element->SetPreferredHeight(PreferredHeight);
    element->SetFlexibleHeight(FlexibleHeight);
    element->SetPriority(LayoutPriority);
}

// Size and position count from the new anchors.
void RectTransformSettings::Apply(Rectangle* rectangle) const {
    if (!rectangle) return;
    rectangle->SetAnchors(AnchorMin, AnchorMax);
    rectangle->SetPivot(Pivot);
    rectangle->SetSizeDelta(SizeDelta);
    rectangle->SetAnchoredPosition(AnchoredPosition);
}

void LayoutGroupSettings::Apply(LineLayout* group) const {
    if (!group) return;
    group->SetSpacing(Spacing);
    group->SetPadding(GroupPadding);
    group->SetControl(ChildControlWidth, ChildControlHeight);
    group->SetExpand(ChildForceExpandWidth, ChildForceExpandHeight);
}

void GridSettings::Apply(GridLayout* group) const {
    if (!group) return;
    group->SetPadding(GroupPadding);
    group->SetSpacing(Spacing);
    group->SetCellSize(CellSize);
    group->SetStartCorner(StartCorner);
    group->SetChildAlignment(ChildAlignment);
    group->SetStartAxis(StartAxis);
    group->SetConstraint(Constraint);
    // The count goes along whatever the constraint is; nothing here checks that the two fit
    // together.
    group->SetConstraintCount(ConstraintCount);
}

}  // namespace vellicor::ui

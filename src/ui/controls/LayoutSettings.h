/*
 * Holds layout values apart from the parts they belong to, so that one screen can keep several
 * sets and put on the one that fits. Describe ties the members to named fields, and Apply writes
 * them to a live part. The structs keep no link to the part: Apply is const and can be repeated on
 * the same target or used on several. A later change to a member has no effect until Apply is
 * called again.
 */
#pragma once

#include "engine/Rectangle.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/LineLayout.h"

// Layouts as settings, for screens that look different on each kind of device.
namespace vellicor::ui {

struct LayoutElementSettings {
    // A new setting needs three changes: the member, a line here and a setter call in Apply.
    // Without the last one the value is held but never reaches the element.
    static void Describe(auto& fields) {
        fields.template Class<LayoutElementSettings>();
        fields("minWidth", &LayoutElementSettings::MinWidth);
        fields("preferredWidth", &LayoutElementSettings::PreferredWidth);
        fields("flexibleWidth", &LayoutElementSettings::FlexibleWidth);
        fields("minHeight", &LayoutElementSettings::MinHeight);
        fields("preferredHeight", &LayoutElementSettings::PreferredHeight);
        fields("flexibleHeight", &LayoutElementSettings::FlexibleHeight);
        fields("layoutPriority", &LayoutElementSettings::LayoutPriority);
    }

    float MinWidth = -1, PreferredWidth = -1, FlexibleWidth = -1;  // -1: not set
    float MinHeight = -1, PreferredHeight = -1, FlexibleHeight = -1;
    // Unlike the sizes, the priority has no value for "not set": 0 is written to the element like
    // other numbers.
    int LayoutPriority = 0;

    void Apply(LayoutElement* element) const;
};

struct RectTransformSettings {
    static void Describe(auto& fields) {
        fields.template Class<RectTransformSettings>();
        fields("anchorMin", &RectTransformSettings::AnchorMin);
        fields("anchorMax", &RectTransformSettings::AnchorMax);
        fields("pivot", &RectTransformSettings::Pivot);
        fields("sizeDelta", &RectTransformSettings::SizeDelta);
        fields("anchoredPosition", &RectTransformSettings::AnchoredPosition);
    }

    // With both anchors on one point, as here, SizeDelta is the size itself. Anchors that lie
    // apart stretch the rectangle, and SizeDelta is then added to the stretch: between 0 and 1 in
    // a parent 300 wide, a delta of -20 gives 280.
    Vec2 AnchorMin{0.5f, 0.5f}, AnchorMax{0.5f, 0.5f}, Pivot{0.5f, 0.5f};
    Vec2 SizeDelta, AnchoredPosition;

    void Apply(Rectangle* rectangle) const;
};

// Of a row or column.
struct LayoutGroupSettings {
    static void Describe(auto& fields) {
        fields.template Class<LayoutGroupSettings>();
        fields("spacing", &LayoutGroupSettings::Spacing);
        // The field's name is shorter than the member's, here and in GridSettings; the two can
        // change independently.
        fields("padding", &LayoutGroupSettings::GroupPadding);
        fields("childControlWidth", &LayoutGroupSettings::ChildControlWidth);
        fields("childControlHeight", &LayoutGroupSettings::ChildControlHeight);
        fields("childForceExpandWidth", &LayoutGroupSettings::ChildForceExpandWidth);
        fields("childForceExpandHeight", &LayoutGroupSettings::ChildForceExpandHeight);
    }

    float Spacing = 0;
    Padding GroupPadding;
    // All four start as false, so applying untouched settings switches off control and expansion
    // that the group had before.
    bool ChildControlWidth = false, ChildControlHeight = false;
    bool ChildForceExpandWidth = false, ChildForceExpandHeight = false;

    void Apply(LineLayout* group) const;
};

struct GridSettings {
    static void Describe(auto& fields) {
        fields.template Class<GridSettings>();
        fields("padding", &GridSettings::GroupPadding);
        fields("cellSize", &GridSettings::CellSize);
        fields("spacing", &GridSettings::Spacing);
        fields("startCorner", &GridSettings::StartCorner);
        fields("startAxis", &GridSettings::StartAxis);
        fields("childAlignment", &GridSettings::ChildAlignment);
        fields("constraint", &GridSettings::Constraint);
        fields("constraintCount", &GridSettings::ConstraintCount);
    }

    Padding GroupPadding;
    Vec2 CellSize, Spacing;
    GridCorner StartCorner = GridCorner::UpperLeft;
    Axis StartAxis = Axis::Horizontal;
    Alignment ChildAlignment = Alignment::UpperLeft;
    GridConstraint Constraint = GridConstraint::Flexible;
    // The default goes with the Flexible constraint. Settings that choose another constraint
    // should give a count too.
    int ConstraintCount = 0;

    void Apply(GridLayout* group) const;
};

}  // namespace vellicor::ui

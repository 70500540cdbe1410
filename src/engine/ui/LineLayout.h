#pragma once

#include "engine/ui/LayoutGroup.h"

namespace vellicor::engine {

// Arranges children in a row or column. Each gets its minimum size, then up to its preferred size if there is room, and
// then a share of the rest according to its flexibility.
class LineLayout : public LayoutGroup {
public:
    static void Describe(auto& fields) {
        fields.template Class<LineLayout, LayoutGroup>();
        fields("spacing", &LineLayout::_spacing);
        fields("controlWidth", &LineLayout::_controlWidth);
        fields("controlHeight", &LineLayout::_controlHeight);
        fields("expandWidth", &LineLayout::_expandWidth);
        fields("expandHeight", &LineLayout::_expandHeight);
        fields("scaleWidth", &LineLayout::_scaleWidth);
        fields("scaleHeight", &LineLayout::_scaleHeight);
    }

    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { Set(_spacing, spacing); }
    // Whether the group sets its children's sizes or only their places.
    void SetControl(bool width, bool height) {
        Set(_controlWidth, width);
        Set(_controlHeight, height);
    }
    // Whether every child counts as flexible.
    void SetExpand(bool width, bool height) {
        Set(_expandWidth, width);
        Set(_expandHeight, height);
    }
    // Whether a child's own scale counts for the room it takes.
    void SetUseScale(bool width, bool height) {
        Set(_scaleWidth, width);
        Set(_scaleHeight, height);
    }
    bool Controls(Axis axis) const { return axis == Axis::Horizontal ? _controlWidth : _controlHeight; }
    bool Expands(Axis axis) const { return axis == Axis::Horizontal ? _expandWidth : _expandHeight; }
    bool UsesScale(Axis axis) const { return axis == Axis::Horizontal ? _scaleWidth : _scaleHeight; }

protected:
    virtual Axis Along() const = 0;
    void Measure(Axis axis) override;
    void Arrange(Axis axis) override;

private:
    LayoutSize ChildSize(const Rectangle& child, Axis axis) const;
    float ChildScale(const Rectangle& child, Axis axis) const;
    void ArrangeAlong(Axis axis);
    void ArrangeAcross(Axis axis);
    void Place(Rectangle& child, Axis axis, float start, float room);

    float _spacing = 0;
    bool _controlWidth = true, _controlHeight = true;
    bool _expandWidth = false, _expandHeight = false;
    bool _scaleWidth = false, _scaleHeight = false;
};

class HorizontalLayout : public LineLayout {
public:
    static void Describe(auto& fields) { fields.template Class<HorizontalLayout, LineLayout>(); }

protected:
    Axis Along() const override { return Axis::Horizontal; }
};

class VerticalLayout : public LineLayout {
public:
    static void Describe(auto& fields) { fields.template Class<VerticalLayout, LineLayout>(); }

protected:
    Axis Along() const override { return Axis::Vertical; }
};

}  // namespace vellicor::engine

#pragma once

#include <vector>

#include "engine/Rectangle.h"
#include "engine/TextForms.h"
#include "engine/ui/LayoutElement.h"

namespace vellicor::engine {

// Room left free inside the edges of a group.
struct Padding {
    float Left = 0, Right = 0, Top = 0, Bottom = 0;
    bool operator==(const Padding&) const = default;
};

template <>
struct TextForm<Padding> {
    static bool Parse(std::string_view text, Padding& value);  // one number fills all, else left, right, top, bottom
    static std::string Print(const Padding& value) { return PrintNumbers(&value.Left, 4); }
};

enum class Alignment {
    UpperLeft,
    UpperCenter,
    UpperRight,
    MiddleLeft,
    MiddleCenter,
    MiddleRight,
    LowerLeft,
    LowerCenter,
    LowerRight,
};

// The base class of components that arrange their node's children. A derived class measures its children in `Measure`,
// reports the result with `SetLayoutSize`, and positions them in `Arrange`.
class LayoutGroup : public Component, public ILayoutElement, public ILayoutGroup {
public:
    static void Describe(auto& fields) {
        fields.template Class<LayoutGroup, Component>();
        fields("padding", &LayoutGroup::_padding);
        fields("alignment", &LayoutGroup::_alignment);
    }

    const Padding& GetPadding() const { return _padding; }
    void SetPadding(const Padding& padding) { Set(_padding, padding); }
    Alignment ChildAlignment() const { return _alignment; }
    void SetChildAlignment(Alignment alignment) { Set(_alignment, alignment); }

    LayoutSize GetLayoutSize(Axis axis) const override { return _sizes[static_cast<int>(axis)]; }
    void MeasureWidth() override;
    void MeasureHeight() override { Measure(Axis::Vertical); }
    void ArrangeWidth() override { Arrange(Axis::Horizontal); }
    void ArrangeHeight() override;
    void OnEnabled() override { Changed(); }
    void OnDisabled() override { Changed(); }
    void OnResized() override;

protected:
    virtual void Measure(Axis axis) = 0;
    virtual void Arrange(Axis axis) = 0;

    // Returns the children to arrange, in order. The list is valid only during the layout pass.
    const std::vector<Rectangle*>& Children() const { return _children; }
    void SetLayoutSize(Axis axis, float min, float preferred, float flexible);
    float PaddingAlong(Axis axis) const;
    float LeadingPadding(Axis axis) const { return axis == Axis::Horizontal ? _padding.Left : _padding.Top; }
    float AlignmentAlong(Axis axis) const;  // 0 at the left or top, 0.5, 1
    // Returns where content of the given size starts, measured from the left or top edge.
    float StartOf(Axis axis, float content) const;
    static float SizeAlong(const Rectangle& rectangle, Axis axis);
    // Puts the child's left or top edge there, with the size it has or gets.
    static void Place(Rectangle& child, Axis axis, float start, float scale = 1);
    static void Place(Rectangle& child, Axis axis, float start, float size, float scale);

    void Changed();  // asks for a new arrangement
    template <class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Changed();
    }

private:
    Padding _padding;
    Alignment _alignment = Alignment::UpperLeft;
    std::vector<Rectangle*> _children;
    LayoutSize _sizes[2];
    Vec2 _arrangedSize{-1, -1};
};

}  // namespace vellicor::engine

#pragma once

#include "engine/Rectangle.h"
#include "engine/text/Text.h"
#include "engine/ui/LayoutElement.h"

namespace vellicor::variants {

// A layout element that sizes a box after a text.
class TextLayoutElement : public Component, public ILayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<TextLayoutElement, Component>();
        fields("text", &TextLayoutElement::Label);
    }

    Ref<Text> Label;

    LayoutSize GetLayoutSize(Axis axis) const override { return axis == Axis::Horizontal ? Width : Height; }
    int LayoutPriority() const override { return 1; }
    void OnEnabled() override { MarkLayout(); }
    void OnDisabled() override { MarkLayout(); }
    void OnResized() override { MarkLayout(); }

protected:
    LayoutSize Width, Height;

private:
    void MarkLayout();
};

enum class OverflowDirection { None = 0, Horizontal = 1, Vertical = 2, Both = 3 };

// Keeps the box between a least and a greatest size, where -1 is no limit. In a direction of overflow, the greatest
// size doesn't hold.
class MinMaxTextLayoutElement : public TextLayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<MinMaxTextLayoutElement, TextLayoutElement>();
        fields("minWidth", &MinMaxTextLayoutElement::MinWidth);
        fields("minHeight", &MinMaxTextLayoutElement::MinHeight);
        fields("maxWidth", &MinMaxTextLayoutElement::MaxWidth);
        fields("maxHeight", &MinMaxTextLayoutElement::MaxHeight);
        fields("overflow", &MinMaxTextLayoutElement::Overflow);
    }

    float MinWidth = -1, MinHeight = -1, MaxWidth = -1, MaxHeight = -1;
    OverflowDirection Overflow = OverflowDirection::None;

    void MeasureWidth() override;
    void MeasureHeight() override;

private:
    LayoutSize Limited(float measured, float least, float most, OverflowDirection direction) const;
};

// The base of boxes that are as wide as their text, but no wider than a container allows.
class ContainedTextLayoutElement : public TextLayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<ContainedTextLayoutElement, TextLayoutElement>();
        fields("container", &ContainedTextLayoutElement::Container);
        fields("leftPadding", &ContainedTextLayoutElement::LeftPadding);
        fields("rightPadding", &ContainedTextLayoutElement::RightPadding);
    }

    Ref<Rectangle> Container;
    float LeftPadding = 0, RightPadding = 0;

protected:
    void FitWidth(float allowance);
};

// It sets its own width, and asks for no height.
class ParentConstraintTextLayout : public ContainedTextLayoutElement, public ILayoutGroup {
public:
    static void Describe(auto& fields) {
        fields.template Class<ParentConstraintTextLayout, ContainedTextLayoutElement>();
    }

    void MeasureWidth() override { FitWidth(0); }
    void ArrangeWidth() override;
    void ArrangeHeight() override {}
    bool ArrangesChildren() const override { return false; }
};

// It asks its group for that width, and for the height of the wrapped text.
class ParentConstraintTextLayoutElement : public ContainedTextLayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<ParentConstraintTextLayoutElement, ContainedTextLayoutElement>();
    }

    void MeasureWidth() override { FitWidth(0.5f); }  // so that rounding never wraps the last word
    void MeasureHeight() override;
};

}  // namespace vellicor::variants

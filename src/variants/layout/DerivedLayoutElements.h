#pragma once

#include "engine/Component.h"
#include "engine/ui/LayoutElement.h"

namespace vellicor::variants {

// A layout element whose sizes come from other elements. A source that is no layout element leaves them as they are.
class DerivedLayoutElement : public Component, public ILayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<DerivedLayoutElement, Component>();
        fields("priority", &DerivedLayoutElement::_priority);
    }

    LayoutSize Width{0, 0, 0}, Height{0, 0, 0};

    void MeasureWidth() override { Derive(Axis::Horizontal, Width); }
    void MeasureHeight() override { Derive(Axis::Vertical, Height); }
    LayoutSize GetLayoutSize(Axis axis) const override { return axis == Axis::Horizontal ? Width : Height; }
    int LayoutPriority() const override { return _priority; }

protected:
    virtual void Derive(Axis axis, LayoutSize& size) = 0;

private:
    int _priority = 1;
};

// Reports the larger of two elements' values.
class AggregateLayoutElement : public DerivedLayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<AggregateLayoutElement, DerivedLayoutElement>();
        fields("first", &AggregateLayoutElement::First);
        fields("second", &AggregateLayoutElement::Second);
    }

    Ref<ILayoutElement> First, Second;

protected:
    void Derive(Axis axis, LayoutSize& size) override;
};

// Reports another element's values with its own priority.
class CopyOtherLayoutElement : public DerivedLayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<CopyOtherLayoutElement, DerivedLayoutElement>();
        fields("source", &CopyOtherLayoutElement::Source);
    }

    Ref<ILayoutElement> Source;

protected:
    void Derive(Axis axis, LayoutSize& size) override {
        if (Source) size = Source->GetLayoutSize(axis);
    }
};

}  // namespace vellicor::variants

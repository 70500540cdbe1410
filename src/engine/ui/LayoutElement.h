#pragma once

#include "engine/Component.h"

namespace vellicor::engine {

enum class Axis { Horizontal, Vertical };

// The sizes that a rectangle asks for along one axis. A negative value means unset.
struct LayoutSize {
    float Min = -1;
    float Preferred = -1;
    float Flexible = -1;  // its share of what is left over
};

// A component that has a say in its rectangle's size. Before the sizes are read, all elements measure, children first:
// widths before any rectangle gets its width, heights when all widths are set. After a change outside the pass, mark
// the node: App().GetLayout().Mark(GetNode()).
class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;
    virtual void MeasureWidth() {}
    virtual void MeasureHeight() {}
    virtual LayoutSize GetLayoutSize(Axis axis) const = 0;
    // Among a node's elements, the one with the highest priority supplies a value. On a tie the largest value wins.
    virtual int LayoutPriority() const { return 0; }
    virtual bool IgnoresLayout() const { return false; }  // the parent's group leaves the node alone
};

// A component that sets sizes and places: its children's, or only its own rectangle's. Parents arrange before children.
class ILayoutGroup {
public:
    virtual ~ILayoutGroup() = default;
    virtual void ArrangeWidth() = 0;
    virtual void ArrangeHeight() = 0;
    virtual bool ArrangesChildren() const { return true; }
};

// Supplies layout sizes that the author sets by hand.
class LayoutElement : public Component, public ILayoutElement {
public:
    static void Describe(auto& fields) {
        fields.template Class<LayoutElement, Component>();
        fields("minWidth", &LayoutElement::_minWidth);
        fields("minHeight", &LayoutElement::_minHeight);
        fields("preferredWidth", &LayoutElement::_preferredWidth);
        fields("preferredHeight", &LayoutElement::_preferredHeight);
        fields("flexibleWidth", &LayoutElement::_flexibleWidth);
        fields("flexibleHeight", &LayoutElement::_flexibleHeight);
        fields("priority", &LayoutElement::_priority);
        fields("ignore", &LayoutElement::_ignore);
    }

    float MinWidth() const { return _minWidth; }
    float MinHeight() const { return _minHeight; }
    float PreferredWidth() const { return _preferredWidth; }
    float PreferredHeight() const { return _preferredHeight; }
    float FlexibleWidth() const { return _flexibleWidth; }
    float FlexibleHeight() const { return _flexibleHeight; }
    bool Ignore() const { return _ignore; }
    void SetMinWidth(float width) { Set(_minWidth, width); }
    void SetMinHeight(float height) { Set(_minHeight, height); }
    void SetPreferredWidth(float width) { Set(_preferredWidth, width); }
    void SetPreferredHeight(float height) { Set(_preferredHeight, height); }
    void SetFlexibleWidth(float share) { Set(_flexibleWidth, share); }
    void SetFlexibleHeight(float share) { Set(_flexibleHeight, share); }
    void SetPriority(int priority) { Set(_priority, priority); }
    void SetIgnore(bool ignore) { Set(_ignore, ignore); }

    LayoutSize GetLayoutSize(Axis axis) const override {
        return axis == Axis::Horizontal ? LayoutSize{_minWidth, _preferredWidth, _flexibleWidth}
                                        : LayoutSize{_minHeight, _preferredHeight, _flexibleHeight};
    }
    int LayoutPriority() const override { return _priority; }
    bool IgnoresLayout() const override { return _ignore; }
    void OnEnabled() override;
    void OnDisabled() override;

private:
    template <class T>
    void Set(T& field, T value) {
        if (field == value) return;
        field = value;
        OnEnabled();
    }

    float _minWidth = -1, _minHeight = -1;
    float _preferredWidth = -1, _preferredHeight = -1;
    float _flexibleWidth = -1, _flexibleHeight = -1;
    int _priority = 1;  // wins over what a text or an image measures
    bool _ignore = false;
};

}  // namespace vellicor::engine

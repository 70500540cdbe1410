/*
 * Declares two components that take part in layout as groups but size their own rectangle instead
 * of arranging children. Both keep their settings in fields that Describe lists, and their setters
 * lead to a new layout when a setting changes.
 */
#pragma once

#include "engine/Math.h"
#include "engine/ui/LayoutElement.h"

namespace vellicor::engine {

// Unconstrained leaves the axis as it is.
enum class Fit { Unconstrained, Min, Preferred };

// Gives its own rectangle the size that the elements on the node ask for.
class ContentFitter : public Component, public ILayoutGroup {
public:
    static void Describe(auto& fields) {
        fields.template Class<ContentFitter, Component>();
        fields("horizontal", &ContentFitter::_horizontal);
        fields("vertical", &ContentFitter::_vertical);
    }

    Fit Horizontal() const { return _horizontal; }
    Fit Vertical() const { return _vertical; }
    void SetFit(Fit horizontal, Fit vertical);

    void ArrangeWidth() override { Apply(_horizontal, Axis::Horizontal); }
    void ArrangeHeight() override;
    // Tells the layout that the children keep their places, although this is a layout group.
    bool ArrangesChildren() const override { return false; }
    void OnEnabled() override;
    void OnResized() override;

protected:
    // Called with the wished size before it is set; the default changes nothing.
    virtual float Restrict(float size, Axis) const { return size; }

private:
    void Apply(Fit fit, Axis axis);

    // Size after the last height pass. The negative start matches no ordinary size, so a resize
    // before the first pass marks the node.
    Vec2 _fittedSize{-1, -1};
    Fit _horizontal = Fit::Unconstrained, _vertical = Fit::Unconstrained;
};

// The first two sizing modes derive one side from the other. FitInParent takes the largest size
// that fits inside the parent, EnvelopeParent the smallest that covers it.
enum class AspectMode { None, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };

// Keeps its own rectangle's width in proportion to the height.
class AspectFitter : public Component, public ILayoutGroup {
public:
    static void Describe(auto& fields) {
        fields.template Class<AspectFitter, Component>();
        fields("mode", &AspectFitter::_mode);
        fields("ratio", &AspectFitter::_ratio);
    }

    AspectMode Mode() const { return _mode; }
    void SetMode(AspectMode mode);
    float Ratio() const { return _ratio; }
    void SetRatio(float widthByHeight);

    void ArrangeWidth() override;
    void ArrangeHeight() override;
    bool ArrangesChildren() const override { return false; }
    void OnEnabled() override;
    void OnResized() override;

private:
    void FitParent();

    AspectMode _mode = AspectMode::None;
    // Width divided by height, so 2 is twice as wide as tall.
    float _ratio = 1;
};

}  // namespace vellicor::engine

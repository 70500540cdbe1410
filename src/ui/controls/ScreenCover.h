#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/tween/Sequence.h"
#include "presentation/themes/IColorSource.h"

namespace vellicor::ui {

// A colour over the whole screen, behind which the screen opens and closes. Its graphic is inactive in between. To sort
// it above nested canvases, give it a canvas of its own under a NestedSorting.
class ScreenCover : public Component, public presentation::IColorSourceUser {
public:
    using Easing = std::function<double(double)>;

    static void Describe(auto& fields) {
        fields.template Class<ScreenCover, Component>();
        fields("graphic", &ScreenCover::Cover);
        fields("color", &ScreenCover::FixedColor);
        fields("key", &ScreenCover::ColorKey);
        fields("staysUp", &ScreenCover::StaysUp);
    }

    Ref<Graphic> Cover;
    Color FixedColor;
    std::string ColorKey;  // if the source has it, it is used instead of the fixed colour
    bool StaysUp = false;  // after covering

    void SetColorSource(std::shared_ptr<const presentation::IColorSource> source) override { _source = source; }

    void SetCovered(bool covered);  // at once
    // Each ends a running fade without completing it. The caller adds its completion to the sequence.
    std::shared_ptr<Sequence> FadeIn(float seconds, Ease ease) { return Fade(true, seconds, EasingOf(ease)); }
    std::shared_ptr<Sequence> FadeIn(float seconds, const Curve& curve) { return Fade(true, seconds, EasingOf(curve)); }
    std::shared_ptr<Sequence> FadeOut(float seconds, Ease ease) { return Fade(false, seconds, EasingOf(ease)); }
    std::shared_ptr<Sequence> FadeOut(float seconds, const Curve& curve) {
        return Fade(false, seconds, EasingOf(curve));
    }

private:
    static Easing EasingOf(Ease ease);
    static Easing EasingOf(const Curve& curve);
    Color CoverColor() const;
    std::shared_ptr<Sequence> Fade(bool covers, float seconds, Easing easing);

    std::shared_ptr<const presentation::IColorSource> _source = presentation::IColorSource::Global();
    std::shared_ptr<Sequence> _fade;
};

}  // namespace vellicor::ui

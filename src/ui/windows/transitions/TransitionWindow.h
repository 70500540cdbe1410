#pragma once

#include "engine/Rectangle.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Curve.h"

namespace vellicor::ui {

enum class JexoTransitionType : int32_t { Forward = 0, Back = 1 };

// How all transitions of windows move.
const Curve& TransitionCurve();

// A window that tells a slide what to move and what to dim.
class IAnimatedTransitionWindow {
public:
    virtual ~IAnimatedTransitionWindow() = default;
    virtual Rectangle* GetContent() = 0;
    virtual void PlayContentBlackoutFade(JexoTransitionType type, float duration, const Curve& curve) = 0;
    virtual void DisableBlackout() = 0;
};

class TransitionWindowBehaviour : public Component, public IAnimatedTransitionWindow {
public:
    static void Describe(auto& fields) {
        fields.template Class<TransitionWindowBehaviour, Component>();
        fields("content", &TransitionWindowBehaviour::_contentRect);
        fields("contentBlackout", &TransitionWindowBehaviour::_contentBlackout);
    }

    Rectangle* GetContent() override { return _contentRect.Get(); }
    void PlayContentBlackoutFade(JexoTransitionType type, float duration, const Curve& curve) override;
    void DisableBlackout() override;

private:
    Ref<Rectangle> _contentRect;
    Ref<Image> _contentBlackout;
};

// Fades an image in from nothing, or away; its own opacity stays what it was, and it is switched off at the end.
// `staysOn`: not after fading in.
void PlayBlackout(Image& image, JexoTransitionType type, float duration, const Curve& curve, bool staysOn);

}  // namespace vellicor::ui

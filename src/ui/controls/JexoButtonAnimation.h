/*
 * Declares how a button answers a change of state: an interface, a version that blends colours and
 * one derived from it that scales the button as well. The public transitions of the colour version
 * all lead to the protected TransitionTo, so the scale version overrides that one step and reuses
 * StartSequence and UpdateColors. The objects hold settings but nothing about a particular button,
 * which comes in with each call; this is what lets one object serve many.
 */
#pragma once

#include "engine/tween/Sequence.h"
#include "ui/controls/JexoButtonStyle.h"
#include "ui/controls/UiElementsTheme.h"

namespace vellicor::ui {

class JexoAnimatedButton;

// How buttons answer a press. One object serves all buttons. Each operation gives the sequence that it started: none
// when the button is in that state already, or with `instant`.
class IJexoButtonAnimation {
public:
    using Started = std::shared_ptr<Sequence>;

    virtual ~IJexoButtonAnimation() = default;
    virtual Started TransitionToPressed(JexoAnimatedButton& button, bool instant) = 0;
    virtual Started TransitionToNormal(JexoAnimatedButton& button, bool instant) = 0;
    virtual Started TransitionToDisabled(JexoAnimatedButton& button, bool instant) = 0;
    virtual Started UpdateColors(JexoAnimatedButton& button, JexoButtonState state, float duration, bool instant) = 0;
};

struct JexoButtonDefaultAnimationSettings {
    // For the way to Pressed and to Disabled.
    float Duration = 0.15f;
    // For the way back to Normal.
    float DurationBack = 0.3f;
    Curve DefaultCurve = controls::Constants::DefaultCurve();
};

// Colours only.
class JexoButtonDefaultAnimation : public Object, public IJexoButtonAnimation {
public:
    explicit JexoButtonDefaultAnimation(JexoButtonDefaultAnimationSettings settings = {})
        : Settings(std::move(settings)) {}

    JexoButtonDefaultAnimationSettings Settings;

    Started TransitionToPressed(JexoAnimatedButton& button, bool instant) override;
    Started TransitionToNormal(JexoAnimatedButton& button, bool instant) override;
    Started TransitionToDisabled(JexoAnimatedButton& button, bool instant) override;
    // Neither compares `state` with the button's own nor stops running tweens, so it can repaint a
    // button that stays in its state; a caller that needs the old tweens gone kills them first.
    Started UpdateColors(JexoAnimatedButton& button, JexoButtonState state, float duration, bool instant) override;
    virtual void KillAnimations(JexoAnimatedButton& button);

protected:
    virtual Started TransitionTo(JexoAnimatedButton& button, JexoButtonState state, float duration, bool instant);
    Started StartSequence(JexoAnimatedButton& button) const;
};

// The button shrinks under the finger, too.
class JexoButtonScaleAnimation : public JexoButtonDefaultAnimation {
public:
    explicit JexoButtonScaleAnimation(JexoButtonDefaultAnimationSettings settings = {}, float pressedScale = 0.9f)
        : JexoButtonDefaultAnimation(std::move(settings)), PressedScale(pressedScale) {}

    // Size while pressed. The other states go to 1, so the resting scale of the node is taken to
    // be 1, or -1 in x when mirrored.
    float PressedScale;

protected:
    Started TransitionTo(JexoAnimatedButton& button, JexoButtonState state, float duration, bool instant) override;
};

}  // namespace vellicor::ui

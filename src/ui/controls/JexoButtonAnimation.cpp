/*
 * Moves a button between states with tweens for its colours and, in the scale version, its size.
 * Each public transition picks a duration and goes through the virtual TransitionTo, which drops a
 * request for the state the button already has, kills the running tweens and starts a new
 * sequence. Nothing here writes button.State, so it must still hold the old state when a
 * transition is called, or the request is dropped as a repeat.
 */
#include "ui/controls/JexoButtonAnimation.h"

#include "engine/tween/Tween.h"
#include "ui/controls/JexoAnimatedButton.h"

namespace vellicor::ui {

using Started = IJexoButtonAnimation::Started;

namespace {

void SetColors(JexoAnimatedButton& button, const JexoButtonColors& colors) {
    if (button.Background) button.Background->SetColor(colors.Background);
    if (button.Text) button.Text->SetColor(colors.Text);
    if (button.Shadow) button.Shadow->SetColor(colors.Shadow);
}

}  // namespace

// ---- Colours ----

Started JexoButtonDefaultAnimation::TransitionToPressed(JexoAnimatedButton& button, bool instant) {
    return TransitionTo(button, JexoButtonState::Pressed, Settings.Duration, instant);
}
Started JexoButtonDefaultAnimation::TransitionToNormal(JexoAnimatedButton& button, bool instant) {
    return TransitionTo(button, JexoButtonState::Normal, Settings.DurationBack, instant);
}
Started JexoButtonDefaultAnimation::TransitionToDisabled(JexoAnimatedButton& button, bool instant) {
    return TransitionTo(button, JexoButtonState::Disabled, Settings.Duration, instant);
}

Started JexoButtonDefaultAnimation::TransitionTo(JexoAnimatedButton& button, JexoButtonState state, float duration,
                                                 bool instant) {
    if (button.State == state) return nullptr;
    // Has to come before the new sequence starts: both carry the button as id, so a later kill
    // would end the new one as well.
    KillAnimations(button);
    return UpdateColors(button, state, instant ? 0 : duration, instant);
}

// The button itself is the id: tweens that others run on its node go on.
void JexoButtonDefaultAnimation::KillAnimations(JexoAnimatedButton& button) {
    Tween::KillAll(&button);
}

Started JexoButtonDefaultAnimation::StartSequence(JexoAnimatedButton& button) const {
    // Linear, so that the sequence adds no easing to the curves its tweens bring along. The id is
    // what KillAnimations looks for.
    return Sequence::Make()->SetEase(Ease::Linear)->SetLink(&button)->SetId(&button);
}

Started JexoButtonDefaultAnimation::UpdateColors(JexoAnimatedButton& button, JexoButtonState state, float duration,
                                                 bool instant) {
    std::shared_ptr<const JexoButtonColors> colors = button.GetButtonColors(state);
    // A state without colours leaves the button as it is, and the caller gets no sequence.
    if (!colors) return nullptr;
    if (instant) {
        SetColors(button, *colors);
        return nullptr;
    }
    Started sequence = StartSequence(button);
    if (button.Background) {
        sequence->Join(Tween::ColorTo(button.Background, colors->Background, duration)->SetEase(Settings.DefaultCurve));
    }
    if (button.Text)
        sequence->Join(Tween::ColorTo(button.Text, colors->Text, duration)->SetEase(Settings.DefaultCurve));
    if (button.Shadow) {
        sequence->Join(Tween::ColorTo(button.Shadow, colors->Shadow, duration)->SetEase(Settings.DefaultCurve));
    }
    // A sequence that is cut short still leaves the button in its target colours. The lambda
    // shares ownership of the colours, so they outlive a clearing of the style's cache, and it
    // checks the button, which may be gone by then.
    sequence->OnKill([button = Ref(&button), colors] {
        if (button) SetColors(*button, *colors);
    });
    return sequence;
}

// ---- Scale ----

Started JexoButtonScaleAnimation::TransitionTo(JexoAnimatedButton& button, JexoButtonState state, float duration,
                                               bool instant) {
    if (button.State == state) return nullptr;
    KillAnimations(button);
    Node* node = (button.AnimationRect ? button.AnimationRect.Get() : button.GetRectangle())->GetNode();
    bool isPressed = state == JexoButtonState::Pressed;
    float scale = isPressed ? PressedScale : 1;
    // With PressedScale 0.9 a node at x = -1 goes to (-0.9, 0.9, 1) and back to (-1, 1, 1).
    Vec3 target{node->Scale().x > 0 ? scale : -scale, scale, 1};  // mirrored buttons stay so
    if (instant) {
        UpdateColors(button, state, 0, true);
        node->SetScale(target);
        return nullptr;
    }
    Started sequence = StartSequence(button);
    sequence->Append(Tween::ScaleTo(node, target, duration)->SetEase(Settings.DefaultCurve));
    // Only a return to full size is completed on a kill. A press that is cut short, say at 0.95,
    // stays there, so the release grows from that size without a jump to 0.9 first.
    if (!isPressed) {
        sequence->OnKill([node = Ref(node), target] {
            if (node) node->SetScale(target);
        });
    }
    // The colours run beside the scale for the same time; without colours for the state the scale
    // runs alone.
    if (Started colors = UpdateColors(button, state, duration, false)) sequence->Join(colors);
    return sequence;
}

}  // namespace vellicor::ui

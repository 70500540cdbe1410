/*
 * Declares a button that handles pointer events itself and raises OnClick, with its looks set
 * through described data. Two lists say what changes: one gives alphas for pressed and released,
 * the other colours for enabled and disabled. Each list has its own running sequence, so a press
 * and a change of state can animate side by side.
 */
#pragma once

#include "engine/Event.h"
#include "engine/drawing/Graphic.h"
#include "engine/input/PointerEvent.h"
#include "engine/tween/Sequence.h"

namespace vellicor::ui {

// A button that grows pale under the finger, and has other colours while it can't be pressed.
class FadingButton : public Component,
                     public IPointerDownHandler,
                     public IPointerUpHandler,
                     public IPointerClickHandler {
public:
    enum class FadeDirection : int32_t { ToPressed = 0, ToNormal = 1 };

    // One graphic that fades with the press. An entry without a graphic is skipped.
    struct FadeSetting {
        static void Describe(auto& fields) {
            fields.template Class<FadeSetting>();
            fields("graphic", &FadeSetting::Target);
            fields("normalAlpha", &FadeSetting::NormalAlpha);
            fields("pressedAlpha", &FadeSetting::PressedAlpha);
        }
        Ref<Graphic> Target;
        float NormalAlpha = 1, PressedAlpha = 0.8f;
    };
    // One graphic that changes colour with the state; like the fades, it is skipped when its
    // graphic is missing.
    struct InteractivitySetting {
        static void Describe(auto& fields) {
            fields.template Class<InteractivitySetting>();
            fields("graphic", &InteractivitySetting::Target);
            fields("enabledColor", &InteractivitySetting::EnabledColor);
            fields("disabledColor", &InteractivitySetting::DisabledColor);
        }
        Ref<Graphic> Target;
        Color EnabledColor{1, 1, 1, 1}, DisabledColor{0.5f, 0.5f, 0.5f, 1};
    };

    static void Describe(auto& fields) {
        fields.template Class<FadingButton, Component>();
        fields("fadeDuration", &FadingButton::_fadeDuration);
        fields("fadeEase", &FadingButton::_fadeEase);
        fields("fadeSettings", &FadingButton::_fadeSettings);
        fields("hasDisabledState", &FadingButton::_hasDisabledState);
        // This fills the member directly and not through SetIsInteractive, so it starts no colour
        // change.
        fields("isInteractive", &FadingButton::_isInteractive);
        fields("interactivitySettings", &FadingButton::_interactivitySettings);
    }

    // Raised for a pointer click while the button is interactive.
    Event<> OnClick;
    template <class Owner, class Class>
    void Subscribe(Owner* owner, void (Class::*method)()) {
        OnClick.Add(owner, method);
    }
    // Such a call can't be named to Unsubscribe, which takes an owner and a method; UnsubscribeAll
    // removes it.
    void Subscribe(Action action) { OnClick.AddCall(this, std::move(action)); }
    template <class Owner, class Class>
    void Unsubscribe(Owner* owner, void (Class::*method)()) {
        OnClick.Remove(owner, method);
    }
    // Removes the listeners of all owners, not just the caller's.
    void UnsubscribeAll() { OnClick.Clear(); }

    bool IsInteractive() const { return _isInteractive; }
    // Does nothing when the state stays the same, so repeated calls don't restart the colours.
    void SetIsInteractive(bool interactive);
    // For callers to ask; the button's own handling of presses and colours doesn't depend on it.
    bool HasDisabledState() const { return _hasDisabledState; }

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Fade(FadeDirection direction);
    void OnFocusChanged(bool focused);
    void LetGo();

    float _fadeDuration = 0.15f;
    Ease _fadeEase = Ease::OutSine;
    std::vector<FadeSetting> _fadeSettings;
    bool _hasDisabledState = false;
    bool _isInteractive = true;
    std::vector<InteractivitySetting> _interactivitySettings;
    // Each is set back to null when its sequence completes.
    std::shared_ptr<Sequence> _fade, _interactivity;
};

}  // namespace vellicor::ui

/*
 * Dresses a button from the kit's settings and plays its press, release and disabled animations.
 * Initialize fetches the controller, subscribes to the theme and picks the animation, style and
 * layout, and the methods that need these call it first, so the order in which the engine wakes
 * the button doesn't matter. Play is the one place here that changes State, and UpdateStyle
 * without an argument paints the colours of that state, for instance after a change of theme.
 */
#include "ui/controls/JexoAnimatedButton.h"

#include "core/di/ProjectContext.h"
#include "engine/tween/Tween.h"
#include "presentation/themes/ThemeManager.h"
#include "ui/controls/UiElementsController.h"

namespace vellicor::ui {

using presentation::ThemeManager;

// ---- Start ----

void JexoAnimatedButton::OnCreated() {
    Button::OnCreated();
    Initialize();
    UpdateLayout();
    // The state is named because State starts as None and need not have moved yet.
    UpdateStyle(JexoButtonState::Normal);
    UpdateButtonSprite();
}

void JexoAnimatedButton::Initialize() {
    if (_isInitialized) return;
    // Set before the work, so a call that comes back here from an override of the steps below
    // returns at once. It also means that a missing controller isn't looked for again.
    _isInitialized = true;
    if (!Root) Root = GetRectangle();
    if (ProjectContext::IsProjectContext()) Controller = ProjectContext::GetInstance<UiElementsController>();
    InternalSubscribe();
    if (!Controller) return;
    UpdatedAnimationSettings();
    UpdateStyleSettings();
    UpdateLayoutSettings();
    // Without a style the template's own colours serve, and they are taken now, before an
    // animation can change them.
    if (!StyleSettings) CacheDefaultColors();
}

void JexoAnimatedButton::InternalSubscribe() {
    if (_isInternalSubscribed) return;
    _isInternalSubscribed = true;
    // Paired with the removal in InternalUnsubscribe; the flag keeps a second call from adding the
    // handler twice.
    ThemeManager::OnThemeChanged().Add(this, &JexoAnimatedButton::OnThemeChanged);
}

void JexoAnimatedButton::InternalUnsubscribe() {
    if (!_isInternalSubscribed) return;
    _isInternalSubscribed = false;
    ThemeManager::OnThemeChanged().Remove(this, &JexoAnimatedButton::OnThemeChanged);
}

void JexoAnimatedButton::OnDestroyed() {
    Button::OnDestroyed();
    // Otherwise the theme's event would keep its entry for a button that is gone. A button that
    // never subscribed passes through unharmed, thanks to the flag.
    InternalUnsubscribe();
}

void JexoAnimatedButton::OnThemeChanged() {
    Tween::KillAll(this);  // a press that still fades would end in the old colours
    UpdateStyle();
}

void JexoAnimatedButton::UpdatedAnimationSettings() {
    // An animation that was already set is kept, and with animations disabled none is fetched.
    if (!Animation && EnableAnimations) Animation = Controller->ButtonAnimation;
}

void JexoAnimatedButton::UpdateStyleSettings() {
    // An override keeps the style of the template, and so does a controller without settings.
    // Otherwise the kit's style replaces whatever was there.
    if (OverrideStyle || !EnableStyleUpdate || !Controller->Settings) return;
    StyleSettings = Controller->Settings->GetButtonStyle(Style);
}

void JexoAnimatedButton::UpdateLayoutSettings() {
    if (OverrideLayout || !EnableLayoutUpdate || !Controller->Settings) return;
    LayoutSettings = Controller->Settings->GetButtonLayouts(LayoutType);
}

// ---- Looks ----

void JexoAnimatedButton::UpdateLayout() {
    Initialize();
    if (!EnableLayoutUpdate || !LayoutSettings) return;
    const JexoButtonLayout& layout = *LayoutSettings;
    if (LocalizedText) LocalizedText->SetProjectFontStyle(layout.FontStyle);
    float width = Root->Size().x;
    Root->SetHeight(static_cast<float>(layout.Height));
    if (Text) {
        Text->GetRectangle()->SetHeight(static_cast<float>(layout.TextHeight));
        // The padding is taken off on both sides: a root 300 wide with a padding of 20 leaves the
        // text 260.
        Text->GetRectangle()->SetWidth(width - 2 * static_cast<float>(layout.TextPadding));
    }
    if (Background) Background->SetPixelsPerUnitMultiplier(layout.BackgroundPixelPerUnitMultiplier);
    if (Shadow) Shadow->SetPixelsPerUnitMultiplier(layout.ShadowPixelPerUnitMultiplier);
    UpdateButtonSprite();
}

void JexoAnimatedButton::UpdateButtonSprite() {
    if (!EnableSpriteUpdate || !LayoutSettings || !LayoutSettings->ButtonSpriteSettings) return;
    LayoutSettings->ButtonSpriteSettings->ApplyButtonSprite(Background.Get());
}

void JexoAnimatedButton::UpdateStyle() {
    UpdateStyle(State);
    UpdateButtonSprite();
}

void JexoAnimatedButton::UpdateStyle(JexoButtonState state) {
    Initialize();
    if (!EnableStyleUpdate || !StyleSettings) return;
    // The theme is asked on each call, so painting again is enough to follow a change of theme.
    std::shared_ptr<const JexoButtonColors> colors = StyleSettings->GetButtonColors(state, ThemeManager::ThemeStatic());
    if (Background) Background->SetColor(colors->Background);
    if (Text) Text->SetColor(colors->Text);
    if (Shadow) Shadow->SetColor(colors->Shadow);
}

std::shared_ptr<const JexoButtonColors> JexoAnimatedButton::GetButtonColors(JexoButtonState state) {
    if (StyleSettings) return StyleSettings->GetButtonColors(state, ThemeManager::ThemeStatic());
    // Reached when no style was found. If nothing was cached yet, the colours that the button
    // shows at this moment become its normal ones. States other than Pressed, Disabled included,
    // share the normal set.
    if (!_defaultColors || !_defaultColorsPressed) CacheDefaultColors();
    return state == JexoButtonState::Pressed ? _defaultColorsPressed : _defaultColors;
}

void JexoAnimatedButton::CacheDefaultColors() {
    constexpr float PressedAlpha = 0.8f;
    JexoButtonColors colors{Clear, Clear, Clear};
    if (Background) colors.Background = Background->GetColor();
    if (Text) colors.Text = Text->GetColor();
    if (Shadow) colors.Shadow = Shadow->GetColor();
    _defaultColors = std::make_shared<JexoButtonColors>(colors);
    // The alpha is replaced, not scaled: a text at 0.5 goes to 0.8 in the pressed set. A missing
    // shadow stays Clear in both sets.
    colors.Background.a = colors.Text.a = PressedAlpha;
    if (Shadow) colors.Shadow.a = PressedAlpha;
    _defaultColorsPressed = std::make_shared<JexoButtonColors>(colors);
}

void JexoAnimatedButton::OnResized() {
    // Height is ignored because UpdateLayout sets it itself. The new width is stored before that
    // call, so a resize reported from within it finds nothing to do. The layout made at creation
    // doesn't store the width, so the first resize to a width other than zero lays the button out
    // again.
    if (!_isInitialized || Approximately(Root->Size().x, _width)) return;
    _width = Root->Size().x;
    UpdateLayout();
}

// ---- Presses ----

void JexoAnimatedButton::Play(Transition transition, JexoButtonState state, bool instant) {
    if (!EnableAnimations || !Animation) return;
    (Animation.get()->*transition)(*this, instant);
    // Assigned after the call, so the animation can still read from the button which state it is
    // leaving. Without an animation State keeps its value.
    State = state;
}

// A finger's press and release are answered by the pointer itself, below.
void JexoAnimatedButton::OnTransition(SelectionState state, bool instant) {
    Initialize();
    switch (state) {
        case SelectionState::Normal:
            // A button coming back from Disabled plays the way to normal. One that leaves Pressed
            // gradually is skipped here, as OnPointerExit plays its release.
            if (!instant && State != JexoButtonState::Disabled) break;
            [[fallthrough]];
        case SelectionState::Highlighted:
            Play(&IJexoButtonAnimation::TransitionToNormal, JexoButtonState::Normal, instant);
            break;
        case SelectionState::Pressed:
            // A gradual press was already played by OnPointerDown, so playing it here too would
            // start it twice.
            if (instant) Play(&IJexoButtonAnimation::TransitionToPressed, JexoButtonState::Pressed, true);
            break;
        case SelectionState::Disabled:
            Play(&IJexoButtonAnimation::TransitionToDisabled, JexoButtonState::Disabled, instant);
            break;
        case SelectionState::Selected:
            break;
    }
}

// A press that closed its window isn't told of the finger's leaving.
void JexoAnimatedButton::OnEnabled() {
    Button::OnEnabled();
    if (State == JexoButtonState::Pressed) {
        Play(&IJexoButtonAnimation::TransitionToNormal, JexoButtonState::Normal, true);
    }
}

void JexoAnimatedButton::OnPointerDown(PointerEvent& event) {
    // A button that can't be used ignores the press altogether, and the base isn't told of it
    // either.
    if (!IsInteractable()) return;
    Play(&IJexoButtonAnimation::TransitionToPressed, JexoButtonState::Pressed, false);
    Button::OnPointerDown(event);
}

void JexoAnimatedButton::OnPointerExit(PointerEvent& event) {
    if (!IsInteractable()) {
        // The base still has to know that the finger has left, or the button would wake up highlighted.
        return Button::OnPointerExit(event);
    }
    Play(&IJexoButtonAnimation::TransitionToNormal, JexoButtonState::Normal, false);
    Button::OnPointerExit(event);
}

}  // namespace vellicor::ui

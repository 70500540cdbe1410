#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Button.h"
#include "ui/controls/UiElementsTheme.h"

namespace vellicor::ui {

// Base of the booster and toggle buttons: an icon, a caption and a badge. The button shrinks under the finger and takes
// its colours from theme keys for each state.
class JexoIconButton : public Button {
public:
    enum class PressState : int32_t { Normal = 0, Pressed = 1, Disabled = 2 };

    struct AnimationParams {
        static void Describe(auto& fields) {
            fields.template Class<AnimationParams>();
            fields("pressDownDuration", &AnimationParams::PressDownDuration);
            fields("pressUpDuration", &AnimationParams::PressUpDuration);
            fields("pressedScale", &AnimationParams::PressedScale);
            fields("badgeSizeChangeDuration", &AnimationParams::BadgeSizeChangeDuration);
        }
        float PressDownDuration = 0.1f, PressUpDuration = 0.3f;
        float PressedScale = 0.9f;
        float BadgeSizeChangeDuration = 0.05f;
    };

    struct ColorsDescription {
        static void Describe(auto& fields) {
            fields.template Class<ColorsDescription>();
            fields("state", &ColorsDescription::State);
            fields("accent", &ColorsDescription::AccentColor);
            fields("background", &ColorsDescription::BackgroundColor);
            fields("text", &ColorsDescription::Text);
            fields("textBadge", &ColorsDescription::TextBadge);
            fields("disabled", &ColorsDescription::DisabledColor);
        }
        PressState State{};
        UiElementsThemeColorKey AccentColor{}, BackgroundColor{}, Text{}, TextBadge{};
        UiElementsThemeColorKey DisabledColor = UiElementsThemeColorKey::booster_button_disabled_accent_color;
    };

    struct ButtonColors {
        Color AccentColor = Clear, BackgroundColor = Clear, Text = Clear, TextBadge = Clear;
        Color DisableColor = Clear;  // the badge of a toggle that is off
    };

    static void Describe(auto& fields) {
        fields.template Class<JexoIconButton, Button>();
        fields("animationRect", &JexoIconButton::AnimationRect);
        fields("badge", &JexoIconButton::BadgeRect);
        fields("background", &JexoIconButton::Background);
        fields("icon", &JexoIconButton::Icon);
        fields("badgeBackground", &JexoIconButton::BadgeBackground);
        fields("text", &JexoIconButton::Text);
        fields("enableScaleAnimations", &JexoIconButton::EnableScaleAnimations);
        fields("animation", &JexoIconButton::Animation);
        fields("badgePadding", &JexoIconButton::BadgePadding);
        fields("colorsDescriptions", &JexoIconButton::ColorsDescriptions);
    }

    Ref<Rectangle> AnimationRect, BadgeRect;
    Ref<Image> Background, Icon, BadgeBackground;
    Ref<engine::Text> Text;
    bool EnableScaleAnimations = true;
    AnimationParams Animation;
    float BadgePadding = 3.5f;  // on each side of the badge's text
    std::vector<ColorsDescription> ColorsDescriptions;

    // All clear for a state without a description.
    ButtonColors GetButtonColors(PressState state) const;
    void UpdateStyle() { ApplyColors(GetButtonColors(_pressState)); }
    virtual void UpdateLayout();

    // These two go to the end of what runs; KillAllAnimations stops where it is.
    void KillPressAnimations() { SafeKill(_sequencePress, true); }
    void KillUpdateBadgeAnimations() { SafeKill(_sequenceBadge, true); }
    void KillAllAnimations() { Tween::KillAll(GetNode()); }

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnResized() override;

protected:
    virtual void ApplyColors(const ButtonColors& colors) = 0;
    // Lets the colours change along with a press or release.
    virtual void JoinColors(Sequence& press, const ButtonColors& colors, float seconds) = 0;

    void OnTransition(SelectionState state, bool instant) override;

    std::shared_ptr<Sequence> StartSequence();
    // Starts the badge's sequence, in which the badge and its two labels take the width of the wider text.
    std::shared_ptr<Sequence> StartBadgeChange(engine::Text& first, engine::Text& second);
    void FitBadge(engine::Text& first, engine::Text& second);
    // How far a label has to move to be out of the badge.
    float HiddenOffset(const engine::Text& label) const;
    static void JoinSlide(Sequence& sequence, engine::Text& label, float y, float alpha, float seconds);
    static void Place(engine::Text& label, float y, float alpha);
    static void Tint(Graphic& graphic, const Color& color) { graphic.SetColor(color.WithAlpha(graphic.Alpha())); }

private:
    void TransitionTo(PressState state, bool instant);
    float BadgeWidthFor(float textWidth) const;
    void OnThemeChanged();

    PressState _pressState = PressState::Normal;
    float _width = 0;
    std::shared_ptr<Sequence> _sequencePress, _sequenceBadge;
};

}  // namespace vellicor::ui

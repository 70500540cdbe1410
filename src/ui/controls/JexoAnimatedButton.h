#pragma once

#include "engine/drawing/Image.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "presentation/localization/LocalizedTmpComponent.h"
#include "ui/controls/JexoButtonAnimation.h"

namespace vellicor::ui {

class UiElementsController;

// The kit's standard button. Size, font, picture and colours come from the kit's settings, unless its template keeps
// some of them; it follows the theme, and answers a press by the kit's animation.
class JexoAnimatedButton : public Button {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoAnimatedButton, Button>();
        fields("root", &JexoAnimatedButton::Root);
        fields("animationRect", &JexoAnimatedButton::AnimationRect);
        fields("shadow", &JexoAnimatedButton::Shadow);
        fields("background", &JexoAnimatedButton::Background);
        fields("text", &JexoAnimatedButton::Text);
        fields("localizedText", &JexoAnimatedButton::LocalizedText);
        fields("layoutType", &JexoAnimatedButton::LayoutType);
        fields("enableLayoutUpdate", &JexoAnimatedButton::EnableLayoutUpdate);
        fields("overrideLayout", &JexoAnimatedButton::OverrideLayout);
        fields("layoutSettings", &JexoAnimatedButton::LayoutSettings);
        fields("style", &JexoAnimatedButton::Style);
        fields("enableStyleUpdate", &JexoAnimatedButton::EnableStyleUpdate);
        fields("overrideStyle", &JexoAnimatedButton::OverrideStyle);
        fields("styleSettings", &JexoAnimatedButton::StyleSettings);
        fields("enableSpriteUpdate", &JexoAnimatedButton::EnableSpriteUpdate);
        fields("enableAnimations", &JexoAnimatedButton::EnableAnimations);
    }

    Ref<Rectangle> Root;  // the own one unless set
    Ref<Rectangle> AnimationRect;
    Ref<Image> Shadow;  // may be null
    Ref<Image> Background;
    Ref<engine::Text> Text;
    Ref<presentation::LocalizedTmpComponent> LocalizedText;  // may be null
    ButtonLayoutType LayoutType = ButtonLayoutType::None;
    bool EnableLayoutUpdate = true;
    bool OverrideLayout = false;  // keeps the template's settings
    std::shared_ptr<JexoButtonLayout> LayoutSettings;
    ButtonStyle Style = ButtonStyle::None;
    bool EnableStyleUpdate = true;
    bool OverrideStyle = false;  // keeps the template's settings
    std::shared_ptr<JexoButtonStyle> StyleSettings;
    bool EnableSpriteUpdate = true;
    bool EnableAnimations = true;
    std::shared_ptr<IJexoButtonAnimation> Animation;
    JexoButtonState State = JexoButtonState::None;  // that it last went to

    virtual void CacheDefaultColors();
    virtual void Initialize();
    virtual void UpdateStyle();
    virtual void UpdateStyle(JexoButtonState state);
    virtual void UpdateButtonSprite();
    virtual void UpdateLayout();
    // None never; without a style the template's colours.
    virtual std::shared_ptr<const JexoButtonColors> GetButtonColors(JexoButtonState state);

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnCreated() override;
    void OnEnabled() override;
    void OnResized() override;
    void OnDestroyed() override;

protected:
    virtual void InternalSubscribe();
    virtual void InternalUnsubscribe();
    virtual void OnThemeChanged();
    virtual void UpdatedAnimationSettings();
    virtual void UpdateStyleSettings();
    virtual void UpdateLayoutSettings();
    void OnTransition(SelectionState state, bool instant) override;

    Ref<UiElementsController> Controller;

private:
    using Transition = std::shared_ptr<Sequence> (IJexoButtonAnimation::*)(JexoAnimatedButton&, bool);
    void Play(Transition transition, JexoButtonState state, bool instant);

    bool _isInitialized = false;
    bool _isInternalSubscribed = false;
    float _width = 0;  // at the last layout
    std::shared_ptr<const JexoButtonColors> _defaultColors, _defaultColorsPressed;
};

}  // namespace vellicor::ui

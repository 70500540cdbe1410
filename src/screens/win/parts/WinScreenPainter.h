#pragma once

#include <optional>

#include "app/events/IEventsAdapterApi.h"
#include "engine/assets/Template.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/tween/Tween.h"
#include "levels/model/LevelTypes.h"
#include "screens/win/parts/AdvancedUIGradient.h"
#include "ui/effects/UIRadialGradient.h"

namespace vellicor::game {
class GameBackground;
}

namespace vellicor::screens {

// The win screen's colours for one type of level.
struct LevelColor {
    static void Describe(auto& fields) {
        fields.template Class<LevelColor>();
        fields("levelType", &LevelColor::LevelType);
        fields("background", &LevelColor::Background);
        fields("shadowColor", &LevelColor::ShadowColor);
        fields("backgroundColor", &LevelColor::BackgroundColor);
    }

    levels::LevelType LevelType = levels::LevelType::Progression;
    ColorGradient Background;  // from the bottom; its second key is moved to the picture's height
    Color ShadowColor;
    Color BackgroundColor;  // of the scene, while the gradient fades in
};

// Colours the win screen: its background, the shadows, and the bands at the top and the bottom behind which the column
// disappears: the top one is the background itself, the bottom one has its lowest colour. The background is a linear gradient in the colours of the level's type or event, or a radial one that a
// layout asks for. The first opening decides which.
class WinScreenPainter : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WinScreenPainter;
        fields.template Class<Self, Component>();
        fields("gradientContainer", &Self::_gradientContainer);
        fields("linearTemplate", &Self::_linearTemplate);
        fields("radialTemplate", &Self::_radialTemplate);
        fields("topForeground", &Self::_topForeground);
        fields("topForegroundGroup", &Self::_topForegroundGroup);
        fields("bottomForeground", &Self::_bottomForeground);
        fields("levelPreview", &Self::_levelPreview);
        fields("window", &Self::_window);
        fields("levelShadows", &Self::_levelShadows);
        fields("fadeDuration", &Self::_fadeDuration);
        fields("fadeEasing", &Self::_fadeEasing);
        fields("levelsInfo", &Self::_levelsInfo);
    }

    // Paints everything. The event's colours may be null.
    void Init(levels::LevelType levelType, game::GameBackground& gameBackground,
              const events::EventWinScreenData* winScreenData,
              const std::optional<ui::RadialGradientSettings>& overrideGradient);
    // Does nothing unless the background is radial.
    void ApplyColors(const ui::RadialGradientSettings& settings);
    // Paints the linear background and the bands.
    void SetGradient(const ColorGradient& gradient);
    // Moves the middle of a linear background to the picture, once the layout stands.
    void OnOrientationChanged();
    // The offset is the distance that the column is scrolled from its top.
    void OnScroll(float offset);
    void SetActiveTopGradient(bool isActive) { _topForegroundGroup->GetNode()->SetActive(isActive); }

private:
    LevelColor ColorsOf(levels::LevelType levelType, const events::EventWinScreenData* winScreenData) const;
    void PaintLinear(const LevelColor& colors);
    void ShowGradient(const ColorGradient& gradient);
    void PaintBottomBand(const Color& color);
    void PaintSurroundings(const Color& shadow, const Color& background);
    void AdjustGradient();

    Ref<Node> _gradientContainer;
    std::shared_ptr<Template> _linearTemplate, _radialTemplate;
    Ref<Node> _topForeground;  // holds the background once more, of which the band shows the top
    Ref<CanvasGroup> _topForegroundGroup;
    Ref<AdvancedUIGradient> _bottomForeground;
    Ref<Rectangle> _levelPreview, _window;
    std::vector<Ref<Image>> _levelShadows;
    float _fadeDuration = 0.5f;
    Ease _fadeEasing = Ease::OutSine;
    std::vector<LevelColor> _levelsInfo;

    Ref<game::GameBackground> _gameBackground;
    Ref<AdvancedUIGradient> _backgroundGradientLinear, _topGradientLinear;
    Ref<ui::UIRadialGradient> _backgroundGradientRadial, _topGradientRadial;
    ColorGradient _gradient;  // before its middle is moved
    Tween::Pointer _topFadeTween;
};

}  // namespace vellicor::screens

/*
 * Colours the win screen's background, its top and bottom bands, the picture's shadows and the
 * scene behind. The first Init creates a pair of gradients, linear or radial, one for the
 * background and one for the top band; later calls reuse that pair. On the linear path the colours
 * go from ColorsOf through PaintLinear to SetGradient, and a frame later AdjustGradient moves the
 * middle key. _gradient keeps the colours as they were given, so each adjustment starts from the
 * unmoved keys.
 */
#include "screens/win/parts/WinScreenPainter.h"

#include <algorithm>

#include "core/extensions/ComponentExtensions.h"
#include "game/window/GameWindowBackgroundController.h"

namespace vellicor::screens {

namespace {

constexpr float TopBandFadeSeconds = 0.08f;
constexpr float EventCenterPosition = 0.6f, LowestMiddle = 0.1f, HighestMiddle = 0.9f;

}  // namespace

void WinScreenPainter::Init(levels::LevelType levelType, game::GameBackground& gameBackground,
                            const events::EventWinScreenData* winScreenData,
                            const std::optional<ui::RadialGradientSettings>& overrideGradient) {
    _gameBackground = &gameBackground;
    if (!_backgroundGradientLinear && !_backgroundGradientRadial) {
        if (overrideGradient) {
            _backgroundGradientRadial = _radialTemplate->Instantiate<ui::UIRadialGradient>(_gradientContainer.Get());
            _topGradientRadial = _radialTemplate->Instantiate<ui::UIRadialGradient>(_topForeground.Get());
        } else {
            _backgroundGradientLinear = _linearTemplate->Instantiate<AdvancedUIGradient>(_gradientContainer.Get());
            _topGradientLinear = _linearTemplate->Instantiate<AdvancedUIGradient>(_topForeground.Get());
        }
        // The top band starts out invisible and is faded in by OnScroll once the column leaves its
        // top.
        _topForegroundGroup->SetAlpha(0);
    }
    overrideGradient ? ApplyColors(*overrideGradient) : PaintLinear(ColorsOf(levelType, winScreenData));
}

LevelColor WinScreenPainter::ColorsOf(levels::LevelType levelType, const events::EventWinScreenData* event) const {
    if (levelType == levels::LevelType::EventCore && event) {
        // The alpha is forced to 1 so that the gradient is opaque whatever the event's colours
        // carry. The middle key's 0.6 holds only until AdjustGradient replaces it.
        const ColorGradient gradient({{0, event->GradientBottom.WithAlpha(1)},
                                      {EventCenterPosition, event->GradientCenter.WithAlpha(1)},
                                      {1, event->GradientTop.WithAlpha(1)}});
        return {levelType, gradient, event->Shadow, event->GradientCenter};
    }
    // An event without colours, and a type without a row, look like the gallery's levels.
    auto row = std::ranges::find(_levelsInfo, levelType, &LevelColor::LevelType);
    // EventCore gets here only without event data, and then even a row of its own is passed over
    // for the Progression one.
    if (row == _levelsInfo.end() || levelType == levels::LevelType::EventCore) {
        row = std::ranges::find(_levelsInfo, levels::LevelType::Progression, &LevelColor::LevelType);
    }
    // If the list has no Progression row either, default colours are returned instead of reading
    // past the end.
    return row == _levelsInfo.end() ? LevelColor() : *row;
}

void WinScreenPainter::PaintLinear(const LevelColor& colors) {
    if (!_backgroundGradientLinear) return;
    SetGradient(colors.Background);
    PaintSurroundings(colors.ShadowColor, colors.BackgroundColor);
    const Ref group = _backgroundGradientLinear->Get<CanvasGroup>();
    // An earlier fade is ended first, so that two tweens don't drive the same alpha when the
    // screen is painted again.
    Tween::KillAll(group);
    Tween::FadeTo(group, 1, _fadeDuration)->From(0.0f)->SetEase(_fadeEasing);
    OnOrientationChanged();
}

void WinScreenPainter::SetGradient(const ColorGradient& gradient) {
    _gradient = gradient;
    ShowGradient(gradient);
    // Position 0 is the bottom of the gradient, so the band continues the background's lowest
    // colour.
    PaintBottomBand(gradient.At(0));
}

void WinScreenPainter::ShowGradient(const ColorGradient& gradient) {
    if (!_backgroundGradientLinear) return;
    _backgroundGradientLinear->SetGradient(gradient);
    _topGradientLinear->SetGradient(gradient);
}

void WinScreenPainter::ApplyColors(const ui::RadialGradientSettings& settings) {
    if (!_backgroundGradientRadial) return;
    settings.Apply(_backgroundGradientRadial.Get());
    settings.Apply(_topGradientRadial.Get());
    PaintBottomBand(settings.Color2);
    PaintSurroundings(settings.ShadowColor, settings.BackgroundColor);
}

void WinScreenPainter::PaintBottomBand(const Color& color) {
    std::vector<ColorGradient::Key> keys = _bottomForeground->Gradient().Keys();
    // Only the colour is replaced. Each key keeps its own alpha, which preserves the band's
    // transparency along its height.
    for (ColorGradient::Key& key : keys) key.Value = color.WithAlpha(key.Value.a);
    _bottomForeground->SetGradient(std::move(keys));
}

void WinScreenPainter::PaintSurroundings(const Color& shadow, const Color& background) {
    for (const Ref<Image>& image : _levelShadows) image->SetColor(shadow);
    _gameBackground->SetColor(background);
}

void WinScreenPainter::OnOrientationChanged() {
    // The wait of one frame lets the layout settle before the picture's position is read; an
    // inactive node schedules nothing.
    if (GetNode()->Active())
        core::DelayFrames(
            this, [this] { AdjustGradient(); }, 1);
}

void WinScreenPainter::AdjustGradient() {
    std::vector<ColorGradient::Key> keys = _gradient.Keys();
    const Area window = _window->WorldBounds();
    // Fewer than three keys means that there is no middle to move, and a window without height
    // would make the division below meaningless.
    if (!_backgroundGradientLinear || keys.size() < 3 || window.height <= 0) return;
    const float height = (_levelPreview->GetNode()->WorldPosition().y - window.y) / window.height;
    // In a window from 0 to 2000, a picture at 1300 puts the middle key at 0.65. One at 1900 would
    // give 0.95 and is held at 0.9, so the key stays between the end keys at 0 and 1.
    keys[1].Position = std::clamp(height, LowestMiddle, HighestMiddle);
    // Calls ShowGradient and not SetGradient, which would overwrite _gradient with the moved keys.
    ShowGradient(std::move(keys));
}

void WinScreenPainter::OnScroll(float offset) {
    if (offset <= 0) {
        // Clearing the pointer allows the next scroll away from the top to start a new fade. While
        // it is set, further offsets start none, so this can be called for every scroll step.
        SafeKill(std::exchange(_topFadeTween, nullptr));
        _topForegroundGroup->SetAlpha(0);
    } else if (!_topFadeTween) {
        _topFadeTween = Tween::FadeTo(_topForegroundGroup, 1, TopBandFadeSeconds)->SetLink(this);
    }
}

}  // namespace vellicor::screens

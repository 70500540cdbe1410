/*
 * Picks the colours that fit the level, paints the parts of the game screen with them and hands
 * the progress bar's share to a callback. A show animation, if one is set, takes over after the
 * painting and may also decide when the deck appears. Initialize and UnInitialize frame this:
 * border, callback and animation are held only between them.
 */
#include "game/window/GameWindowBackgroundController.h"

#include "core/di/ProjectContext.h"
#include "engine/tween/Tween.h"
#include "game/win/LevelBorderBase.h"

namespace vellicor::game {

namespace {

constexpr float DefaultDeckDelay = 1;  // seconds

void Paint(const std::vector<Ref<Image>>& images, const Color& color) {
    for (const Ref<Image>& image : images) {
        if (image) image->SetColor(color);
    }
}

}  // namespace

void GameWindowBackgroundController::Initialize(levels::LevelModel& level, LevelBorderBase* levelBorder,
                                                ProgressColors onProgressBarColorApplied) {
    auto colors =
        ProjectContext::GetInstance<GameWindowBackgroundColorsAggregator>()->GetProviderWithHighestPriority(level);
    _levelBorder = levelBorder;
    _onProgressBarColorApplied = std::move(onProgressBarColorApplied);
    // Border and callback must be stored before this, as ApplyConfig reaches both through the
    // members. The animation comes after it and so starts from a screen already in its colours.
    ApplyConfig(colors->GetConfigForLevel(level));
    _showAnimation = ProjectContext::GetInstance<BackgroundShowAnimationProvider>()->Current();
    if (_showAnimation) _showAnimation->Show(*this);
}

void GameWindowBackgroundController::ApplyConfig(const BackgroundColorsConfig& config) {
    if (_levelBorder) _levelBorder->SetBackgroundColor(config.GameBackgroundColor);
    if (_backgroundImage) _backgroundImage->SetColor(config.GameBackgroundColor);
    if (_navBarBackground) _navBarBackground->SetColor(config.NavBarBackgroundColor);
    if (_onProgressBarColorApplied) _onProgressBarColorApplied(config.ProgressBarBackColor, config.DeckBackgroundColor);
    Paint(_deckImages, config.DeckBackgroundColor);
    Paint(_adsSpaceImages, config.AdsBannerSpaceColor);
    if (_adsDelimiter) _adsDelimiter->GetNode()->SetActive(config.NeedAdsDelimiter);
}

void GameWindowBackgroundController::RequestDeckShow(Action onReady) {
    // Without an animation the cast gives null, just as for one that does not implement the
    // interface; both end in the fixed delay below.
    if (auto* delay = dynamic_cast<IDeckShowDelay*>(_showAnimation.get())) {
        delay->RequestDeckShow(std::move(onReady));
        return;
    }
    Tween::Call(DefaultDeckDelay, std::move(onReady))->SetUnscaled()->SetLink(this);
}

void GameWindowBackgroundController::OnOrientationChanged() {
    if (_showAnimation) _showAnimation->OnOrientationChanged();
}

void GameWindowBackgroundController::UnInitialize() {
    _levelBorder = nullptr;
    _onProgressBarColorApplied = nullptr;
    // The member is emptied before the call, so a second UnInitialize does not hide the animation
    // twice.
    if (auto animation = std::exchange(_showAnimation, nullptr)) animation->OnHide();
}

}  // namespace vellicor::game

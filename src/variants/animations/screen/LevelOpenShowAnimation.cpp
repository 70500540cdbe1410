/*
 * Opens a level by covering its picture with a randomly chosen overlay that is wiped away, while
 * the deck is held back until the wipe is over. Show builds the overlay and its sequence, and
 * ReleaseDeck and RequestDeckShow meet in either order to show the deck once. The instant field
 * animation sets the board up beneath, without entrances of its own.
 */
#include "variants/animations/screen/LevelOpenShowAnimation.h"

#include <array>

#include "engine/Application.h"
#include "engine/Random.h"
#include "game/effects/BackAnimationFX.h"
#include "game/effects/LineAnimationFX.h"
#include "game/pieces/IOriginalPieceInfoProvider.h"
#include "game/pieces/PieceGroup.h"
#include "game/win/LevelBorderBase.h"
#include "game/window/GameWindowBackgroundController.h"
#include "variants/animations/screen/GsAnimationsWrapper.h"
#include "variants/animations/screen/RevealEdge.h"

namespace vellicor::variants {

namespace {

// Show keeps a pointer to an entry, which stays valid because the table lives as long as the
// program.
constexpr std::array<LevelOpenVariant, 2> LevelOpenVariants{{
    {app::OptionalObjectType::GsAnimationsLevelOpenOverlay, 0, 1, 1.5f, 1.5f, 1},
    {app::OptionalObjectType::GsAnimationsLevelOpenInkOverlay, -0.2f, 0.7f, 2, 1.7f, 0},
}};

}  // namespace

LevelOpenShowAnimation::LevelOpenShowAnimation(GsAnimationsWrapper& wrapper) : _wrapper(&wrapper) {}

float LevelOpenShowAnimation::DeckShowDelay() {
    return _variant ? _variant->DeckShowDelay : game::BackgroundShowAnimationProvider::DefaultDeckShowDelay;
}

void LevelOpenShowAnimation::Show(game::GameWindowBackgroundController& controller) {
    // Clears the previous run, including a stored deck request, so RequestDeckShow has to come
    // after Show to count for this opening.
    Reset();
    _variant = &LevelOpenVariants[App().GetRandom().Range(0, static_cast<int>(LevelOpenVariants.size()))];
    // Without a template or a border there is no wipe to wait for, so the deck is released at once
    // and no display is reported.
    if (!TryCreateOverlay(controller)) return ReleaseDeck();

    // Set before the tween's first step, so that the overlay does not appear with whatever
    // progress its material came with.
    _overlay->Renderer->OwnMaterial()->SetFloat("_Progress", _variant->ProgressFrom);
    auto wipe = [overlay = _overlay](float progress) { overlay->SetProgress(progress); };
    // The deck is released when the wipe ends, but the overlay stays for the linger time before it
    // is destroyed, which leaves its last particles time to fade.
    _sequence = Sequence::Make()
                    ->Append(Tween::Value(_variant->ProgressFrom, _variant->ProgressTo, _variant->Duration, wipe)
                                 ->SetEase(Ease::Linear))
                    ->AppendCallback(this, &LevelOpenShowAnimation::ReleaseDeck)
                    ->AppendInterval(_variant->LingerAfterEnd)
                    ->SetLink(_overlay);
    _sequence->OnComplete([overlay = _overlay] { overlay->GetNode()->Destroy(); });
    _wrapper->NotifyLevelOpenDisplayed();
}

bool LevelOpenShowAnimation::TryCreateOverlay(game::GameWindowBackgroundController& controller) {
    const auto overlay = _wrapper->GetTemplate(_variant->OverlayType);
    if (!overlay || !controller.LevelBorder()) return false;
    _border = controller.LevelBorder()->GetNode();
    _overlay = overlay->Instantiate<LevelOpenOverlayView>(_border->Parent());
    _overlay->GetNode()->SetPosition(_border->Position());
    _overlay->GetNode()->SetRotation(_border->Rotation());
    _overlay->Surface->SetScale(_border->Scale());
    _overlay->Renderer->SetColor(controller.BackgroundImage()->GetColor());
    // This is the noise that the overlay view samples on the CPU, so the particles follow the
    // ragged edge that the shader draws.
    RevealNoise::Get().ApplyTo(*_overlay->Renderer->OwnMaterial());
    return true;
}

void LevelOpenShowAnimation::RequestDeckShow(Action onReady) {
    _showDeck = std::move(onReady);
    if (_isDeckReleased) ReleaseDeck();
}

void LevelOpenShowAnimation::ReleaseDeck() {
    _isDeckReleased = true;
    // If the release comes first, _showDeck is still empty and _isDeckShown stays false, so the
    // later request passes through here and is called. Once one has been called, further requests
    // in the same opening are not.
    if (_showDeck && !std::exchange(_isDeckShown, true)) Call(std::exchange(_showDeck, {}));
}

void LevelOpenShowAnimation::OnOrientationChanged() {
    if (_overlay && _border) _overlay->Surface->SetScale(_border->Scale());
}

void LevelOpenShowAnimation::Reset() {
    // The sequence goes first, since its tween writes to the overlay that is destroyed next.
    SafeKill(std::exchange(_sequence, nullptr));
    if (_overlay) _overlay->GetNode()->Destroy();
    _variant = nullptr;
    _showDeck = nullptr;
    _isDeckReleased = _isDeckShown = false;
}

// None of the four methods of this class takes a callback or waits, so the opening does not depend
// on the field finishing.
void LevelStartFieldAnimationInstant::ShowBackground(game::BackAnimationFX& background) {
    background.ShowInstantly();
}

void LevelStartFieldAnimationInstant::ShowPlacedPiece(game::IOriginalPieceInfoProvider& piece) {
    piece.ForceShow();
}

void LevelStartFieldAnimationInstant::ShowCompletedGroup(game::PieceGroup& group) {
    group.GroupCompletedInstantly();
}

void LevelStartFieldAnimationInstant::ShowLinesOnLevelStart(game::LineAnimationFX& line, game::PieceGroup& group) {
    line.ShowLinesInstantly(&group);
}

}  // namespace vellicor::variants

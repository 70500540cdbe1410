#pragma once

#include "app/features/OptionalObjectsProvider.h"
#include "engine/tween/Sequence.h"
#include "game/effects/LevelAnimations.h"
#include "game/window/GameWindowBackgroundProviders.h"
#include "variants/animations/screen/LevelOpenOverlayView.h"

namespace vellicor::variants {

class GsAnimationsWrapper;

struct LevelOpenVariant {
    app::OptionalObjectType OverlayType;
    float ProgressFrom, ProgressTo;
    float Duration, DeckShowDelay, LingerAfterEnd;  // seconds
};

// Uncovers the picture of a level that opens, by a cloud wave or by running ink. The deck waits until that is over.
class LevelOpenShowAnimation : public Object, public game::IBackgroundShowAnimation, public game::IDeckShowDelay {
public:
    explicit LevelOpenShowAnimation(GsAnimationsWrapper& wrapper);

    float DeckShowDelay() override;
    void Show(game::GameWindowBackgroundController& controller) override;
    void RequestDeckShow(Action onReady) override;
    void OnOrientationChanged() override;
    void OnHide() override { Reset(); }

private:
    bool TryCreateOverlay(game::GameWindowBackgroundController& controller);
    void ReleaseDeck();
    void Reset();

    Ref<GsAnimationsWrapper> _wrapper;
    const LevelOpenVariant* _variant = nullptr;
    Ref<LevelOpenOverlayView> _overlay;
    Ref<Node> _border;
    std::shared_ptr<Sequence> _sequence;
    Action _showDeck;
    bool _isDeckReleased = false, _isDeckShown = false;
};

// Under the cover, everything that a level begins with is there at once.
class LevelStartFieldAnimationInstant : public game::ILevelStartFieldAnimation {
public:
    void ShowBackground(game::BackAnimationFX& background) override;
    void ShowPlacedPiece(game::IOriginalPieceInfoProvider& piece) override;
    void ShowCompletedGroup(game::PieceGroup& group) override;
    void ShowLinesOnLevelStart(game::LineAnimationFX& line, game::PieceGroup& group) override;
};

}  // namespace vellicor::variants

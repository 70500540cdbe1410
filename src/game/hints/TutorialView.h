#pragma once

#include "game/hints/HandAnimation.h"

namespace vellicor::levels {
class MainModel;
}
namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::game {

class LevelData;
class LevelPlay;
class PieceEvents;
class PieceGroup;
class VellicorGameEvents;

// In the first level of all, a hand drags the next piece to its place whenever the player has been idle for a while.
// In other levels nothing happens.
class TutorialView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TutorialView, Component>();
        fields("hand", &TutorialView::_hand);
    }

    void Initialize(LevelPlay& level);  // before the first frame
    void StopHandAnimation();

    void OnCreated() override;
    void OnStarted() override;
    void OnDestroyed() override { StopHandAnimation(); }

private:
    void OnPieceTouched(DraggablePiece*) { StopHandAnimation(); }
    void OnPieceSettled(DraggablePiece*) { PointAtNextPiece(); }
    void OnGroupShown(PieceGroup*, Action) { PointAtNextPiece(); }
    void OnDeckScrolled();
    void PointAtNextPiece();
    bool IsPieceHeld() const;
    void Animate();
    void ShowHand();

    Ref<HandAnimation> _hand;
    float _tutorialHandDelay = 2;  // seconds
    Ref<DraggablePiece> _lastPiece;
    Ref<levels::MainModel> _mainModel;
    Ref<PieceEvents> _pieceEvents;
    Ref<VellicorGameEvents> _gameEvents;
    Ref<platform::IConfigController> _config;
    std::shared_ptr<Tween> _animationSequence;
    std::shared_ptr<LevelData> _levelData;
};

}  // namespace vellicor::game

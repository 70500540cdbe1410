#pragma once

#include <optional>

#include "engine/Rectangle.h"
#include "engine/Routine.h"
#include "game/board/LevelSizing.h"

namespace vellicor::engine {
class Sequence;
}

namespace vellicor::game {

class GameField;
class IWinBorder;
class LevelBorderBase;

// Docks a level's picture to a rectangle of the screen, at once or on the way, and then keeps it there while it is
// enabled. It stands on the level's root; the board's container is what moves.
class AttachedLevel : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<AttachedLevel, Component>(); }

    void InstantAttach(Rectangle* target, GameField& gameField, Vec3 unscaledLevelSize, LevelBorderBase* levelBorder,
                       std::shared_ptr<IWinBorder> winBorder);
    void Attach(Rectangle* target, GameField& gameField, Vec3 unscaledLevelSize, std::shared_ptr<IWinBorder> winBorder,
                bool shortAnimation, Action onEnd);
    // Ends the way to the rectangle and puts everything right, once the frame's layout stands.
    void ForceUpdateInEndOfFrame();
    void CorrectConstraints();
    void SkipOneFrame() { _needSkipOneFrame = true; }
    Rectangle* Rect() const { return _target.Get(); }

    void OnLateUpdate() override;
    void OnDestroyed() override;

private:
    void Keep(Rectangle* target, GameField& gameField, Vec3 levelSize, std::shared_ptr<IWinBorder> winBorder);
    float FitScale() const;
    void PutOnTarget();
    std::shared_ptr<Sequence> MakeDocking();
    std::shared_ptr<Sequence> MakeShortDocking();
    Routine UpdateInEndOfFrame();

    Ref<Rectangle> _target;
    Ref<Node> _levelParent;
    Vec3 _unscaledLevelSize;
    Ref<LevelBorderBase> _levelBorder;
    std::shared_ptr<IWinBorder> _winBorder;
    std::optional<LevelResizeCorrector> _levelResizeCorrector;
    std::shared_ptr<Sequence> _firstDockingSequence;
    bool _needSkipOneFrame = false;
    Vec3 _dockingStartPosition;
};

}  // namespace vellicor::game

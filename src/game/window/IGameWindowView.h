#pragma once

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::game {

class DeckBase;
class DraggablePiece;
class GameField;
class GameTimeTracker;
class GameWindowNavBarsController;
class GameWindowOrientationController;
class GameWindowViewAbObjects;
class HandAnimation;
class HintView;

// The game screen's controller, as the level in play needs it.
class IGameWindowController {
public:
    virtual ~IGameWindowController() = default;
    virtual bool IsLockBack() const = 0;
    virtual void SetIsLockBack(bool isLocked) = 0;  // the way back is closed meanwhile
    virtual float GetUiFadeDuration() = 0;
    // Everything but the picture fades away.
    virtual void PlayPreWinAnimation(bool animated, Action onFadeComplete) = 0;
};

// The game screen, as the level in play and what changes it need it.
class IGameWindowView {
public:
    virtual ~IGameWindowView() = default;
    virtual IGameWindowController* Controller() = 0;
    virtual DeckBase* Deck() = 0;
    virtual game::GameField* GetGameField() = 0;
    virtual Rectangle* GameFieldRect() = 0;    // where the board is
    virtual Rectangle* WindowsRoot() = 0;      // the whole screen
    virtual Rectangle* ContentAreaRect() = 0;  // may be none
    virtual Rectangle* InfoMessageContainer() = 0;
    virtual GameWindowViewAbObjects* AbObjectsContainer() = 0;
    virtual Vec2 GetReferenceResolution() = 0;  // of the screen's canvas
    virtual void UpdateHintButton() = 0;

    // A touch that began on a waiting piece has moved: whether it takes the piece along by now. Places in the world.
    virtual bool TryToExtractPieceFromDeck(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& piece) {
        return false;
    }

    // ---- Parts of the screen; none where a screen lacks them ----
    virtual GameWindowOrientationController* OrientationController() { return nullptr; }
    virtual GameWindowNavBarsController* NavBars() { return nullptr; }
    virtual game::GameTimeTracker* GameTimeTracker() { return nullptr; }
    virtual game::HintView* HintView() { return nullptr; }  // of the bar at the top
    virtual HandAnimation* Hand() { return nullptr; }
};

// What the game screen is opened with.
struct GameWindowSettings {
    std::shared_ptr<Node> LevelObject;  // the loaded content, which the screen copies
};

}  // namespace vellicor::game

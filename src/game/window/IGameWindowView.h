#pragma once

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::ui {
class SafeAreaBase;
}

namespace vellicor::game {

class DeckBase;
class DraggablePiece;
class GameField;
class GameWindowBackgroundController;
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

// The view of the game screen, as the level, its modifiers and its boosters see it.
class IGameWindowView {
public:
    virtual ~IGameWindowView() = default;
    virtual IGameWindowController* Controller() = 0;
    virtual DeckBase* Deck() = 0;
    virtual game::GameField* GetGameField() = 0;
    virtual Rectangle* GameFieldRect() = 0;    // where the board is
    virtual Rectangle* WindowsRoot() = 0;      // the whole screen
    virtual Rectangle* ContentAreaRect() = 0;  // may be null
    virtual Rectangle* InfoMessageContainer() = 0;
    virtual GameWindowViewAbObjects* AbObjectsContainer() = 0;
    virtual void UpdateHintButton() = 0;

    // Called while a touch holds a waiting piece. Returns true if the touch has now pulled the piece out. The positions
    // are in world space.
    virtual bool TryToExtractPieceFromDeck(Vec2 currentPosition, Vec2 attachPosition, DraggablePiece& piece) = 0;

    // ---- Parts of the screen ----
    virtual ui::SafeAreaBase* SafeArea() const = 0;
    virtual GameWindowBackgroundController& BackgroundController() = 0;
    virtual GameWindowOrientationController* OrientationController() = 0;  // null on a screen that never turns
    virtual GameWindowNavBarsController* NavBars() = 0;
    virtual game::HintView* HintView() = 0;  // of the bar at the top
    virtual HandAnimation* Hand() = 0;
};

// What the game screen is opened with.
struct GameWindowSettings {
    std::shared_ptr<Node> LevelObject;  // the loaded content, which the screen copies
};

}  // namespace vellicor::game

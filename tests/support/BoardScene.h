#pragma once

#include <functional>
#include <string>

#include "core/di/ProjectContext.h"
#include "engine/Rectangle.h"
#include "game/pieces/DraggablePieces.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::game {
class LevelPlay;
class PieceGroup;
class StandardDeck;
}  // namespace vellicor::game
namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::tests {

// A level with its board, its deck and the finger's way to the pieces, without the screen and the game around them.
//
//     Player player({.Begin = [] { BoardScene::ShowShipped(3); }});
class BoardScene : public Component, public game::IGameWindowView {
public:
    static void Describe(auto& fields) { fields.template Class<BoardScene, Component>(); }

    // Has the level's model before it is opened: to look at it only, or with progress.
    using Prepare = std::function<void(levels::LevelModel&)>;

    // The pieces are on their way into the deck when these return.
    static BoardScene& ShowShipped(int level, const Prepare& prepare = {});  // one that comes with the game; 0 teaches
    static BoardScene& ShowMadeUp(int pieces, float size);  // one stage of plain squares on a picture of 2048
    static BoardScene& ShowMadeUp(const std::string& stages, const Prepare& prepare = {});  // written as in a template
    static BoardScene& Current();                                                           // the one that is shown

    template <class T>
    static T& Service() {
        return *core::ProjectContext::GetInstance<T>();
    }
    game::StandardDeck& GetDeck();
    game::LevelPlay& GetLevel() { return *_level; }
    game::PieceGroup& Stage();                 // the one in play
    bool IsReady() const { return _isReady; }  // all pieces have arrived
    int HintButtonUpdates = 0;

    // As if a finger had brought them to their places; after the last piece of a stage comes the next one.
    void Place(game::DraggablePiece& piece);
    void PlaceStage();

    // ---- As the screen that the level is played on ----
    struct Window : game::IGameWindowController {
        bool IsLocked = false;
        std::function<void()> FadeEnded;  // the fade around the finished picture lasts until the test calls it
        bool IsLockBack() const override { return IsLocked; }
        void SetIsLockBack(bool isLocked) override { IsLocked = isLocked; }
        float GetUiFadeDuration() override { return 0.4f; }
        void PlayPreWinAnimation(bool, std::function<void()> onFadeComplete) override {
            FadeEnded = std::move(onFadeComplete);
        }
    } Window;
    game::IGameWindowController* Controller() override { return &Window; }
    game::DeckBase* Deck() override;
    game::GameField* GetGameField() override { return _gameField.Get(); }
    Rectangle* GameFieldRect() override { return _board.Get(); }
    Rectangle* WindowsRoot() override { return GetRectangle(); }
    Rectangle* ContentAreaRect() override { return GetRectangle(); }
    Rectangle* InfoMessageContainer() override { return _messages.Get(); }
    game::GameWindowViewAbObjects* AbObjectsContainer() override;
    Vec2 GetReferenceResolution();
    void UpdateHintButton() override { ++HintButtonUpdates; }
    game::HandAnimation* Hand() override;
    bool TryToExtractPieceFromDeck(Vec2 currentPosition, Vec2 attachPosition, game::DraggablePiece& piece) override;
    game::GameWindowOrientationController* OrientationController() override { return nullptr; }
    // Code that needs one of these is tested on the real screen, with ShippedScreenTest.
    ui::SafeAreaBase* SafeArea() const override { ThrowMissing("safe area"); }
    game::GameWindowBackgroundController& BackgroundController() override { ThrowMissing("background"); }
    game::GameWindowNavBarsController* NavBars() override { ThrowMissing("bars"); }
    game::HintView* HintView() override { ThrowMissing("hint button"); }

private:
    [[noreturn]] static void ThrowMissing(const std::string& part) {
        throw std::logic_error("BoardScene has no " + part);
    }
    static BoardScene& Show(int id, Node* levelObject, const Prepare& prepare);
    void Build(Node* levelObject, std::shared_ptr<levels::LevelModel> model);

    Ref<game::StandardDeck> _deck;
    Ref<game::GameField> _gameField;
    Ref<Rectangle> _board, _messages;
    Ref<game::HandAnimation> _hand;
    std::shared_ptr<game::LevelPlay> _level;
    bool _isReady = false;
};

}  // namespace vellicor::tests

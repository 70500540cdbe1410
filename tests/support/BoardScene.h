#pragma once

#include <string>

#include "engine/Rectangle.h"
#include "game/pieces/DraggablePieces.h"
#include "game/window/IGameWindowView.h"

namespace vellicor::game {
class LevelPlay;
class StandardDeck;
}  // namespace vellicor::game

namespace vellicor::tests {

// A level with its board, its deck and the finger's way to the pieces, without the screen and the game around them.
//
//     Player player({.Begin = [] { BoardScene::ShowShipped(3); }});
class BoardScene : public Component, public game::IGameWindowView {
public:
    static void Describe(auto& fields) { fields.template Class<BoardScene, Component>(); }

    // The pieces are on their way into the deck when these return.
    static BoardScene& ShowShipped(int level);              // one that comes with the game
    static BoardScene& ShowMadeUp(int pieces, float size);  // one stage of plain squares on a picture of 2048
    static BoardScene& Current();                           // the one that is shown

    game::StandardDeck& GetDeck() { return *_deck; }
    game::LevelPlay& GetLevel() { return *_level; }
    bool IsReady() const { return _isReady; }  // all pieces have arrived
    int HintButtonUpdates = 0;

    // ---- As the screen that the level is played on ----
    game::IGameWindowController* Controller() override { return nullptr; }
    game::DeckBase* Deck() override;
    game::GameField* GetGameField() override { return _gameField.Get(); }
    Rectangle* GameFieldRect() override { return _board.Get(); }
    Rectangle* WindowsRoot() override { return GetRectangle(); }
    Rectangle* ContentAreaRect() override { return nullptr; }
    Rectangle* InfoMessageContainer() override { return _messages.Get(); }
    game::GameWindowViewAbObjects* AbObjectsContainer() override;
    Vec2 GetReferenceResolution() override;
    void UpdateHintButton() override { ++HintButtonUpdates; }
    game::HandAnimation* Hand() override;
    bool TryToExtractPieceFromDeck(Vec2 currentPosition, Vec2 attachPosition, game::DraggablePiece& piece) override;

private:
    static BoardScene& Show(Node* levelObject);
    void Build(Node* levelObject);

    Ref<game::StandardDeck> _deck;
    Ref<game::GameField> _gameField;
    Ref<Rectangle> _board, _messages;
    Ref<game::HandAnimation> _hand;
    std::shared_ptr<game::LevelPlay> _level;
    bool _isReady = false;
};

}  // namespace vellicor::tests

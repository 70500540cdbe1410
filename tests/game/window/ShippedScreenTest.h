/*
 * Starts a complete game and drives it to a chosen level, so that tests can look at the real game
 * screen. Start has to come first, then Open, which sets Level and Window; the helpers for the
 * picture, the screen and the stages go through Window and need it. Areas are handed out in
 * pixels, as the main camera shows them.
 */
#pragma once

#include <gtest/gtest.h>

#include "core/di/ProjectContext.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/ui/Places.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowController.h"
#include "levels/flow/ILevelOpener.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::game {

// The whole game, with a level of its own on the game screen.
struct ShippedScreenTest : ::testing::Test {
    std::unique_ptr<tests::GamePlayer> Player;
    std::shared_ptr<levels::LevelModel> Level;
    Ref<GameWindowController> Window;

    void Start(const std::string& device = "phone", std::function<void()> begin = {}) {
        // The old game has to be gone before the next is built: make_unique would otherwise
        // construct the new one while the old is still alive.
        Player = nullptr;
        Player = std::make_unique<tests::GamePlayer>(tests::Player::Setup{.Device = device, .Begin = std::move(begin)});
        Player->WaitForScreen("game_screen");
    }
    static ui::WindowsManager& Windows() { return *ProjectContext::GetInstance<ui::WindowsManager>(); }

    static Area InPixels(const Area& world) {
        const Camera* eye = Camera::Main();
        return Area::Of(WorldToPixel({world.x, world.y, 0}, eye), WorldToPixel({world.MaxX(), world.MaxY(), 0}, eye));
    }
    Area PixelsOf(const char* path) { return InPixels(Player->Find(path)->GetRectangle()->WorldBounds()); }

    Area PictureInPixels() {
        Node* background = Window->GetLevel().LevelTransform()->Find("Background")->Child(0);
        return InPixels(background->Get<SpriteRenderer>()->WorldBounds());
    }
    GameWindowView& Screen() { return *Window->GetView()->Get<GameWindowView>(); }

    // As the gallery does, which shows the levels in this order.
    void Open(int indexInScroll, bool isFinished = false) {
        Level =
            ProjectContext::GetInstance<levels::MainModel>()->GetLevels().TryGetLevelModelByGeneralIndex(indexInScroll);
        // A finished level is made the current one before OpenWin is called; for a level to be
        // played the current model is left alone here.
        if (isFinished) ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel = Level;
        auto opener = ProjectContext::GetInstance<levels::ILevelOpener>();
        isFinished ? opener->OpenWin(Level, "gallery_screen") : opener->OpenGame(Level, "gallery_screen");
        Player->WaitUntil("the game screen", [this] {
            auto* top = dynamic_cast<GameWindowController*>(Windows().GetTop());
            // Compares the model's address too, since a game window left from an earlier Open
            // could pass the other checks with another level.
            return top && top->IsSubscribed() && &top->GetLevelModel() == Level.get();
        });
        Window = dynamic_cast<GameWindowController*>(Windows().GetTop());
    }

    LevelGroups& Stages() { return *Window->GetLevel().GetLevelData()->Groups(); }
    // Puts every piece of the current stage in its place, without a finger.
    void PlaceStage() {
        // Loops over a temporary made from the stage's list, so that a match which changes the
        // list can't upset the loop.
        for (const auto& piece : DraggablePieces(Stages().CurrentLevelGroup()->DraggablePieces)) {
            piece->OnDragStarted(MaskInteraction::None);
            Screen().Deck()->OnOutOfScroll(*piece);
            piece->TryMatch(piece->OriginalPiece()->Position().XY());
        }
        Screen().Deck()->OnTouchUp();
    }
};

}  // namespace vellicor::game

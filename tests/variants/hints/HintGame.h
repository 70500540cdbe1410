/*
 * Brings a real game to the point where a hint can be tested: it starts a scenario, taps through
 * the gallery into a level and returns once the deck is still. The static accessors look up the
 * running window, level, deck and player data anew on each call, so they keep working after a
 * restart or a reopened level, while a reference kept by a test does not follow along. View() and
 * what is built on it need a game window to be open.
 */
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/Scenes.h"
#include "engine/drawing/Camera.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/deck/DeckBase.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowView.h"
#include "savedata/player/PlayerData.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"
#include "tests/support/SentEvents.h"

namespace vellicor::variants {

// The whole game in a variant's scenario, with a level on the screen whose deck has come to rest.
class HintGame : public tests::GamePlayer {
public:
    // The two texts are patches to the scenario.
    explicit HintGame(const char* scenario, const std::string& configuration = "{}", const char* answers = "{}",
                      const char* device = "phone")
        : GamePlayer({.Scenario = scenario, .Device = device}) {
        // The patches go in once the gallery shows, and the restart lets the game start with them.
        // With both texts at "{}" there is nothing to apply and the restart is skipped.
        if (configuration != "{}" || std::string_view(answers) != "{}") {
            WaitForScreen("gallery_screen");
            GetScenario().Configuration.Patch(JsonValue::Parse(configuration));
            GetScenario().Answers.Patch(JsonValue::Parse(answers));
            Restart();
        }
        OpenLevel();
    }

    void OpenLevel() {
        WaitForScreen("gallery_screen");
        TapOnceStill("Play");
        WaitForScreen("game_screen");
        WaitForDeck();
    }
    void WaitForDeck() {
        // An empty deck has to be ruled out by itself, because all_of is true for no pieces.
        WaitUntil("a deck at rest", [] {
            const auto isStill = [](const auto& piece) { return piece->IsInitialized() && !piece->IsMovedInScroll(); };
            return !Level().IsBusy() && !Deck().IsLocked() && !Deck().CurrentPieces().empty() &&
                   std::ranges::all_of(Deck().CurrentPieces(), isStill);
        });
        Frames(2);
    }

    static game::GameWindowView& View() { return *App().GetScenes().FindAll<game::GameWindowView>().at(0); }
    static game::LevelPlay& Level() { return *View().Level(); }
    static game::DeckBase& Deck() { return *View().Deck(); }
    static savedata::PlayerData& Data() { return *ProjectContext::GetInstance<savedata::PlayerData>(); }
    static int Hints() { return Data().GetBoosterCount(savedata::BoosterType::Hint); }
    static bool IsInView(game::DraggablePiece* piece) {
        return std::ranges::count(Deck().GetVisiblePieces(), piece) > 0;
    }
    static Vec2 PixelOf(const game::DraggablePiece& piece) {
        return Camera::Main()->WorldToScreen(piece.GetRectangle()->WorldBounds().Center());
    }

    void TapHint() { Tap(Place(View().HintView()->GetNode())); }
    void TapElsewhere() { Tap("NavBar/Progress"); }
    // Pulls the piece a little way out of the deck and keeps hold of it.
    void Hold(const game::DraggablePiece& piece) {
        const Vec2 from = PixelOf(piece);
        Press(from);
        MoveTo(from + Vec2{0, 0.05f * ScreenSize().y}, 4);
        // A failed ASSERT_TRUE leaves only Hold, so the calling test runs on.
        ASSERT_TRUE(piece.IsDragged());
    }
    std::string Badge() const { return TryFind("Hint/Count/Label") ? ReadableText(*Find("Hint/Count/Label")) : ""; }
};

}  // namespace vellicor::variants

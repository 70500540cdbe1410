/*
 * Starts the game in a given scenario and gives tests short ways to its services, its open level
 * and its pieces. View, and with it Stages, Deck and Piece, looks up the game window anew on each
 * call, so results stay right after a restart, but calling them with no such window throws. A test
 * normally calls OpenLevel first, which returns only once the deck is at rest.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "game/board/LevelData.h"
#include "game/board/LevelPlay.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowView.h"
#include "levels/model/MainModel.h"
#include "tests/support/Puzzler.h"
#include "tests/support/SentEvents.h"
#include "tests/touring/Tour.h"

namespace vellicor::variants {

// The whole game in a variant's scenario, in the gallery until a level is opened.
struct VariantGame : tests::Tour {
    explicit VariantGame(const std::string& scenario, const char* device = "phone")
        : Tour(Setup{.Scenario = scenario, .Device = device}) {
        WaitForScreen("gallery_screen");
    }

    template <class T>
    static T& Service() {
        return *ProjectContext::GetInstance<T>();
    }
    static game::GameWindowView& View() { return *App().GetScenes().FindAll<game::GameWindowView>().at(0); }
    static game::LevelGroups& Stages() { return *View().Level()->GetLevelData()->Groups(); }
    static levels::LevelModel& Model() { return *Service<levels::MainModel>().CurrentLevelModel; }
    static game::DeckBase& Deck() { return *View().Deck(); }
    static game::DraggablePiece& Piece(size_t index) { return *Deck().CurrentPieces().at(index); }

    void OpenLevel() {
        Take({"screen=gallery_screen", "tap=Play", "board"});
        Rest();
    }
    // Waits until the deck is unlocked and none of its pieces is flying or scrolling into place. A
    // piece lying on the board isn't in the deck's list and doesn't hold this up.
    void Rest() {
        WaitUntil("the deck is at rest", [] {
            return !Deck().IsLocked() && std::ranges::all_of(Deck().CurrentPieces(), [](const auto& piece) {
                return piece->State == game::DraggablePieceState::InDeck && !piece->IsMovedInScroll();
            });
        });
    }
    void Configure(const std::string& patch) { Take({"configuration-now=" + patch}); }

    tests::Puzzler Hand{*this};
    tests::SentEvents Sent{*this};
};

}  // namespace vellicor::variants

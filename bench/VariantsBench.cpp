/*
 * Measures a frame of the game, and its allocations, while a piece is dragged with all variants
 * switched on. The variants are patched into the scenario first, then the game restarts and a
 * piece is picked up. From there on a single lambda moves the finger and runs the frame, both for
 * warming up and for the measured loop.
 */
#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/Application.h"
#include "engine/platform/Window.h"
#include "game/deck/DeckBase.h"
#include "game/pieces/DraggablePiece.h"
#include "tests/support/Game.h"
#include "tests/support/OwnConfiguration.h"
#include "tests/support/Puzzler.h"

namespace vellicor::bench {
namespace {

// The whole game with every variant on, and a piece that a finger carries to and fro between deck and board. Where two
// variants exclude each other, the one whose name comes last holds.
void PieceInHandWithAllVariants(benchmark::State& state, const char* device) {
    tests::GamePlayer game({.Scenario = "variant-contourless", .Device = device});
    game.WaitForScreen("gallery_screen");
    const std::string assets = tests::Player::BuiltAssets();
    for (const std::string& name : desktop::Scenario::Names(assets)) {
        if (name.starts_with("variant-")) game.GetScenario().Configuration.Patch(tests::OwnConfigurationOf(name));
    }
    game.Restart();
    game.DrawEveryFrame();
    game.WaitForScreen("gallery_screen");
    game.TapOnceStill("Play");
    game.WaitForScreen("game_screen");

    tests::Puzzler puzzler(game);
    puzzler.Misplace();
    game.Seconds(2);
    const game::DraggablePieces pieces = puzzler.Deck().CurrentPieces();
    // The result is used unchecked, so the deck must hold at least one piece that can't be placed
    // now.
    game::DraggablePiece& piece = **std::ranges::find_if(pieces, [](const auto& each) { return !each->CanPlaceNow(); });
    puzzler.BringIntoReach(piece);
    puzzler.PickUp(piece);

    const Vec2 deck = game.Place(puzzler.Deck().GetNode()), board = game.ScreenSize() * Vec2{0.3f, 0.6f};
    int step = 0;
    const auto frame = [&] {
        // The finger swings with a period of 100 frames. At step 50 the weight is 0 and it is 60%
        // of the way from board to deck, at step 100 the weight is 1 and it is back at the board
        // point.
        const Vec2 now = Lerp(Lerp(board, deck, 0.6f), board, static_cast<float>(std::abs(++step % 100 - 50)) / 50);
        App().GetWindow().Post({.What = WindowEvent::Kind::TouchMoved, .X = now.x, .Y = now.y});
        game.Frame();
        glFlush();
    };
    // Two full swings go by before the allocations are first read, so what they allocate isn't
    // reported.
    for (int i = 0; i < 200; ++i) frame();
    const uint64_t before = Allocations();
    for (auto _ : state) frame();
    // Without a piece in hand the frames would have measured something else, so the run counts as
    // failed.
    if (!piece.IsDragged()) state.SkipWithError("the piece has left the hand");
    ReportAllocations(state, before);
}
BENCHMARK_CAPTURE(PieceInHandWithAllVariants, Phone, "phone")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(PieceInHandWithAllVariants, Tablet, "tablet-landscape")->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vellicor::bench

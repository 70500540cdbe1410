/*
 * Measures the worst hitch when a piece is put in its place on a made-up board. Each iteration
 * takes the deck's first piece out, lets 30 frames pass untimed, then matches it and times the 150
 * frames that follow one by one.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "game/deck/StandardDeck.h"
#include "game/pieces/DraggablePiece.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::bench {
namespace {

using tests::BoardScene;

// The longest frame from the moment when a piece snaps in until its place has taken over: what a player would notice.
void PiecePlaced(benchmark::State& state) {
    tests::Player player({.Begin = [] { BoardScene::ShowMadeUp(60, 200); }});
    player.DrawEveryFrame();
    player.WaitUntil("the pieces are there", [] { return BoardScene::Current().IsReady(); });
    auto& deck = BoardScene::Current().GetDeck();
    double longest = 0;
    for (auto _ : state) {
        game::DraggablePiece& piece = *deck.CurrentPieces().front();
        piece.OnDragStarted(MaskInteraction::None);
        deck.OnOutOfScroll(piece);
        player.Frames(30);
        double slowest = 0;
        for (int frame = 0; frame < 150; ++frame) {
            const auto start = std::chrono::steady_clock::now();
            // The match happens inside the first timed frame, so its own cost counts. The piece is
            // offered at exactly its original's position.
            if (frame == 0) piece.TryMatch(piece.OriginalPiece()->Position().XY());
            player.Frame();
            const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
            slowest = std::max(slowest, time.count());
        }
        deck.OnTouchUp();
        longest = std::max(longest, slowest);
        // An iteration stands for its slowest frame, not for the sum: 149 frames of 1 ms and one
        // of 9 ms give 9 ms.
        state.SetIterationTime(slowest);
    }
    state.counters["worst ms"] = longest * 1000;
}
BENCHMARK(PiecePlaced)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(12);

}  // namespace
}  // namespace vellicor::bench

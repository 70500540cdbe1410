/*
 * Measures frames in which a finger keeps moving over a made-up level. Both benchmarks share one
 * routine and differ in their moves: the first one decides whether the piece is picked up or the
 * deck scrolls, and the others set the path that is then repeated.
 */
#include <benchmark/benchmark.h>

#include "bench/Allocations.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Renderer.h"
#include "engine/platform/Window.h"
#include "game/deck/StandardDeck.h"
#include "game/pieces/DraggablePiece.h"
#include "tests/support/BoardScene.h"
#include "tests/support/Player.h"

namespace vellicor::bench {
namespace {

using tests::BoardScene;

// A level of 60 pieces, and a finger that moves to and fro: with a piece in hand, or along the deck, which scrolls.
void MoveFinger(benchmark::State& state, Vec2 firstMove, Vec2 start, Vec2 way) {
    tests::Player player({.Begin = [] { BoardScene::ShowMadeUp(60, 200); }});
    player.DrawEveryFrame();
    player.WaitUntil("the pieces are there", [] { return BoardScene::Current().IsReady(); });
    game::DraggablePiece& piece = *BoardScene::Current().GetDeck().CurrentPieces().front();
    Vec2 place = Camera::Main()->WorldToScreen(piece.GetNode()->WorldPosition());
    player.Press(place);
    player.MoveTo(place + firstMove);
    player.MoveTo(place + start);
    player.Seconds(1);
    int step = 0;
    auto frame = [&] {
        // Falls from 1 to 0 and rises again every 100 frames: step 1 gives 49 / 50 = 0.98, step 50
        // gives 0 and step 100 gives 1.
        float part = static_cast<float>(std::abs(++step % 100 - 50)) / 50;
        Vec2 now = place + start + way * part;
        App().GetWindow().Post({.What = WindowEvent::Kind::TouchMoved, .X = now.x, .Y = now.y});
        player.Frame();
    };
    // Two full rounds of the path, before allocations are counted.
    for (int i = 0; i < 200; ++i) frame();
    uint64_t before = Allocations();
    for (auto _ : state) frame();
    // An upward first move must have picked up the piece, and a sideways one must not. Otherwise
    // the run measured the wrong thing and is reported as an error.
    if (piece.IsDragged() != (firstMove.y > 0)) state.SkipWithError("the piece isn't where it should be");
    ReportAllocations(state, before);
}

void PieceInHand(benchmark::State& state) {
    MoveFinger(state, {0, 100}, {0, -120}, {500, 0});  // below the board, where nothing snaps in
}
BENCHMARK(PieceInHand)->Unit(benchmark::kMillisecond);

void ScrolledDeck(benchmark::State& state) {
    MoveFinger(state, {-100, 0}, {-100, 0}, {600, 0});
}
BENCHMARK(ScrolledDeck)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace vellicor::bench

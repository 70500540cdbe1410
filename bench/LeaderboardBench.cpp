/*
 * Times the opening and the scrolling of a tournament's leaderboard inside a running game. Both
 * benchmarks start from the same player, whose current tournament is overwritten with made-up
 * records once the gallery is there. Opening is timed by hand, since only parts of each iteration
 * count; scrolling is timed by the library, frame by frame.
 */
#include <benchmark/benchmark.h>

#include <chrono>

#include "engine/Scenes.h"
#include "engine/drawing/Renderer.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"

namespace vellicor::bench {

namespace {

// A tournament of 1,000 players. Every frame is drawn, but for the filling of pixels.
struct LongLeaderboard : tests::GamePlayer {
    LongLeaderboard() : GamePlayer({.Scenario = "tournament-calibrated"}) {
        DrawEveryFrame();
        WaitForScreen("gallery_screen");
        Seconds(3);
        tournaments::TournamentsResponseTournamentData record;
        for (int i = 0; i < 1000; ++i) {
            record.Scores.push_back(std::make_shared<tournaments::TournamentsResponseTournamentLeaderboardData>());
            // Every fifth name is a long one, which gives 200 long and 800 short ones. The scores
            // fall from 5000 to 4001 without ties, and `i == 20` sets its flag for a single
            // record.
            const std::string name = i % 5 ? "Juniper" : "Marigold of the Meadow beyond the Hills";
            *record.Scores.back() = {name + std::to_string(i), i == 20, 3, 1, 5000 - i, 1};
        }
        Module().CurrentTournament()->UpdateWithResponse(record, true);
    }
    static tournaments::TournamentsController& Module() { return *tournaments::TournamentsController::Instance(); }
    static void Open() {
        Module().UiController->OpenLeaderboardsScreen({Module().CurrentTournament(), "bench"}, false);
    }
};

double SecondsOf(const Action& work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// The call that creates the window, and the frame in which it appears. The gallery fades out between the two.
void LeaderboardOpens(benchmark::State& state) {
    LongLeaderboard game;
    for (auto _ : state) {
        const double opening = SecondsOf(game.Open);
        // Each frame overwrites the time of the one before, so only the frame that brings the page
        // is kept. If the call takes 4 ms and the frames after it 1, 1 and 9 ms, the iteration
        // reports 13 ms.
        double appearing = 0;
        while (!game.TryFind("Page")) appearing = SecondsOf([&] { game.Frame(); });
        state.SetIterationTime(opening + appearing);
        game.Seconds(1.5);
        game.Back();
        tests::UnloadMenuWindows();
        tests::OpenGallery();
        game.Seconds(1);
    }
}
BENCHMARK(LeaderboardOpens)->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(10);

// A frame of brisk scrolling, in which a row comes every four frames.
void LeaderboardScrolls(benchmark::State& state) {
    LongLeaderboard game;
    game.Open();
    game.Seconds(2);
    RecyclingList& list = *App().GetScenes().Find<tournaments::LeaderboardView>()->Get<RecyclingList>();
    for (auto _ : state) {
        // Set anew before each frame, so that the pace doesn't depend on how the list slows down
        // by itself.
        list.SetVelocity(900);
        game.Frame();
    }
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
    state.counters["rows_passed"] = list.Cells().front()->DataIndex();
}
// At a row every four frames, 3000 frames pass about 750 rows, which stays short of the end of the
// 1,000.
BENCHMARK(LeaderboardScrolls)->Unit(benchmark::kMillisecond)->Iterations(3000);

}  // namespace

}  // namespace vellicor::bench

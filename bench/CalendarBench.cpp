#include <benchmark/benchmark.h>

#include "engine/Scenes.h"
#include "engine/drawing/Renderer.h"
#include "liveops/daily/DailyChallengeController.h"
#include "liveops/daily/data/DailyChallengeCalendarDataController.h"
#include "liveops/daily/data/DailyChallengeDataController.h"
#include "liveops/daily/ui/calendar/DailyChallengeCalendarWindow.h"
#include "tests/support/Game.h"
#include "tests/support/LongCatalog.h"

namespace vellicor::bench {

namespace {

// A calendar of 36 months, in which two days of three are solved. Every frame is drawn, but for the filling of pixels.
struct LongCalendar : tests::GamePlayer {
    LongCalendar() : GamePlayer({.Scenario = "daily-challenge"}) {
        DrawEveryFrame();
        WaitForScreen("gallery_screen");
        SetDate({2028, 11, 28, 10});
        Seconds(2);
        for (const auto& month : Daily().CalendarDataController().GetMonthsData()) {
            auto& days = Daily().DataController().GetProgressForMonth(month->MonthDate).Days;
            for (size_t day = 0; day < 28; ++day) days[day] = day % 3 ? 1 : 0.4f;
        }
        Daily().CalendarDataController().UpdateAllData();
        tests::UnloadMenuWindows();
    }

    static daily::DailyChallengeController& Daily() { return daily::Service<daily::DailyChallengeController>(); }
    static void Open() {
        Daily().Ui().OpenCalendar(daily::ShowCalendarPlacement::start_screen, {.ResetSelectedMonth = true});
    }
};

// From no window to the end of its first frame.
void CalendarOpens(benchmark::State& state) {
    LongCalendar game;
    for (auto _ : state) {
        state.PauseTiming();
        tests::UnloadMenuWindows();
        game.Seconds(1);
        state.ResumeTiming();
        game.Open();
        game.Frame();
    }
    state.counters["months"] = game.Daily().CalendarDataController().GetMonthsData().size();
}
BENCHMARK(CalendarOpens)->Unit(benchmark::kMillisecond)->Iterations(10);

// A frame of turning the pages without a pause, there and back again. Every page brings its cup.
void CalendarScrolls(benchmark::State& state) {
    LongCalendar game;
    game.Open();
    game.Seconds(1);
    daily::DailyChallengeMonthPager& pager = App().GetScenes().Find<daily::DailyChallengeCalendarWindow>()->Pager();
    int direction = -1;
    const auto scroll = [&] {
        if (!pager.CellAt(pager.FocusedIndex() + direction)) direction = -direction;
        pager.MoveToCurrentSlide(pager.FocusedIndex() + direction);
        game.Frame();
    };
    for (int frame = 0; frame < 500; ++frame) scroll();  // downloads the cups
    for (auto _ : state) scroll();
    state.counters["calls"] = App().GetRenderer().Figures().Calls;
}
BENCHMARK(CalendarScrolls)->Unit(benchmark::kMillisecond)->Iterations(2000);

}  // namespace

}  // namespace vellicor::bench

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>
#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <string>
#include <vector>

#include "app/navigation/ScreenManager.h"
#include "bench/Allocations.h"
#include "bench/StackSampler.h"
#include "bench/ThreadTime.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/TextureMemory.h"
#include "tests/support/Settle.h"
#include "tests/touring/EverydayPlayer.h"

namespace vellicor::bench {
namespace {

// Times every frame of a game, all drawn but for the filling of pixels, and remembers what the slowest were busy with.
class TimedGame : public tests::Tour {
public:
    using Tour::Tour;

    bool Frame() override {
        tests::Settle();  // a real frame doesn't wait for other threads
        const std::string screen = app::ScreenManager::ActualScreenId();
        const uint64_t drawn = App().GetRenderer().DrawnFrames(), changes = App().Changes();
        const double start = ThreadMilliseconds();
        _sampler.Start();
        const bool goesOn = Tour::Frame();
        glFlush();  // as presenting to a window does
        _sampler.Stop();
        const double time = ThreadMilliseconds() - start;
        if (App().GetRenderer().DrawnFrames() != drawn) {
            _screens[screen].Drawn.push_back(time);
        } else if (App().Changes() == changes) {
            _screens[screen].Still.push_back(time);
        }
        NoteIfSlow(screen, time);
        _textures = std::max(_textures, static_cast<double>(App().Shared<engine::TextureMemory>().Bytes()) / 1e6);
        return goesOn;
    }

    void Forget() {
        _screens.clear();
        _slowest.clear();
        _compiling = 0;
    }

    // What a usual frame of a screen takes: the median of those that were drawn, and of those in which nothing changed.
    double BusiestScreen() const { return MostOf(&Screen::Drawn); }
    double BusiestStillScreen() const { return MostOf(&Screen::Still); }
    // The game's own memory and its textures, each at its peak.
    double MostMegabytes() const { return MostUsedMegabytes() + _textures; }
    double SlowestFrame() const { return _slowest.empty() ? 0 : _slowest.front().Milliseconds; }
    void Report() const {
        fmt::print("\n  {:<40}{:>8}{:>12}{:>12}\n", "milliseconds a frame", "frames", "moving", "still");
        for (const auto& [name, screen] : _screens) {
            fmt::print("  {:<40}{:>8}{:>12.3f}{:>12.3f}\n", name, screen.Drawn.size() + screen.Still.size(),
                       Median(screen.Drawn), Median(screen.Still));
        }
        fmt::print("\n  the slowest frames, without {} that compiled shaders\n", _compiling);
        for (const SlowFrame& frame : _slowest) {
            fmt::print("  {:6.1f} ms  {}, after {}\n             {}\n", frame.Milliseconds, frame.Screen, frame.After,
                       frame.Busy);
        }
        fmt::print("\n  the most memory, in MB\n");
        fmt::print("  {:6.0f}  the game's own\n", MostUsedMegabytes());
        fmt::print("  {:6.0f}  textures\n", _textures);
        fmt::print(
            "  {:6.0f}  the graphics driver, which draws without a graphics card here, and all other libraries\n\n",
            PeakMegabytes() - MostUsedMegabytes() - _textures);
    }

    std::function<std::string()> LastDeed;

private:
    struct Screen {
        std::vector<double> Drawn, Still;
    };
    struct SlowFrame {
        double Milliseconds = 0;
        std::string Screen, After, Busy;
    };
    static constexpr size_t Reported = 12;

    void NoteIfSlow(const std::string& screen, double time) {
        if (_slowest.size() == Reported && time <= _slowest.back().Milliseconds) return;
        const std::string busy = StackSampler::Busiest();
        // The software driver compiles a shader only once on a machine.
        if (busy.find("llvm::") != std::string::npos) {
            ++_compiling;
            return;
        }
        const auto place = std::ranges::lower_bound(_slowest, time, std::greater(), &SlowFrame::Milliseconds);
        _slowest.insert(place, {time, screen, LastDeed ? LastDeed() : "the start", busy});
        if (_slowest.size() > Reported) _slowest.pop_back();
    }

    static double Median(std::vector<double> times) {
        if (times.empty()) return 0;
        const auto middle = times.begin() + static_cast<std::ptrdiff_t>(times.size() / 2);
        std::ranges::nth_element(times, middle);
        return *middle;
    }
    double MostOf(std::vector<double> Screen::* times) const {
        double most = 0;
        for (const auto& [name, screen] : _screens) most = std::max(most, Median(screen.*times));
        return most;
    }

    StackSampler _sampler;
    int _compiling = 0;    // slow frames in which the driver compiled shaders
    double _textures = 0;  // the most megabytes
    std::map<std::string, Screen> _screens;
    std::vector<SlowFrame> _slowest;
};

// A round through the game with everything on: the gallery, a picture, the win screen, the events that run in this week
// of their calendar, and the other tabs. The four weeks have events of every type. The peak is that of the whole
// process, with the software driver's textures, so it counts only when no other benchmark has run before.
void Round(benchmark::State& state) {
    for (auto _ : state) {
        const DateTime firstSunday{2026, 3, 15, 10};
        TimedGame game({.Scenario = "long-played", .Date = firstSunday.AddDays(7 * (state.range(0) - 1))});
        tests::EverydayPlayer player(game);
        player.SkipsFrames = false;
        game.LastDeed = [&] { return player.LastDeed(); };
        game.DrawEveryFrame();
        player.GoToGallery();
        game.Forget();
        player.PlayNextPicture();
        for (const std::string& banner : player.Banners()) player.Follow(banner);
        for (const char* tab : {"Tabs/Daily", "Tabs/Me", "Tabs/Shop"}) player.Follow(tab);
        state.counters["slowest_ms"] = game.SlowestFrame();
        state.counters["screen_ms"] = game.BusiestScreen();
        state.counters["still_ms"] = game.BusiestStillScreen();
        state.counters["memory_MB"] = game.MostMegabytes();
        state.counters["process_MB"] = PeakMegabytes();
        game.Report();
    }
}
BENCHMARK(Round)->ArgName("week")->DenseRange(1, 4)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
}  // namespace vellicor::bench

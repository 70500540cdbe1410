#include <benchmark/benchmark.h>

#include "engine/Scenes.h"
#include "engine/drawing/Canvas.h"
#include "engine/video/VideoPlayer.h"
#include "liveops/events/teamgoal/TeamGoalController.h"
#include "liveops/events/teamgoal/TeamGoalVideoSettings.h"
#include "tests/support/Game.h"

namespace vellicor::bench {
namespace {

// A frame of the gallery while the team goal's animal plays over it, clip after clip. Every frame is drawn, but for the
// filling of pixels. The decoder has a thread of its own, so waiting for it does not count.
void VideoPlays(benchmark::State& state) {
    tests::GamePlayer game({.Scenario = "team-goal"});
    game.DrawEveryFrame();
    game.WaitFor("TeamGoalBanner");
    game.Seconds(2);
    teamgoal::TeamGoalController& type = *teamgoal::TeamGoalController::Instance();
    const auto event = type.GetEvent(type.KitEvents().at(0)->EventId());
    const std::string clip = event->GetClipFile(*event->GetAnimalVideoSettings(), 4, 0);

    Node* canvas = App().GetScenes().Root()->AddChild("Video")->Add<Canvas>()->GetNode();
    auto* player = canvas->Add<VideoPlayer>();
    player->VideoImage = canvas->AddChild("Frame")->Add<Rectangle>()->GetNode()->Add<RawImage>();
    player->PlaceholderImage = canvas->AddChild("Placeholder")->Add<Rectangle>()->GetNode()->Add<Image>();
    for (auto _ : state) {
        if (!player->IsPlaying()) player->Play(clip, nullptr);
        game.Frame();
        state.PauseTiming();
        player->WaitForDecoder();
        state.ResumeTiming();
    }
}
BENCHMARK(VideoPlays)->Unit(benchmark::kMillisecond)->Iterations(1200);

}  // namespace
}  // namespace vellicor::bench

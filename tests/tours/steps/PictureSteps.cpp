/*
 * Takes pictures and films of the screen during a tour, and can put another sprite on an image.
 * Most steps pass their value straight to the tour; the calm picture first runs frames until the
 * app stops changing. A film belongs to the tour from its start until the cut step replaces it
 * with none.
 */
#include <algorithm>

#include "engine/assets/Assets.h"
#include "engine/drawing/Image.h"
#include "tests/touring/Film.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void TakeCalmPicture(Tour& tour, StepValue name) {
    constexpr int CalmFrames = 20, MostFrames = 120;
    // Calm counts the frames in a row without a change, and one change sets it back to 0. If the
    // fifth frame is the last to change something, the loop ends after the 25th. A screen that
    // never rests is pictured after 120 frames.
    for (int frame = 0, calm = 0; frame < MostFrames && calm < CalmFrames; ++frame) {
        const uint64_t changes = App().Changes();
        tour.Frame();
        calm = App().Changes() == changes ? calm + 1 : 0;
    }
    tour.TakePicture(name);
}

void StartFilm(Tour& tour, StepValue value) {
    auto [folder, frames] = SplitValue(value);
    // A film needs a distance of at least one frame, so 0 or less becomes 1.
    tour.SetFilm(std::make_unique<Film>(tour, folder, std::max(1, static_cast<int>(NumberOf(frames)))));
}

void PutSprite(Tour& tour, StepValue value) {
    auto [what, sprite] = SplitValue(value);
    // The rest is split once more: levels/0/1/preview:solved gives the file
    // levels/0/1/preview.bundle and the sprite solved in it.
    auto [bundleName, name] = SplitValue(sprite);
    auto bundle = App().GetAssets().Open(Player::BuiltAssets() / (bundleName + ".bundle"));
    Ref<Image> image = tour.Await(what)->Get<Image>();
    image->SetSprite(bundle->Get<Sprite>(name));
}

const Steps PictureSteps(
    "Pictures",
    {
        {"picture=NAME", "waits up to 2 seconds for calm, then takes a picture and looks for flaws", TakeCalmPicture},
        {"snap=NAME", "the same at once", [](Tour& tour, StepValue name) { tour.TakePicture(name); }},
        {"allow=TEXT", "from here on, a flaw whose report holds this text is meant",
         [](Tour& tour, StepValue text) { tour.AllowFlaw(text); }},
        {"save=FILE.png", "saves the screen there", [](Tour& tour, StepValue file) { tour.Look().SavePng(file); }},
        {"film=FOLDER:FRAMES", "saves every so many frames, and in film.txt what changed and sounded when", StartFilm},
        {"cut", "ends the film", [](Tour& tour, StepValue) { tour.SetFilm(nullptr); }},
        {"sprite=WHAT:BUNDLE:NAME", "puts a sprite on an image: Card1/Picture:levels/0/1/preview:solved", PutSprite},
    });

}  // namespace
}  // namespace vellicor::tests

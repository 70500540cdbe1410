/*
 * Defines the step that finds a picture of the gallery by its number and taps it once it can be
 * touched.
 */
#include "engine/Scenes.h"
#include "engine/drawing/Canvas.h"
#include "screens/main/miniature/LevelMiniatureView.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {

namespace {

void TapMiniature(Tour& tour, StepValue number) {
    Node* cell = nullptr;
    tour.Expect("the miniature " + number, [&] {
        for (auto* view : App().GetScenes().FindAll<screens::LevelMiniatureView>()) {
            const auto& level = view->GetLevelMiniatureData();
            // Views can be inactive or have no level yet, and both are passed over before the
            // number is compared.
            if (view->IsActive() && level && level->NumberInScroll == NumberOf(number)) cell = view->GetNode();
        }
        // A found cell is not enough: its canvas must take touches too, so the tap waits until it
        // does.
        return cell && cell->GetInParents<Canvas>()->Raycasts();
    });
    tour.Tap(tour.Place(cell));
}

const Steps GallerySteps("The gallery",
                         {
                             {"miniature=NUMBER", "taps this picture, from 1, which must be in sight", TapMiniature},
                         });

}  // namespace

}  // namespace vellicor::tests

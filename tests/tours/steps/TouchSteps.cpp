/*
 * Turns the script's touches and keys into calls on the tour. Places are awaited before they are
 * touched, so a step can name something that is still on its way. Hold, carry and release make up
 * one gesture over several steps and belong in that order. Seeking is the long one: it drags a
 * list until the wanted thing exists and then brings it to the list's own place.
 */
#include <algorithm>

#include "engine/ui/ScrollView.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void TapStep(Tour& tour, StepValue place) {
    // The extra condition makes this wait until the place takes touches; the touch step leaves it
    // out and so taps even what is covered.
    tour.Tap(tour.AwaitPlace(place, &Tour::AwaitTouchable));
}

void DragStep(Tour& tour, StepValue value) {
    auto [from, to] = SplitValue(value);
    // The start is fixed before the goal is awaited, so it should stand still meanwhile.
    const Vec2 start = tour.AwaitPlace(from);
    tour.Drag(start, tour.AwaitPlace(to));
}

// Lists make only the cells that are near their view, so the wanted one may not exist yet.
void SeekStep(Tour& tour, StepValue value) {
    constexpr int MostDrags = 200;
    const auto [listName, what] = SplitValue(value);
    Node* named = tour.Await(listName);
    Ref<ScrollView> list = named->GetInChildren<ScrollView>();
    if (!list) throw std::runtime_error("there is no list in " + named->Path());
    // One drag is as long as the screen: along y for a vertical list, towards negative x for a
    // horizontal one.
    const Vec2 forwards = list->Vertical() ? Vec2(0, tour.ScreenSize().y) : Vec2(-tour.ScreenSize().x, 0);
    // The list may start in the middle, so the search goes to one end and then back to the other.
    // Once there is a match, the inner loop's condition keeps the second direction from dragging.
    for (Vec2 way : {forwards, forwards * -1}) {
        for (int drag = 0; drag < MostDrags && tour.Matches(what).empty(); ++drag) {
            const Vec2 before = list->Position();
            tour.DragList(list->GetNode(), way);
            tour.Seconds(0.5);
            const Vec2 moved = list->Position() - before;
            // A list that has hardly moved after half a second is at its end, and more drags this
            // way would bring nothing new.
            if (std::abs(moved.x) + std::abs(moved.y) < 0.001f) break;
        }
    }
    tour.Expect(
        "'" + what + "' in the list", [&, what = what] { return !tour.Matches(what).empty(); }, 0);
    // The drag leads from the found cell to the list's place, along the scrolling axis alone. With
    // the list at y 400 and the cell at 1000 it is -600. On a screen 1000 wide, a distance of up
    // to 100 is left as it is.
    const Vec2 way = tour.Place(list->GetNode()) - tour.Place(tour.Matches(what).front());
    const Vec2 along = list->Vertical() ? Vec2(0, way.y) : Vec2(way.x, 0);
    // A short drag would be a tap.
    if (std::abs(along.x + along.y) > tour.ScreenSize().x / 10) tour.DragList(list->GetNode(), along);
}

const Steps TouchSteps(
    "Touches and keys",
    {
        {"tap=PLACE", "taps it once it stands still and takes touches; scrolls its list to it", TapStep},
        {"touch=PLACE", "taps there, whatever covers it",
         [](Tour& tour, StepValue place) { tour.Tap(tour.AwaitPlace(place)); }},
        {"drag=PLACE:PLACE", "drags from one to the other in a quarter of a second", DragStep},
        {"hold=PLACE", "puts the finger down", [](Tour& tour, StepValue place) { tour.Press(tour.AwaitPlace(place)); }},
        {"carry=PLACE", "moves it there", [](Tour& tour, StepValue place) { tour.MoveTo(tour.AwaitPlace(place), 15); }},
        {"release", "lifts it", [](Tour& tour, StepValue) { tour.Release(); }},
        {"seek=LIST:WHAT", "scrolls through a list until it is there", SeekStep},
        {"back", "the back key, which is Escape", [](Tour& tour, StepValue) { tour.Back(); }},
        {"type=TEXT", "types into the field that has the keyboard",
         [](Tour& tour, StepValue text) { tour.Type(text); }},
    });

}  // namespace
}  // namespace vellicor::tests

/*
 * Defines the tour step visited=COUNT, which visits points of the running world map.
 */
#include "tests/support/RunningWorldMap.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void VisitWorldMapPoints(Tour& tour, StepValue count) {
    // Must come first: the next line dereferences this pointer, which is null while no map runs.
    tour.Expect("a world map event", [] { return RunningWorldMap() != nullptr; });
    VisitPoints(*RunningWorldMap(), static_cast<size_t>(NumberOf(count)));
}

const Steps WorldMapSteps("The world map", {{"visited=COUNT", "counts the points up to this one as paid for and played",
                                             VisitWorldMapPoints}});

}  // namespace
}  // namespace vellicor::tests

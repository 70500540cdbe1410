/*
 * Adds a small turn about the z axis to the node's angles in each update.
 */
#include "ui/controls/Rotator.h"

#include "engine/Application.h"
#include "engine/Clock.h"

namespace vellicor::ui {

namespace {

void TurnBy(Node& node, float degrees) {
    node.SetEuler(node.Euler() + Vec3{0, 0, degrees});
}

}  // namespace

void Rotator::OnUpdate() {
    TurnBy(*GetNode(), DegreePerSecond * App().GetClock().DeltaTime());
}

void LoaderRotationAnimation::OnUpdate() {
    // With 0.6 seconds a turn, a frame of 0.06 seconds turns it by -36 degrees.
    if (CycleTime > 0) TurnBy(*GetNode(), -360 * App().GetClock().UnscaledDeltaTime() / CycleTime);
}

}  // namespace vellicor::ui

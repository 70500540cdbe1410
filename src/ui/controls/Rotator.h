#pragma once

#include "engine/Component.h"

namespace vellicor::ui {

// Turns its node steadily while it is enabled, and goes on from where it stood: rays behind a reward.
class Rotator : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<Rotator, Component>();
        fields("degreePerSecond", &Rotator::DegreePerSecond);
    }

    float DegreePerSecond = 0;  // positive is anticlockwise

    void OnUpdate() override;
};

// The spinner of everything that loads: clockwise, in real time, from upright each time it is enabled.
class LoaderRotationAnimation : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<LoaderRotationAnimation, Component>();
        fields("cycleTime", &LoaderRotationAnimation::CycleTime);
    }

    float CycleTime = 0.6f;  // seconds for a full turn

    void OnEnabled() override { GetNode()->SetRotation({}); }
    void OnUpdate() override;
};

}  // namespace vellicor::ui

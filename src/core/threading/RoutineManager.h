#pragma once

#include "core/threading/PersistentHost.h"
#include "engine/Component.h"
#include "engine/Routine.h"

namespace vellicor::core {

// Runs the routines of whoever is no component. They go on through every change of scene.
class RoutineManager : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<RoutineManager, Component>(); }

    static RoutineManager* Instance() { return PersistentHost<RoutineManager>(); }  // null without an application

    RoutineHandle StartCor(Routine routine) { return StartRoutine(std::move(routine)); }
    void StopCor(RoutineHandle handle) { handle.Stop(); }
};

}  // namespace vellicor::core

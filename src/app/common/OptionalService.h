#pragma once

#include "core/di/ProjectContext.h"

namespace vellicor::app {

// A service that may not be there: the bound one or, as long as nobody binds it, a plain T, which does what the game
// does with the feature switched off.
//
//     OptionalService<IStageCelebration>().OnStageCompleted(1, 4, false);
template <class T>
T& OptionalService() {
    if (Ref<T> bound = ProjectContext::TryGetInstance<T>()) return *bound;
    return App().Shared<T>();
}

}  // namespace vellicor::app

#pragma once

#include "core/di/ProjectContext.h"

namespace vellicor::app {

// Keeps track of the stand-ins that OptionalService hands out, because a forgotten, late or wrongly typed Bind would
// otherwise go unnoticed.
class StandIns {
public:
    // Returns every type for which some code in this program calls OptionalService, whether that code has run or not.
    static ServiceTypes& PossibleTypes() {
        static ServiceTypes types;
        return types;
    }

    template <class T>
    static T& Get() {
        (void)IsPossible<T>;
        return *App().Shared<Holder<T>>().StandIn;
    }

    Event<const ServiceType&> FirstUsed;  // raised once in a run for each type

private:
    template <class T>
    struct Holder {
        Holder() { App().Shared<StandIns>().FirstUsed(ServiceType::Of<T>()); }
        std::shared_ptr<T> StandIn = std::make_shared<T>();
    };

    template <class T>
    static inline const bool IsPossible = (PossibleTypes().push_back(ServiceType::Of<T>()), true);
};

// Returns the service that is bound under T. If there is no such service, it returns a stand-in: a plain T, which
// behaves as the game does with that feature switched off. Call it at each use instead of keeping the result.
//
//     OptionalService<IStageCelebration>().OnStageCompleted(1, 4, false);
//
// Unit tests rely on stand-ins. In the whole game, using one is an error.
template <class T>
T& OptionalService() {
    if (Ref<T> bound = ProjectContext::TryGetInstance<T>()) return *bound;
    return StandIns::Get<T>();
}

}  // namespace vellicor::app

#pragma once

#include <map>
#include <stdexcept>
#include <typeindex>

#include "engine/Application.h"
#include "engine/Object.h"

namespace vellicor::liveops {

// A module's own registry of services. The module's root fills it, and the components that its templates create find
// their services here, so that the module never asks the game's container. It owns nothing.
//
//     using DailyChallengeContext = ModuleContext<DailyChallengeController>;
//     DailyChallengeContext::GetInstance<DailyChallengeCupsProvider>()->UnloadSprite(cup);
template <class Module>
class ModuleContext {
public:
    // Throws if the type is bound already.
    template <class T>
    static void Bind(const Ref<std::type_identity_t<T>>& service) {
        if (!Services().emplace(typeid(T), std::make_shared<Ref<T>>(service)).second) {
            throw std::logic_error(std::string("the module has bound ") + typeid(T).name() + " already");
        }
    }
    // Returns null if the type is not bound.
    template <class T>
    static Ref<T> GetInstance() {
        const auto found = Services().find(typeid(T));
        return found == Services().end() ? Ref<T>() : *static_cast<Ref<T>*>(found->second.get());
    }
    template <class T>
    static void Unbind() {
        Services().erase(typeid(T));
    }

private:
    struct Registry {
        std::map<std::type_index, std::shared_ptr<void>> Services;  // each value is a Ref to the key's type
    };
    static auto& Services() { return App().Shared<Registry>().Services; }
};

}  // namespace vellicor::liveops

#pragma once

#include "engine/Application.h"
#include "engine/Component.h"
#include "engine/Scenes.h"

namespace vellicor::app {

// Base of components of which there is one at a time: the first counts, and the node of any other destroys itself.
//
//     class DateController : public SceneSingleton<DateController> { … };
template <class T>
class SceneSingleton : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SceneSingleton, Component>();
        fields("isDontDestroy", &SceneSingleton::IsDontDestroy);
    }

    bool IsDontDestroy = false;  // it goes along through all scenes

    // Returns null when there is no active one on stage.
    static T* Instance() {
        Ref<T>& one = One();
        if (!one) one = App().GetScenes().Find<T>();
        return one.Get();
    }
    static bool Exists() { return static_cast<bool>(One()); }

    void OnCreated() override {
        Ref<T>& one = One();
        if (!one) one = static_cast<T*>(this);
        if (one != static_cast<T*>(this)) {
            GetNode()->Destroy();
        } else if (IsDontDestroy) {
            App().GetScenes().Persist(GetNode());
        }
    }

private:
    struct Holder {
        Ref<T> One;
    };
    static Ref<T>& One() { return App().Shared<Holder>().One; }
};

}  // namespace vellicor::app

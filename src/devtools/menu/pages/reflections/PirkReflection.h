#pragma once

#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "devtools/menu/pages/reflections/ReflectedValue.h"
#include "engine/Event.h"

namespace vellicor::devtools {

// The objects that the Reflections page shows, with their described fields. A class may offer more:
//
//     PirkReflection::AddProperty<Wallet>("Total", &Wallet::Total);
//     PirkReflection::AddAction<Wallet>("Empty", &Wallet::Empty);
//     PirkReflection::AddObject(wallet);
class PirkReflection {
public:
    // What a class offers besides its fields.
    struct Members {
        struct Property {
            std::string Name;
            std::function<ReflectedValue::Place(void* object)> Read;
        };
        struct Method {
            std::string Name;
            std::function<void(void* object)> Run;
        };
        std::vector<Property> Properties;
        std::vector<Method> Actions;
    };

    // Objects are held weakly, and each is listed once.
    template <class T>
    static void AddObject(const std::shared_ptr<T>& object) {
        Add(object, TypeOf<T>());
    }
    static void RemoveObject(const std::shared_ptr<void>& object);

    // `read` is a method or a function of the object, and returns a value of any described type.
    template <class T, class Read>
    static void AddProperty(std::string name, Read read) {
        using Value = std::decay_t<std::invoke_result_t<Read, T&>>;
        auto place = [read](void* object) -> ReflectedValue::Place {
            return {std::make_shared<Value>(std::invoke(read, *static_cast<T*>(object))), &TypeOf<Value>()};
        };
        MembersOf(ClassOf<T>()).Properties.push_back({std::move(name), place});
    }
    template <class T>
    static void AddAction(std::string name, void (T::*method)()) {
        auto run = [method](void* object) { (static_cast<T*>(object)->*method)(); };
        MembersOf(ClassOf<T>()).Actions.push_back({std::move(name), run});
    }
    static Members& MembersOf(const ClassInfo& type);

    static bool IsEmpty();                         // objects that have ended count until the next change
    static std::vector<ReflectedValue> Objects();  // those that still exist, in the order they were added
    static Event<>& OnObjectsChanged();

private:
    static void Add(const std::shared_ptr<void>& object, const ValueType& type);
};

}  // namespace vellicor::devtools

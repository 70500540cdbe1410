/*
 * Reaches described fields by their names at run time. FindField turns an owner into the field's
 * description and its place in memory, FieldOf adds a type check and the cast, and SetField
 * chooses between plain values and references. A wrong name or type throws instead of touching
 * memory.
 */
#pragma once

#include <stdexcept>
#include <utility>

#include "engine/Component.h"
#include "engine/Describe.h"

// The described fields of components and settings, which else only templates set.
namespace vellicor::tests {

template <class Owner>
std::pair<const engine::Field&, void*> FindField(Owner* owner, const char* name) {
    const engine::ClassInfo* type = nullptr;
    // A component is asked for its class, while other owners go by the static type of the pointer.
    if constexpr (std::is_base_of_v<engine::Component, Owner>) {
        type = owner->Type().Class;
    } else {
        type = &engine::ClassOf<Owner>();
    }
    const engine::Field* field = type->Find(name);
    if (!field) throw std::invalid_argument(type->name + " has no field " + name);
    return {*field, field->In(type->fromObject(owner))};
}

template <class T, class Owner>
T& FieldOf(Owner* owner, const char* name) {
    auto [field, place] = FindField(owner, name);
    if (*field.type().type != typeid(T)) throw std::invalid_argument(std::string(name) + " has another type");
    return *static_cast<T*>(place);
}

// References take a node or component.
template <class Owner, class Value>
void SetField(Owner* owner, const char* name, Value value) {
    // A plain nullptr takes this branch too, which clears a reference.
    if constexpr (std::is_convertible_v<Value, engine::Object*>) {
        auto [field, place] = FindField(owner, name);
        if (!field.type().setObject(place, value)) throw std::invalid_argument(std::string(name) + " refers to others");
    } else {
        // The type must match exactly: 1 is an int and throws for a float field, which needs 1.0f.
        FieldOf<Value>(owner, name) = std::move(value);
    }
}

}  // namespace vellicor::tests

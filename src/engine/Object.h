#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/Namespaces.h"

namespace vellicor::engine {

// Thrown when an empty reference is used; the frame loop logs it and the game goes on.
class NoneError : public std::logic_error {
public:
    explicit NoneError(const char* type) : std::logic_error(std::string("use of an empty reference to ") + type) {}
};

// Base of everything with behaviour. It can be watched: references and event subscriptions to it end by themselves
// when it is destroyed, which for nodes and components is before their memory goes. Main thread only.
class Object : public std::enable_shared_from_this<Object> {
public:
    struct Life {
        bool alive = true;
    };

    Object() = default;
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { EndLife(); }

    bool IsDestroyed() const { return _ended; }
    const std::shared_ptr<Life>& GetLife() const {
        if (!_life) _life = std::make_shared<Life>(Life{!_ended});
        return _life;
    }

protected:
    // From here on every reference to this object tests as none.
    void EndLife() {
        _ended = true;
        if (_life) _life->alive = false;
    }

private:
    mutable std::shared_ptr<Life> _life;
    bool _ended = false;
};

// The object behind a pointer to a class or to an interface.
template <class T>
const Object* ObjectOf(const T* target) {
    if constexpr (std::is_base_of_v<Object, T>) {
        return target;
    } else {
        return dynamic_cast<const Object*>(target);
    }
}

// A weak reference to an object, or to an interface of one: none once the object is destroyed.
template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : _target(target) {
        if (target) _life = ObjectOf(target)->GetLife();
    }
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const std::shared_ptr<U>& target) : Ref(static_cast<T*>(target.get())) {}
    template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>) Ref(const Ref<U>& other)
        : Ref(static_cast<T*>(other.Get())) {}

    T* Get() const { return _life && _life->alive ? _target : nullptr; }
    explicit operator bool() const { return Get() != nullptr; }
    T* operator->() const { return &**this; }
    T& operator*() const {
        if (T* target = Get()) return *target;
        throw NoneError(typeid(T).name());
    }
    bool operator==(const Ref& other) const { return Get() == other.Get(); }
    bool operator==(const T* other) const { return Get() == other; }
    bool operator==(std::nullptr_t) const { return Get() == nullptr; }

private:
    std::shared_ptr<Object::Life> _life;
    T* _target = nullptr;
};

// A function that calls the method for as long as the object lives.
template <class T, class Class, class... Args>
auto WhileAlive(T* object, void (Class::*method)(Args...)) {
    return [object = Ref<T>(object), method](Args... args) {
        if (object) (*object.*method)(std::forward<Args>(args)...);
    };
}

}  // namespace vellicor::engine

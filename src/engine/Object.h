#pragma once

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

#include "engine/Namespaces.h"

namespace vellicor::engine {

// Thrown when a null Ref is dereferenced. The frame loop logs it and the game goes on.
class NoneError : public std::logic_error {
public:
    explicit NoneError(const char* type) : std::logic_error(std::string("use of an empty reference to ") + type) {}
};

// The base class of everything with behaviour. When an object is destroyed, every Ref to it becomes null and its event
// subscriptions end; for nodes and components that happens before their memory is freed. Use it on the main thread only.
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
    // Makes every Ref to this object null.
    void EndLife() {
        _ended = true;
        if (_life) _life->alive = false;
    }

private:
    mutable std::shared_ptr<Life> _life;
    bool _ended = false;
};

// Returns the Object behind a pointer to a class or to an interface.
template <class T>
const Object* ObjectOf(const T* target) {
    if constexpr (std::is_base_of_v<Object, T>) {
        return target;
    } else {
        return dynamic_cast<const Object*>(target);
    }
}

// A weak reference to an object, or to one of its interfaces. It becomes null when the object is destroyed, and
// dereferencing a null Ref throws NoneError.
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

// A callback without arguments. It may be empty, so run it through Call.
using Action = std::function<void()>;

inline void Call(const Action& action) {
    if (action) action();
}

// Returns an owning pointer to an object that a shared_ptr already holds. A callback that owes something (a reward, an
// answer, an unlock) captures it, so that the object lives until the callback has run:
//
//     ads.ShowRewarded([self = Shared(this)] { self->Pay(); });
template <class T>
std::shared_ptr<T> Shared(T* object) {
    return std::shared_ptr<T>(ObjectOf(object)->shared_from_this(), object);
}

// Returns a callback that calls a method of the owner, and does nothing once the owner is destroyed. The owner is a
// pointer, a Ref or a shared_ptr.
//
//     button.OnClick = WhileAlive(this, &Shop::Buy);
template <class Owner, class Result, class Class, class... Args>
auto WhileAlive(const Owner& owner, Result (Class::*method)(Args...)) {
    return [owner = Ref(&*owner), method](Args... args) {
        if (!owner) return;
        const auto heldDuringCall = ObjectOf(owner.Get())->weak_from_this().lock();
        (*owner.*method)(std::forward<Args>(args)...);
    };
}

namespace detail {
template <class T, class Lambda, class Result, class... Args>
auto LambdaWhileAlive(Ref<T> owner, Lambda lambda, std::function<Result(Args...)>* /*signature*/) {
    return [owner = std::move(owner), lambda = std::move(lambda)](Args... args) mutable {
        if (!owner) return;
        const auto heldDuringCall = ObjectOf(owner.Get())->weak_from_this().lock();
        lambda(std::forward<Args>(args)...);
    };
}
}  // namespace detail

// Does the same for a lambda, which may therefore capture `this`. Its parameters must name their types (no `auto`).
//
//     loader.Load(id, WhileAlive(this, [this, id](bool loaded) { Show(id, loaded); }));
template <class Owner, class Lambda>
auto WhileAlive(const Owner& owner, Lambda lambda) {
    using Signature = decltype(std::function(lambda));
    return detail::LambdaWhileAlive(Ref(&*owner), std::move(lambda), static_cast<Signature*>(nullptr));
}

}  // namespace vellicor::engine

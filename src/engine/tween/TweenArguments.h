#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/Node.h"

// These types convert the arguments of tweens. A value is any number, vector or colour; a target is a node or one of
// its components; an id is an object or a string; a callback is a lambda, or an owner with a lambda or a method.
namespace vellicor::engine {

struct TweenValue {
    double Numbers[4] = {};
    int Count = 1;

    TweenValue() = default;
    template <class T>
        requires std::is_arithmetic_v<T>
    TweenValue(T value) : Numbers{static_cast<double>(value)} {}
    TweenValue(Vec2 v) : Numbers{v.x, v.y}, Count(2) {}
    TweenValue(Vec3 v) : Numbers{v.x, v.y, v.z}, Count(3) {}
    TweenValue(Vec4 v) : Numbers{v.x, v.y, v.z, v.w}, Count(4) {}
    TweenValue(const Color& v) : Numbers{v.r, v.g, v.b, v.a}, Count(4) {}

    template <class T>
    T As() const {
        if constexpr (std::is_integral_v<T>) {
            return static_cast<T>(std::nearbyint(Numbers[0]));  // halves round to even
        } else if constexpr (std::is_arithmetic_v<T>) {
            return static_cast<T>(Numbers[0]);
        } else if constexpr (std::is_same_v<T, Vec2>) {
            return {Number(0), Number(1)};
        } else if constexpr (std::is_same_v<T, Vec3>) {
            return {Number(0), Number(1), Number(2)};
        } else {
            return {Number(0), Number(1), Number(2), Number(3)};
        }
    }

private:
    float Number(int i) const { return static_cast<float>(Numbers[i]); }
};

// Accepts a node or one of its components, and throws if that is null.
class TweenNode {
public:
    TweenNode(Node* node) : _node(node ? node : throw NoneError("Node")) {}
    template <class T>
        requires std::is_base_of_v<Component, T>
    TweenNode(T* component) : TweenNode(component ? component->GetNode() : nullptr) {}
    template <class T>
    TweenNode(const Ref<T>& target) : TweenNode(&*target) {}
    template <class T>
    TweenNode(const std::shared_ptr<T>& target) : TweenNode(target.get()) {}
    Node* Get() const { return _node; }
    Rectangle* GetRectangle() const;  // throws if the node has no rectangle

private:
    Node* _node;
};

// Identifies tweens by a string or by an object. The id stays valid after the object is destroyed.
class TweenId {
public:
    TweenId() = default;
    TweenId(const Object* object) : _life(object ? object->GetLife() : nullptr) {}
    template <class T>
    TweenId(const Ref<T>& object) : TweenId(object ? ObjectOf(object.Get()) : nullptr) {}
    template <class T>
    TweenId(const std::shared_ptr<T>& object) : TweenId(object.get()) {}
    TweenId(std::string text) : _text(std::move(text)) {}
    TweenId(const char* text) : _text(text) {}
    bool operator==(const TweenId&) const = default;
    bool Empty() const { return !_life && _text.empty(); }

private:
    std::shared_ptr<Object::Life> _life;
    std::string _text;
};

using TweenCall = Action;

inline TweenCall MakeTweenCall(TweenCall call) {
    return call;
}
// A callback that comes with an owner runs only while the owner lives.
template <class Owner, class Callback>
TweenCall MakeTweenCall(const Owner& owner, Callback callback) {
    return WhileAlive(owner, std::move(callback));
}

}  // namespace vellicor::engine

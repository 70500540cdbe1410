#pragma once

#include "ui/windows/core/IWindowController.h"

namespace vellicor::ui {

// Identifies the class of a window's controller, for code that handles windows of any class.
//
//     manager.Open(ControllerType::Of<ShopWindowController>(), false);
class ControllerType {
public:
    template <class T>
    static const ControllerType& Of() {
        static const ControllerType type = Make<T>();
        return type;
    }

    const std::string& Name() const { return _name; }
    bool IsController() const { return _isController; }
    // Returns the component class if controllers of this type are components and their own views, and null otherwise.
    const ClassInfo* ComponentClass() const { return _component; }
    bool CanCreate() const { return _create != nullptr; }
    std::shared_ptr<IWindowController> Create() const { return _create(); }

    bool IsInstance(const IWindowController* controller) const { return controller && _isInstance(*controller); }
    // Matches this type and every type derived from it.
    bool Covers(const ControllerType& other) const { return this == &other || _catches(other._throw); }

private:
    template <class T>
    static ControllerType Make() {
        ControllerType type;
        type._name = NameOf(typeid(T));
        type._isController = std::is_base_of_v<IWindowController, T>;
        if constexpr (std::is_base_of_v<Component, T> && std::is_base_of_v<IWindowViewController, T>) {
            type._component = &ClassOf<T>();
        } else if constexpr (std::is_base_of_v<IWindowController, T> && std::is_default_constructible_v<T>) {
            type._create = []() -> std::shared_ptr<IWindowController> { return std::make_shared<T>(); };
        }
        type._isInstance = [](const IWindowController& controller) {
            return dynamic_cast<const T*>(&controller) != nullptr;
        };
        // C++ can test at run time whether one class derives from another only by throwing and catching a pointer.
        type._throw = [] { throw static_cast<T*>(nullptr); };
        type._catches = [](void (*throwOther)()) {
            try {
                throwOther();
            } catch (T*) {
                return true;
            } catch (...) {
            }
            return false;
        };
        return type;
    }
    static std::string NameOf(const std::type_info& type);

    std::string _name;
    bool _isController = false;
    const ClassInfo* _component = nullptr;
    std::shared_ptr<IWindowController> (*_create)() = nullptr;
    bool (*_isInstance)(const IWindowController&) = nullptr;
    void (*_throw)() = nullptr;
    bool (*_catches)(void (*)()) = nullptr;
};

// Hands a controller the value that it is opened with.
using OpenCall = std::function<void(IWindowController&)>;

template <class T, class Value>
OpenCall MakeOpenCall(Value value) {
    if constexpr (requires(T& controller) { controller.Open(value); }) {
        return [value = std::move(value)](IWindowController& controller) { dynamic_cast<T&>(controller).Open(value); };
    } else {
        return [](IWindowController&) {
            throw std::logic_error("This window need to inherited from IOpen<T> class for open");
        };
    }
}

// Makes controllers and keeps one of each type.
class IControllersFactory {
public:
    virtual ~IControllersFactory() = default;
    // Returns null if it cannot be created.
    virtual std::shared_ptr<IWindowController> GetController(const ControllerType& type) = 0;
    virtual void UnloadController(IWindowController* controller) = 0;
};

}  // namespace vellicor::ui

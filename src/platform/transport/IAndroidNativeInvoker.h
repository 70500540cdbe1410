#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <variant>
#include <vector>

namespace vellicor::platform {

// An object that native modules take by reference: a message handler, an exception.
class NativeObject {
public:
    virtual ~NativeObject() = default;
};

// What passes between the game and a native method; none stands for no result.
using NativeValue =
    std::variant<std::monostate, bool, int32_t, int64_t, float, std::string, std::shared_ptr<NativeObject>>;
using NativeArgs = std::vector<NativeValue>;

// A native call that could not be made: no such class or method, wrong arguments, a result of another type.
class NativeCallError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// One native class with its static methods. Failures of a call reach the caller.
class IAndroidNativeInvoker {
public:
    virtual ~IAndroidNativeInvoker() = default;

    void CallStatic(const std::string& method, const NativeArgs& args) { Invoke(method, args); }
    template <class T>
    T CallStatic(const std::string& method, const NativeArgs& args) {
        return Take<T>(Invoke(method, args), method);
    }
    // A constant of the class, such as a build flag.
    template <class T>
    T GetStatic(const std::string& field) {
        return Take<T>(ReadField(field), field);
    }
    virtual bool HasMethod(const std::string& method) const = 0;  // exact, with letter case

protected:
    virtual NativeValue Invoke(const std::string& method, const NativeArgs& args) = 0;
    virtual NativeValue ReadField(const std::string& field) = 0;

private:
    template <class T>
    static T Take(NativeValue result, const std::string& member) {
        if (std::holds_alternative<std::monostate>(result)) return T{};
        if (T* value = std::get_if<T>(&result)) return std::move(*value);
        throw NativeCallError(member + " has a result of another type");
    }
};

// The native side of the device: its classes by their paths.
class INativeRuntime {
public:
    virtual ~INativeRuntime() = default;
    virtual std::shared_ptr<IAndroidNativeInvoker> FindClass(const std::string& path) = 0;  // throws when absent
};

}  // namespace vellicor::platform

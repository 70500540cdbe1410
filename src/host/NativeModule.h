/*
 * Lets derived classes register plain functions by name and passes the invoker's calls on to them.
 * Method deduces the signature, Add wraps the function and files it by name and parameter count,
 * and Invoke finds it by those two. Types are compared only after that, in Take, so two methods
 * can't differ by types alone. An unknown name, a wrong count or a wrong type ends in
 * NativeCallError.
 */
#pragma once

#include <functional>
#include <map>
#include <string>
#include <utility>

#include "platform/transport/IAndroidNativeInvoker.h"

namespace vellicor::host {

using platform::NativeArgs;
using platform::NativeCallError;
using platform::NativeObject;
using platform::NativeValue;

// One native class of the desktop device: a table of methods, each an ordinary function whose parameters are checked
// against the arguments of the call. A name may stand for several methods with different numbers of parameters.
//
//     Method("SetStatusBarStyle", [this](bool isLight) { … });
class NativeModule : public platform::IAndroidNativeInvoker {
public:
    bool HasMethod(const std::string& method) const override {
        // Keys sort by name, then by count, so a search from count 0 lands on the name's first
        // overload, if there is one.
        auto found = _methods.lower_bound({method, 0});
        return found != _methods.end() && found->first.first == method;
    }

protected:
    template <class Call>
    void Method(std::string name, Call call) {
        // std::function deduces the signature from the callable, so a lambda with auto parameters
        // won't compile here.
        Add(std::move(name), std::function(std::move(call)));
    }
    void Constant(std::string name, NativeValue value) { _constants[std::move(name)] = std::move(value); }

    NativeValue Invoke(const std::string& method, const NativeArgs& args) override {
        auto found = _methods.find({method, args.size()});
        if (found == _methods.end()) throw NativeCallError("no method " + method + " with these arguments");
        return found->second(args);
    }
    NativeValue ReadField(const std::string& field) override {
        auto found = _constants.find(field);
        if (found == _constants.end()) throw NativeCallError("no field " + field);
        return found->second;
    }

private:
    using Implementation = std::function<NativeValue(const NativeArgs&)>;

    template <class Result, class... Params>
    void Add(std::string name, std::function<Result(Params...)> call) {
        // The example above is filed as {"SetStatusBarStyle", 1}. A second entry with the same
        // name and count replaces the first, so a derived class can replace what its base has
        // registered.
        _methods[{name, sizeof...(Params)}] = [name, call = std::move(call)](const NativeArgs& args) -> NativeValue {
            return Apply(name, call, args, std::index_sequence_for<Params...>());
        };
    }
    template <class Result, class... Params, size_t... Index>
    static NativeValue Apply(const std::string& name, const std::function<Result(Params...)>& call,
                             [[maybe_unused]] const NativeArgs& args, std::index_sequence<Index...>) {
        if constexpr (std::is_void_v<Result>) {
            // decay_t makes std::string of a const std::string& parameter, since Take looks for
            // the plain type in the variant.
            call(Take<std::decay_t<Params>>(name, args[Index])...);
            return {};
        } else {
            return call(Take<std::decay_t<Params>>(name, args[Index])...);
        }
    }
    template <class Param>
    static const Param& Take(const std::string& name, const NativeValue& arg) {
        // The held type must match exactly; nothing is converted, not even one number type to
        // another.
        if (const Param* value = std::get_if<Param>(&arg)) return *value;
        throw NativeCallError("an argument of another type for " + name);
    }

    std::map<std::pair<std::string, size_t>, Implementation> _methods;
    std::map<std::string, NativeValue> _constants;
};

}  // namespace vellicor::host

#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "platform/transport/AndroidModule.h"
#include "platform/transport/IAndroidNativeInvoker.h"

namespace vellicor::platform {

// The only road from the game to the native modules: static methods by module and name. Without a native side every
// call does nothing and answers false, zero or an empty text. Calls may come from any thread.
class AndroidInvoker {
public:
    static constexpr const char* NoLogTag = "_";  // for calls too frequent to log

    // The device's native side for this run; before anything calls it.
    static void Connect(std::shared_ptr<INativeRuntime> runtime);

    static void CallStatic(AndroidModule module, const std::string& method, std::string_view logTag,
                           const NativeArgs& args = {});
    template <class T>
    static T CallStatic(AndroidModule module, const std::string& method, std::string_view logTag,
                        const NativeArgs& args = {}) {
        return GetNativeClass(module)->template CallStatic<T>(method, args);
    }
    static bool IsMethodAvailable(AndroidModule module, const std::string& methodName, std::string_view logTag = {});

    // The version-like part of the module's own answer, or all of it.
    static std::string GetModuleVersion(AndroidModule module);

    static std::shared_ptr<IAndroidNativeInvoker> GetNativeClass(AndroidModule module);
    static std::shared_ptr<IAndroidNativeInvoker> GetInvoker(AndroidModule module);
    static std::shared_ptr<IAndroidNativeInvoker> FindClass(const std::string& path);
    static const char* GetNativeClassName(AndroidModule module);
};

}  // namespace vellicor::platform

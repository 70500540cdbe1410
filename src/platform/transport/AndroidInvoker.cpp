#include "platform/transport/AndroidInvoker.h"

#include <fmt/format.h>

#include <array>
#include <mutex>

#include "engine/Application.h"

namespace vellicor::platform {

namespace {

constexpr const char* LogTag = "[qapp]";

constexpr std::array<const char*, 19> ClassPaths{
    "com/talvenor/lifecycle/Lifecycle",
    "com/talvenor/consent/Consent",
    "com/talvenor/ads/Ads",
    "com/talvenor/abtest/AbTest",
    "com/talvenor/analytics/Analytics",
    "com/talvenor/rate/Rate",
    nullptr,  // EngineUtils is no native class
    "com/talvenor/crosspromo/CrossPromo",
    "com/talvenor/config/Config",
    "com/talvenor/engine/EnginePlugin",
    "com/talvenor/identification/Id",
    "com/talvenor/stability/Stability",
    "com/talvenor/wrappers/JexoUtils",
    "com/talvenor/store/Store",
    "com/talvenor/zendesk/Zendesk",
    "com/talvenor/wrappers/Wrapper",
    "com/talvenor/wrappers/Crashlytics",
    "com/talvenor/update/AppUpdate",
    "com/talvenor/metrics/Metrics",
};

// What stands in where no native side is connected.
class SilentClass : public IAndroidNativeInvoker {
public:
    bool HasMethod(const std::string&) const override { return false; }

protected:
    NativeValue Invoke(const std::string&, const NativeArgs&) override { return {}; }
    NativeValue ReadField(const std::string&) override { return {}; }
};

struct NativeSide {
    std::mutex mutex;
    std::shared_ptr<INativeRuntime> runtime;
    std::array<std::shared_ptr<IAndroidNativeInvoker>, ClassPaths.size()> invokers;
};

NativeSide& Side() {
    return App().Shared<NativeSide>();
}

}  // namespace

void AndroidInvoker::Connect(std::shared_ptr<INativeRuntime> runtime) {
    NativeSide& side = Side();
    std::lock_guard lock(side.mutex);
    side.runtime = std::move(runtime);
    side.invokers = {};
}

const char* AndroidInvoker::GetNativeClassName(AndroidModule module) {
    auto index = static_cast<size_t>(module);
    if (index >= ClassPaths.size() || !ClassPaths[index]) {
        throw std::out_of_range(fmt::format("androidModule: {}", static_cast<int32_t>(module)));
    }
    return ClassPaths[index];
}

std::shared_ptr<IAndroidNativeInvoker> AndroidInvoker::FindClass(const std::string& path) {
    std::shared_ptr<INativeRuntime> runtime;
    {
        NativeSide& side = Side();
        std::lock_guard lock(side.mutex);
        runtime = side.runtime;
    }
    return runtime ? runtime->FindClass(path) : std::make_shared<SilentClass>();
}

std::shared_ptr<IAndroidNativeInvoker> AndroidInvoker::GetInvoker(AndroidModule module) {
    return FindClass(GetNativeClassName(module));
}

std::shared_ptr<IAndroidNativeInvoker> AndroidInvoker::GetNativeClass(AndroidModule module) {
    auto index = static_cast<size_t>(module);
    if (index >= ClassPaths.size()) {
        throw std::invalid_argument(fmt::format("Wrong android module type: {}", static_cast<int32_t>(module)));
    }
    NativeSide& side = Side();
    {
        std::lock_guard lock(side.mutex);
        if (side.invokers[index]) return side.invokers[index];
    }
    std::shared_ptr<IAndroidNativeInvoker> found = GetInvoker(module);
    std::lock_guard lock(side.mutex);
    if (!side.invokers[index]) side.invokers[index] = found;
    return side.invokers[index];
}

void AndroidInvoker::CallStatic(AndroidModule module, const std::string& method, std::string_view logTag,
                                const NativeArgs& args) {
    GetNativeClass(module)->CallStatic(method, args);
}

bool AndroidInvoker::IsMethodAvailable(AndroidModule module, const std::string& methodName, std::string_view) {
    return GetInvoker(module)->HasMethod(methodName);
}

std::string AndroidInvoker::GetModuleVersion(AndroidModule module) {
    auto text = CallStatic<std::string>(module, "GetModuleVersion", LogTag);
    // The first of: one or two digits, a dot, one or two digits, and perhaps a dot with up to three more.
    auto digits = [&](size_t from, size_t most) {
        size_t count = 0;
        while (count < most && from + count < text.size() && text[from + count] >= '0' && text[from + count] <= '9') {
            ++count;
        }
        return count;
    };
    for (size_t start = 0; start < text.size(); ++start) {
        size_t end = start + digits(start, 2);
        if (end == start || end >= text.size() || text[end] != '.') continue;
        size_t minor = digits(end + 1, 2);
        if (minor == 0) continue;
        end += 1 + minor;
        if (end < text.size() && text[end] == '.') {
            if (size_t patch = digits(end + 1, 3)) end += 1 + patch;
        }
        return text.substr(start, end - start);
    }
    return text;
}

}  // namespace vellicor::platform

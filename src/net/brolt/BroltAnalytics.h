#pragma once

#include <string>

#include "engine/Object.h"

namespace vellicor::platform {
class IConfigController;
}

namespace vellicor::net {

// The module's reports. They may be made on any thread and go out from the main one, in the next frame.
struct BroltAnalytics {
    static constexpr const char* ModuleName = "Brolt";
    static constexpr const char* PackageVersion = "1.8.0";

    // Both are sent by name, which is why the misspelling stays.
    enum class GameHandledException {
        no_data,
        invalid_value,
        parse_error,
        serialize_error,
        no_file,
        read_exception,
        write_exception,
        download_error,
        delete_exception,
        migration_exeption,
    };
    enum class ResourceState { downloaded, updated, invalidated, deleted_expired, deleted_cache_failed };

    static void Init(Ref<platform::IConfigController> configController);

    // Also logs the failure.
    static void SendGameHandledException(GameHandledException reason, std::string object, std::string message);
    // Only while the remote configuration has "brolt_dev_analytics_enabled" at 1.
    static void SendResourceStateChanged(std::string resourceId, ResourceState state);
};

using BroltReason = BroltAnalytics::GameHandledException;

// Runs a file action and reports what it throws. Returns whether it went through.
template <class FileAction>
bool DoSafely(BroltReason reason, const std::string& object, FileAction action) {
    try {
        action();
        return true;
    } catch (const std::exception& error) {
        BroltAnalytics::SendGameHandledException(reason, object, error.what());
        return false;
    }
}

}  // namespace vellicor::net

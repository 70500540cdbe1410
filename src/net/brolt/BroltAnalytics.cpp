/*
 * Reports errors and state changes of remote resources to analytics. Both senders post their work
 * to the main thread, where the event is built and sent, so the caller doesn't wait for it. Errors
 * are logged and sent regardless of the configuration, while state changes need a setting read
 * through the controller that Init stores.
 */
#include "net/brolt/BroltAnalytics.h"

#include <fmt/format.h>

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/MainThread.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/config/IConfigController.h"

namespace vellicor::net {

namespace {

struct BroltConfig {
    Ref<platform::IConfigController> Controller;

    bool IsSendingResourceState() const {
        // Sending is off before Init, while the controller isn't initialized, and when the value
        // is missing; only 1 turns it on.
        return Controller && Controller->IsInitialized() &&
               Controller->GetConfigValue("brolt_dev_analytics_enabled", 0) == 1;
    }
};

}  // namespace

void BroltAnalytics::Init(Ref<platform::IConfigController> configController) {
    App().Shared<BroltConfig>().Controller = std::move(configController);
}

void BroltAnalytics::SendGameHandledException(GameHandledException reason, std::string object, std::string message) {
    // The copies keep the strings alive until the task runs, after this call may have returned.
    App().GetMainThread().Post([=] {
        LogHandledError(fmt::format("Remote resources, {} at '{}': {}", EnumName(reason), object, message));
        platform::TalvenorAnalytics::Create("game_handled_exception")
            .AddParam("module", ModuleName)
            .AddParam("version", PackageVersion)
            .AddParam("source", ModuleName)
            .AddParam("reason", reason)
            .AddParam("object", object)
            .AddParam("message", message)
            .Send(false, "SendGameHandledException");
    });
}

void BroltAnalytics::SendResourceStateChanged(std::string resourceId, ResourceState state) {
    App().GetMainThread().Post([=] {
        // The setting is read when the task runs, not when the state changed.
        if (!App().Shared<BroltConfig>().IsSendingResourceState()) return;
        platform::TalvenorAnalytics::Create("brolt_resource_state")
            .AddParam("module_ver", PackageVersion)
            .AddParam("version", App().Options().Version)
            .AddParam("object", resourceId)
            .AddParam("state", state)
            .Send(false, "SendResourceStateChanged");
    });
}

}  // namespace vellicor::net

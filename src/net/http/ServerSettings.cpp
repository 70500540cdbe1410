/*
 * Looks up per-module server links in one settings asset registered for the application. Init must
 * come before the lookups, which all go through Instance and then search the asset's list in
 * order. A missing link isn't an error: each getter has its own value for it.
 */
#include "net/http/ServerSettings.h"

#include "engine/Application.h"

namespace vellicor::net {

namespace {

struct RegisteredServerSettings {
    std::shared_ptr<ServerSettingsScrObj> Instance;
};

}  // namespace

std::shared_ptr<BaseServerLink> ServerSettingsScrObj::GetLinkObject(std::string_view moduleName) const {
    for (const std::shared_ptr<BaseServerLink>& link : _links) {
        // Empty slots and destroyed assets are passed over, so a later link of the same name can
        // still be found.
        if (link && !link->IsDestroyed() && link->ModuleName() == moduleName) return link;
    }
    return nullptr;
}

void ServerSettings::Init(std::shared_ptr<ServerSettingsScrObj> instance) {
    App().Shared<RegisteredServerSettings>().Instance = std::move(instance);
}

const ServerSettingsScrObj& ServerSettings::Instance() {
    const auto& instance = App().Shared<RegisteredServerSettings>().Instance;
    // Registering a null asset ends here too.
    if (!instance) throw std::logic_error("the server settings are not registered yet");
    return *instance;
}

std::optional<std::string> ServerSettings::GetLink(std::string_view moduleName) {
    auto link = GetLinkObject(moduleName);
    return link ? std::optional(link->GetLink()) : std::nullopt;
}

int ServerSettings::GetTimeout(std::string_view moduleName) {
    auto link = GetLinkObject(moduleName);
    return link ? link->GetTimeout() : -1;
}

std::optional<std::vector<int>> ServerSettings::GetRequestDelays(std::string_view moduleName) {
    auto link = GetLinkObject(moduleName);
    // An empty result means either no link or a link without delays of its own.
    return link ? link->GetRequestDelays() : std::nullopt;
}

}  // namespace vellicor::net

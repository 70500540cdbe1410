#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/Asset.h"

namespace vellicor::net {

// Tells one client where its server is and how patiently to talk to it.
class BaseServerLink : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<BaseServerLink, Asset>(); }

    virtual std::string ModuleName() const = 0;
    virtual std::string GetLink() const = 0;  // clients append their paths to it
    virtual int GetTimeout() const = 0;       // seconds
    virtual std::optional<std::vector<int>> GetRequestDelays() const = 0;
};

// The links of the application.
class ServerSettingsScrObj : public Asset {
public:
    static constexpr const char* Shipped = "servers/ServerSettings";

    static void Describe(auto& fields) {
        fields.template Class<ServerSettingsScrObj, Asset>();
        fields("links", &ServerSettingsScrObj::_links);
    }

    explicit ServerSettingsScrObj(std::vector<std::shared_ptr<BaseServerLink>> links = {}) : _links(std::move(links)) {}

    // The first link with exactly this name, or null.
    std::shared_ptr<BaseServerLink> GetLinkObject(std::string_view moduleName) const;

private:
    std::vector<std::shared_ptr<BaseServerLink>> _links;
};

// Finds a link by the name of its module. Looking up before Init throws.
struct ServerSettings {
    static void Init(std::shared_ptr<ServerSettingsScrObj> instance);

    // Returns null if there is no such link, and throws std::bad_cast if it is not a T.
    template <class T = BaseServerLink>
    static std::shared_ptr<T> GetLinkObject(std::string_view moduleName) {
        std::shared_ptr<BaseServerLink> link = Instance().GetLinkObject(moduleName);
        return link ? std::shared_ptr<T>(link, &dynamic_cast<T&>(*link)) : nullptr;
    }
    static std::optional<std::string> GetLink(std::string_view moduleName);
    static int GetTimeout(std::string_view moduleName);  // -1 without a link
    static std::optional<std::vector<int>> GetRequestDelays(std::string_view moduleName);

private:
    static const ServerSettingsScrObj& Instance();
};

}  // namespace vellicor::net

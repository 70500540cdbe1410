#pragma once

#include <functional>
#include <string>
#include <vector>

#include "devtools/menu/pages/ab_tests/AbTestsRecords.h"
#include "engine/assets/Asset.h"
#include "net/http/ENetworkRequestModel.h"

namespace vellicor::devtools {

class PlayerDebugServerLink : public Asset {
public:
    static constexpr const char* Shipped = "servers/PlayerDebug";

    static void Describe(auto& fields) {
        fields.template Class<PlayerDebugServerLink, Asset>();
        fields("url", &PlayerDebugServerLink::Url);
    }

    std::string Url;
};

// One request of the debug menu. It is never retried, and it ends in exactly one of its callbacks, which may be empty.
class PirkRequestBase {
public:
    using TextCallback = std::function<void(const std::string&)>;

    static constexpr int TimeOutSeconds = 60;

    PirkRequestBase& SetHeader(const std::string& name, const std::string& value);
    PirkRequestBase& SetSuccessCallback(TextCallback onBody);
    PirkRequestBase& SetErrorCallback(TextCallback onError);
    void Send();  // only the first call acts

protected:
    PirkRequestBase(net::ENetworkRequestType type, std::string url, std::string_view body);

private:
    net::ENetworkRequestType _type;
    net::ENetworkRequestModel _model;
    bool _isSent = false;
};

struct PirkGetRequest : PirkRequestBase {
    explicit PirkGetRequest(std::string url) : PirkRequestBase(net::ENetworkRequestType::Get, std::move(url), {}) {}
};

struct PirkPostRequest : PirkRequestBase {
    PirkPostRequest(std::string url, std::string_view json);
};

// The client of the player debug service, in the environment that the tester has chosen. `qorv` is the device's id and
// `zolm` the user's.
struct PirkAbDebugApi {
    using ErrorCallback = PirkRequestBase::TextCallback;

    static constexpr const char* Sandbox = "sandbox";
    static constexpr const char* Production = "production";

    static void RequestAbGroups(const std::string& qorv, const std::string& zolm,
                                std::function<void(const AllTests&)> onSuccess, ErrorCallback onError);
    static void PostAbGroups(const std::vector<AbTest>& ab, const std::string& qorv, const std::string& zolm,
                             Action onSuccess, ErrorCallback onError);
};

}  // namespace vellicor::devtools

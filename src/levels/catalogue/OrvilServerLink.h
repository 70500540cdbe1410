#pragma once

#include "net/http/ServerSettings.h"

namespace vellicor::levels {

// Where one catalogue is asked for. The regular catalogue's link also says how patiently bundles are downloaded.
class OrvilServerLink : public net::BaseServerLink {
public:
    static constexpr const char* ShippedRegular = "servers/RegularCatalogue";
    static constexpr const char* ShippedBonus = "servers/BonusCatalogue";

    static void Describe(auto& fields) {
        fields.template Class<OrvilServerLink, net::BaseServerLink>();
        fields("devUrl", &OrvilServerLink::_devUrl);
        fields("releaseUrl", &OrvilServerLink::_releaseUrl);
        fields("isDev", &OrvilServerLink::_isDev);
        fields("timeOut", &OrvilServerLink::_timeOut);
        fields("requestDelays", &OrvilServerLink::_requestDelays);
        fields("currentUrl", &OrvilServerLink::_currentUrl);
    }

    explicit OrvilServerLink(std::string releaseUrl = {}) : _releaseUrl(std::move(releaseUrl)) {}

    std::string ModuleName() const override { return "Orvil"; }
    std::string GetLink() const override { return _currentUrl.empty() ? _releaseUrl : _currentUrl; }
    bool IsTest() const { return _isDev; }
    // Seconds for which a server may send nothing before the attempt counts as failed.
    int GetTimeout() const override { return _timeOut; }
    // Seconds between the attempts at a level that the player waits for.
    std::optional<std::vector<int>> GetRequestDelays() const override { return _requestDelays; }

private:
    std::string _devUrl, _releaseUrl, _currentUrl;
    bool _isDev = false;
    int _timeOut = 10;
    std::vector<int> _requestDelays;
};

}  // namespace vellicor::levels

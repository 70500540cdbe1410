/*
 * Holds the settings of the connection to the tournaments server and hands them out through the
 * overrides of the base link. Describe pairs names with the private fields, so a new setting needs
 * an entry there too.
 */
#pragma once

#include "liveops/tournaments/TournamentsConstants.h"
#include "net/http/ServerSettings.h"

namespace vellicor::tournaments {

enum class TournamentsServerTarget { Develop, Release, Test };

// Where the tournaments server is. The game always talks to the release address, whatever the target.
class TournamentsServerLink : public net::BaseServerLink {
public:
    static void Describe(auto& fields) {
        using Self = TournamentsServerLink;
        fields.template Class<Self, BaseServerLink>();
        fields("target", &Self::_target);
        fields("releaseUrl", &Self::_releaseUrl);
        fields("developUrl", &Self::_developUrl);
        fields("testUrl", &Self::_testUrl);
        fields("requestTimeout", &Self::_requestTimeout);
    }

    std::string ModuleName() const override { return Constants::ModuleName; }
    std::string GetLink() const override { return _releaseUrl; }
    int GetTimeout() const override { return _requestTimeout; }
    // No delays are named here. TournamentsRequestManager times the repeats of a failed exchange
    // itself.
    std::optional<std::vector<int>> GetRequestDelays() const override { return std::nullopt; }

private:
    TournamentsServerTarget _target = TournamentsServerTarget::Release;
    std::string _releaseUrl, _developUrl, _testUrl;
    int _requestTimeout = 5;
};

}  // namespace vellicor::tournaments

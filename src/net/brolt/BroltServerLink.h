#pragma once

#include <string>
#include <vector>

#include "engine/assets/Asset.h"

namespace vellicor::net {

class BroltServerLink : public Asset {
public:
    static constexpr const char* Shipped = "servers/Resources";

    static void Describe(auto& fields) {
        fields.template Class<BroltServerLink, Asset>();
        fields("link", &BroltServerLink::_link);
        fields("timeOut", &BroltServerLink::_timeOut);
        fields("requestDelays", &BroltServerLink::_requestDelays);
    }

    const std::string& GetLink() const { return _link; }  // ends in "/api/v2/"
    void SetLink(std::string link) { _link = std::move(link); }
    // Seconds for one HTTP attempt, for a stay in the wait list, and for a read of the cache.
    int GetTimeout() const { return _timeOut; }
    void SetTimeout(int seconds) { _timeOut = seconds; }
    // Seconds between two attempts at the coordinator, and between silent retries.
    const std::vector<int>& GetRequestDelays() const { return _requestDelays; }

private:
    std::string _link;
    int _timeOut = 15;
    std::vector<int> _requestDelays = {30, 60, 120, 240, 300};
};

}  // namespace vellicor::net

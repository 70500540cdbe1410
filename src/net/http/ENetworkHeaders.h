#pragma once

#include "net/http/ENetworkRequestModel.h"

namespace vellicor::platform {
class IJexoAppController;
}

namespace vellicor::net {

struct ENetworkHeaders {
    static constexpr const char* KeepAlive = "timeout=600, max=1000";

    // Sets the caller's headers and then the client's own, which win. Returns false if the attempt must fail.
    static bool AssignHeaders(WebRequest& request, const HttpHeaders& headers,
                              platform::IJexoAppController& appController, const IENetworkHeaderStrategy& strategy);
};

}  // namespace vellicor::net

#pragma once

#include <memory>

#include "engine/Component.h"
#include "net/brolt/BroltServerLink.h"
#include "net/brolt/CacheController.h"
#include "net/http/ClientHeaders.h"
#include "net/http/ENetwork.h"

namespace vellicor::net {

// Hosts the module's routines, through every change of scene.
class RequestHelper : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<RequestHelper, Component>(); }
};

// What the coordinator and the request pipeline both work with.
struct BroltConnection {
    Ref<ENetwork> Network;
    Ref<ClientHeaders> Client;
    std::shared_ptr<BroltServerLink> ServerLink;
    std::shared_ptr<CacheController> Cache;
    Ref<RequestHelper> Helper;

    struct Answer {
        bool IsSuccess = false;
        int64_t ResponseCode = -1;
        ENetworkRequestFailedReason Reason = ENetworkRequestFailedReason::Undefined;
        Bytes Body;
    };
    // Makes a single attempt, since the module retries on its own timetable. Await it inside a routine.
    Routine Exchange(ENetworkRequestType type, ENetworkRequestModel model, Answer* answer) const;

    HttpHeaders CreateForCoord() const;
    HttpHeaders CreateForResource() const;
};

}  // namespace vellicor::net

#pragma once

#include "engine/Object.h"

namespace vellicor::savedata {

// Whether the player lets the game keep its progress in the cloud. Without cloud saves it is never allowed.
class ISyncPermission : public Object {
public:
    virtual bool IsAllowed() { return false; }
    virtual void SetSyncPermission(bool isAllowed) {}
};

}  // namespace vellicor::savedata

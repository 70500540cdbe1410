/*
 * Stores the manager, so that derived destinations can reach it after Initialize.
 */
#include "savedata/sync/SyncDestinationBase.h"

#include "savedata/sync/SyncDataManager.h"

namespace vellicor::savedata {

void SyncDestinationBase::Initialize(SyncDataManager& manager) {
    _manager = &manager;
}

}  // namespace vellicor::savedata

#pragma once

#include <string>

#include "engine/Object.h"
#include "storage/Bytes.h"

namespace vellicor::savedata {

// One set of the player's data that is kept in step with remote copies. Its owner adds it to the SyncDataManager.
class ISyncDataProvider : public Object {
public:
    virtual std::string DataKey() const = 0;  // is unique, and names the remote record for good
    virtual int16_t DataVersion() const = 0;
    // If it returns no bytes, nothing is uploaded and the remote copy stays as it is.
    virtual storage::Bytes GetData() = 0;
    // Merges a remote copy into the local data. The same copy may come twice, if the game was killed the first time. A
    // message that the provider sets is reported.
    virtual void SetData(storage::ByteView bytes, bool isNewest, int16_t dataVersion,
                         std::string& mergeDataErrorMessage) = 0;
};

}  // namespace vellicor::savedata

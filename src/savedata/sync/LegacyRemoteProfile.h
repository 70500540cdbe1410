#pragma once

#include <optional>
#include <string>
#include <vector>

#include "storage/Bytes.h"

namespace vellicor::savedata {

// The one record in which older versions kept all of the player's data. It is only read, never written.
struct LegacyRemoteProfile {
    struct SyncDataItem {
        std::string Key;
        storage::Bytes Data;
        int16_t DataVersion = 0;
    };

    std::vector<SyncDataItem> Items;
    std::string AppVersion;
    int64_t SyncDate = 0;

    static std::optional<LegacyRemoteProfile> TryRead(storage::ByteView objectGraph);
};

}  // namespace vellicor::savedata

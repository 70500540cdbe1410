/*
 * Turns the object graph of the old single record into plain structs, naming the class it expects
 * for the root and for each item.
 */
#include "savedata/sync/LegacyRemoteProfile.h"

#include "storage/legacy/NrbfGraph.h"
#include "storage/serializer/RecordPlan.h"

namespace vellicor::savedata {

// Reads all or nothing: a RecordError from one item also discards the items before it, and the
// caller gets an empty optional.
std::optional<LegacyRemoteProfile> LegacyRemoteProfile::TryRead(storage::ByteView objectGraph) {
    try {
        const storage::NrbfGraph graph(objectGraph);
        const storage::NrbfValue root = graph.Root().As("Talvenor.Sync.RemoteProfileData");
        LegacyRemoteProfile profile{{}, root["AppVersion"].Text(), root["SyncDate"].Integer()};
        for (const storage::NrbfValue& item : root["Items"].Items()) {
            item.As("Talvenor.Sync.SyncDataItem");
            profile.Items.push_back(
                {item["Key"].Text(), item["Data"].ToBytes(), static_cast<int16_t>(item["DataVersion"].Integer())});
        }
        return profile;
    } catch (const storage::RecordError&) {
        return std::nullopt;
    }
}

}  // namespace vellicor::savedata

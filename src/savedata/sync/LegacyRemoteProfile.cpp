#include "savedata/sync/LegacyRemoteProfile.h"

#include "storage/legacy/NrbfGraph.h"
#include "storage/serializer/RecordPlan.h"

namespace vellicor::savedata {

namespace {
// Items may all refer to one large array, so their number is bounded too. No version had more than a dozen.
constexpr size_t MaxLegacyItems = 32;
}  // namespace

std::optional<LegacyRemoteProfile> LegacyRemoteProfile::TryRead(storage::ByteView objectGraph) {
    try {
        const storage::NrbfGraph graph(objectGraph);
        const storage::NrbfValue root = graph.Root().As("Talvenor.Sync.RemoteProfileData");
        const std::vector<storage::NrbfValue> items = root["Items"].Items();
        if (items.size() > MaxLegacyItems) return std::nullopt;
        LegacyRemoteProfile profile{{}, root["AppVersion"].Text(), root["SyncDate"].Integer()};
        for (const storage::NrbfValue& item : items) {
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

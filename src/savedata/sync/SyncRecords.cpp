/*
 * Splits and rejoins a profile's data, searches and orders the waiting copies, and supplies the
 * serializer and the hash that the sync module shares.
 */
#include "savedata/sync/SyncRecords.h"

#include <algorithm>
#include <tuple>

#include "core/data/HashUtils.h"
#include "storage/serializer/RecordPlan.h"

namespace vellicor::savedata {

void RemoteProfileData::SetDataBytes(storage::ByteView bytes) {
    auto takePiece = [&bytes] {
        // Each call takes up to MaxCount bytes off the front of the view. With the limit of 65535,
        // 150000 bytes become 65535 in Data and chunks of 65535 and 18930.
        storage::ByteView piece = bytes.first(std::min(bytes.size(), storage::MaxCount));
        bytes = bytes.subspan(piece.size());
        return storage::Bytes(piece.begin(), piece.end());
    };
    Data = takePiece();
    DataChunks.clear();
    while (!bytes.empty()) DataChunks.push_back(takePiece());
}

storage::Bytes RemoteProfileData::GetDataBytes() const {
    if (Data.empty()) return {};
    storage::Bytes bytes = Data;
    for (const storage::Bytes& chunk : DataChunks) bytes.insert(bytes.end(), chunk.begin(), chunk.end());
    return bytes;
}

SyncWaitItem* SyncWaitData::TryGet(SyncDataSource source, const std::string& profileKey) {
    auto found = std::ranges::find_if(
        Items, [&](const SyncWaitItem& item) { return item.Source == source && item.ProfileData.Key == profileKey; });
    // Points into Items, so it must not be used after items are added, removed or sorted.
    return found == Items.end() ? nullptr : &*found;
}

void SyncWaitData::Sort(const std::vector<std::string>& keyOrder) {
    auto rank = [&](const SyncWaitItem& item) {
        // A key that is not in keyOrder gets the end position and comes last among items of the
        // same date. For equal dates and keys, Cloud (1) precedes Server (2) and LocalFile (3).
        return std::tuple(item.ProfileData.SyncDate, std::ranges::find(keyOrder, item.ProfileData.Key), item.Source);
    };
    std::ranges::sort(Items, {}, rank);
}

const storage::SerializationFacade& BinaryModelsSerializer() {
    static const auto facade =
        storage::SerializationFacade::Of<RemoteProfileData, SyncWaitData, LocalData>("BinaryModelsSerializer");
    return facade;
}

std::string GetHashMD5(storage::ByteView bytes) {
    return HashUtils::HashToString(HashUtils::GetHash(bytes, HashAlgorithmType::MD5), true, false);
}

}  // namespace vellicor::savedata

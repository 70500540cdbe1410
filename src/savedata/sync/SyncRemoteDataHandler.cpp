/*
 * Brings received bytes to the providers in two stages, which may lie in different runs of the
 * game. UseBytes and UseBytesObsolete unpack and parse, then meet in SaveRemoteProfiles, which
 * keeps one waiting copy per source and key and fires DataReceived after the write.
 * SyncRemoteToLocal later sorts the waiting copies, applies them, clears them and fires
 * DataApplied. The stored wait data is the only link between the stages, so a copy that is not
 * written there reaches no provider.
 */
#include "savedata/sync/SyncRemoteDataHandler.h"

#include <set>

#include "core/data/GZipUtils.h"
#include "platform/app/IJexoAppController.h"
#include "savedata/sync/SyncAnalytics.h"
#include "savedata/sync/SyncDataManager.h"
#include "savedata/sync/SyncDataPoint.h"

namespace vellicor::savedata {

namespace {

constexpr size_t MaxUnpackedSize = 8 << 20;  // a real record has a few kilobytes

std::vector<RemoteProfileData> ConvertObsoleteRemoteProfileData(const LegacyRemoteProfile& legacy) {
    std::vector<RemoteProfileData> profiles;
    for (const LegacyRemoteProfile::SyncDataItem& item : legacy.Items) {
        profiles.push_back({.Key = item.Key,
                            .DataVersion = item.DataVersion,
                            .AppVersion = legacy.AppVersion,
                            .SyncDate = legacy.SyncDate});
        profiles.back().SetDataBytes(item.Data);
    }
    return profiles;
}

}  // namespace

SyncRemoteDataHandler::SyncRemoteDataHandler(SyncDataManager& manager, Ref<platform::IJexoAppController> appController,
                                             std::shared_ptr<ISyncCustomProfileDeserializer> customDeserializer)
    : _manager(manager), _appController(std::move(appController)), _customDeserializer(std::move(customDeserializer)) {}

void SyncRemoteDataHandler::Initialize() {
    SyncDataPoint::OnSyncRemoteToLocal().Add(this, &SyncRemoteDataHandler::SyncRemoteToLocal);
}

void SyncRemoteDataHandler::DoFinalize() {
    SyncDataPoint::OnSyncRemoteToLocal().Remove(this, &SyncRemoteDataHandler::SyncRemoteToLocal);
}

void SyncRemoteDataHandler::ReportParseError(ParseProfileResult result, SyncDataSource source) {
    SyncAnalytics::LogParseDataError(_appController->Zolm(), source, EnumName(result));
}

// An empty result counts as a failure too, so callers get at least one byte or nothing. The input
// decides the report: no bytes give NoBytes, anything else DecompressError.
std::optional<storage::Bytes> SyncRemoteDataHandler::Unpack(storage::ByteView bytes, SyncDataSource source) {
    std::optional<storage::Bytes> unpacked = GZipUtils::DecompressFile(bytes, MaxUnpackedSize);
    if (unpacked && !unpacked->empty()) return unpacked;
    ReportParseError(bytes.empty() ? ParseProfileResult::NoBytes : ParseProfileResult::DecompressError, source);
    return std::nullopt;
}

// The custom deserializer is asked only after the built-in one has failed, and an error is
// reported only if that second try fails too or there is none.
std::optional<RemoteProfileData> SyncRemoteDataHandler::Read(storage::ByteView bytes, SyncDataSource source) {
    const std::optional<storage::Bytes> container = Unpack(bytes, source);
    if (!container) return std::nullopt;
    if (std::shared_ptr<RemoteProfileData> read; BinaryModelsSerializer().TryDeserialize(*container, read)) {
        return std::move(*read);
    }
    std::optional<RemoteProfileData> profile;
    if (_customDeserializer) profile = _customDeserializer->Deserialize(*container);
    if (!profile) ReportParseError(ParseProfileResult::DeserializeError, source);
    return profile;
}

// A bad record does not spoil its batch: of three records with one unreadable, two are staged. If
// none can be read, the empty list passes as a success.
bool SyncRemoteDataHandler::UseBytes(const std::vector<ReceivedRecord>& records, SyncDataSource source) {
    std::vector<SyncWaitItem> profiles;
    for (const ReceivedRecord& record : records) {
        if (auto profile = Read(record.Bytes, source)) profiles.push_back({source, record.Hash, std::move(*profile)});
    }
    return SaveRemoteProfiles(std::move(profiles));
}

bool SyncRemoteDataHandler::UseBytesObsolete(storage::ByteView bytes, SyncDataSource source) {
    const std::optional<storage::Bytes> graph = Unpack(bytes, source);
    if (!graph) return true;
    std::optional<LegacyRemoteProfile> legacy = LegacyRemoteProfile::TryRead(*graph);
    if (!legacy && _customDeserializer) legacy = _customDeserializer->DeserializeObsolete(*graph);
    if (!legacy) {
        ReportParseError(ParseProfileResult::DeserializeError, source);
        return true;
    }
    std::vector<SyncWaitItem> profiles;
    for (RemoteProfileData& profile : ConvertObsoleteRemoteProfileData(*legacy)) {
        storage::Bytes container;
        if (std::string error; !BinaryModelsSerializer().TrySerialize(profile, container, &error)) {
            SyncAnalytics::LogSerializeException("legacy RemoteProfileData", profile.Key, error);
        } else {
            // The hash is taken over the item as serialized in the current format.
            // SaveRemoteProfiles needs it to recognise a copy that is already waiting.
            profiles.push_back({source, GetHashMD5(container), std::move(profile)});
        }
    }
    return SaveRemoteProfiles(std::move(profiles));
}

// All of them with one write, since it waits for the disk.
bool SyncRemoteDataHandler::SaveRemoteProfiles(std::vector<SyncWaitItem> profiles) {
    SyncWaitData waitData = _manager.GetLocalData().GetSyncWaitData();
    bool hasNew = false;
    for (SyncWaitItem& profile : profiles) {
        // A waiting copy with the same source and key is replaced, unless its hash shows that it
        // is the same. The lookup is repeated for each profile, because emplace_back may move the
        // items and leave an earlier pointer dangling.
        SyncWaitItem* item = waitData.TryGet(profile.Source, profile.ProfileData.Key);
        if (item && item->Hash == profile.Hash) continue;
        if (!item) item = &waitData.Items.emplace_back();
        *item = std::move(profile);
        hasNew = true;
    }
    if (!hasNew) return true;
    if (!_manager.GetLocalData().SetSyncWaitData(waitData)) return false;
    DataReceived();
    return true;
}

// The file is deleted last: if the game is killed halfway, the next run applies the same copies again.
void SyncRemoteDataHandler::SyncRemoteToLocal() {
    SyncWaitData waitData = _manager.GetLocalData().GetSyncWaitData();
    if (waitData.Items.empty()) return;
    waitData.Sort(_manager.DataKeys());
    const bool hasApplied = WorkWithWaitData(waitData);
    // Cleared even if all copies were duplicates and nothing was applied. This comes before
    // DataApplied, so its listeners find the copies already gone.
    _manager.GetLocalData().ClearWaitData();
    if (hasApplied) DataApplied();
}

bool SyncRemoteDataHandler::WorkWithWaitData(const SyncWaitData& waitData) {
    std::set<std::string> seenHashes;
    int64_t referenceDate = 0;
    // Without a local hash the date stays 0, so a first copy with a positive date counts as newer.
    if (const LocalProfileData& local = _manager.GetLocalData().GetLocalProfileData(); !local.Hash.empty()) {
        seenHashes.insert(local.Hash);
        referenceDate = local.SyncDate;
    }
    bool hasApplied = false;
    for (const SyncWaitItem& item : waitData.Items) {
        // The insertion fails for a hash already seen, so a copy equal to the local pack, or the
        // same copy from a second source, is not applied again.
        if (!seenHashes.insert(item.Hash).second) continue;
        // The date to beat moves with each applied copy. With a local date of 100, copies dated
        // 120 and then 110 are passed as newer and not newer.
        UseData(item.ProfileData, item.ProfileData.SyncDate > referenceDate, item.Source);
        referenceDate = item.ProfileData.SyncDate;
        hasApplied = true;
    }
    return hasApplied;
}

// A provider can report a failed merge through the message or by throwing a std::exception; both
// end in the same analytics event, and the copy still counts as applied.
void SyncRemoteDataHandler::UseData(const RemoteProfileData& profile, bool isRemoteDataNewerThanLocal,
                                    SyncDataSource source) {
    ISyncDataProvider* provider = _manager.TryGetProvider(profile.Key);
    // Its feature is switched off. With the hash forgotten, the copy is fetched again once the feature is back.
    if (!provider) return _manager.GetLocalData().SetLastSyncDataHash(profile.Key, "");
    std::string message;
    try {
        provider->SetData(profile.GetDataBytes(), isRemoteDataNewerThanLocal, profile.DataVersion, message);
    } catch (const std::exception& error) {
        message = error.what();  // one copy must not hold up the others, now and at every later sync point
    }
    if (!message.empty()) SyncAnalytics::LogDataMergeError(_appController->Zolm(), source, profile.Key, message);
}

}  // namespace vellicor::savedata

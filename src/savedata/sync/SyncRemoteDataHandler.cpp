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

std::optional<storage::Bytes> SyncRemoteDataHandler::Unpack(storage::ByteView bytes, SyncDataSource source) {
    std::optional<storage::Bytes> unpacked = GZipUtils::DecompressFile(bytes, MaxUnpackedSize);
    if (unpacked && !unpacked->empty()) return unpacked;
    ReportParseError(bytes.empty() ? ParseProfileResult::NoBytes : ParseProfileResult::DecompressError, source);
    return std::nullopt;
}

bool SyncRemoteDataHandler::UseBytes(storage::ByteView bytes, const std::string& hash, SyncDataSource source) {
    const std::optional<storage::Bytes> container = Unpack(bytes, source);
    if (!container) return true;
    std::optional<RemoteProfileData> profile;
    if (std::shared_ptr<RemoteProfileData> read; BinaryModelsSerializer().TryDeserialize(*container, read)) {
        profile = std::move(*read);
    } else if (_customDeserializer) {
        profile = _customDeserializer->Deserialize(*container);
    }
    if (profile) return SaveRemoteProfile(std::move(*profile), hash, source);
    ReportParseError(ParseProfileResult::DeserializeError, source);
    return true;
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
    for (RemoteProfileData& profile : ConvertObsoleteRemoteProfileData(*legacy)) {
        storage::Bytes container;
        if (std::string error; !BinaryModelsSerializer().TrySerialize(profile, container, &error)) {
            SyncAnalytics::LogSerializeException("legacy RemoteProfileData", profile.Key, error);
        } else if (!SaveRemoteProfile(std::move(profile), GetHashMD5(container), source)) {
            return false;
        }
    }
    return true;
}

bool SyncRemoteDataHandler::SaveRemoteProfile(RemoteProfileData profile, const std::string& hash,
                                              SyncDataSource source) {
    SyncWaitData waitData = _manager.GetLocalData().GetSyncWaitData();
    SyncWaitItem* item = waitData.TryGet(source, profile.Key);
    if (item && item->Hash == hash) return true;
    if (!item) item = &waitData.Items.emplace_back();
    *item = {source, hash, std::move(profile)};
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
    _manager.GetLocalData().ClearWaitData();
    if (hasApplied) DataApplied();
}

bool SyncRemoteDataHandler::WorkWithWaitData(const SyncWaitData& waitData) {
    std::set<std::string> seenHashes;
    int64_t referenceDate = 0;
    if (const LocalProfileData& local = _manager.GetLocalData().GetLocalProfileData(); !local.Hash.empty()) {
        seenHashes.insert(local.Hash);
        referenceDate = local.SyncDate;
    }
    bool hasApplied = false;
    for (const SyncWaitItem& item : waitData.Items) {
        if (!seenHashes.insert(item.Hash).second) continue;
        UseData(item.ProfileData, item.ProfileData.SyncDate > referenceDate, item.Source);
        referenceDate = item.ProfileData.SyncDate;
        hasApplied = true;
    }
    return hasApplied;
}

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

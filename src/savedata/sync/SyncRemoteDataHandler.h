#pragma once

#include "engine/Event.h"
#include "savedata/sync/LegacyRemoteProfile.h"
#include "savedata/sync/SyncRecords.h"

namespace vellicor::platform {
class IJexoAppController;
}

namespace vellicor::savedata {

class SyncDataManager;

enum class ParseProfileResult { Success = 0, NoBytes = 1, DecompressError = 2, DeserializeError = 3 };

// Gets a second try at unpacked bytes that the module cannot read.
class ISyncCustomProfileDeserializer {
public:
    virtual ~ISyncCustomProfileDeserializer() = default;
    virtual std::optional<RemoteProfileData> Deserialize(storage::ByteView bytes) = 0;
    virtual std::optional<LegacyRemoteProfile> DeserializeObsolete(storage::ByteView bytes) = 0;
};

// A record as a destination has received it.
struct ReceivedRecord {
    std::string DataKey;
    std::string Hash;  // MD5 of the bytes
    storage::Bytes Bytes;
};

// Stages what the destinations receive in a file, and hands it to the providers at the remote-to-local sync point.
class SyncRemoteDataHandler : public Object {
public:
    SyncRemoteDataHandler(SyncDataManager& manager, Ref<platform::IJexoAppController> appController,
                          std::shared_ptr<ISyncCustomProfileDeserializer> customDeserializer);
    void Initialize();
    void DoFinalize();

    // Unreadable bytes are reported and dropped. These return false only if a good copy could not be staged: then the
    // caller must fetch it again, and must not upload over it.
    bool UseBytes(const std::vector<ReceivedRecord>& records, SyncDataSource source);
    bool UseBytesObsolete(storage::ByteView bytes, SyncDataSource source);

    void SyncRemoteToLocal();

    Event<> DataReceived, DataApplied;

private:
    std::optional<storage::Bytes> Unpack(storage::ByteView bytes, SyncDataSource source);
    std::optional<RemoteProfileData> Read(storage::ByteView bytes, SyncDataSource source);
    void ReportParseError(ParseProfileResult result, SyncDataSource source);
    bool SaveRemoteProfiles(std::vector<SyncWaitItem> profiles);
    bool WorkWithWaitData(const SyncWaitData& waitData);  // returns true if anything was applied
    void UseData(const RemoteProfileData& profile, bool isRemoteDataNewerThanLocal, SyncDataSource source);

    SyncDataManager& _manager;
    Ref<platform::IJexoAppController> _appController;
    std::shared_ptr<ISyncCustomProfileDeserializer> _customDeserializer;
};

}  // namespace vellicor::savedata

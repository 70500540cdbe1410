#pragma once

#include "core/di/EInitializeBase.h"
#include "core/utils/VersionNumber.h"
#include "savedata/records/InstallVersionDataContainer.h"

namespace vellicor::app {

// Remembers which version the player installed first, and all that have run since. Some defaults depend on the first.
class InstallVersionController : public EInitializeBase {
public:
    // Counts for players who are older than this record.
    static constexpr const char* PreviousMinVersion = "4.1.0";

    explicit InstallVersionController(savedata::SaveDataStorage& storage)
        : _wrapper(savedata::InstallVersionDataWrapper::Create(storage)) {}
    ServiceTypes Dependencies() const override;

    VersionNumber InstallVersion();
    const std::vector<std::string>& VersionHistory() { return Data().VersionHistory; }  // ascending

    storage::Bytes GetSyncData() { return _wrapper->GetBytes(); }
    // Another device's record: the earlier installation counts, and the histories are united.
    void SetSyncData(storage::ByteView bytes);

protected:
    void OnInitialize() override;

private:
    savedata::InstallVersionDataContainer& Data() { return *_wrapper->Data(); }
    void AddToHistory(const std::vector<std::string>& versions);

    std::shared_ptr<savedata::InstallVersionDataWrapper> _wrapper;
};

}  // namespace vellicor::app

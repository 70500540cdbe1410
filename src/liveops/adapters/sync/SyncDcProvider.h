#pragma once

#include "engine/Object.h"
#include "liveops/adapters/sync/SyncProviderBase.h"

namespace vellicor::daily {
class DailyChallengeSyncController;
}

namespace vellicor::adapters {

// The cloud's copy of the daily challenge. Version 1 is a graph of the legacy data; the others are the module's record.
class SyncDcProvider : public SyncProviderBase {
public:
    explicit SyncDcProvider(daily::DailyChallengeSyncController& sync);

protected:
    std::unique_ptr<SyncModelBase> CreateModel() override;
    std::unique_ptr<IAppliable> TryDeserialize(storage::ByteView bytes, int16_t version,
                                               std::string& deserializeMessageError) override;

private:
    Ref<daily::DailyChallengeSyncController> _sync;
};

}  // namespace vellicor::adapters

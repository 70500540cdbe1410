#pragma once

#include "liveops/adapters/sync/SyncProviderBase.h"

namespace vellicor::awards {
class AwardsManager;
}

namespace vellicor::adapters {

// The cloud's copy of the awards. Version 1 is the module's own record; version 0 is a graph of legacy event awards.
class SyncAwardsProvider : public SyncProviderBase {
public:
    explicit SyncAwardsProvider(Ref<awards::AwardsManager> manager)
        : SyncProviderBase("awards_data", 1), _manager(std::move(manager)) {}

protected:
    std::unique_ptr<SyncModelBase> CreateModel() override;
    std::unique_ptr<IAppliable> TryDeserialize(storage::ByteView bytes, int16_t version,
                                               std::string& deserializeMessageError) override;

private:
    Ref<awards::AwardsManager> _manager;
};

}  // namespace vellicor::adapters

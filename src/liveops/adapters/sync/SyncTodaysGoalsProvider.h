#pragma once

#include "engine/Object.h"
#include "liveops/adapters/sync/SyncProviderBase.h"

namespace vellicor::adapters {

class TodaysGoalsWrapper;

// The cloud's copy of today's goals. Version 1 is the module's record; version 0 is a graph of the same members.
class SyncTodaysGoalsProvider : public SyncProviderBase {
public:
    explicit SyncTodaysGoalsProvider(Ref<TodaysGoalsWrapper> wrapper)
        : SyncProviderBase("tg_data", 1), _wrapper(std::move(wrapper)) {}

protected:
    std::unique_ptr<SyncModelBase> CreateModel() override;
    std::unique_ptr<IAppliable> TryDeserialize(storage::ByteView bytes, int16_t version,
                                               std::string& deserializeMessageError) override;

private:
    Ref<TodaysGoalsWrapper> _wrapper;
};

}  // namespace vellicor::adapters

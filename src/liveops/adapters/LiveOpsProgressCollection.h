#pragma once

#include "engagement/progress/LiveOpsController.h"

namespace vellicor::liveops {

// Finds the records of the old live events in the preferences.
class LiveOpsProgressCollection : public engagement::ILiveOpsProgressCollection {
public:
    explicit LiveOpsProgressCollection(Ref<IDataProvider> dataProvider) : _dataProvider(std::move(dataProvider)) {}

protected:
    IDataProvider& Store() override { return *_dataProvider; }
    std::string KeyOf(const std::string& typeName, int id) const override {
        return typeName + "LiveOpsProgress_" + std::to_string(id);
    }

private:
    Ref<IDataProvider> _dataProvider;
};

}  // namespace vellicor::liveops

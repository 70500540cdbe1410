#pragma once

#include "platform/transport/DataUpdater.h"
#include "platform/transport/JexoDispatcher.h"

namespace vellicor::platform {

// Passes on every assignment of the native A/B module.
class AnDataUpdaterAndroid : public DataUpdater, public IJexoMessageListener {
public:
    void OnNativeMessage(const std::string& message, const std::string& data) override {
        if (message == "EABTestUpdated") OnDataReceived(data);
    }

protected:
    void OnInitialize() override;
};

}  // namespace vellicor::platform

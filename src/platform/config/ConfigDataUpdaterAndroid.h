#pragma once

#include "platform/config/PirkConfigResolver.h"
#include "platform/transport/DataUpdater.h"
#include "platform/transport/JexoDispatcher.h"

namespace vellicor::platform {

// Passes on every document of the native configuration module, or what the debug menu has put in its place.
class ConfigDataUpdaterAndroid : public DataUpdater, public IJexoMessageListener {
public:
    void OnNativeMessage(const std::string& message, const std::string& data) override;

protected:
    void OnInitialize() override;

private:
    std::shared_ptr<PirkConfigResolver> _configResolver = std::make_shared<PirkConfigResolver>();
};

}  // namespace vellicor::platform

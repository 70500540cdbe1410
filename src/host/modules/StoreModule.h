#pragma once

#include "host/DeviceModule.h"
#include "platform/store/ProductInfo.h"

namespace vellicor::host {

// A store that knows the game's catalogue with its default prices. Buying succeeds only if the settings say so, and
// never costs anything. What was bought is kept until the game consumes it.
class StoreModule : public DeviceModule {
public:
    explicit StoreModule(std::shared_ptr<Device> device);

private:
    void Load(const std::string& request);
    void Buy(const std::string& request);
    void Consume(const std::string& request);
    void SendPurchases(const char* message, const std::vector<DeviceState::Purchase>& purchases);
    JsonValue Details(const platform::ProductInfo& product) const;

    platform::StoreConfigData _catalogue;
};

}  // namespace vellicor::host

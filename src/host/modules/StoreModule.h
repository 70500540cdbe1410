#pragma once

#include "engine/Routine.h"
#include "host/Card.h"
#include "host/DeviceModule.h"
#include "platform/store/ProductInfo.h"

namespace vellicor::host {

// A store that knows the game's catalogue with its default prices. The settings say how a purchase ends, and it
// never costs anything. What was bought is kept until the game consumes it.
class StoreModule : public DeviceModule {
public:
    explicit StoreModule(std::shared_ptr<Device> device);

private:
    void Load(const std::string& request);
    Routine Buy(std::string productId);
    Ref<Card> OpenSheet(const std::string& productId) const;
    void Sell(const std::string& productId, bool isPending);
    void Fail(int code, const std::string& description);
    void Consume(const std::string& request);
    void SendPurchases(const char* message, const std::vector<DeviceState::Purchase>& purchases,
                       bool arePending = false);
    JsonValue Details(const platform::ProductInfo& product) const;

    platform::StoreConfigData _catalogue;
};

}  // namespace vellicor::host

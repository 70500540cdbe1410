#pragma once

#include <string>

#include "platform/transport/JexoDispatcher.h"

namespace vellicor::platform {

// The platform's side of the dispatcher.
class IDispatcher {
public:
    virtual ~IDispatcher() = default;
    virtual std::string GetModuleVersion() = 0;
    virtual void Initialize(JexoNativeMessageDelegate callback) = 0;
};

// Registers one message handler with the native side, for all modules and for good.
class DispatcherAndroid : public IDispatcher {
public:
    std::string GetModuleVersion() override;
    void Initialize(JexoNativeMessageDelegate callback) override;

private:
    bool _registered = false;
};

}  // namespace vellicor::platform

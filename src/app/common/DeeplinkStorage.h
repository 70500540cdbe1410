#pragma once

#include <string>

#include "engine/Object.h"
#include "platform/utils/JexoStaticUtils.h"

namespace vellicor::app {

// Where the link waits by which the game was opened.
class IDeeplinkStorage {
public:
    virtual ~IDeeplinkStorage() = default;
    virtual void Initialize() = 0;
    virtual void Subscribe(Action onDeeplinkActivated) = 0;
    virtual std::string GetDeeplink() = 0;  // empty when there is none
    virtual void ClearDeepLink() = 0;
};

// The device keeps the link itself, and has to be asked: it tells of none.
class DeeplinkStorageAndroid : public Object, public IDeeplinkStorage {
public:
    void Initialize() override {}
    void Subscribe(Action) override {}
    std::string GetDeeplink() override { return platform::JexoStaticUtils::GetDeeplink(); }
    void ClearDeepLink() override { platform::JexoStaticUtils::ResetDeeplink(); }
};

}  // namespace vellicor::app

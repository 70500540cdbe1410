#pragma once

#include <functional>
#include <string>

#include "engine/Object.h"

namespace vellicor::platform {

// Feeds a service with the texts of a native module.
class DataUpdater : public Object {
public:
    using Consumer = std::function<void(const std::string& data)>;

    void Initialize(Consumer onDataUpdated) {
        _onDataUpdated = std::move(onDataUpdated);
        OnInitialize();
    }

protected:
    virtual void OnInitialize() = 0;  // starts the native source
    void OnDataReceived(const std::string& data) { _onDataUpdated(data); }

private:
    Consumer _onDataUpdated;
};

}  // namespace vellicor::platform

#pragma once

#include "core/time/ETime.h"
#include "platform/app/IJexoAppController.h"
#include "platform/app/IServerTimeSource.h"

namespace vellicor::platform {

// The time of the platform's servers, else the device's. Every read asks the platform again.
class ServerTimeProvider : public Object, public IServerTimeProvider {
public:
    explicit ServerTimeProvider(const std::shared_ptr<IJexoAppControllerImpl>& implementation);
    bool IsReliable() const override;
    DateTime UtcNow() const override;

private:
    void OnServerTimeUpdateReceived(int64_t unixSeconds) { ServerTimeUpdated(unixSeconds); }

    std::shared_ptr<IServerTimeSource> _serverTimeSource;  // none where the platform knows no servers
};

}  // namespace vellicor::platform

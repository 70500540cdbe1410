#pragma once

#include "app/analytics/EventsSenders.h"

namespace vellicor::game {

// Reports the device, and keeps the parameter that all events share while a level is open.
class EventsSender : public app::IEventsSender {
public:
    void SendDeviceInfo() override;
    void SetGameIdGlobalParameter(const std::string& contentId) override;
    void RemoveGameIdGlobalParameter() override;
};

}  // namespace vellicor::game

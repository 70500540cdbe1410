/*
 * Sends the memory and screen figures as one event, and sets or removes the game_id that other
 * events carry as a common parameter. Setting it should be paired with a removal.
 */
#include "game/analytics/EventsSender.h"

#include "app/device/DeviceInfo.h"
#include "core/screen/DeviceScreen.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::game {

using platform::TalvenorAnalytics;

void EventsSender::SendDeviceInfo() {
    // Read once, so that all the memory figures in the event belong to the same moment.
    const app::MemoryParams memory = app::MemoryUtils::GetMemoryParams();
    TalvenorAnalytics::Create("device_info")
        .AddParam("ram_available", std::to_string(memory.available))
        .AddParam("ram_total", std::to_string(memory.total))
        .AddParam("ram_threshold", std::to_string(memory.threshold))
        .AddParam("ram_is_low", memory.isLowMemory ? 1 : 0)
        .AddParam("screen_width", std::to_string(DeviceScreen::Width()))
        .AddParam("screen_height", std::to_string(DeviceScreen::Height()))
        .Send();
}

void EventsSender::SetGameIdGlobalParameter(const std::string& contentId) {
    TalvenorAnalytics::SetCommonParam("game_id", contentId);
}

void EventsSender::RemoveGameIdGlobalParameter() {
    TalvenorAnalytics::RemoveCommonParam("game_id");
}

}  // namespace vellicor::game

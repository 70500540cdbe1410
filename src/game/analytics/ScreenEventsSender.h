/*
 * Declares the senders for screens and for thumbnails. The screen sender works on counters that it
 * shares with other senders, while the thumbnail sender has no state.
 */
#pragma once

#include "app/analytics/EventsSenders.h"
#include "app/analytics/IThumbnailEventsSender.h"

namespace vellicor::savedata {
class AnalyticParamsController;
}

namespace vellicor::game {

// Reports which screens are shown and what is pressed on them, and counts the displays of each.
class ScreenEventsSender : public app::IScreenEventsSender {
public:
    explicit ScreenEventsSender(Ref<savedata::AnalyticParamsController> counters) : _counters(std::move(counters)) {}

    // Raises the counter without sending an event, and returns the number of the display.
    int IncreaseDisplayNumber(const std::string& screenId) override;
    void SendDisplay(const std::string& screenId, const std::string& placement) override;
    // A negative completedLevelsCount means that the event goes without it.
    void SendAction(const std::string& screenId, const std::string& action, int completedLevelsCount) override;
    void SendDeckSwipe(levels::LevelModel& level, float seconds) override;
    void SendSettingsDisplayFromMe(const std::string& screenId) override;
    void SendSettingsActionFromMe(const std::string& screenId, const std::string& action) override;

private:
    // The numbers are kept by this controller under each screenId, so a display and its actions
    // must use the same id.
    Ref<savedata::AnalyticParamsController> _counters;
};

class ThumbnailEventsSender : public app::IThumbnailEventsSender {
public:
    void SendTap(const std::string& type, const std::string& loaded, int levelId) override;
    void SendActionList(const std::string& action) override;
};

}  // namespace vellicor::game

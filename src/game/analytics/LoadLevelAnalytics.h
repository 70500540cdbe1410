#pragma once

#include "app/analytics/ILoadLevelAnalytics.h"

namespace vellicor::game {

// Times the loading of a level, and decides with which event its play begins.
class LoadLevelAnalytics : public app::ILoadLevelAnalytics {
public:
    void StartLoadLevel(levels::LevelModel& level) override;
    void SendAnalytics(levels::LevelModel& level) override;

private:
    double _startTime = 0;  // seconds of real time since the application's start
};

}  // namespace vellicor::game

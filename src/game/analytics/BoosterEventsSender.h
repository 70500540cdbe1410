#pragma once

#include "app/analytics/EventsSenders.h"

namespace vellicor::game {

// Reports how hints, skips and focus passes come and go.
class BoosterEventsSender : public app::IBoosterEventsSender {
public:
    void SendBoosterUse(const levels::LevelModelData* level, const app::BoosterUseParams& use) override;
    void SendBoosterAdd(const levels::LevelModelData* level, const app::BoosterAddParams& add) override;
    void SendBoosterNotAvailable(levels::LevelModel& level, savedata::BoosterType type) override;
    void SendBoosterWatchAd(levels::LevelModel& level, savedata::BoosterType type) override;
};

}  // namespace vellicor::game

#pragma once

#include "app/analytics/IGameEventsSender.h"

namespace vellicor::platform {
class TalvenorAnalytics;
}
namespace vellicor::savedata {
class AnalyticParamsController;
}

namespace vellicor::game {

// Reports how whole levels begin and end, and counts them.
class GGameEventsSender : public app::IGameEventsSender {
public:
    explicit GGameEventsSender(Ref<savedata::AnalyticParamsController> counters) : _counters(std::move(counters)) {}

    void SendGameStart(levels::LevelModel& level) override;
    void SendGameContinue(levels::LevelModel& level) override;
    void SendGamePreview(levels::LevelModel& level) override;
    void SendGamePreInter(const std::string& contentId, bool isEmoji) override;
    // Also sends the milestones, and forgets which boosters were used in the level.
    void SendGameFinish(levels::LevelModel& level, int time, int pieceAmount, bool swipeDeck, int matchFailed) override;
    void SendGameWin(levels::LevelModel& level, int time, const std::string& screenId) override;
    void SendGameQuit(const app::GameQuitData& quit) override;

private:
    platform::TalvenorAnalytics& CreateLevelEvent(const char* name, const levels::LevelModel& level);
    platform::TalvenorAnalytics& AddGameCounts(platform::TalvenorAnalytics& event);

    Ref<savedata::AnalyticParamsController> _counters;
    double _lastQuitTime = 0;  // seconds of real time since the application's start
};

}  // namespace vellicor::game

#pragma once

#include <string>

namespace vellicor::game {
class LevelPlay;
}
namespace vellicor::levels {
class MainModel;
}

namespace vellicor::game {

// Reports the end of a level, and what the player does on the win screen.
struct GamePlayAnalytics {
    static void SendWinScreenDisplay(const std::string& placement);
    static void SendWinScreenAction(const std::string& action);
    static void SendGameWin();  // with the time since the win screen was shown
    static void SendGameFinish(levels::MainModel& mainModel, int totalGroupsCount);
    static void SendQuitEvent(int timeSpent, LevelPlay* level);  // in seconds
};

}  // namespace vellicor::game

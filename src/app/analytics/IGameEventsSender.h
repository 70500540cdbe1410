#pragma once

#include <string>

#include "engine/Object.h"

namespace vellicor::levels {
class LevelModel;
}

namespace vellicor::app {

// How far the player had come when leaving a level unfinished.
struct GameQuitData {
    std::shared_ptr<levels::LevelModel> LevelModel;
    int Time = 0;  // seconds
    int PieceAmount = 0;
    std::string PieceSpawn;  // ids, with commas
    int MatchSuccess = 0;
    std::string PieceAvailable;  // ids, with commas
    bool SwipeDeck = false;
    int MatchFailed = 0;
    int GroupStarted = 0, GroupFinished = 0;
};

// Reports of whole levels. They go nowhere until their sender is bound. Times are in seconds.
class IGameEventsSender : public Object {
public:
    virtual void SendGameStart(levels::LevelModel&) {}
    virtual void SendGameContinue(levels::LevelModel&) {}
    virtual void SendGamePreview(levels::LevelModel&) {}
    virtual void SendGamePreInter(const std::string& contentId, bool isEmoji) {}
    virtual void SendGameFinish(levels::LevelModel&, int time, int pieceAmount, bool swipeDeck, int matchFailed) {}
    virtual void SendGameWin(levels::LevelModel&, int time, const std::string& screenId) {}
    virtual void SendGameQuit(const GameQuitData&) {}
};

// Counts levels begun and finished in the device's metrics. Without it nobody counts.
class IMetricsWrapper : public Object {
public:
    virtual void OnLevelStart() {}
    virtual void OnLevelFinish() {}
};

}  // namespace vellicor::app

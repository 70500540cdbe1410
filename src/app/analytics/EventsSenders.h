#pragma once

#include <optional>
#include <string>

#include "engine/Math.h"
#include "engine/Object.h"
#include "savedata/records/BoosterType.h"

namespace vellicor::levels {
class LevelModel;
class LevelModelData;
}  // namespace vellicor::levels

namespace vellicor::app {

// What the game reports about play, in groups by subject. The senders are in game/analytics.
//
//     OptionalService<IPieceEventsSender>().SendPiecePulled(level, id);

// Reports about the run as a whole.
class IEventsSender : public Object {
public:
    virtual void SendDeviceInfo() {}
    // Every later event carries the level's content id as "game_id", until it is removed.
    virtual void SetGameIdGlobalParameter(const std::string& contentId) {}
    virtual void RemoveGameIdGlobalParameter() {}
};

class IPieceEventsSender : public Object {
public:
    virtual void SendPiecePulled(levels::LevelModel&, const std::string& pieceId) {}
    virtual void SendMatchSuccess(levels::LevelModel&, const std::string& pieceId, float secondsDragged,
                                  std::optional<Vec2> normalizedPosition) {}
    virtual void SendMatchFailed(levels::LevelModel&, const std::string& pieceId, float secondsDragged) {}
    virtual void SendGroupFinished(levels::LevelModel&, int seconds, int stage, int piecesCount) {}
    virtual void SendSwipeDeck(levels::LevelModel&) {}
};

class IContentEventsSender : public Object {
public:
    virtual void SendCatalogChanged(int oldValue, int newValue) {}
    virtual void SendLevelDownloaded(int levelId, int seconds, const std::string& type) {}
    virtual void SendContentFinish() {}
    virtual void SendDeadEnd(levels::LevelModel&) {}
};

enum class DownloadErrorReason { None = 0, Server = 1, Content = 2 };

class IDownloadEventsSender : public Object {
public:
    virtual void SendDownloadError(levels::LevelModel&, DownloadErrorReason) {}
    virtual void SendDownloadSuccess(levels::LevelModel&, int seconds) {}
};

class IScreenEventsSender : public Object {
public:
    // Counts one more display and returns the new count, for callers that send a display event of their own.
    virtual int IncreaseDisplayNumber(const std::string& screenId) { return 0; }
    virtual void SendDeckSwipe(levels::LevelModel&, float seconds) {}
    virtual void SendDisplay(const std::string& screenId, const std::string& placement) {}
    virtual void SendAction(const std::string& screenId, const std::string& action, int completedLevelsCount = -1) {}
    virtual void SendSettingsDisplayFromMe(const std::string& screenId) {}
    virtual void SendSettingsActionFromMe(const std::string& screenId, const std::string& action) {}
};

struct BoosterUseParams {
    int Volume = 0, CurrentVolume = 0;
    std::string CurrencyName;
    std::string Type;
    std::string PieceId;  // this and the following are left out when they are empty
    std::optional<int> Stage;
    std::string LevelNum;
};

struct BoosterAddParams {
    int AddedCount = 0, CurrentVolume = 0;
    std::string CurrencyName;
    std::string Type;
    std::string Reason;
    std::string Bundle;  // left out when it is empty
};

class IBoosterEventsSender : public Object {
public:
    // The level is null for what happens outside a level.
    virtual void SendBoosterUse(const levels::LevelModelData* level, const BoosterUseParams&) {}
    virtual void SendBoosterAdd(const levels::LevelModelData* level, const BoosterAddParams&) {}
    virtual void SendBoosterNotAvailable(levels::LevelModel&, savedata::BoosterType) {}
    virtual void SendBoosterWatchAd(levels::LevelModel&, savedata::BoosterType) {}
};

}  // namespace vellicor::app

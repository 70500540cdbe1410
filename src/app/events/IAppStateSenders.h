#pragma once

#include "engine/DateTime.h"
#include "engine/Event.h"
#include "engine/Object.h"
#include "liveops/daily/DailyChallengeEnums.h"

namespace vellicor::ui::cards {
struct JexoWidgetDataPair;
}

namespace vellicor::levels {
class LevelModel;
class LevelModelData;
enum class LevelType : uint8_t;
}  // namespace vellicor::levels

namespace vellicor::app {

// What the modules with levels of their own learn of the play. A module that isn't there learns nothing.

using daily::PlayClickSource;

class IDailyChallengeAppStateSender : public Object {
public:
    virtual DateTime CurrentDate() { return {}; }  // of the challenge being played
    virtual PlayClickSource Source() { return PlayClickSource::calendar; }
    virtual std::string GetDcPlacement() { return {}; }  // the same for reports
    virtual void OnLevelProgressChanged(DateTime date, float progress) {}
    virtual void OnLevelCompleted(DateTime date, float progress) {}
};

class ITodaysGoalsAppStateSender : public Object {
public:
    virtual void OnAnyLevelCompleted() {}
    // Of its own levels.
    virtual void OnLevelProgressChanged(float progress) {}
    virtual void OnLevelCompleted(int seconds) {}
};

class ITournamentsWrapper : public Object {
public:
    virtual void LevelCompleted(levels::LevelModel&) {}
    // Called whenever the menu scene is entered.
    virtual void ActivateTournamentsIfNeeded() {}
    // True while the player is in a level that was started from the leaderboard, and should return there.
    virtual bool NeedOpenLeaderboardByBackFromGame() { return false; }
    virtual void SetNeedOpenLeaderboardByBackFromGame(bool isNeeded) {}
    virtual void OpenLeaderboard() {}
    virtual bool HasTournament() { return false; }
    virtual int GetStarsCount(levels::LevelModel&) {
        return 0;
    }  // 0 unless the level was just completed for the first time

    // ---- For the gallery's popups, and for links ----
    Event<> OnRequestShowPopUp;
    virtual bool ShowPendingPopUp(Action onClosed) { return false; }  // if true, it owes one call of onClosed
    virtual bool OpenTournamentsScreenFromDeeplink(const std::string& deeplink) { return false; }

    // ---- For the win screen ----
    virtual bool IsEnable() { return false; }
    virtual bool HasActiveAndVisibleTournamentForWinScreen() { return false; }
    virtual bool HasLeaderboards() { return false; }
    virtual bool IsWidgetAvailableForGameType(levels::LevelModelData&) { return false; }
    virtual std::shared_ptr<ui::cards::JexoWidgetDataPair> GetWinScreenWidget(levels::LevelType) { return nullptr; }
};

}  // namespace vellicor::app

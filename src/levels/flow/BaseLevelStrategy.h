/*
 * Gives the strategies their defaults, so that a derived class overrides just what differs for its
 * type of level. The hooks for goals, the cleaner, matched pieces and completion do nothing here,
 * while AnalyticsMode stays abstract and must be supplied. The protected helpers are there for a
 * derived class to call from its own completion hook. An override of Init has to call this one, or
 * the services below stay unset.
 */
#pragma once

#include "app/common/Constants.h"
#include "levels/flow/ILevelStrategy.h"

namespace vellicor::app {
class ScreenManager;
}
namespace vellicor::savedata {
class PlayerData;
}

namespace vellicor::levels {

class MainModel;

// What most types of levels have in common: they start from the gallery and lead back to it.
class BaseLevelStrategy : public ILevelStrategy {
public:
    using Boosters = std::map<std::string, std::string>;

    void Init() override;
    std::string GetDefaultPlaySourcePlacement() override { return app::Constants::Windows::GalleryScreen; }
    void BackFromGame(LevelModel& level, Completion onComplete, const std::string& sourceScreen) override;
    void BackFromWin(LevelModelData& level, Completion onComplete, const std::string& sourceScreen) override;
    void HandleLevelCompletedForTdg(GoalCall) override {}
    // The callback isn't called, so the cleaner records no level for an event. A type that belongs
    // to an event needs both this hook and the next one, or its completed levels would stay on
    // record.
    void HandleLevelStartedForCleaner(LevelModel&, EventLevelCall) override {}
    void HandleLevelCompletedForCleaner(LevelModel&, EventLevelCall) override {}
    int GetTournamentStars() override { return 0; }
    std::string GetWinScreenButtonLockKey() override { return "win_screen_next"; }
    void OnPieceMatched(LevelModel&, float) override {}
    void OnLevelCompleted(LevelModel&, const Boosters&) override {}

    // A bonus level may be the challenge of its day, too.
    static void AttemptCompleteDcLevelWithId(int orvilId);

protected:
    void OpenGallery(Completion onComplete, const std::string& sourceScreen);

    void NotifyEventsCore(LevelModel& level, const Boosters& boosters);
    void NotifyAnyLevelCompletedForTodaysGoals();

    // Inside the class these names mean the fields, so the types have to be written with their
    // namespace.
    Ref<levels::MainModel> MainModel;
    Ref<savedata::PlayerData> PlayerData;
    Ref<app::ScreenManager> ScreenManager;
};

}  // namespace vellicor::levels

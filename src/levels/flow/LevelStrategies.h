/*
 * Declares one strategy per type of level, each overriding just the points where its type departs
 * from BaseLevelStrategy. Gallery and event levels share a middle class because both may have to
 * lead back to a live event's screen. During play OnPieceMatched passes on progress,
 * OnLevelCompleted spreads the result, and one of the BackFrom methods then leads the player out.
 * Callers reach the classes through the registry that MakeStrategies returns.
 */
#pragma once

#include "levels/flow/BaseLevelStrategy.h"

namespace vellicor::events {
// Declared without its values, which is enough for passing it by value here. Its underlying type
// is int, and the full definition has to agree with that.
enum class OpenPlacement;
}

namespace vellicor::levels {

class RegularLevelsData;

// Levels that a live event may have asked for: they lead back to its screen.
class EventReturnLevelStrategy : public BaseLevelStrategy {
public:
    // Uses up the event's play request, while BackFromWin leaves it in place.
    void BackFromGame(LevelModel& level, Completion onComplete, const std::string& sourceScreen) override;
    void BackFromWin(LevelModelData& level, Completion onComplete, const std::string& sourceScreen) override;

private:
    // Falls back to the gallery when no event is being played; onFailed matters only when the
    // event's screen is loaded.
    void BackToEvent(events::OpenPlacement placement, Completion onComplete, const std::string& sourceScreen,
                     Action onFailed);
};

// The gallery's levels.
class ProgressionLevelStrategy : public EventReturnLevelStrategy {
public:
    // Extends the base Init, which still has to run, by fetching the levels data.
    void Init() override;
    std::string AnalyticsMode() const override { return "progression"; }
    int GetTournamentStars() override { return 3; }
    void HandleLevelCompletedForTdg(GoalCall onEventHandled) override;
    // Stores the level as unfinished and ignores levelProgress, unlike the daily, goals and event
    // strategies, which pass it on.
    void OnPieceMatched(LevelModel& level, float levelProgress) override;
    void OnLevelCompleted(LevelModel& level, const Boosters& boosters) override;

private:
    // Needs the completion to be counted in the player data already, since it compares that count
    // with the total.
    void CheckAndSendThatRegularContentHasEnded(LevelModel& level, bool isCompletedJustNow);

    // Empty until Init has run.
    Ref<RegularLevelsData> _regularLevelsData;
};

// The daily challenge.
class DcLevelStrategy : public BaseLevelStrategy {
public:
    std::string AnalyticsMode() const override { return "daily"; }
    std::string GetDefaultPlaySourcePlacement() override;
    int GetTournamentStars() override { return 2; }
    // Names a lock of its own for the win screen's button; the other strategies here keep the base
    // key.
    std::string GetWinScreenButtonLockKey() override { return "win_screen_continue"; }
    void HandleLevelCompletedForTdg(GoalCall onEventHandled) override;
    void BackFromGame(LevelModel& level, Completion onComplete, const std::string& sourceScreen) override;
    void BackFromWin(LevelModelData& level, Completion onComplete, const std::string& sourceScreen) override;
    void OnPieceMatched(LevelModel& level, float levelProgress) override;
    void OnLevelCompleted(LevelModel& level, const Boosters& boosters) override;
};

// The secret level of today's goals.
class TdgLevelStrategy : public BaseLevelStrategy {
public:
    std::string AnalyticsMode() const override { return "secret_level"; }
    int GetTournamentStars() override { return 3; }
    // Start and completion must give the cleaner the same event and level ids, or an added level
    // would not be found again for removal.
    void HandleLevelStartedForCleaner(LevelModel& level, EventLevelCall addLevelToEvent) override;
    void HandleLevelCompletedForCleaner(LevelModel& level, EventLevelCall removeLevelToEvent) override;
    void OnPieceMatched(LevelModel& level, float levelProgress) override;
    void OnLevelCompleted(LevelModel& level, const Boosters& boosters) override;
};

// Levels of a live event.
class EventCoreLevelStrategy : public EventReturnLevelStrategy {
public:
    std::string AnalyticsMode() const override { return "event_level"; }
    int GetTournamentStars() override { return 2; }
    void HandleLevelCompletedForTdg(GoalCall onEventHandled) override;
    // Tells the cleaner nothing when no event play request is current.
    void HandleLevelStartedForCleaner(LevelModel& level, EventLevelCall addLevelToEvent) override;
    void HandleLevelCompletedForCleaner(LevelModel& level, EventLevelCall removeLevelToEvent) override;
    void OnPieceMatched(LevelModel& level, float levelProgress) override;
    void OnLevelCompleted(LevelModel& level, const Boosters& boosters) override;
};

// Special levels of the extra pieces.
class ExtraLevelStrategy : public BaseLevelStrategy {
public:
    std::string AnalyticsMode() const override { return "special_level"; }
    int GetTournamentStars() override { return 3; }
    void OnLevelCompleted(LevelModel& level, const Boosters& boosters) override;
};

// Keeps the base class's ways back and tournament stars, and reports its completion like a normal
// level.
class DebugLevelStrategy : public BaseLevelStrategy {
public:
    std::string AnalyticsMode() const override { return "debug_level"; }
    std::string GetDefaultPlaySourcePlacement() override { return "debug_screen"; }
    void OnLevelCompleted(LevelModel& level, const Boosters& boosters) override;
};

class LevelStrategyRegistry;

// Call Init on the result before using it.
std::shared_ptr<LevelStrategyRegistry> MakeStrategies();  // one for every type of level

}  // namespace vellicor::levels

#pragma once

#include <string>

#include "engine/Event.h"
#include "engine/Routine.h"
#include "game/modifiers/LevelDataProvider.h"
#include "retention/streak/MilestoneWindow.h"
#include "retention/streak/WinHandlers.h"
#include "savedata/records/DailyStreakDataContainer.h"

namespace vellicor::retention {

class DailyStreakDataController
    : public savedata::StoredDataController<savedata::DailyStreakDataContainer, savedata::DailyStreakDataWrapper> {
public:
    explicit DailyStreakDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    Event<int> OnStreakChanged;

    int Streak() { return std::max(Data().Streak, 0); }
    DateTime LastStreakDate() { return Data().LastStreakDate(); }
    // Saves both in one write, so that a kill can't count a day twice.
    void SetStreak(int streak, DateTime lastStreakDate);
};

// Notices within a second when the device's date changes.
class DailyStreakTimeController : public Object {
public:
    Event<> DateChanged;

    void Initialize();

private:
    static Routine WatchDate(Ref<DailyStreakTimeController> self);
};

// Counts the days in a row on which the player has won a new picture, and decides how a win is celebrated.
class DailyStreakController : public Object {
public:
    DailyStreakController(int mode, std::shared_ptr<game::LevelDataProvider> level, savedata::SaveDataStorage& storage);

    Event<int> StreakChanged;

    void Initialize(game::GroupWinCallbackResolver& callbackResolver);
    DailyStreakDataController& Data() const { return *_data; }
    const std::shared_ptr<DailyStreakWinHandler>& WinHandler() const { return _winHandler; }

    // 0 after a day without a win. The record changes only with the next win, since today's date may be wrong.
    int Streak() const;
    void OnLevelStart() { _showNextStreak = false; }
    void OnLevelComplete();
    bool StreakCompletedToday() const;
    bool StreakCompletedAtDate(DateTime date) const { return _data->LastStreakDate().Date() == date.Date(); }

    bool IsFullscreenDailyStreak() const { return _mode == 2; }
    bool NeedToShowDailyStreakAffirmation(const levels::LevelModel& level) const;
    bool NeedToShowDailyStreakMilestone(const levels::LevelModel& level) const;
    // These two ask the same about the level in play.
    bool NeedToShowSomething() const;
    bool NeedToShowMilestoneWindow() const;
    bool NeedToShowStreakBadge() const { return Streak() > 0; }
    std::string GetStreakText() const { return StreakText(Streak()); }
    MilestoneWindowSettings GetMilestoneWindowSettings() const;

private:
    const int _mode;
    std::shared_ptr<game::LevelDataProvider> _level;
    std::shared_ptr<DailyStreakDataController> _data;
    std::shared_ptr<DailyStreakTimeController> _time;
    std::shared_ptr<DailyStreakWinHandler> _winHandler;
    bool _showNextStreak = false;  // the level in play has extended the streak
};

// Applies to the levels that count for the streak.
class DailyStreakGameplayModifier : public game::GameplayModifierBase {
public:
    explicit DailyStreakGameplayModifier(DailyStreakController& controller) : _controller(&controller) {}

protected:
    void OnInitialize() override;
    void OnUnInitialize() override;

private:
    void OnLevelComplete(levels::LevelModel*, bool) { _controller->OnLevelComplete(); }

    Ref<DailyStreakController> _controller;
};

}  // namespace vellicor::retention

/*
 * Stores only a count and the date of the last counted win, and works out the current streak from
 * them whenever it is asked. A win goes from the gameplay modifier to OnLevelComplete, which saves
 * the new count; the data controller's event then reaches StreakChanged, which is also raised when
 * the date changes. A flag is cleared at the start of a level and set by a counted win. It keeps
 * the celebration due although the day is by then complete.
 */
#include "retention/streak/DailyStreakController.h"

#include "core/threading/RoutineManager.h"
#include "core/time/ETime.h"
#include "core/time/WrongClock.h"
#include "game/events/VellicorGameEvents.h"
#include "levels/model/LevelModel.h"

namespace vellicor::retention {

void DailyStreakDataController::SetStreak(int streak, DateTime lastStreakDate) {
    Data().Streak = streak;
    Data().SetLastStreakDate(lastStreakDate);
    Save();
    // Raised after both values are stored, so a listener that asks for the streak gets the new
    // one.
    OnStreakChanged(streak);
}

void DailyStreakTimeController::Initialize() {
    core::RoutineManager::Instance()->StartCor(WatchDate(this));
}

Routine DailyStreakTimeController::WatchDate(Ref<DailyStreakTimeController> self) {
    // The date at the start counts as known, so starting the watch raises nothing.
    DateTime known = core::ETime::Now().Date();
    while (self) {
        const DateTime today = core::ETime::Now().Date();
        // The new date is stored before the event, so one change is reported once. A date that
        // goes back is a change too.
        if (std::exchange(known, today) != today) self->DateChanged();
        co_await WaitReal(1);
    }
}

DailyStreakController::DailyStreakController(int mode, std::shared_ptr<game::LevelDataProvider> level,
                                             savedata::SaveDataStorage& storage)
    : _mode(mode),
      _level(std::move(level)),
      _data(std::make_shared<DailyStreakDataController>(storage)),
      _time(std::make_shared<DailyStreakTimeController>()) {}

void DailyStreakController::Initialize(game::GroupWinCallbackResolver& callbackResolver) {
    _winHandler = std::make_shared<DailyStreakWinHandler>(*this);
    callbackResolver.AddWinHandler(StreakPriority, _winHandler);
    // Passes the streak as worked out for the new date, not the stored count. After a last win on
    // Monday with a streak of 5, Tuesday reports 5 and Wednesday reports 0.
    _time->DateChanged.AddCall(this, [this] { StreakChanged(Streak()); });
    _time->Initialize();
    _data->OnStreakChanged.AddCall(this, [this](int streak) { StreakChanged(streak); });
}

// ---- Counting ----

// A flight east over the date line takes the player back to the day before, so a win of tomorrow counts as today's.
// While the clock is years behind, no win is missing: one that was stored by it would end the streak.
bool DailyStreakController::StreakCompletedToday() const {
    if (core::IsClockBehind()) return true;
    const DateTime now = core::ETime::Now();
    return StreakCompletedAtDate(now) || StreakCompletedAtDate(now.AddDays(1));
}

int DailyStreakController::Streak() const {
    // On the 10th, a last win dated the 9th, 10th or 11th keeps the streak. Any other date gives
    // 0, while the record keeps its old count.
    const bool isUnbroken = StreakCompletedToday() || StreakCompletedAtDate(core::ETime::Now().AddDays(-1));
    return isUnbroken ? _data->Streak() : 0;
}

void DailyStreakController::OnLevelComplete() {
    // Older versions stored a broken streak as 0, and it may carry today's date.
    if (StreakCompletedToday() && _data->Streak() > 0) return;
    // Set before the record changes, because SetStreak raises StreakChanged and a listener may ask
    // whether a celebration is due.
    _showNextStreak = true;
    // An unbroken 5 becomes 6. A broken streak reads as 0 and starts again at 1.
    _data->SetStreak(Streak() + 1, core::ETime::Now());
}

// ---- Celebrating ----

bool DailyStreakController::NeedToShowDailyStreakAffirmation(const levels::LevelModel& level) const {
    // Before the win is counted the day is still open, and afterwards the flag is set, so the
    // answer is the same on both sides of OnLevelComplete. A second win that day, in another
    // level, meets neither condition.
    return IsNewWin(*level.Data) && (_showNextStreak || !StreakCompletedToday());
}

bool DailyStreakController::NeedToShowDailyStreakMilestone(const levels::LevelModel& level) const {
    // In fullscreen mode each celebrated win counts as a milestone. Otherwise the day is tested
    // with Streak(), which includes this win only after OnLevelComplete.
    return NeedToShowDailyStreakAffirmation(level) && (IsFullscreenDailyStreak() || IsMilestoneDay(Streak()));
}

bool DailyStreakController::NeedToShowSomething() const {
    return _level->CurrentLevelModel() && NeedToShowDailyStreakAffirmation(*_level->CurrentLevelModel());
}

bool DailyStreakController::NeedToShowMilestoneWindow() const {
    return _level->CurrentLevelModel() && NeedToShowDailyStreakMilestone(*_level->CurrentLevelModel());
}

MilestoneWindowSettings DailyStreakController::GetMilestoneWindowSettings() const {
    // Read once, so that the number and the widget can't disagree.
    const int streak = Streak();
    return {.Streak = streak, .Widget = MilestoneWidgetConfig::For(streak, core::ETime::Now().DayOfWeek())};
}

// ---- In a level ----

void DailyStreakGameplayModifier::OnInitialize() {
    // Clears the flag left by the level before, whose celebration would otherwise carry over into
    // this one.
    _controller->OnLevelStart();
    GameEvents->OnLevelComplete.Add(this, &DailyStreakGameplayModifier::OnLevelComplete);
}

void DailyStreakGameplayModifier::OnUnInitialize() {
    // The events may already be gone when the level is taken down.
    if (GameEvents) GameEvents->OnLevelComplete.Remove(this, &DailyStreakGameplayModifier::OnLevelComplete);
}

}  // namespace vellicor::retention

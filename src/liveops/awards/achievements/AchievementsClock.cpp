/*
 * Turns focus changes and a one-minute timer into a saved play time and a saved last day, and
 * raises an event when whole minutes or a new day come in. Gaining the focus sets the starting
 * point and starts the timer. Each tick, and each focus change while the timer runs, counts the
 * time since that point and moves it on.
 */
#include "liveops/awards/achievements/AchievementsClock.h"

#include <cmath>

#include "core/threading/RoutineManager.h"
#include "engine/Application.h"
#include "engine/Clock.h"
#include "platform/app/IJexoAppController.h"

namespace vellicor::awards {

AchievementsClock::AchievementsClock(storage::LocalStorage& storage, Ref<platform::IJexoAppController> appController)
    : _file(OpenAchievementsFile<ClockData>(storage)), _appController(std::move(appController)) {
    // A new record takes today as the last day seen, so the very first day raises no event.
    if (_file->Data()->LastLoginDateHash == 0) _file->Data()->LastLoginDateHash = DayHash(DateTime::UtcNow());
}

void AchievementsClock::OnInitialize() {
    _appController->EngineFocusChanged.Add(this, &AchievementsClock::OnFocusChanged);
    OnFocusChanged(true);
    SetInitialized();
}

void AchievementsClock::OnFocusChanged(bool hasFocus) {
    if (_timer.IsRunning()) {
        _timer.Stop();
        NoticeNewDay();
        CountPlayTime();
    }
    if (!hasFocus) return;
    // Moving the starting point to now leaves out the time spent without the focus.
    _countedUntil = App().GetClock().RealTime();
    _timer = RoutineManager::Instance()->StartCor(Tick(this));
}

Routine AchievementsClock::Tick(Ref<AchievementsClock> self) {
    for (;;) {
        co_await WaitReal(60);
        if (!self) co_return;
        self->NoticeNewDay();
        self->CountPlayTime();
    }
}

void AchievementsClock::NoticeNewDay() {
    const int32_t today = DayHash(DateTime::UtcNow());
    if (std::exchange(_file->Data()->LastLoginDateHash, today) == today) return;
    if (_file->Write().IsSuccess) UniqueLoginDaysCountUpdated();
}

void AchievementsClock::CountPlayTime() {
    const double now = App().GetClock().RealTime();
    float& minutes = _file->Data()->CurrentPlaytimeMinutes;
    const float before = minutes;
    minutes += static_cast<float>((now - std::exchange(_countedUntil, now)) / 60);
    // The fraction stays in the record until it fills a minute: 0.75 plus 90 seconds gives 2.25,
    // so 2 whole minutes are announced.
    const float wholeMinutes = std::trunc(minutes) - std::trunc(before);
    _file->Write();
    if (wholeMinutes > 0) PlayTimeMinutesUpdated(static_cast<int>(wholeMinutes));
}

}  // namespace vellicor::awards

#pragma once

#include "core/di/EInitializeBase.h"
#include "engine/Routine.h"
#include "liveops/awards/achievements/AchievementsRecords.h"

namespace vellicor::platform {
class IJexoAppController;
}

namespace vellicor::awards {

// Measures the time that the game has the focus, and notices each new day (in UTC). It looks once a minute, and when
// the focus goes.
class AchievementsClock : public EInitializeBase {
public:
    AchievementsClock(storage::LocalStorage& storage, Ref<platform::IJexoAppController> appController);

    Event<int> PlayTimeMinutesUpdated;  // with the whole minutes that were added
    Event<> UniqueLoginDaysCountUpdated;

private:
    void OnInitialize() override;
    void OnFocusChanged(bool hasFocus);
    static Routine Tick(Ref<AchievementsClock> self);
    void NoticeNewDay();
    void CountPlayTime();

    AchievementsFile<ClockData> _file;
    Ref<platform::IJexoAppController> _appController;
    RoutineHandle _timer;
    double _countedUntil = 0;  // on the steady clock, so that setting the date neither gives nor takes play time
};

}  // namespace vellicor::awards

/*
 * Prepares a countdown to a fixed finish date and hands it to the base class. An earlier run is
 * stopped before the formatter is replaced.
 */
#include "liveops/tournaments/ui/TournamentsTimer.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/records/LeaderboardData.h"
#include "liveops/tournaments/server/TimeStampController.h"

namespace vellicor::tournaments {

void TournamentsTimer::StartTimer(int64_t finishDate, bool zerosOnFinish) {
    const Ref controller = TournamentsController::Instance();
    StopTimer(false);
    Initialize(std::make_shared<ui::CountdownFormatter>(ui::CountdownFormatter::Options{
        .Keys = ui::CountdownFormatter::KeysOf("tournaments_active_timer_"),
        .Translate = [texts = Ref(controller->LocalizationController.get())](
                         const std::string& key) { return texts->GetTranslation(key, true); },
        .RoundsLastMinute = true,
        .AllowsHinduDigits = false}));

    // The clock is read on every call, so the time left follows the server's time. With a finish
    // at 1000 and the clock at 940, 60 seconds are left. Both captures are copies, because the
    // function is used after this method returns.
    const auto timeLeft = [clock = controller->TimeStampController, finishDate] {
        return ConvertFromUnixTimestamp(finishDate) - ConvertFromUnixTimestamp(clock->ServerTimeStamp());
    };
    Countdown::StartTimer(timeLeft, zerosOnFinish ? ui::CountdownEnd::Zeros : ui::CountdownEnd::Empty);
}

}  // namespace vellicor::tournaments

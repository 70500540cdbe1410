#pragma once

#include "ui/controls/Countdown.h"

namespace vellicor::tournaments {

// Counts down on the server's clock, with the tournaments' unit words.
class TournamentsTimer : public ui::Countdown {
public:
    static void Describe(auto& fields) { fields.template Class<TournamentsTimer, ui::Countdown>(); }

    // `finishDate` is in Unix seconds. Without `zerosOnFinish` the label is emptied at the end.
    void StartTimer(int64_t finishDate, bool zerosOnFinish);
};

}  // namespace vellicor::tournaments

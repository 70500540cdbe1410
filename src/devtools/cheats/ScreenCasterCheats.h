#pragma once

#include <array>
#include <string>

#include "engine/Event.h"

namespace vellicor::devtools {

// The cheats page's entries for the screenshot runs of single features.
class ScreenCasterCheats {
public:
    static constexpr std::array Names = {"RateUs",
                                         "AbAnimationsNew",
                                         "ExtraPieces",
                                         "HintOffer",
                                         "DailyStreak",
                                         "Affirmations",
                                         "MeWindow",
                                         "Emoji",
                                         "StageCelebration",
                                         "TodaysGoals",
                                         "TeamGoal",
                                         "PostcardLeaderboards",
                                         "Tournaments",
                                         "Dc",
                                         "Sync",
                                         "Main",
                                         "WaterSort",
                                         "WorldMap"};

    // Says what the entry of this name starts. The page leaves out an entry without a run.
    static void SetRun(const std::string& name, Action start);
    static bool HasRun(const std::string& name);

    explicit ScreenCasterCheats(Action close) : _close(std::move(close)) {}

    void Close() const { Call(_close); }
    void Start(const std::string& name) const;  // closes first

private:
    Action _close;
};

}  // namespace vellicor::devtools

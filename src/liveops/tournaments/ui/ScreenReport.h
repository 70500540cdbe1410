#pragma once

#include "liveops/tournaments/TournamentsAnalytics.h"

namespace vellicor::tournaments {

// Tells analytics what happens on one screen or popup. Each report carries the maintenance state of its own moment.
struct ScreenReport {
    using PopupType = TournamentsAnalytics::PopupType;
    using CloseAction = TournamentsAnalytics::CloseAction;

    std::string TournamentName;
    PopupType Screen{};
    std::string Placement = {};

    void Opened(int number = -1) const;
    void Pressed(CloseAction action) const;

    // For popups with pages. Steps count from 1.
    void OpenedStep(int step) const;  // only the tutorial sends it
    void PressedOnStep(CloseAction action, int step) const;
    void MovedToStep(int step, int fromStep) const;  // sends nothing if they are equal
};

void RequestClickSound();

}  // namespace vellicor::tournaments

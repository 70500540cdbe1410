#pragma once

#include <optional>

namespace vellicor::tournaments {

class TournamentEvent;

enum class TournamentsWidgetStateId { Active, Calibration, NoInternet, Loading, Locked };

// Says what the progress card shows. `shown` is what it shows so far, which is nothing before the first choice.
struct WidgetStateResolver {
    using StateId = TournamentsWidgetStateId;

    static StateId GetWidgetState(const TournamentEvent& tournament, std::optional<StateId> shown);
    static bool IsWidgetLocked();  // also until the player has seen the lock open
    static StateId GetUnlockedWidgetState(const TournamentEvent& tournament, std::optional<StateId> shown);
    static StateId GetWaitingUpdateState(const TournamentEvent& tournament, std::optional<StateId> shown);
    static bool CanShowWidgetButton(const TournamentEvent& tournament, StateId shown);
};

}  // namespace vellicor::tournaments

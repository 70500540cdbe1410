#pragma once

#include <memory>
#include <optional>

namespace vellicor::tournaments {

class TournamentEvent;

enum class TournamentsWidgetStateId { Active, Calibration, NoInternet, Loading, Locked };

// Says what the progress card shows. `shown` is what it shows so far, which is nothing before the first choice.
struct WidgetStateResolver {
    using StateId = TournamentsWidgetStateId;
    using Tournament = std::shared_ptr<TournamentEvent>;

    static StateId GetWidgetState(const Tournament& tournament, std::optional<StateId> shown);
    static bool IsWidgetLocked(const Tournament& tournament);  // also until the player has seen the lock open
    static StateId GetUnlockedWidgetState(const TournamentEvent& tournament, std::optional<StateId> shown);
    static StateId GetWaitingUpdateState(const TournamentEvent& tournament, std::optional<StateId> shown);
    static bool CanShowWidgetButton(const TournamentEvent& tournament, StateId shown);
};

}  // namespace vellicor::tournaments

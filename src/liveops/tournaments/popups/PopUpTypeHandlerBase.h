#pragma once

#include "liveops/tournaments/TournamentsSubControllerBase.h"

namespace vellicor::engine {
class Canvas;
}

namespace vellicor::tournaments {

class TournamentEvent;

// Where a window is drawn. A negative order leaves that to the window system.
struct WindowSorting {
    int SortingOrder = -1;

    bool OverrideSorting() const { return SortingOrder >= 0; }
    void ApplyTo(engine::Canvas& canvas) const;
};

// Turns a popup type into what the player sees. A handler keeps nothing between two calls.
class PopUpTypeHandlerBase : public TournamentsSubControllerBase {
public:
    using TournamentsSubControllerBase::TournamentsSubControllerBase;

    // Returns whether something was shown. The host has a windows manager at this point. `onClosed` may be empty.
    virtual bool ProceedPopUp(const std::shared_ptr<TournamentEvent>& currentEvent, Action onClosed) = 0;

protected:
    ui::IWindowsManager& Windows() const;
    WindowSorting Sorting() const;  // that of the module's popups
};

}  // namespace vellicor::tournaments

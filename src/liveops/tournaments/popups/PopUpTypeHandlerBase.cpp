/*
 * Gives popup handlers their windows manager and the configured draw order, which can be applied
 * to a canvas or copied into popup data.
 */
#include "liveops/tournaments/popups/PopUpTypeHandlerBase.h"

#include "engine/drawing/Canvas.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"

namespace vellicor::tournaments {

void WindowSorting::ApplyTo(Canvas& canvas) const {
    canvas.SetOverrideSorting(OverrideSorting());
    // Order 0 still overrides, while -1 leaves the canvas's order number untouched.
    if (OverrideSorting()) canvas.SetSortingOrder(SortingOrder);
}

ui::IWindowsManager& PopUpTypeHandlerBase::Windows() const {
    return *Ref(Controller.UiController->WindowsManager());
}

WindowSorting PopUpTypeHandlerBase::Sorting() const {
    return {Controller.Settings().PopUpSortingOrder};
}

}  // namespace vellicor::tournaments

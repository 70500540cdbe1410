/*
 * Links themed controls to the running tournament's colours, either by colouring listed graphics
 * directly or by setting a colour source for a whole subtree. Both ask for the themes controller
 * at the moment of use and do nothing without it.
 */
#include "liveops/tournaments/controls/TournamentsThemedColorList.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsThemes.h"
#include "presentation/themes/ThemedVirtualComponents.h"

namespace vellicor::tournaments {

namespace {

// Returns null while the module is not running.
std::shared_ptr<TournamentsThemesController> RunningThemes() {
    const Ref controller = TournamentsController::Instance();
    return controller ? controller->ThemesController : nullptr;
}

}  // namespace

void TournamentsThemedColorList::Apply(presentation::ThemedColorData& element) {
    const auto themes = RunningThemes();
    const std::optional<Color> color = themes ? themes->FindColor(element.Key) : std::nullopt;
    // An entry without a graphic, or whose key gives no colour, is skipped and keeps its look.
    if (element.Graphic && color) presentation::ThemedColor{*color}.Put(*element.Graphic, element.UseAlpha);
}

void TournamentsColorSource::OnCreated() {
    if (const auto themes = RunningThemes()) presentation::SetColorSourceBelow(*GetNode(), themes);
}

}  // namespace vellicor::tournaments

#include "liveops/tournaments/content/TournamentsBundleDataController.h"

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "ui/windows/core/IWindowsManager.h"

namespace vellicor::tournaments {

void TournamentsBundleDataController::SetCurrentBundleData(std::string resourceId,
                                                           std::shared_ptr<TournamentsBundleData> data) {
    // Closing windows call back into the module, which must not offer them their templates again.
    _resourceId.clear();
    if (const auto previous = std::exchange(_loadedBundleData, nullptr)) {
        _controller.LocalizationController->TryRemoveProvider();
        if (const Ref manager = _controller.Data.UiAdapter->GetWindowsManager()) {
            // That closes the module's screens, and there may be nothing under them.
            const Ref ui = _controller.UiController.get();
            if (ui && ui->IsOnTournamentsScreen()) _controller.Data.UiAdapter->OpenStartScreen();
            manager->RemoveSceneSettings(previous->UiScreenSettings);
        }
    }
    if (!data) return;
    _resourceId = std::move(resourceId);
    _loadedBundleData = data;
    _controller.LocalizationController->AddProvider(data->Localization);
    _controller.ThemesController->SetProvider(data->ThemesProvider);
}

}  // namespace vellicor::tournaments

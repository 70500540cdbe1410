/*
 * Sets the game up for a pass of pictures and restores it afterwards: time scale, adverts,
 * windows, gallery screen and language.
 */
#include "devtools/screenshots/IterationPresets.h"

#include "app/ads/AdsVellicorManager.h"
#include "core/di/ProjectContext.h"
#include "devtools/screenshots/Staging.h"
#include "engine/Clock.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::devtools {

void DefaultIterationPresets::DefaultIterationStart() {
    App().GetClock().SetTimeScale(1);
    ProjectContext::GetInstance<app::AdsVellicorManager>()->UpdateAdsState(false);
}

void DefaultIterationPresets::DefaultIterationFinish() {
    App().GetClock().SetTimeScale(1);
    // The loading view goes up before the windows close and comes down last, so the steps between
    // happen while it is shown.
    staging::Loading().Show();
    staging::Windows().CloseAll();
    staging::Windows().Unload();
    staging::Screens().LoadGalleryScreen({}, app::GalleryScreenType::LastActive, staging::Placement);
    ProjectContext::GetInstance<app::AdsVellicorManager>()->UpdateAdsState(true);
    // Shared with the other preset, so both finish in the default language.
    LiveOpsIterationPresets::LiveOpsIterationFinish();
    staging::Loading().Hide();
}

void LiveOpsIterationPresets::LiveOpsIterationFinish() {
    const Ref localization = presentation::LocalizationController::Instance();
    localization->SetLanguage(localization->GetDefault());
}

}  // namespace vellicor::devtools

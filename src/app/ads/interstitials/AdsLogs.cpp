/*
 * Writes a label once a second with the readiness of four interstitial placements and the time
 * since the last reset against the current delay. Visibility and the reset time live in state
 * shared by the application, so a newly created overlay picks them up when it is enabled. Show
 * creates the overlay on demand, and a routine keeps the text fresh.
 */
#include "app/ads/interstitials/AdsLogs.h"

#include <fmt/format.h>

#include <cmath>

#include "app/ads/AdsVellicorManager.h"
#include "app/common/Constants.h"
#include "core/di/ProjectContext.h"
#include "engine/DateTime.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "savedata/player/PlayerData.h"

namespace vellicor::app {

namespace {

struct AdsLogsState {
    bool IsVisible = false;
    // Counts from the creation of this state until ResetDelay first moves it.
    DateTime Since = DateTime::Now();
};

}  // namespace

bool AdsLogs::IsVisible() {
    return App().Shared<AdsLogsState>().IsVisible;
}

void AdsLogs::Show(bool isVisible) {
    AdsLogs* overlay = Instance();
    if (!overlay) overlay = App().GetAssets().Get<Template>(Shipped)->Instantiate<AdsLogs>();
    // Also stores the choice, which IsVisible and later overlays read.
    overlay->SetActive(isVisible);
}

void AdsLogs::SetActive() {
    SetActive(!IsVisible());
}

void AdsLogs::SetActive(bool active) {
    App().Shared<AdsLogsState>().IsVisible = active;
    _text->GetNode()->SetActive(active);
}

void AdsLogs::ResetDelay() {
    App().Shared<AdsLogsState>().Since = DateTime::Now();
}

void AdsLogs::OnEnabled() {
    // Applies the stored choice first, as the template's label may have another state.
    SetActive(IsVisible());
    StartRoutine(KeepRefreshing());
}

Routine AdsLogs::KeepRefreshing() {
    while (true) {
        // The wait comes first, so the text is up to date only after the first second.
        co_await Wait(1);
        Refresh();
    }
}

void AdsLogs::Refresh() {
    using Placements = Constants::AdsPlacements;
    const Ref<AdsVellicorManager> ads = ProjectContext::TryGetInstance<AdsVellicorManager>();
    // Without an ads manager the label keeps its last text.
    if (!ads) return;
    std::string text;
    for (const char* placement :
         {Placements::GameStart, Placements::GameScreenProgress, Placements::GameFinish, Placements::GameBack}) {
        text += fmt::format("{0} module: {1} \r\n", placement, ads->IsInterstitialReady(placement) ? "True" : "False");
    }
    const double seconds = (DateTime::Now() - App().Shared<AdsLogsState>().Since).TotalSeconds();
    const int completed = ProjectContext::GetInstance<savedata::PlayerData>()->TotalCompletedLevelsCount();
    // The elapsed time is rounded to whole seconds, so 12.6 shows as 13s; the delay beside it
    // depends on how many levels the player has completed.
    _text->SetText(text + fmt::format("delay: {0}s / {1}s", std::llrint(seconds), ads->GetSmartDelay(completed)));
}

}  // namespace vellicor::app

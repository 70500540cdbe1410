/*
 * Translates the tournaments module's requests into actions of the game: opening a level, showing
 * popups, returning to a screen, playing a click and offering banners. Popups take two steps: a
 * request is noted and announced, and the game later asks for the popup when it can show one.
 * Banners pass through an adapter that works before the module's own provider exists.
 */
#include "liveops/adapters/tournaments/TournamentsHostAdapters.h"

#include "app/events/IAppStateSenders.h"
#include "app/sound/SoundManager.h"
#include "core/di/ProjectContext.h"
#include "game/window/GamePlayController.h"
#include "levels/model/MainModel.h"
#include "liveops/adapters/StartScreen.h"
#include "liveops/tournaments/TournamentsController.h"
#include "screens/win/WinScreenController.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {

void TournamentsAppStateSender::PlayLevelRequested(Rectangle*) {
    const auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
    const auto level = mainModel->GetLevels().TryGetLevelModelByGeneralIndex(mainModel->NextLevelIndex());
    // Leaves before the mark is set, since no game would open and nothing would clear it.
    if (!level) return;
    _tournamentsWrapper->SetNeedOpenLeaderboardByBackFromGame(true);
    // A mark that stayed would open the leaderboards in place of some later gallery.
    const auto onFailed = [this](const levels::LevelFailure&) {
        _tournamentsWrapper->SetNeedOpenLeaderboardByBackFromGame(false);
    };
    // The mark is set before this call, so a failure reported during the call can still clear it.
    // WhileAlive guards the callback's use of this sender.
    ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(
        level, false, LeaderboardScreenName, {.OnLevelLoadFailed = WhileAlive(this, onFailed)});
}

// ---- Screens ----

Ref<ui::IWindowsManager> TournamentsUiAdapter::GetWindowsManager() {
    // The result may be null, and callers have to test it.
    return ProjectContext::TryGetInstance<ui::WindowsManager>();
}

void TournamentsUiAdapter::RequestShowPopUp(tournaments::TournamentsRequestedPopupType) {
    // The type of popup isn't kept. ShowPendingPopUp leaves this flag raised;
    // CancelRequestShowPopup lowers it.
    _isShowRequest = true;
    Call(OnRequestShowPopUp);
}

bool TournamentsUiAdapter::ShowPendingPopUp(Action onClosed) {
    // With no request noted the module isn't asked and onClosed isn't called, so a caller that
    // gets false must go on by itself.
    return _isShowRequest && _tournamentsController->TryShowPendingPopUp(std::move(onClosed));
}

void TournamentsUiAdapter::OpenStartScreen() {
    ReturnToGallery();
}

void TournamentsUiAdapter::ReturnToWinScreen(std::shared_ptr<ui::IWindowTransition> transition) {
    if (const auto windows = GetWindowsManager())
        windows->BackToSelectWindow<screens::WinScreenController>(std::move(transition));
}

void TournamentsSoundsAdapter::SoundRequested(tournaments::TournamnetsSoundPlacement) {
    // The same click serves every placement.
    _soundManager->PlayButtonClick();
}

// ---- Banners ----

void TournamentsBannersProviderAdapter::AttachRealProvider(Ref<ui::banners::IBannersProvider> realProvider) {
    // A null provider is stored too, and leaves the adapter with an empty list of banners.
    _realProvider = std::move(realProvider);
    if (!_realProvider) return;
    _realProvider->OnBannerShowRequest.AddCall(
        this, [this](const ui::banners::BannerCreationData& banner) { OnBannerShowRequest(banner); });
    _realProvider->OnBannerHideByIdRequest.AddCall(this, [this](const JexoId& id) { RequestHide(id); });
    // Banners that became visible before the subscription have already made their request, so they
    // are offered again from here.
    for (const auto& banner : GetVisibleBanners()) OnBannerShowRequest(banner);
}

std::vector<ui::banners::BannerCreationData> TournamentsBannersProviderAdapter::GetVisibleBanners() {
    return _realProvider ? _realProvider->GetVisibleBanners() : std::vector<ui::banners::BannerCreationData>{};
}

}  // namespace vellicor::adapters

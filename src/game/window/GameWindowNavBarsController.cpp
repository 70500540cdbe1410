/*
 * Creates the bar at the top of the game screen and passes calls on to it and to the local bar,
 * where there is one. Initialize comes first: until it has made the active bar, calls reach the
 * local bar alone. The size and visibility of the progress bar also depend on which bar has one.
 */
#include "game/window/GameWindowNavBarsController.h"

#include "core/di/ProjectContext.h"
#include "levels/model/MainModel.h"

namespace vellicor::game {

void GameWindowNavBarsController::Initialize(levels::MainModel& mainModel, app::IAdsVellicorManager& ads,
                                             savedata::PlayerData& playerData, DeckType deckType) {
    std::shared_ptr<Template> bar;
    if (auto provider = ProjectContext::TryGetInstance<IGameNavBarProvider>()) {
        // The result may be empty, just as the provider may be missing; in both cases the default
        // template is used below. The current level model must be set, as it is dereferenced.
        bar = provider->GetNavBarTemplate(*mainModel.CurrentLevelModel, deckType);
    }
    _activeNavBar = (bar ? bar : _defaultNavBar)->Instantiate<GameNavBar>(_parent.Get());
    // Runs after the active bar has been made, so that both bars are initialised.
    OnBars([&](GameNavBar& each) { each.Initialize(mainModel, ads, playerData); });
}

void GameWindowNavBarsController::Subscribe(const Action& onBack,
                                            const std::function<void(HintButtonPlacement)>& onBoosterButton,
                                            bool isTutorial) {
    // Both bars get the same callbacks, so a press on either leads to the same handler.
    OnBars([&](GameNavBar& bar) { bar.Subscribe(onBack, onBoosterButton, isTutorial); });
}

void GameWindowNavBarsController::Unsubscribe() {
    OnBars([](GameNavBar& bar) { bar.Unsubscribe(); });
}

void GameWindowNavBarsController::SetActive(bool active) {
    OnBars([&](GameNavBar& bar) { bar.SetActive(active); });
}

void GameWindowNavBarsController::SetActiveBackButton(bool active) {
    OnBars([&](GameNavBar& bar) { bar.SetActiveBackButton(active); });
}

void GameWindowNavBarsController::SetBackButtonInteractable(bool interactable) {
    OnBars([&](GameNavBar& bar) { bar.SetBackButtonInteractable(interactable); });
}

void GameWindowNavBarsController::SetHintInteractable(bool interactable) {
    OnBars([&](GameNavBar& bar) { bar.SetHintInteractable(interactable); });
}

void GameWindowNavBarsController::UpdateHintButton() {
    OnBars([](GameNavBar& bar) { bar.UpdateHintButton(); });
}

void GameWindowNavBarsController::UpdateSliderValue(float progress, bool animate) {
    OnBars([&](GameNavBar& bar) { bar.UpdateSliderValue(progress, animate); });
}

void GameWindowNavBarsController::SetProgressBarSize() {
    // Without a configured size the bars keep the one they have.
    if (!_progressSliderSize) return;
    OnBars([size = _progressSliderSize->Value()](GameNavBar& bar) {
        if (bar.HasProgressBar()) bar.SetProgressBarSize(size);
    });
}

void GameWindowNavBarsController::SetProgressBarVisible() {
    if (_activeNavBar) _activeNavBar->SetUIVisibility(true);
    // The local bar steps in where the active one falls short: it is visible if there is no active
    // bar or that bar has no progress bar, and hidden otherwise.
    if (_localNavBar) _localNavBar->SetUIVisibility(!_activeNavBar || !_activeNavBar->HasProgressBar());
}

void GameWindowNavBarsController::PaintProgressBar(const Color& sliderColor, const Color& backColor) {
    // Unlike the size, the colours are given to a bar even if it has no progress bar, so
    // GameNavBar has to cope with that.
    OnBars([&](GameNavBar& bar) {
        bar.SetProgressBarSliderColor(sliderColor);
        bar.SetProgressBarBackColor(backColor);
    });
}

}  // namespace vellicor::game

/*
 * Builds the win screen from one settings object and carries it through its showings. Initialize
 * hands the settings to the cards, buttons, painter, picture and layout, ShowLogic plays or
 * resumes the celebration, and Subscribe lets input through. The modifiers are told of each of
 * these steps and of their opposites. A change of size goes through FitToScreen, and the scrolling
 * state is settled in UpdateScrollActiveStatusImmediate, often a frame later. Initialize has to
 * come before the first ShowLogic, which reads the settings.
 */
#include "screens/win/WinScreenView.h"

#include "app/ads/IAdsVellicorManager.h"
#include "app/common/OptionalService.h"
#include "core/extensions/ComponentExtensions.h"
#include "engine/drawing/Camera.h"
#include "game/board/GameField.h"
#include "game/window/GameWindowBackgroundController.h"
#include "levels/model/LevelModel.h"
#include "screens/win/WinScreenTooltipController.h"
#include "ui/cards/collect/JexoWalletsCollectScreenController.h"
#include "ui/effects/ParticleSystemScaleSetter.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::screens {

// ---- Life ----

void WinScreenView::Init() {
    AbstractWindowView::Init();
    // The buttons stay invisible and dead until PlayAnimations fades them in.
    HideButtons(0);
    _picture->CloseZoomAtOnce();
    // The listeners are added here because Initialize can run again for the same view and would
    // add them twice.
    _picture->Docked.Add(this, &WinScreenView::OnPictureDocked);
    _widgetsAnimationQueue->WalletsWidgetPlayed.AddCall(this, [this] { _walletsWidgetPlayed = true; });
    // The column's height changes whenever a card comes, goes or grows.
    _widgetsColumn->Resized.Add(this, &WinScreenView::UpdateScrollActiveStatusDelayed);
    _safeAreaRect->Resized.Add(this, &WinScreenView::FitIfResized);
}

void WinScreenView::Initialize(WinScreenViewSettings settings) {
    // Takes down what an earlier Initialize has set up, so that listeners and modifiers don't pile
    // up. The first time it does nothing.
    UnInitialize();
    _isInitialized = true;
    _settings = std::move(settings);
    // Without a wallets card there is nothing to wait for, so presses count as soon as the window
    // is subscribed.
    _walletsWidgetPlayed = !_settings.HasWallets;
    // The wallets card opens its collect screen over a window that is subscribed already.
    _winScreenFadeAnimation->Initialize(_settings.HasWallets);
    _widgetsAnimationQueue->Initialize(_settings.WidgetData, app::OptionalService<app::IEventsAdapterApi>());
    _winScreenButtonsController->Initialize(_settings.ButtonConfigs);

    const WinScreenLayout layout = _settings.LayoutProvider->GetLayout();
    _winScreenPainter->Init(_settings.LevelModel->Data->Type, *_settings.GameBackground,
                            _settings.EventWinScreenData.get(),
                            layout.OverrideGradient ? std::optional(layout.OverrideGradientSettings) : std::nullopt);
    _picture->Initialize(_settings.GameField);
    _stars->SetActive(_settings.HasStars);
    _winScreenLayoutController->Init(_settings, *_winScreenButtonsController);
    // Remembers the size this layout was made for, so that FitIfResized acts only on a real
    // change.
    _fittedSize = _safeAreaRect->GetRectangle()->Size();

    ui::WindowsManager::OpenWindowStatic().Add(this, &WinScreenView::OnWindowOpened);
    _modifierCollection = ProjectContext::GetInstance<WinScreenModifierProvider>()->GetModifiers();
    // The modifiers come last, so that they meet a view whose parts are all set up.
    _modifierCollection.OnInitialize(*this);
}

void WinScreenView::UnInitialize() {
    // Clearing the flag here makes repeated calls harmless, as when ApplySettingsImmediate and
    // then Initialize both call this.
    if (!std::exchange(_isInitialized, false)) return;
    _modifierCollection.OnUnInitialize();
    ui::WindowsManager::OpenWindowStatic().RemoveAll(this);
    _widgetsAnimationQueue->UnInitialize();
    _winScreenButtonsController->UnInitialize();
}

// Swaps the settings of a screen that may already be open. ShowLogic doesn't run again, so the
// cards are shown, subscribed and played from here. Passing true plays the full celebration
// although the first showing may be over.
void WinScreenView::ApplySettingsImmediate(WinScreenViewSettings settings) {
    UnInitialize();
    _widgetsAnimationQueue->DestroyAllWidgetContainersForScreencast();
    Initialize(std::move(settings));
    _widgetsAnimationQueue->Show();
    if (_subscribed) _widgetsAnimationQueue->Subscribe();
    PlayAnimations(true);
}

void WinScreenView::ShowLogic(Action onComplete) {
    GetNode()->SetActive(true);
    _modifierCollection.OnShow();
    const bool isFirstOpen = std::exchange(_isFirstOpen, false);
    // A resize while the screen was hidden was skipped by FitIfResized, so a later showing catches
    // up here. The node has to be active by then, or the check would skip it again.
    isFirstOpen ? _glowRays->Initialize() : FitIfResized();
    // The base class gets an empty callback because onComplete is called at the end of this
    // method. It doesn't wait for stars or cards.
    AbstractWindowView::ShowLogic({});
    _widgetsAnimationQueue->Show();
    PlayAnimations(isFirstOpen);
    _winScreenLayoutController->UpdateContainer();
    // Position 1 is the top. A later showing keeps the player's place in the column, unless
    // everything fits.
    if (isFirstOpen || ScrollRange() <= 0) _scroll->SetVerticalPosition(1);
    Call(onComplete);
}

void WinScreenView::HideLogic(Action onComplete) {
    _modifierCollection.OnHide();
    // PlayAnimations resumes the queue at the next showing.
    Pause();
    _widgetsAnimationQueue->Hide();
    // The confetti isn't part of this node, so switching the node off would leave it on the
    // screen.
    DestroyConfetti();
    GetNode()->SetActive(false);
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void WinScreenView::Subscribe(Action onOpenZoom, Action onCloseZoom) {
    // Set first, because the scroll update below reads it and would otherwise keep scrolling off.
    _subscribed = true;
    _winScreenButtonsController->Subscribe();
    _modifierCollection.OnSubscribe();
    _openZoomButton->Subscribe(std::move(onOpenZoom));
    _closeZoomButton->Subscribe(std::move(onCloseZoom));
    _widgetsAnimationQueue->Subscribe();
    _scroll->Scrolled.Add(this, &WinScreenView::OnScroll);
    UpdateScrollActiveStatusImmediate();
    // The picture may have docked before the window was subscribed, and then the dialog is still
    // due.
    InNextFrame(&WinScreenView::ShowRateUsIfNeeded);
}

void WinScreenView::OnUnsubscribe() {
    _subscribed = false;
    _winScreenButtonsController->Unsubscribe();
    _modifierCollection.OnUnsubscribe();
    _openZoomButton->UnsubscribeAll();
    _closeZoomButton->UnsubscribeAll();
    _widgetsAnimationQueue->Unsubscribe();
    _scroll->Scrolled.RemoveAll(this);
}

void WinScreenView::OnDestroyed() {
    DestroyConfetti();
    AbstractWindowView::OnDestroyed();
}

void WinScreenView::OnWindowOpened(ui::IWindowController* controller, ui::IWindowsManager*) {
    if (!dynamic_cast<ui::cards::JexoWalletsCollectScreenController*>(controller)) return;
    // Among things of one sorting order, the nearer one is drawn on top.
    Node* view = controller->GetView();
    if (view) view->SetPosition({view->Position().x, view->Position().y, GetNode()->Position().z - 1});
}

void WinScreenView::InNextFrame(void (WinScreenView::*step)()) {
    // A step asked for while the window is inactive is dropped, not kept for later.
    if (GetNode()->Active()) core::DelayFrames(this, WhileAlive(this, step), 1);
}

// ---- The celebration ----

void WinScreenView::PlayAnimations(bool animate) {
    if (_settings.HasStars) {
        // The finished level and its shadow stay hidden while the stars play, and the picture's
        // own animation starts from their callback.
        _settings.GameField->SetLevelActive(false);
        _picture->SetShadowPreviewActive(false);
        _stars->Show(_settings.StarsCount, animate, WhileAlive(this, [this, animate] {
                         _settings.GameField->SetLevelActive(true);
                         PlayLevelAnimation(animate);
                     }));
    } else {
        PlayLevelAnimation(animate);
    }
    if (animate) {
        _widgetsAnimationQueue->Play(WhileAlive(this, &WinScreenView::UpdateScrollActiveStatusDelayed));
    } else {
        Resume();
    }
    ShowButtons(ButtonsFadeSeconds);
    if (_settings.TooltipController) _settings.TooltipController->TryToShowTooltip();
}

void WinScreenView::PlayLevelAnimation(bool animate) {
    if (!animate) return _picture->ShowAgain();
    PlayConfetti();
    _picture->MoveFromBoard(_settings.ImageAnimationType == FinalImageAnimationType::ScaleFromZero);
}

void WinScreenView::OnPictureDocked() {
    _rateUsCanBeShown = true;
    ShowRateUsIfNeeded();
}

void WinScreenView::ShowRateUsIfNeeded() {
    // The order matters: the last condition marks the dialog as shown, and it is reached only when
    // the others allow it. If the picture docks while the wallets card is still playing, the mark
    // stays unset and the next Subscribe tries again.
    if (!_rateUsCanBeShown || !_walletsWidgetPlayed || !_subscribed || std::exchange(_rateUsShown, true)) return;
    app::OptionalService<app::IRateUsWrapper>().ShowRateDialog();
}

void WinScreenView::PlayConfetti() {
    const Camera* camera = Camera::Main();
    if (!camera || !GetNode()->Active()) return;
    DestroyConfetti();
    const bool isBoom = _settings.ConfettiType == ConfettiType::Boom;
    const Template& effect =
        isBoom ? _particleProvider->BoomConfettiTemplate() : _particleProvider->FallConfettiTemplate();
    auto* scaleSetter = effect.Instantiate<ui::ParticleSystemScaleSetter>();
    _confetti = scaleSetter->GetNode();
    Vec3 place = _confetti->WorldPosition();
    // Only the height is changed: a burst starts at the stars, falling confetti at the window's
    // top edge.
    place.y = isBoom ? _starsEmitter->WorldPosition().y : GetRectangle()->WorldBounds().MaxY();
    _confetti->SetWorldPosition(place);
    scaleSetter->Setup(camera->Size());
    scaleSetter->PlayParticles(true);
}

void WinScreenView::DestroyConfetti() {
    if (_confetti) _confetti->Destroy();
}

void WinScreenView::ReplayWidgets() {
    _widgetsAnimationQueue->ReplayWidgets(WhileAlive(this, &WinScreenView::UpdateScrollActiveStatusDelayed));
}

// ---- The buttons ----

void WinScreenView::ShowButtons(float duration) {
    // The buttons can be pressed from the start of the fade, not from its end.
    _winScreenButtonsController->SetInteractable(true);
    FadeContinueButton(1, duration);
}

void WinScreenView::HideButtons(float duration) {
    _winScreenButtonsController->SetInteractable(false);
    FadeContinueButton(0, duration);
}

void WinScreenView::FadeContinueButton(float targetAlpha, float duration) {
    _winScreenButtonsController->Fade(targetAlpha, duration);
}

void WinScreenView::FadeButtonsLayer(float alpha, float duration, const Curve& curve) {
    // An older fade still running would pull the alpha towards its own target.
    Tween::KillAll(_buttonsLayerGroup);
    Tween::FadeTo(_buttonsLayerGroup, alpha, duration)->SetEase(curve)->SetLink(this);
}

// ---- Layout and scrolling ----

void WinScreenView::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowView::OnOrientationChanged(orientation);
    // Before Initialize there is no layout provider to ask.
    if (!_isInitialized) return;
    DestroyConfetti();
    FitToScreen();
    _widgetsAnimationQueue->OnOrientationChanged();
    // Waits a frame, so that the confetti is placed by the new layout.
    InNextFrame(&WinScreenView::PlayConfetti);
    OrientationChanged();
}

// A window on a desktop changes its size without turning, also while this screen is hidden.
void WinScreenView::FitIfResized() {
    if (GetNode()->Active() && _safeAreaRect->GetRectangle()->Size() != _fittedSize) FitToScreen();
}

void WinScreenView::FitToScreen() {
    if (!_isInitialized) return;
    _winScreenLayoutController->UpdateLayout();
    _fittedSize = _safeAreaRect->GetRectangle()->Size();
    UpdateScrollActiveStatusDelayed();
    _glowRays->UpdateRaysPositionDelayed();
    _picture->FitToPlace();
    const WinScreenLayout layout = _settings.LayoutProvider->GetLayout();
    if (layout.OverrideGradient) {
        _winScreenPainter->ApplyColors(layout.OverrideGradientSettings);
    } else {
        _winScreenPainter->OnOrientationChanged();
    }
}

float WinScreenView::ScrollRange() const {
    // Content 2400 high in a safe area of 1800 gives a range of 600. Zero or less means that the
    // column fits.
    return _scroll->Content()->Size().y - _safeAreaRect->GetRectangle()->Size().y;
}

void WinScreenView::OnScroll(Vec2 position) {
    constexpr float Rounding = 0.1f;  // of a column that stands at its top
    // The position runs from 1 at the top to 0 at the bottom. With a range of 600, 0.75 gives an
    // offset of 150, while 0.9999 gives 0.06, which counts as 0.
    const float offset = ScrollRange() * (1 - position.y);
    _winScreenPainter->OnScroll(offset > Rounding ? offset : 0);
}

void WinScreenView::UpdateScrollActiveStatusDelayed() {
    InNextFrame(&WinScreenView::UpdateScrollActiveStatusImmediate);
}

void WinScreenView::UpdateScrollActiveStatusImmediate() {
    // The container is updated before the range is measured, since the range depends on the
    // content's height.
    _winScreenLayoutController->UpdateContainer();
    const bool fits = ScrollRange() <= 0;
    // A column that has shrunk until it fits may be left scrolled or still moving, so it is put
    // back at the top and the painter is told.
    if (fits && _subscribed) {
        _scroll->StopMovement();
        _scroll->SetVerticalPosition(1);
        _winScreenPainter->OnScroll(0);
    }
    _scroll->SetDirections(false, !fits && _subscribed);
}

}  // namespace vellicor::screens

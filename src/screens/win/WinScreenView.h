/*
 * Declares the view that holds the win screen's parts together and is the one place where the
 * controller, flows and modifiers reach them. The controller calls Initialize with the settings,
 * then subscribes the view with its zoom handlers. Buttons and cards are passed on to their own
 * controllers, while the view keeps the flags that decide when input, scrolling and the rating
 * dialog are allowed. These flags outlive a single showing, so hiding the window doesn't reset the
 * view.
 */
#pragma once

#include "engine/Routine.h"
#include "screens/common/FadeAnimation.h"
#include "screens/common/GlowRays.h"
#include "screens/common/Tooltip.h"
#include "screens/win/WinScreenModifiers.h"
#include "screens/win/WinScreenViewSettings.h"
#include "screens/win/parts/SizeWatcher.h"
#include "screens/win/parts/WinScreenConfetti.h"
#include "screens/win/parts/WinScreenLayoutController.h"
#include "screens/win/parts/WinScreenPicture.h"
#include "screens/win/parts/WinScreenStars.h"
#include "screens/win/widgets/WidgetReferenceContainer.h"
#include "screens/win/widgets/WinScreenWidgetsAnimationQueue.h"
#include "ui/controls/JexoRaycastButton.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/templates/ToastController.h"

namespace vellicor::screens {

// The screen around a finished picture, which stands in a column that scrolls when the cards below make it too long. The
// first showing plays stars, confetti and cards; a later one, after another window, only goes on.
class WinScreenView : public ui::AbstractWindowView {
public:
    static constexpr float ButtonsFadeSeconds = 0.5f;

    // Pairs the field names used by the assets with the members they fill. A string has to stay as
    // the assets have it, even if its member is renamed.
    static void Describe(auto& fields) {
        using Self = WinScreenView;
        fields.template Class<Self, AbstractWindowView>();
        fields("openZoomButton", &Self::_openZoomButton);
        fields("closeZoomButton", &Self::_closeZoomButton);
        fields("picture", &Self::_picture);
        fields("fadeAnimation", &Self::_winScreenFadeAnimation);
        fields("scroll", &Self::_scroll);
        fields("safeAreaRect", &Self::_safeAreaRect);
        fields("widgetsColumn", &Self::_widgetsColumn);
        fields("particleProvider", &Self::_particleProvider);
        fields("tooltip", &Self::_tooltip);
        fields("stars", &Self::_stars);
        fields("starsEmitter", &Self::_starsEmitter);
        fields("painter", &Self::_winScreenPainter);
        fields("widgetsAnimationQueue", &Self::_widgetsAnimationQueue);
        fields("widgetReferenceContainer", &Self::_widgetReferenceContainer);
        fields("layoutController", &Self::_winScreenLayoutController);
        fields("layoutContainer", &Self::_winScreenLayoutContainer);
        fields("buttonsLayerGroup", &Self::_buttonsLayerGroup);
        fields("buttonsController", &Self::_winScreenButtonsController);
        fields("toastController", &Self::_toastController);
        fields("glowRays", &Self::_glowRays);
    }

    Event<> OrientationChanged;  // after the view has laid itself out again

    void Init() override;
    // Can be called again with new settings, and first undoes the earlier call. It doesn't play
    // anything.
    void Initialize(WinScreenViewSettings settings);
    // Does nothing if the view isn't initialized, so it can be called at any time.
    void UnInitialize();
    // Builds and plays everything anew.
    void ApplySettingsImmediate(WinScreenViewSettings settings);
    using AbstractWindowView::Subscribe;
    // Connects buttons, cards, modifiers and scrolling, and OnUnsubscribe undoes it. The using
    // line above keeps the base class overloads visible, which this one would otherwise hide.
    void Subscribe(Action onOpenZoom, Action onCloseZoom);
    void OnOrientationChanged(ui::JexoScreenOrientation orientation) override;
    bool IsFirstOpen() const { return _isFirstOpen; }  // it hasn't been shown yet
    // The controller calls this when hiding, so that an unfinished fade-in doesn't run on.
    void KillShowAnimation() { _winScreenFadeAnimation->KillShow(); }

    // ---- The cards ----
    // False from Initialize until the wallets card has played, if there is one.
    bool WalletsWidgetPlayed() const { return _walletsWidgetPlayed; }
    WinScreenWidgetsAnimationQueue& WidgetAnimationQueue() const { return *_widgetsAnimationQueue; }
    // The view passes itself as the one who pauses, and Resume has to pass the same pointer.
    void Pause() { _widgetsAnimationQueue->Pause(this); }
    void Resume() { _widgetsAnimationQueue->Resume(this); }
    // Plays the cards once more and then measures the column again, as their heights may have
    // changed.
    void ReplayWidgets();
    void ForceUpdateWalletData(const JexoId& id) { _widgetsAnimationQueue->ForceUpdateWalletData(id); }
    // Leaves the layout one frame to settle before measuring. A call while the window is inactive
    // has no effect.
    void UpdateScrollActiveStatusDelayed();

    // ---- The buttons ----
    void ShowButtons(float duration);
    // Also stops the buttons from taking presses, which FadeContinueButton alone doesn't do.
    void HideButtons(float duration);
    void FadeContinueButton(float targetAlpha, float duration);
    // These fade the buttons' whole layer, for the collect screen.
    void ShowWinScreenButtons(float duration, const Curve& curve) { FadeButtonsLayer(1, duration, curve); }
    // Changes only the alpha of the layer's group. The buttons' interactable state, set by
    // ShowButtons and HideButtons, stays as it was.
    void HideWinScreenButtons(float duration, const Curve& curve) { FadeButtonsLayer(0, duration, curve); }

    WinScreenPicture& Picture() const { return *_picture; }

    // ---- For flows and modifiers ----
    const WidgetReferenceContainer& GetWidgetReferenceContainer() const { return *_widgetReferenceContainer; }
    const WinScreenLayoutContainer& GetLayoutContainer() const { return *_winScreenLayoutContainer; }
    // This is the width of the safe area, so margins outside it aren't counted.
    float GetFullscreenWidth() const { return _safeAreaRect->GetRectangle()->Size().x; }
    Tooltip& GetTooltip() const { return *_tooltip; }
    ui::ToastController& GetToastController() const { return *_toastController; }

    void OnDestroyed() override;

protected:
    void ShowLogic(Action onComplete) override;
    void HideLogic(Action onComplete) override;
    void OnUnsubscribe() override;
    // Among other things this takes the view off the static window event, which lives longer than
    // the view.
    void OnUnload() override { UnInitialize(); }

private:
    void PlayAnimations(bool animate);
    void PlayLevelAnimation(bool animate);
    void OnPictureDocked();
    void PlayConfetti();
    void DestroyConfetti();
    void FadeButtonsLayer(float alpha, float duration, const Curve& curve);
    // Needs a docked picture, a played wallets card and a subscribed window, and is tried at
    // docking and after each Subscribe.
    void ShowRateUsIfNeeded();
    void OnWindowOpened(ui::IWindowController* controller, ui::IWindowsManager*);
    // Runs the step one frame later, if the view still lives by then.
    void InNextFrame(void (WinScreenView::*step)());

    void FitIfResized();
    void FitToScreen();
    // How far the column can scroll, negative if it is shorter than the safe area.
    float ScrollRange() const;
    void OnScroll(Vec2 position);
    void UpdateScrollActiveStatusImmediate();

    Ref<ui::JexoRaycastButton> _openZoomButton, _closeZoomButton;
    Ref<WinScreenPicture> _picture;
    Ref<CanvasGroup> _buttonsLayerGroup;
    Ref<FadeAnimation> _winScreenFadeAnimation;
    Ref<ScrollView> _scroll;
    Ref<SizeWatcher> _safeAreaRect, _widgetsColumn;
    std::shared_ptr<UiElementsParticleProvider> _particleProvider;
    Ref<Tooltip> _tooltip;
    Ref<WinScreenStars> _stars;
    Ref<Node> _starsEmitter;
    Ref<WinScreenPainter> _winScreenPainter;
    Ref<WinScreenWidgetsAnimationQueue> _widgetsAnimationQueue;
    std::shared_ptr<WidgetReferenceContainer> _widgetReferenceContainer;
    Ref<WinScreenLayoutController> _winScreenLayoutController;
    std::shared_ptr<WinScreenLayoutContainer> _winScreenLayoutContainer;
    Ref<WinScreenButtonsController> _winScreenButtonsController;
    Ref<ui::ToastController> _toastController;
    Ref<GlowRays> _glowRays;

    // Kept whole after Initialize, because replaying, refitting and confetti read it again later.
    WinScreenViewSettings _settings;
    WinScreenModifierCollection _modifierCollection;
    Ref<Node> _confetti;  // stands in the scene, outside the window
    Vec2 _fittedSize;     // of the safe area
    bool _isInitialized = false;
    // Cleared by the first ShowLogic and not set again, not even by new settings.
    bool _isFirstOpen = true;
    // Read by steps that run a frame late, when the window may have been unsubscribed in the
    // meantime.
    bool _subscribed = false;
    bool _walletsWidgetPlayed = false;
    // Set when the picture docks, and kept through later showings.
    bool _rateUsCanBeShown = false;
    // Lasts as long as the view, so one view asks for a rating at most once.
    bool _rateUsShown = false;
};

}  // namespace vellicor::screens

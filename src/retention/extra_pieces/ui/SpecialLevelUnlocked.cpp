/*
 * Shows a present that grows, flies to its place and is joined by a text, in a window that then
 * closes itself. The view chains the steps by their completion: Grow, FlyToItsPlace and ShowText
 * in turn store their sequence in _step, and the last one calls the close function handed over by
 * the controller. Escape, the button and TrySkip use the same Close, so the window can end during
 * any step. Stop then ends the running step and lets the caller go on.
 */
#include "retention/extra_pieces/ui/SpecialLevelUnlocked.h"

#include "app/common/Constants.h"
#include "core/di/ProjectContext.h"
#include "retention/extra_pieces/ui/ExtraPieceAnalytics.h"
#include "ui/windows/core/CloseWindow.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::retention {

namespace {

constexpr float PresentButtonSizeMax = 1.2f;
// The present's scale runs from 0.1 up to 0.4 and back to 0.3 while it grows, and reaches 1 during
// the flight.
constexpr float PresentStartSize = 0.1f, PresentIncreasedSize = 0.4f, EndIncreasedSize = 0.3f;
constexpr float PresentIncreaseDuration = 0.15f, PresentDecreaseDuration = 0.1f;
constexpr float WaypointPathDelay = 0.8f, WaypointPathDuration = 0.85f, PresentWaypointMagnitude = 0.1f;
constexpr float TextMaxSize = 1.2f, TextAnimationDuration = 0.2f;
constexpr float CloseInterval = 3;
constexpr float UnlockedHideDuration = 0.4f, UnlockedHiddenScale = 0.785f;

Tween::Pointer EasedInOut(const Tween::Pointer& tween) {
    return tween->SetEase(CreateCurve(0.42f, 0, 0.58f, 1));
}

}  // namespace

// ---- The view ----

void SpecialLevelUnlockedView::Open(SpecialLevelUnlockedSettings settings, Action close) {
    _settings = std::move(settings);
    _close = std::move(close);
    // These resets undo what an earlier hide may have left behind: a faded and shrunken present
    // and text, and particles switched off.
    _present->SetAlpha(0);
    _present->GetNode()->SetScale(PresentStartSize);
    _text->SetAlpha(0);
    _text->GetNode()->SetScale(1);
    for (const Ref<Particles>& particles : _particles) particles->GetNode()->SetActive(true);
    Grow();
}

// The button, if there is one, wins over the fixed position. Its place is read anew on each call,
// so the present follows a button that is still being moved by the layout.
Vec3 SpecialLevelUnlockedView::StartPosition() const {
    return _settings.PresentButton ? _settings.PresentButton->GetNode()->WorldPosition()
                                   : _settings.StartPositionGlobal;
}

void SpecialLevelUnlockedView::Grow() {
    Node* present = _present->GetNode();
    _step = Sequence::Make()
                ->Append(EasedInOut(Tween::ScaleTo(present, PresentIncreasedSize, PresentIncreaseDuration)))
                ->Join(EasedInOut(Tween::FadeTo(_present, 1, PresentIncreaseDuration)))
                ->Append(EasedInOut(Tween::ScaleTo(present, EndIncreasedSize, PresentDecreaseDuration)))
                ->AppendInterval(WaypointPathDelay)
                // The window is laid out and mirrored only after it was opened.
                ->OnUpdate(this, [this] { _present->GetNode()->SetWorldPosition(StartPosition()); })
                ->OnComplete(this, &SpecialLevelUnlockedView::FlyToItsPlace)
                ->SetLink(this);
    if (!_settings.PresentButton) return;
    const Ref<Node> button = _settings.PresentButton->GetNode();
    // The button swells to 1.2 times its own scale while the present fades in over it, and
    // vanishes at 0.15 seconds, when the present is fully visible. Both inserts lie within the
    // sequence and do not make it longer.
    _step
        ->Insert(0, EasedInOut(Tween::ScaleTo(button, button->Scale() * PresentButtonSizeMax, PresentIncreaseDuration)))
        ->InsertCallback(PresentIncreaseDuration, button, [button] { button->SetActive(false); });
}

void SpecialLevelUnlockedView::FlyToItsPlace() {
    // The text is a child of the final place, and moves with it.
    if (_settings.EndPositionGlobal) _presentFinalPosition->SetWorldPosition(*_settings.EndPositionGlobal);
    const Vec3 start = StartPosition();
    const Vec2 way = _presentFinalPosition->WorldPosition().XY() - start.XY();
    // Halfway along, the path is pushed sideways by a tenth of its length, which bends the flight
    // into an arc. For a way of (10, 0) the middle is (5, 0) + (0, -10) * 0.1 = (5, -1).
    const Vec2 middle = way / 2 + Vec2{way.y, -way.x} * PresentWaypointMagnitude;
    const Tween::PathOptions options{.Kind = Tween::PathKind::CatmullRom, .In = Tween::Space::World};
    Node* present = _present->GetNode();
    _step = Sequence::Make()
                ->Append(EasedInOut(
                    Tween::PathTo(present, {start + Vec3(middle), start + Vec3(way)}, WaypointPathDuration, options)))
                ->Join(EasedInOut(Tween::ScaleTo(present, 1, WaypointPathDuration)))
                ->OnComplete(this, &SpecialLevelUnlockedView::ShowText)
                ->SetLink(this);
}

// The text swells and settles in 0.2 + 0.2 seconds and stays for 3 more before the window closes.
// With 1.05 seconds of growing and 0.85 of flight before it, an undisturbed run lasts 5.3 seconds.
void SpecialLevelUnlockedView::ShowText() {
    _step = Sequence::Make()
                ->Append(EasedInOut(Tween::ScaleTo(_text, TextMaxSize, TextAnimationDuration)))
                ->Join(EasedInOut(Tween::FadeTo(_text, 1, TextAnimationDuration)))
                ->Append(EasedInOut(Tween::ScaleTo(_text, 1, TextAnimationDuration)))
                ->AppendInterval(CloseInterval)
                ->OnComplete(this, [this] { Call(_close); })
                ->SetLink(this);
}

// May run more than once for one opening. The exchanges empty the step and the callback, so a
// repeat kills nothing and OnComplete does not run a second time. Killing the step comes first, so
// that it cannot go on to the next one or ask for another close.
void SpecialLevelUnlockedView::Stop() {
    SafeKill(std::exchange(_step, nullptr));
    for (const Ref<Particles>& particles : _particles) particles->GetNode()->SetActive(false);
    if (_settings.PresentButton) _settings.PresentButton->GetNode()->SetActive(false);
    Call(std::exchange(_settings.OnComplete, {}));
}

void SpecialLevelUnlockedView::PlayHide(Action hideLogic, Action onComplete) {
    const auto hide = Sequence::Make()->SetLink(this);
    auto join = [&](const Tween::Pointer& tween) { hide->Insert(0, tween->SetEase(Ease::OutBack)); };
    for (const Ref<CanvasGroup>& part : {_present, _text}) {
        join(Tween::FadeTo(part, 0, UnlockedHideDuration));
        join(Tween::ScaleTo(part, {UnlockedHiddenScale, UnlockedHiddenScale, 1}, UnlockedHideDuration));
    }
    if (_settings.Fade) join(Tween::FadeTo(_settings.Fade, 0, UnlockedHideDuration));
    hide->OnComplete([hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    });
    // The hide sequence is not stored in _step, so this ends the running step and leaves the
    // fading alone. The caller's OnComplete therefore runs at the start of the hide and does not
    // wait for its end.
    Stop();
}

void SpecialLevelUnlockedView::HideLogic(Action onComplete) {
    // The fade is given up on the first hide, so a repeated call does not switch it off again
    // after its owner has put it back to use.
    if (const Ref<Image> fade = std::exchange(_settings.Fade, nullptr)) {
        fade->SetRaycastTarget(true);
        fade->GetNode()->SetActive(false);
    }
    AbstractWindowView::HideLogic(std::move(onComplete));
    Stop();  // the win must also go on after a hide without animation
}

// ---- The window ----

void SpecialLevelUnlockedController::Open(SpecialLevelUnlockedSettings settings) {
    _view->Open(std::move(settings), WhileAlive(this, &SpecialLevelUnlockedController::Close));
    ExtraPieceAnalytics::SendDisplay(ScreenId(), app::Constants::Windows::GameScreen);
}

// Both ways out work from the start, also while the present is still growing or flying.
void SpecialLevelUnlockedController::OnSubscribe() {
    _manager->SetOnEscape(WhileAlive(this, &SpecialLevelUnlockedController::Close));
    _view->Button->Subscribe(this, &SpecialLevelUnlockedController::Close);
}

void SpecialLevelUnlockedController::Close() {
    ui::CloseWindow(*_manager, this);
}

void UnlockSpecialLevelAnimation::Play(Action onComplete) {
    SpecialLevelUnlockedSettings settings = _settings;
    // The callback goes into a copy, so the stored settings stay as they were and a later Play can
    // bring another callback.
    settings.OnComplete = onComplete;
    _window = dynamic_cast<SpecialLevelUnlockedController*>(
        ProjectContext::GetInstance<ui::WindowsManager>()->Open<SpecialLevelUnlockedController>(settings, true));
    // Without a window there is no view to hide the fade or to report the end, so both are done
    // here and the caller is not left waiting.
    if (_window) return;
    if (settings.Fade) settings.Fade->GetNode()->SetActive(false);
    Call(onComplete);
}

// Skipping means closing the window early, and the callback given to Play then comes from the
// view's Stop. With no window there is nothing to skip and the answer is false.
bool UnlockSpecialLevelAnimation::TrySkip() {
    const Ref<SpecialLevelUnlockedController> window = _window;
    if (window) window->Close();
    return static_cast<bool>(window);
}

}  // namespace vellicor::retention

/*
 * Runs a whole window from one component, which switches its own node on and off. Show registers
 * for language and orientation, then ShowLogic activates the node and Shown applies the language
 * and calls AfterShow. Hide takes the same steps back through StopListening, HideLogic and
 * AfterHide. Subscribe and Unsubscribe handle input separately, and Unload finishes a pending hide
 * before it destroys the node.
 */
#include "ui/windows/core/AbstractWindowViewController.h"

#include "engine/Log.h"
#include "engine/drawing/Canvas.h"
#include "ui/windows/core/WindowTools.h"

namespace vellicor::ui {

SafeAreaBase* AbstractWindowViewController::SafeArea() const {
    return _safeArea.Get();
}

// The view argument is ignored, as this component is its own view.
void AbstractWindowViewController::Init(IWindowsManager* manager, IWindowView*, ILocalizationListener* localization) {
    _manager = manager;
    _localization = localization;
    InitShowHideAnimations();
    _raycaster = Get<Canvas>();
    if (_raycaster) _raycaster->SetRaycasts(false);  // until it may take input
    _orientation = _manager->Orientation();
    OnInit();
}

void AbstractWindowViewController::InitShowHideAnimations() {
    ShowAnimation = Get<IShowAnimation>();
    HideAnimation = Get<IHideAnimation>();
}

// ---- Showing ----

void AbstractWindowViewController::Show(bool playAnimation, Action onComplete) {
    if (_isShown) {
        Call(onComplete);
        AfterShow();
        return;
    }
    // Finishes an earlier hide before the window counts as shown again.
    CompleteHide();
    _isShown = true;
    if (_safeArea && !_safeArea->IsApplied()) _safeArea->Apply();
    if (_localization && !_isLocalizationSubscribed) {
        _localization->LocalizationChanged.Add(this, &AbstractWindowViewController::ApplyLocalization);
        _isLocalizationSubscribed = true;
    }
    _manager->OrientationChanged.Add(this, &AbstractWindowViewController::OnOrientationChanged);
    if (ShowAnimation && (playAnimation || _hide.IsStillMoving())) {
        // Here Shown follows the switch that the animation triggers, while onComplete goes to the
        // animation. The other branch has no animation to wait for and runs both in a row.
        auto showLogic = WhileAlive(this, [this] { ShowLogic(WhileAlive(this, [this] { Shown(); })); });
        ShowAnimation->PlayShow(showLogic, std::move(onComplete));
    } else {
        ShowLogic([me = Ref(this), onComplete = std::move(onComplete)] {
            // Contained so that a failure in a derived window doesn't keep onComplete from the
            // caller.
            if (me) Contain([&] { me->Shown(); });
            Call(onComplete);
        });
    }
    // The screen may have turned while the window was hidden and not listening.
    if (_orientation != _manager->Orientation()) OnOrientationChanged(_manager->Orientation());
}

void AbstractWindowViewController::Shown() {
    // Comes before AfterShow, so that derived windows find the layout already mirrored there.
    if (_localization) ApplyLocalization(_localization->GetLanguageCode());
    AfterShow();
}

void AbstractWindowViewController::ShowLogic(Action onComplete) {
    GetNode()->SetActive(true);
    GetNode()->SetAsLastSibling();
    Call(onComplete);
}

void AbstractWindowViewController::Hide(bool beforePopup, bool playAnimation, Action onComplete) {
    // A popup leaves the window shown and listening. A window that isn't shown has nothing to
    // undo, but the caller still gets its answer.
    if (beforePopup || !_isShown) {
        AfterHide();
        Call(onComplete);
        return;
    }
    _isShown = false;
    StopListening();
    // Both branches end with this. The window may be destroyed before the animation ends;
    // AfterHide is then skipped, but onComplete still runs.
    auto hidden = [me = Ref(this), onComplete = std::move(onComplete)] {
        if (me) Contain([&] { me->AfterHide(); });
        Call(onComplete);
    };
    if (playAnimation && HideAnimation) {
        auto hideLogic = WhileAlive(this, [this] { HideLogic({}); });
        _hide.Play(*this, *HideAnimation, hideLogic, hidden);
    } else {
        HideLogic(hidden);
    }
}

void AbstractWindowViewController::HideLogic(Action onComplete) {
    GetNode()->SetActive(false);
    Call(onComplete);
}

// Called from Hide and again from OnDestroyed, so the flag keeps the language listener from being
// removed twice. Either service may already be gone, hence the tests.
void AbstractWindowViewController::StopListening() {
    if (_localization && _isLocalizationSubscribed) {
        _localization->LocalizationChanged.Remove(this, &AbstractWindowViewController::ApplyLocalization);
    }
    _isLocalizationSubscribed = false;
    if (_manager) _manager->OrientationChanged.Remove(this, &AbstractWindowViewController::OnOrientationChanged);
}

// ---- Input ----

void AbstractWindowViewController::Subscribe() {
    if (_isSubscribed) return;
    _isSubscribed = true;
    if (_raycaster) _raycaster->SetRaycasts(true);
    // Remembers the earlier setting for Unsubscribe to give back.
    _wasMultiTouch = TakeMultiTouch(_multiTouch);
    OnSubscribe();
}

void AbstractWindowViewController::Unsubscribe() {
    if (!_isSubscribed) return;
    _isSubscribed = false;
    if (_raycaster) _raycaster->SetRaycasts(false);
    GiveBackMultiTouch(_multiTouch, _wasMultiTouch);
    OnUnsubscribe();
}

// ---- Language and orientation ----

void AbstractWindowViewController::ApplyLocalization(const std::string&) {
    if (_localization) MirrorFor(*_localization, GetNode());
}

void AbstractWindowViewController::OnOrientationChanged(JexoScreenOrientation orientation) {
    // Show compares this with the manager's orientation to notice a turn that it missed.
    _orientation = _manager->Orientation();
    if (_safeArea) _safeArea->OnRotate(orientation);
}

// ---- End ----

void AbstractWindowViewController::Unload() {
    if (_unloaded) return;
    _unloaded = true;
    // A pending hide is finished while the node still exists and before OnUnload releases
    // anything.
    CompleteHide();
    OnUnload();
    GetNode()->Destroy();
}

void AbstractWindowViewController::OnDestroyed() {
    // Needed for a window that is destroyed while shown, without a Hide before it.
    StopListening();
    _hide = {};  // an unfinished hide holds this window through the navigation's callback
}

}  // namespace vellicor::ui

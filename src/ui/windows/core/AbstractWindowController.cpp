/*
 * Takes a window through its life on top of a view that can be replaced on the way: Init, Show,
 * Subscribe, then Unsubscribe, Hide and Unload. The controller keeps the flags and listeners, the
 * view does the visible part, and derived classes get their hooks in between. The flags stop a
 * repeated call from registering twice. While shown, the window follows the screen's turns, and
 * ChangeView swaps views by running the hide and show steps without animation.
 */
#include "ui/windows/core/AbstractWindowController.h"

#include "engine/Log.h"
#include "ui/windows/core/WindowTools.h"

namespace vellicor::ui {

// For questions that have no answer without a view; it throws then. IsStatusBar and IsOneOff ask
// CurrentView instead and answer false.
IWindowView& WindowControllerBase::NeedView() const {
    if (IWindowView* view = CurrentView()) return *view;
    throw NoneError("IWindowView");
}

JexoUiMultiTouch WindowControllerBase::MultiTouch() const {
    return NeedView().MultiTouch();
}
bool WindowControllerBase::IsStatusBar() const {
    IWindowView* view = CurrentView();
    return view && view->IsStatusBar();
}
StatusBarStyle WindowControllerBase::StatusBar() const {
    return NeedView().StatusBar();
}
bool WindowControllerBase::IsOneOff() const {
    IWindowView* view = CurrentView();
    return view && view->IsOneOff();
}
SafeAreaBase* WindowControllerBase::SafeArea() const {
    return NeedView().SafeArea();
}
JexoScreenOrientation WindowControllerBase::Orientation() const {
    return NeedView().Orientation();
}

void WindowControllerBase::Init(IWindowsManager* manager, IWindowView* view, ILocalizationListener* localization) {
    _manager = manager;
    _localization = localization;
    SetView(view);
    if (IWindowView* own = CurrentView()) {
        own->SetFinalizeCallback([me = Shared(this)] { me->OnFinalize(); });
    }
    _orientation = _manager->Orientation();
    OnInit();
}

Node* WindowControllerBase::GetView() const {
    auto* view = dynamic_cast<Component*>(CurrentView());
    return view ? view->GetNode() : nullptr;
}

// ---- Showing ----

void WindowControllerBase::Show(bool playAnimation, Action onComplete) {
    // A window already shown doesn't animate or register again, but the caller still hears of
    // completion. AfterShow comes second here, whereas after a real show it comes first.
    if (_isShown) {
        Call(onComplete);
        AfterShow();
        return;
    }
    _isShown = true;
    _manager->OrientationChanged.Add(this, &WindowControllerBase::FollowOrientation);
    if (_localization) {
        _localization->LocalizationChanged.Add(this, &WindowControllerBase::ApplyLocalization);
        ApplyLocalization(_localization->GetLanguageCode());
    }
    // The controller may be gone when the animation ends, hence the test of the reference.
    // AfterShow is contained so that its failure doesn't keep onComplete from the caller.
    OnShow(playAnimation, [me = Ref(this), onComplete = std::move(onComplete)] {
        if (me) Contain([&] { me->AfterShow(); });
        Call(onComplete);
    });
    // A hidden window doesn't hear of turns, so one that happened since is made up for here.
    if (_orientation != _manager->Orientation()) FollowOrientation(_manager->Orientation());
}

void WindowControllerBase::OnShow(bool playAnimation, Action onComplete) {
    NeedView().Show(playAnimation, std::move(onComplete));
}

void WindowControllerBase::Hide(bool beforePopup, bool playAnimation, Action onComplete) {
    // Under a popup the window keeps its shown flag and its listeners; only AfterHide and the
    // callback run.
    if (beforePopup || !_isShown) {
        AfterHide();
        Call(onComplete);
        return;
    }
    _isShown = false;
    if (_localization) _localization->LocalizationChanged.Remove(this, &WindowControllerBase::ApplyLocalization);
    if (_manager) _manager->OrientationChanged.Remove(this, &WindowControllerBase::FollowOrientation);
    OnHide(playAnimation, [me = Ref(this), onComplete = std::move(onComplete)] {
        if (me) Contain([&] { me->AfterHide(); });
        Call(onComplete);
    });
}

void WindowControllerBase::OnHide(bool playAnimation, Action onComplete) {
    NeedView().Hide(playAnimation, std::move(onComplete));
}

void WindowControllerBase::CompleteHide() {
    if (IWindowView* view = CurrentView()) view->CompleteHide();
}

bool WindowControllerBase::IsStillOpen() const {
    return _manager && _manager->IsOpened(this);
}

// ---- Input ----

void WindowControllerBase::Subscribe() {
    if (_isSubscribed || !CurrentView()) return;  // it may end while it appears
    // Set before the steps below, so that Unsubscribe still undoes them if one throws.
    _isSubscribed = true;
    NeedView().Subscribe();
    _wasMultiTouch = TakeMultiTouch(MultiTouch());
    OnSubscribe();
}

void WindowControllerBase::Unsubscribe() {
    if (!_isSubscribed) return;
    _isSubscribed = false;
    if (IWindowView* view = CurrentView()) {
        view->Unsubscribe();
        GiveBackMultiTouch(view->MultiTouch(), _wasMultiTouch);
    }
    OnUnsubscribe();
}

// ---- Language and orientation ----

void WindowControllerBase::ApplyLocalization(const std::string& languageCode) {
    if (_localization) MirrorFor(*_localization, GetView());
    OnLanguageChanged(languageCode);
}

void WindowControllerBase::FollowOrientation(JexoScreenOrientation) {
    if (!_isShown) return;  // somebody else who heard of the turn has closed it
    // Stored before any change of view: ChangeView calls Show, which compares this with the
    // manager's orientation and would otherwise come back here.
    _orientation = _manager->Orientation();
    OnOrientationChanged(_orientation);
    AbstractWindowView* fitting = _manager->GetView(ViewType());
    if (static_cast<IWindowView*>(fitting) != CurrentView()) ChangeView(fitting);
    // Asks for the current view again, since ChangeView may just have replaced it.
    if (auto* view = dynamic_cast<AbstractWindowView*>(CurrentView())) view->OnOrientationChanged(_orientation);
}

void WindowControllerBase::ChangeView(IWindowView* newView) {
    // Read now, because Unsubscribe clears the flag.
    bool wasSubscribed = _isSubscribed;
    // Whatever fails here, the player needs the view that suits the screen.
    Contain([&] { TellViewChange(CurrentView(), newView); });
    Contain([&] { Unsubscribe(); });
    // Also clears the shown flag; without that, Show below would return early and the new view
    // would stay hidden.
    Contain([&] { Hide(false, false, {}); });
    SetView(newView);
    Node* node = GetView();
    // Showing can move the node behind its last sibling. A view at place 1 of four would end at 3,
    // in front of windows that belong above it, so its place is put back afterwards.
    int place = node->SiblingIndex();
    Contain([&] { Show(false, {}); });
    node->SetSiblingIndex(place);
    if (wasSubscribed) Subscribe();
}

// ---- End ----

void WindowControllerBase::Unload() {
    if (_unloaded) return;
    _unloaded = true;
    // Runs while the view still exists, so derived controllers can reach it.
    OnUnload();
    if (IWindowView* view = CurrentView()) view->Unload();
}

}  // namespace vellicor::ui

/*
 * Keeps a model for each settings element, with its row and its page, and matches them to the new
 * list at each opening. Showing activates the rows, settles their layout and then reopens or picks
 * a page. On tablets a press stores _nextModel, which opens once the old page's hide animation has
 * ended; on phones a page slides in and has to be closed before another opens. Page input goes
 * through SubscribePage and UnsubscribePage, which share _currentModelSubscribed.
 */
#include "ui/windows/templates/MeWindowController.h"

#include <algorithm>

#include "core/extensions/ComponentExtensions.h"
#include "core/screen/ScreenUtils.h"
#include "presentation/themes/ThemeManager.h"
#include "ui/windows/templates/MeWindowGroupsController.h"

namespace vellicor::ui {

void MeWindowController::OnInit() {
    _groupsController = std::make_shared<MeWindowGroupsController>();
    _view->Resized.Add(this, &MeWindowController::OnViewResized);
}

// ---- Rows ----

void MeWindowController::Open(MeWindowSettings settings) {
    _opening = std::move(settings);
    _view->SetToastTemplate(_opening.ToastTemplate);
    _settings = _opening.AppStateSender->GetElementsSettings(*this);
    _view->SpawnTabBar(_opening.TabBarTemplate);
    _view->ConfigureWindowLayout(_opening.LayoutSettings);
    _view->ConfigureContentLayout({});
    AddNewRows();
    RemoveOldRows();
    _view->PlaceModalContent(CurrentPage() != nullptr);  // the window may be in sight already, under a popup
    _view->UpdateControlsSizeAndPosition(_models);
}

void MeWindowController::AddNewRows() {
    for (const auto& element : _settings.ElementsList) {
        // An element that has a model already keeps its row and page, so opening again with the
        // same elements spawns nothing.
        if (std::ranges::find(_models, element, &MeWindowElementModel::Settings) != _models.end()) continue;
        auto model = std::make_shared<MeWindowElementModel>();
        model->Settings = element;
        model->GroupsController = _groupsController;
        model->PressActionInner = WhileAlive(this, &MeWindowController::OnPressActionInner);
        model->SpawnedControl = _view->SpawnControl(*model);
        _models.push_back(model);
        _groupsController->Add(*model);
    }
}

void MeWindowController::RemoveOldRows() {
    // Walks a copy, because std::erase changes _models and `model` must not refer to an entry that
    // is being erased.
    for (const auto& model : std::vector(_models)) {
        if (std::ranges::find(_settings.ElementsList, model->Settings) != _settings.ElementsList.end()) continue;
        _view->DespawnControl(model->SpawnedControl.Get());
        _view->DespawnContent(model->SpawnedContent.Get());
        _groupsController->Remove(*model);
        std::erase(_models, model);
    }
}

void MeWindowController::ForEachRow(void (MeWindowControl::*operation)()) {
    // Also a copy, so that an operation which ends up changing _models cannot invalidate the loop.
    for (const auto& model : std::vector(_models)) {
        if (model->SpawnedControl) (*model->SpawnedControl.*operation)();
    }
}

void MeWindowController::OnRequestUpdateLayout() {
    // Two passes: the first settles the visibility and height of the rows, and the second lets
    // them look at their neighbours. Positions come last, since they need the final heights.
    ForEachRow(&MeWindowControl::UpdateLayout);
    ForEachRow(&MeWindowControl::PostUpdateLayout);
    _view->UpdateControlsSizeAndPosition(_models);
}

// ---- The window's life ----

void MeWindowController::OnShow(bool playAnimation, Action onComplete) {
    // A hide that is still running has to end first, as its completion hides the tab bar, the rows
    // and the page that are shown below.
    _view->CompleteHide();
    _view->SetContentKey({});
    _view->SetContentSeparatorState(true);
    _view->ShowTabBar(_opening.TabBarButtons, TabBarButtonType::Me);
    // All rows are shown at first, and the layout update then hides the unavailable ones. Rows
    // without an availability function would otherwise stay hidden.
    ForEachRow(&MeWindowControl::ShowLogic);
    OnRequestUpdateLayout();
    OpenElementIfNeeded();
    AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
}

void MeWindowController::ChangeTabs(std::vector<TabBarButtonType> buttons, TabBarButtonType selected) {
    _opening.TabBarButtons = std::move(buttons);
    if (!IsShown()) return;  // they come with the window
    _view->HideTabBar();
    _view->ShowTabBar(_opening.TabBarButtons, selected);
}

void MeWindowController::OnHide(bool playAnimation, Action onComplete) {
    AbstractWindowController::OnHide(playAnimation, [me = Ref(this), onComplete = std::move(onComplete)] {
        // First, since the completion may show the window again or unload it.
        if (me && me->_view) me->OnHideAnimationCompleted();
        Call(onComplete);
    });
}

void MeWindowController::OnHideAnimationCompleted() {
    _view->HideTabBar();
    ForEachRow(&MeWindowControl::HideLogic);
    // Cancels a page change on tablets that is still under way: OpenContentTablet then finds no
    // model and returns.
    _nextModel = nullptr;
    if (!CurrentPage()) return;
    _currentModel->SpawnedControl->Deselect();
    UnsubscribePage();
    // Only the page is hidden. _currentModel stays, so that OpenElementIfNeeded can bring the page
    // back at the next showing.
    CurrentPage()->HideLogic();
}

void MeWindowController::OnSubscribe() {
    _opening.AppStateSender->RequestUpdate.Add(this, &MeWindowController::OnRequestUpdateLayout);
    _manager->SetOnEscape(WhileAlive(this, &MeWindowController::Back));
    _view->Subscribe(WhileAlive(this, &MeWindowController::OnTabBarClick),
                     WhileAlive(this, &MeWindowController::OnClickSound),
                     WhileAlive(this, &MeWindowController::OnContentBackClick));
    ForEachRow(&MeWindowControl::Subscribe);
    // The window and the page can become ready in either order. SubscribePage checks both, so
    // whichever comes last does the subscribing.
    SubscribePage();
    presentation::ThemeManager::OnThemeChanged().Add(this, &MeWindowController::OnThemeChanged);
}

void MeWindowController::OnUnsubscribe() {
    if (_opening.AppStateSender) _opening.AppStateSender->RequestUpdate.RemoveAll(this);
    if (_manager) _manager->SetOnEscape({});
    ForEachRow(&MeWindowControl::Unsubscribe);
    UnsubscribePage();
    presentation::ThemeManager::OnThemeChanged().RemoveAll(this);
}

void MeWindowController::OnOrientationChanged(JexoScreenOrientation) {
    // Drops a repeat that is still waiting, so that several quick changes end in one late update.
    _orientationRoutine.Stop();
    OrientationChangeUpdateLayout();
    if (!_view->GetNode()->Active()) return;
    // Once more when the canvas and the safe area have followed.
    _orientationRoutine =
        DelayFrames(_view.Get(), WhileAlive(this, &MeWindowController::OrientationChangeUpdateLayout), 3);
}

// A desktop window changes its width without turning.
void MeWindowController::OnViewResized() {
    if (IsShown()) OnOrientationChanged(ActualWindowOrientation());
}

void MeWindowController::OrientationChangeUpdateLayout() {
    // A slide under way is completed before the sizes that it was started with change.
    _view->CompleteSlide();
    _view->ConfigureWindowLayout(_opening.LayoutSettings);
    _view->PlaceModalContent(CurrentPage() != nullptr);
    _view->ConfigureContentLayout(_currentModel ? _currentModel->Settings->CustomContentPadding
                                                : MeWindowElementContentPaddingSettings());
    // A hidden window stops here, since OnShow updates the rows anyway.
    if (!IsShown()) return;
    OnRequestUpdateLayout();
    if (AbstractWindowContent* page = CurrentPage()) page->OnOrientationChanged();
}

// ---- Pages ----

AbstractWindowContent* MeWindowController::CurrentPage() const {
    return _currentModel ? _currentModel->SpawnedContent.Get() : nullptr;
}

bool MeWindowController::ShouldResetCurrentElement() const {
    if (!_currentModel) return false;
    const auto& element = _currentModel->Settings;
    // An element that has become unavailable is dropped in any case. Otherwise the default element
    // is kept even without ShouldReopenContent, and another one only with it.
    if (element->GetControlAvailabilityFunc && !element->GetControlAvailabilityFunc(*_currentModel)) return true;
    return element != _settings.DefaultElement && !_opening.ShouldReopenContent;
}

void MeWindowController::OpenElementIfNeeded() {
    if (ShouldResetCurrentElement()) _currentModel = nullptr;
    _view->PlaceModalContent(CurrentPage() != nullptr);
    if (AbstractWindowContent* page = CurrentPage()) {
        if (ScreenUtils::IsTablet()) _currentModel->SpawnedControl->Select();
        _view->ConfigureContentLayout(_currentModel->Settings->CustomContentPadding);
        ShowHeader();
        page->ShowLogic();
        SubscribePage();
    } else if (!_currentModel && ScreenUtils::IsTablet()) {
        // Only tablets open the default page by themselves. If the default element has no row,
        // nothing is opened.
        auto model = std::ranges::find(_models, _settings.DefaultElement, &MeWindowElementModel::Settings);
        if (model != _models.end()) TryShowContent(**model);
    }
}

void MeWindowController::OnPressActionInner(MeWindowElementModel& model) {
    OnClickSound();
    if (IsShown()) TryShowContent(model);  // the row's own action may have led away
}

void MeWindowController::TryShowContent(MeWindowElementModel& model) {
    if (!ScreenUtils::IsTablet()) {
        // On phones a press is ignored while an element is current, which lasts through the slide
        // back until OnContentClosed clears it.
        if (!_currentModel) OpenContentPhone(model);
        return;
    }
    // A row that neither has a page nor will get one leaves the open page alone.
    if (_currentModel && !model.SpawnedContent && !model.ShouldSpawnContent()) return;
    // Pressing the open row again does nothing, unless another row is about to replace it; then it
    // becomes the next one itself.
    if (_currentModel == &model && !_nextModel) return;
    // If A is open and B is pressed, _nextModel was null and A starts to leave. Pressing C
    // meanwhile only replaces B, and OpenContentTablet opens C once A is gone.
    bool isLeaving = static_cast<bool>(std::exchange(_nextModel, &model));
    if (isLeaving) return;  // the last press wins
    if (!CurrentPage()) return OpenContentTablet();
    _currentModel->SpawnedControl->Deselect();
    UnsubscribePage();
    _currentModel->HideContentWithAnimation(WhileAlive(this, &MeWindowController::OpenContentTablet));
}

// Returns whether the row has a page.
bool MeWindowController::MakeCurrent(MeWindowElementModel& model) {
    _view->ConfigureContentLayout(model.Settings->CustomContentPadding);
    if (model.ShouldSpawnContent()) model.SpawnedContent = _view->SpawnContent(model);
    _currentModel = &model;
    return CurrentPage() != nullptr;
}

void MeWindowController::OpenContentTablet() {
    // Cleared before the page is shown, because SubscribePage refuses to work while _nextModel is
    // set.
    Ref<MeWindowElementModel> model = std::exchange(_nextModel, nullptr);
    if (!model || !MakeCurrent(*model)) return;
    model->SpawnedControl->Select();
    ShowHeader();
    model->ShowContentWithAnimation(WhileAlive(this, &MeWindowController::SubscribePage));
}

void MeWindowController::OpenContentPhone(MeWindowElementModel& model) {
    if (!MakeCurrent(model)) {
        // Otherwise a row without a page would stay current, and TryShowContent would ignore the
        // later presses.
        _currentModel = nullptr;
        return;
    }
    _view->PlayShowModalContent(WhileAlive(this, &MeWindowController::SubscribePage));
    ShowHeader();
    model.SpawnedContent->ShowLogic();
}

void MeWindowController::ShowHeader() {
    _view->SetContentSeparatorState(_currentModel->Settings->ShowContentHeaderSeparator);
    _view->SetContentKey(_currentModel->Settings->LocalizationKeyContentTitle);
}

// A page takes input only while the window does and the page stands still, and it hears of each change once.
void MeWindowController::SubscribePage() {
    if (!CurrentPage() || !IsSubscribed() || _nextModel || _view->IsSliding()) return;
    if (!std::exchange(_currentModelSubscribed, true)) CurrentPage()->OnSubscribe();
}

void MeWindowController::UnsubscribePage() {
    // The exchange comes first, so the flag is cleared even when the page is gone, and the next
    // page starts as unsubscribed.
    if (std::exchange(_currentModelSubscribed, false) && CurrentPage()) CurrentPage()->OnUnsubscribe();
}

void MeWindowController::OnContentBackClick() {
    // Presses during a slide are ignored, so the row's back action is not run twice for one
    // closing.
    if (!_currentModel || _view->IsSliding()) return;
    OnClickSound();
    if (auto action = _currentModel->Settings->PressActionContentBack) action(*_currentModel);
    UnsubscribePage();
    _view->PlayHideModalContent(WhileAlive(this, &MeWindowController::OnContentClosed));
}

void MeWindowController::OnContentClosed() {
    // Taken before _currentModel is cleared, since CurrentPage() reads it. By the time HideLogic
    // runs, no element is current any more.
    AbstractWindowContent* page = CurrentPage();
    _currentModel = nullptr;
    if (page) page->HideLogic();
}

void MeWindowController::Back() {
    // On a phone the first step back closes the open page and the next one leaves the window; a
    // tablet leaves at once.
    if (!ScreenUtils::IsTablet() && CurrentPage()) return OnContentBackClick();
    OnClickSound();
    _opening.AppStateSender->OnBack();
}

}  // namespace vellicor::ui

/*
 * Spawns the tab bar, toast, rows and pages from their templates, stacks the rows and animates the
 * page and the window. The page slides by its root's x position, while the window fades through a
 * cover image; each keeps its running tween in a field of its own. ConfigureWindowLayout stores
 * the settings that the page padding and the fade read later, so it has to come before them.
 */
#include "ui/windows/templates/MeWindowView.h"

#include "core/screen/ScreenUtils.h"
#include "ui/controls/Curves.h"

namespace vellicor::ui {

void MeWindowView::Init() {
    AbstractWindowView::Init();
    // On tablets the page stands beside the rows, so there is nothing to go back to.
    _contentBackButton->GetNode()->SetActive(!ScreenUtils::IsTablet());
}

void MeWindowView::ConfigureWindowLayout(const MeWindowLayoutSettings& settings) {
    _layoutSettings = settings;
    _canvas->SetOverrideSorting(settings.OverrideSorting);
    _canvas->SetSortingOrder(settings.SortingOrder);
    // The tab bar should be spawned by now, since its height counts as 0 without it. ShowTabBar
    // later refreshes the cover, but not the list's viewport.
    _layoutConfigurator->Configure(GetTabBarHeight(), settings);
    _layoutConfigurator->UpdateFadeImageSize(GetTabBarHeight());
}

void MeWindowView::ConfigureContentLayout(const MeWindowElementContentPaddingSettings& padding) {
    _layoutConfigurator->UpdateInnerContentLayout(GetTabBarHeight(), padding, _layoutSettings);
}

void MeWindowView::Subscribe(std::function<void(TabBarButtonType)> onTabBarClicked, Action onTabBarSound,
                             Action onContentBack) {
    if (_tabBarController) _tabBarController->Subscribe(std::move(onTabBarClicked), std::move(onTabBarSound));
    // Registered under this view, the key by which OnUnsubscribe removes it.
    _contentBackButton->Clicked.AddCall(this, std::move(onContentBack));
}

void MeWindowView::OnUnsubscribe() {
    if (_tabBarController) _tabBarController->Unsubscribe();
    _contentBackButton->Clicked.RemoveAll(this);
    if (_toastControllerInstance) _toastControllerInstance->OnUnsubscribe();
}

void MeWindowView::HideLogic(Action onComplete) {
    // The page must not be left halfway when the window goes.
    CompleteSlide();
    if (_toastControllerInstance) _toastControllerInstance->PlayHide({}, false);
    AbstractWindowView::HideLogic(std::move(onComplete));
}

void MeWindowView::OnUnload() {
    if (_toastControllerInstance) _toastControllerInstance->OnUnload();
}

// ---- Tab bar and toast ----

void MeWindowView::SpawnTabBar(const std::shared_ptr<Template>& tabBar) {
    // A repeated call keeps the first bar, and a null template leaves the window without one.
    if (!tabBar || _tabBarController) return;
    _tabBarController = tabBar->Instantiate<TabBarController>(_tabBarContainer->GetNode());
}

void MeWindowView::ShowTabBar(const std::vector<TabBarButtonType>& buttons, TabBarButtonType type) {
    if (!_tabBarController) return;
    _tabBarController->SetButtons(buttons, type);
    _tabBarController->Show();
    // Read once the bar has its new buttons, so the container and the cover agree on the height.
    _tabBarContainer->SetHeight(GetTabBarHeight());
    _layoutConfigurator->UpdateFadeImageSize(GetTabBarHeight());
}

void MeWindowView::HideTabBar() {
    if (_tabBarController) _tabBarController->Hide();
}

float MeWindowView::GetTabBarHeight() const {
    return _tabBarController ? _tabBarController->GetPreferredHeight() : 0;
}

ToastController* MeWindowView::ToastInstance() {
    // Made on first request and hidden at once without animation. Callers get null if there is no
    // toast template.
    if (!_toastControllerInstance && _toastControllerTemplate) {
        _toastControllerInstance = _toastControllerTemplate->Instantiate<ToastController>(_toastParent.Get());
        _toastControllerInstance->Rect()->SetAnchoredPosition({});
        _toastControllerInstance->PlayHide({}, false);
    }
    return _toastControllerInstance.Get();
}

// ---- Rows and pages ----

MeWindowControl* MeWindowView::SpawnControl(MeWindowElementModel& model) {
    if (!model.Settings->ControlTemplate) throw NoneError("ControlTemplate");
    auto* control = model.Settings->ControlTemplate->Instantiate<MeWindowControl>(_controlsParent->GetNode());
    control->Initialize(model);
    return control;
}

void MeWindowView::DespawnControl(MeWindowControl* control) {
    if (!control) return;
    // The node is destroyed last, because hiding and unsubscribing still need the control.
    control->HideLogic();
    control->Unsubscribe();
    control->GetNode()->Destroy();
}

AbstractWindowContent* MeWindowView::SpawnContent(MeWindowElementModel& model) {
    // GetContentTemplateFunc must be set, as ShouldSpawnContent checks; calling an empty
    // std::function throws.
    std::shared_ptr<Template> page = model.Settings->GetContentTemplateFunc(model);
    if (!page) return nullptr;
    auto* content = page->Instantiate<AbstractWindowContent>(_contentParent->GetNode());
    if (Rectangle* rectangle = content->GetRectangle()) rectangle->Stretch();
    // Comes after the stretch, so that the page already fills its parent when it sets itself up.
    content->OnInit(model.Settings->ContentSettings);
    return content;
}

void MeWindowView::DespawnContent(AbstractWindowContent* content) {
    if (!content) return;
    content->HideLogic();
    content->OnUnsubscribe();
    content->OnUnload();
    content->GetNode()->Destroy();
}

void MeWindowView::UpdateControlsSizeAndPosition(const std::vector<std::shared_ptr<MeWindowElementModel>>& models) {
    // Counts down from the top. Heights of 60, 40 (hidden) and 50 put the tops at 0, 60 and 60 and
    // make the list 110 high, as a hidden row takes no room.
    float y = 0;
    for (const auto& model : models) {
        Rectangle& row = *model->SpawnedControl->Rect();
        // Read before the anchors change, since changing them can alter the size.
        float height = row.Size().y;
        // Hidden rows get their width too: their texts are measured before they are placed.
        row.SetAnchors({0, 1}, {1, 1});
        row.SetPivot({0.5f, 1});
        row.SetOffsetMin({_controlsLeftPadding, -y - height});
        row.SetOffsetMax({-_controlsRightPadding, -y});
        if (row.GetNode()->ActiveSelf()) y += height;
    }
    _controlsParent->SetHeight(y);
    // The list's height has just changed, so it may have begun or ceased to fit.
    _layoutConfigurator->UpdateScrollAvailability();
}

void MeWindowView::SetContentKey(const std::string& key) {
    _contentHeaderTextField->GetNode()->SetActive(!key.empty());
    if (!key.empty()) _contentHeaderTextField->SetKey(key);
}

// ---- The slide ----

void MeWindowView::PlaceModalContent(bool isShown) {
    // On tablets this is false for both states, so the page stays at x 0 and fully opaque.
    bool isBeyondEdge = !isShown && !ScreenUtils::IsTablet();
    _contentParentRoot->SetAnchoredPosition({isBeyondEdge ? _controlsParentRoot->Size().x : 0, 0});
    _contentGroup->SetAlpha(isBeyondEdge ? 0 : 1);
}

void MeWindowView::Slide(bool isShown, Action onComplete) {
    // A request during a slide is dropped together with its onComplete; call CompleteSlide first
    // if it must take effect.
    if (IsSliding()) return;
    // Starts from the opposite state: with rows 375 wide, showing runs from x 375 to 0. That state
    // may be transparent, so the alpha is set to 1 for the page to be seen moving.
    PlaceModalContent(!isShown);
    _contentGroup->SetAlpha(1);
    _showHideTween = Tween::AnchoredXTo(_contentParentRoot, isShown ? 0 : _controlsParentRoot->Size().x, SlideDuration)
                         ->SetEase(Curves::Default())
                         ->SetUnscaled()
                         ->SetLink(this)
                         ->OnComplete(this, [this, isShown, onComplete = std::move(onComplete)] {
                             // Cleared before the callback, so that a slide started there isn't
                             // wiped from the field.
                             _showHideTween = nullptr;
                             // After hiding, this also makes the page transparent again.
                             PlaceModalContent(isShown);
                             Call(onComplete);
                         });
}

void MeWindowView::CompleteSlide() {
    SafeKill(std::exchange(_showHideTween, nullptr), true);
}

// ---- The fade ----

void MeWindowView::PlayShow(Action showLogic, Action onComplete) {
    // Finishes an earlier fade first, so its callbacks don't arrive in the middle of this one.
    SafeKill(std::exchange(_fade, nullptr), true);
    // The window's content is in place before the cover starts to thin out.
    Call(showLogic);
    FadeCover(_fadeAlpha, 0, std::move(onComplete));
}

void MeWindowView::PlayHide(Action hideLogic, Action onComplete) {
    SafeKill(std::exchange(_fade, nullptr), true);
    // The hide logic waits until the cover has reached _fadeAlpha, so the window doesn't vanish
    // before the fade is over.
    FadeCover(0, _fadeAlpha, [hideLogic = std::move(hideLogic), onComplete = std::move(onComplete)] {
        Call(hideLogic);
        Call(onComplete);
    });
}

void MeWindowView::FadeCover(float from, float to, Action onComplete) {
    // With the fade turned off the callback runs at once, so PlayHide has hidden the window by the
    // time it returns.
    if (!_layoutSettings.IsFadeAnimation) return Call(onComplete);
    _fadeImage->GetNode()->SetActive(true);
    _fade = Tween::FadeTo(_fadeImage, to, _layoutSettings.FadeAnimationDuration)
                ->From(from)
                ->SetEase(_layoutSettings.FadeAnimationEase)
                ->SetLink(this)
                ->OnComplete(this, [this, onComplete = std::move(onComplete)] {
                    // The field and the cover are reset before the callback, or a new fade started
                    // from it would lose its tween and its image.
                    _fade = nullptr;
                    _fadeImage->GetNode()->SetActive(false);
                    Call(onComplete);
                });
}

}  // namespace vellicor::ui

#pragma once

#include "engine/drawing/Canvas.h"
#include "ui/windows/core/AbstractWindowView.h"
#include "ui/windows/templates/MeWindowControl.h"
#include "ui/windows/templates/MeWindowLayoutConfigurator.h"
#include "ui/windows/templates/TabBarController.h"
#include "ui/windows/templates/ToastController.h"

namespace vellicor::ui {

// The parts of the "me" window (the template "ui/me/window"): the column of rows, the page with its header, the tab
// bar, a toast for the pages, and the cover through which the window fades in and out.
class MeWindowView : public AbstractWindowView, public IShowAnimation, public IHideAnimation {
public:
    static constexpr float SlideDuration = 0.3f;

    static void Describe(auto& fields) {
        fields.template Class<MeWindowView, AbstractWindowView>();
        fields("canvas", &MeWindowView::_canvas);
        fields("tabBarContainer", &MeWindowView::_tabBarContainer);
        fields("layoutConfigurator", &MeWindowView::_layoutConfigurator);
        fields("fadeImage", &MeWindowView::_fadeImage);
        fields("fadeAlpha", &MeWindowView::_fadeAlpha);
        fields("toastParent", &MeWindowView::_toastParent);
        fields("controlsParent", &MeWindowView::_controlsParent);
        fields("controlsParentRoot", &MeWindowView::_controlsParentRoot);
        fields("controlsLeftPadding", &MeWindowView::_controlsLeftPadding);
        fields("controlsRightPadding", &MeWindowView::_controlsRightPadding);
        fields("contentParent", &MeWindowView::_contentParent);
        fields("contentParentRoot", &MeWindowView::_contentParentRoot);
        fields("contentGroup", &MeWindowView::_contentGroup);
        fields("contentHeader", &MeWindowView::_contentHeaderTextField);
        fields("contentBackButton", &MeWindowView::_contentBackButton);
        fields("contentHeaderSeparator", &MeWindowView::_contentHeaderSeparator);
    }

    Event<> Resized;

    void Init() override;
    // Takes the sorting, the fade and the division of the window from the settings.
    void ConfigureWindowLayout(const MeWindowLayoutSettings& settings);
    void ConfigureContentLayout(const MeWindowElementContentPaddingSettings& padding);
    void Subscribe(std::function<void(TabBarButtonType)> onTabBarClicked, Action onTabBarSound, Action onContentBack);
    using AbstractWindowView::Subscribe;

    // ---- Tab bar and toast; each is made once ----
    void SpawnTabBar(const std::shared_ptr<Template>& tabBar);
    void ShowTabBar(const std::vector<TabBarButtonType>& buttons, TabBarButtonType type);
    void HideTabBar();
    float GetTabBarHeight() const;
    void SetToastTemplate(std::shared_ptr<Template> toast) { _toastControllerTemplate = std::move(toast); }
    ToastController* ToastInstance();  // null without a template

    // ---- Rows and pages ----
    MeWindowControl* SpawnControl(MeWindowElementModel& model);
    void DespawnControl(MeWindowControl* control);
    AbstractWindowContent* SpawnContent(MeWindowElementModel& model);  // null when its row names no template
    void DespawnContent(AbstractWindowContent* content);
    void UpdateControlsSizeAndPosition(const std::vector<std::shared_ptr<MeWindowElementModel>>& models);
    void ResetScrollPosition() { _layoutConfigurator->ResetScrollPosition(); }
    void SetContentKey(const std::string& key);
    void SetContentSeparatorState(bool isShown) { _contentHeaderSeparator->SetActive(isShown); }

    // ---- The page's slide on phones; one that is asked for while another runs is dropped ----
    bool IsSliding() const { return _showHideTween != nullptr; }
    void PlayShowModalContent(Action onComplete) { Slide(true, std::move(onComplete)); }
    void PlayHideModalContent(Action onComplete) { Slide(false, std::move(onComplete)); }
    void CompleteSlide();
    void PlaceModalContent(bool isShown);

    void PlayShow(Action showLogic, Action onComplete) override;
    void PlayHide(Action hideLogic, Action onComplete) override;
    void OnResized() override { Resized(); }

protected:
    void OnUnsubscribe() override;
    void OnUnload() override;
    void HideLogic(Action onComplete) override;

private:
    void Slide(bool isShown, Action onComplete);
    void FadeCover(float from, float to, Action onComplete);

    Ref<Canvas> _canvas;
    Ref<Rectangle> _tabBarContainer;
    Ref<MeWindowLayoutConfigurator> _layoutConfigurator;
    Ref<Image> _fadeImage;
    float _fadeAlpha = 1;
    Ref<Node> _toastParent;
    Ref<Rectangle> _controlsParent, _controlsParentRoot;
    float _controlsLeftPadding = 0, _controlsRightPadding = 0;
    Ref<Rectangle> _contentParent, _contentParentRoot;
    Ref<CanvasGroup> _contentGroup;  // keeps the page from being drawn while it waits beyond the edge
    Ref<presentation::LocalizedTmpTextFieldV2> _contentHeaderTextField;
    Ref<Button> _contentBackButton;
    Ref<Node> _contentHeaderSeparator;

    MeWindowLayoutSettings _layoutSettings;
    Ref<TabBarController> _tabBarController;
    std::shared_ptr<Template> _toastControllerTemplate;
    Ref<ToastController> _toastControllerInstance;
    Tween::Pointer _showHideTween, _fade;
};

}  // namespace vellicor::ui

#pragma once

#include "engine/Routine.h"
#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/templates/MeWindowView.h"

namespace vellicor::ui {

// The profile-and-settings window: a column of rows that its host lists. A row runs an action and may have a page. On
// phones the page slides in over the rows; on tablets it stands beside them, and the default row's opens by itself.
class MeWindowController : public AbstractWindowController<MeWindowView>, public IOpen<MeWindowSettings> {
public:
    std::string ScreenId() const override { return _opening.ScreenId.empty() ? "me" : _opening.ScreenId; }
    // Rows of elements that are new are added below the others; those that are no longer listed go, with their pages.
    void Open(MeWindowSettings settings) override;

    // Only while the window is open, also when another one covers it.
    void ChangeTabs(std::vector<TabBarButtonType> buttons, TabBarButtonType selected);

    ToastController* ToastInstance() { return _view->ToastInstance(); }
    MeWindowElementModel* CurrentModel() const { return _currentModel.Get(); }  // its page is open, or was last

protected:
    void OnInit() override;
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnOrientationChanged(JexoScreenOrientation orientation) override;
    void OnUnload() override { _orientationRoutine.Stop(); }

private:
    void AddNewRows();
    void RemoveOldRows();
    void ForEachRow(void (MeWindowControl::*operation)());
    void OnRequestUpdateLayout();
    void OnThemeChanged() { ForEachRow(&MeWindowControl::OnThemeChanged); }
    void OnViewResized();
    void OrientationChangeUpdateLayout();

    AbstractWindowContent* CurrentPage() const;
    bool ShouldResetCurrentElement() const;
    void OpenElementIfNeeded();
    void OnPressActionInner(MeWindowElementModel& model);
    void TryShowContent(MeWindowElementModel& model);
    bool MakeCurrent(MeWindowElementModel& model);
    void OpenContentTablet();
    void OpenContentPhone(MeWindowElementModel& model);
    void ShowHeader();
    void SubscribePage();
    void UnsubscribePage();
    void OnContentBackClick();
    void OnContentClosed();
    void OnHideAnimationCompleted();

    void Back();
    void OnTabBarClick(TabBarButtonType type) { _opening.AppStateSender->OnTabBarClick(type); }
    void OnClickSound() { _opening.AppStateSender->OnClickSound(); }

    MeWindowSettings _opening;
    MeWindowElementsSettings _settings;
    std::shared_ptr<MeWindowGroupsController> _groupsController;
    std::vector<std::shared_ptr<MeWindowElementModel>> _models;  // from the top
    Ref<MeWindowElementModel> _currentModel;
    Ref<MeWindowElementModel> _nextModel;  // on tablets, while the current page is on its way out
    bool _currentModelSubscribed = false;
    RoutineHandle _orientationRoutine;
};

}  // namespace vellicor::ui

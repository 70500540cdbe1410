/*
 * Hosts the awards content in a window and passes the window's life cycle on to it. OnInit comes
 * first, as it fetches the manager that the content and the done handler need. The done button and
 * the escape key share OnDoneClick, which closes the window through the windows manager in
 * _manager, not through _awardManager.
 */
#include "liveops/awards/ui/AwardsScreenVc.h"

#include "core/di/ProjectContext.h"
#include "liveops/awards/Analytics.h"
#include "liveops/awards/AwardsManager.h"
#include "ui/windows/transitions/JexoTransition.h"

namespace vellicor::awards {

void AwardsScreenVc::OnInit() {
    _awardManager = ProjectContext::GetInstance<AwardsManager>();
    _awardsWindowContent->OnInit(
        AwardsWindowContentData{_awardManager, WhileAlive(this, &AwardsScreenVc::OnDoneClick)});
}

void AwardsScreenVc::ShowLogic(Action onComplete) {
    _headerPanel->Setup(_data.IsBackButtonType);
    GetNode()->SetActive(true);  // the safe area and the segments measure themselves only while they are active
    _awardsWindowContent->ShowLogic();
    AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

void AwardsScreenVc::OnSubscribe() {
    _awardsWindowContent->OnSubscribe();
    _manager->SetOnEscape(WhileAlive(this, &AwardsScreenVc::OnDoneClick));
}

void AwardsScreenVc::OnUnsubscribe() {
    // The content or the windows manager may already be gone here, so each is tested on its own.
    // Clearing the handler keeps escape from reaching a screen that no longer listens.
    if (_awardsWindowContent) _awardsWindowContent->OnUnsubscribe();
    if (_manager) _manager->SetOnEscape({});
}

void AwardsScreenVc::HideLogic(Action onComplete) {
    _awardsWindowContent->HideLogic();
    AbstractWindowViewController::HideLogic(std::move(onComplete));
}

void AwardsScreenVc::OnUnload() {
    // A missing _awardManager means there is nothing to unload, for instance because OnInit has
    // not run.
    if (_awardsWindowContent && _awardManager) _awardsWindowContent->OnUnload();
}

void AwardsScreenVc::OnOrientationChanged(ui::JexoScreenOrientation orientation) {
    AbstractWindowViewController::OnOrientationChanged(orientation);
    _awardsWindowContent->OnOrientationChanged();
}

void AwardsScreenVc::OnDoneClick() {
    _awardManager->PlaySoundClick();
    Analytics::Action(AwardsActions::back);
    // The content gets its notice before Back starts the transition.
    _awardsWindowContent->BeforeHideWithTransition();
    _manager->Back(_data.CloseTransition ? _data.CloseTransition
                                         : std::make_shared<ui::JexoTransition>(ui::JexoTransitionType::Back,
                                                                                ui::JexoTransitionDirection::UpToDown));
}

}  // namespace vellicor::awards

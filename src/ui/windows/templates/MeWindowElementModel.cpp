/*
 * Runs a page's show or hide logic, letting an animation beside the page time it and the callback;
 * SpawnedContent must be set first.
 */
#include "ui/windows/templates/MeWindowElementModel.h"

namespace vellicor::ui {

void MeWindowElementModel::ShowContentWithAnimation(Action onFinish) {
    Action show = WhileAlive(SpawnedContent.Get(), &AbstractWindowContent::ShowLogic);
    if (auto* animation = SpawnedContent->Get<IShowAnimation>()) return animation->PlayShow(show, std::move(onFinish));
    // With no animation, onFinish runs before this call returns.
    show();
    Call(onFinish);
}

void MeWindowElementModel::HideContentWithAnimation(Action onFinish) {
    Action hide = WhileAlive(SpawnedContent.Get(), &AbstractWindowContent::HideLogic);
    if (auto* animation = SpawnedContent->Get<IHideAnimation>()) return animation->PlayHide(hide, std::move(onFinish));
    hide();
    Call(onFinish);
}

}  // namespace vellicor::ui

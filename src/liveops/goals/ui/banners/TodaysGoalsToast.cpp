/*
 * Plays the toast in stages: it slides in, the goals animate, and then it waits to hide, with a
 * cross-fade to the reward in between if the goals are completed. The end of one stage starts the
 * next.
 */
#include "liveops/goals/ui/banners/TodaysGoalsToast.h"

#include "core/screen/ScreenUtils.h"

namespace vellicor::goals {

void TodaysGoalsToast::Initialize(Ref<TodaysGoalsUiDataProvider> uiDataProvider, const Rectangle& container) {
    constexpr float NarrowBelow = 375, Margins = 20;
    TodaysGoalsGameBanner::Initialize(uiDataProvider, container);
    _goals->Initialize(uiDataProvider, TodaysGoalsWidgetPlacement::Game);
    const float room = container.Size().x;
    // On a phone, a container 360 wide gives a toast of 340. From 375 on the width stays as it was
    // laid out.
    if (!ScreenUtils::IsTablet() && room < NarrowBelow) GetRectangle()->SetWidth(room - Margins);
}

void TodaysGoalsToast::Subscribe() {
    _closeButton->Clicked.AddCall(this, [this] { PlayHide(true); });
}

void TodaysGoalsToast::SetInitialState() {
    _goals->SetActive(true);
    _goals->SetRootAlpha(1);
    _reward->SetActive(false);
}

void TodaysGoalsToast::PlayShow() {
    const Sequence::Pointer slide = SlideIn();
    const Sequence::Pointer goals = _goals->CreateGoalsAnimation();
    goals->OnComplete(this, &TodaysGoalsToast::CheckSecretLevel);
    // The goals are kept before they play, so closing the toast during the slide ends them too.
    Keep(goals);
    slide->OnComplete([goals] { goals->Play(); });
}

void TodaysGoalsToast::CheckSecretLevel() {
    if (!_uiDataProvider->Data()->IsCompletedGoals) return HideAfterShowDuration();
    _reward->SetSecretState(_uiDataProvider->CalculateWidgetState());
    Keep(_goals->CrossFadeTo(*_reward)->InsertCallback(TodaysGoalsSection::FadeDuration, this,
                                                       [this] { HideAfterShowDuration(); }));
}

}  // namespace vellicor::goals

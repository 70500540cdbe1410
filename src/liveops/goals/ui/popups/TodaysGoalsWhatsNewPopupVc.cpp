#include "liveops/goals/ui/popups/TodaysGoalsWhatsNewPopupVc.h"

#include "liveops/goals/TodaysGoalsContext.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"

namespace vellicor::goals {

void TodaysGoalsWhatsNewPopupVc::OnSubscribe() {
    _okButton->Clicked.Add(this, &TodaysGoalsWhatsNewPopupVc::OnOkClick);
    _manager->SetOnEscape(WhileAlive(this, &TodaysGoalsWhatsNewPopupVc::OnOkClick));
}

void TodaysGoalsWhatsNewPopupVc::OnUnsubscribe() {
    if (_okButton) _okButton->Clicked.RemoveAll(this);
}

void TodaysGoalsWhatsNewPopupVc::OnOkClick() {
    TodaysGoalsContext::GetInstance<TodaysGoalsUiDataProvider>()->RequestClickSound();
    _manager->Back();  // unlike Close, this tells the host which screen is on top again
}

}  // namespace vellicor::goals

#pragma once

#include "engine/ui/Button.h"
#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "ui/windows/core/AbstractWindowViewController.h"

namespace vellicor::goals {

// Introduces the goals when the player first sees them. The back key acts as its button.
class TodaysGoalsWhatsNewPopupVc : public ui::AbstractWindowViewController {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsWhatsNewPopupVc, AbstractWindowViewController>();
        fields("okButton", &TodaysGoalsWhatsNewPopupVc::_okButton);
    }

    std::string ScreenId() const override { return TodaysGoalsAnalytics::WhatsNewScreenId; }

private:
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnOkClick();

    Ref<Button> _okButton;
};

}  // namespace vellicor::goals

#include "liveops/events/teamgoal/ui/TeamGoalFeatureWinScreenWidgets.h"

namespace vellicor::teamgoal {

bool TeamGoalFeatureWinScreenWidgets::MayShowCard(events::KitEvent& event) const {
    return IsInPlay(event) && (event.Gradual().IsPassed() || event.Gradual().MeetsBannerCondition());
}

// The wallet waits until the player has seen the lock open on a card.
bool TeamGoalFeatureWinScreenWidgets::MayShowWallet(events::KitEvent& event) const {
    return MovesWinScreenWidgets::MayShowWallet(event) &&
           (!event.Gradual().HasConditions() || event.HasFlag(events::EventFlag::GradualAnimationShown));
}

// A tap counts even while the event is locked. The promo card clicks only when it leads to the start screen instead.
void TeamGoalFeatureWinScreenWidgets::OnCardButton(events::KitEvent& event, const events::WidgetReport& report) {
    const bool isPromo = report.Type == events::WidgetReport::Kind::promo;
    const events::GradualGate& gate = event.Gradual();
    if (!isPromo) event.Sounds().Click();
    ReportAction(event, events::WidgetActionType::open, report);
    event.Onboarding().On(events::OnboardingTrigger::WidgetClick);
    if (!event.IsFinished()) {
        if (!gate.IsLocked() && _screens.TryOpenEventScreenFromWidget(event)) return;
        if (isPromo && !(gate.HasConditions() && gate.IsPassed())) return;
    }
    if (isPromo) event.Sounds().Click();
    _screens.OpenStartScreen();
}

}  // namespace vellicor::teamgoal

/*
 * Answers what a view of the gradual launch has to show: whether the tournament is locked, how far
 * the condition has come, and which unlock is still to be shown. The gate supplies the conditions,
 * while the tournament's progress remembers what the player has seen. The two Mark methods write
 * to that progress and then report the change.
 */
#include "liveops/tournaments/ui/GradualView.h"

#include <fmt/format.h>

#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"

namespace vellicor::tournaments {

namespace {

bool IsUnlockUnseen(const TournamentsGradualLaunchController& gate, const TournamentEventData& data,
                    TournamentFlags seen) {
    return gate.IsConditionsExist() && data.Progress().HasFlag(TournamentFlags::GradualConditionsPassed) &&
           !data.Progress().HasFlag(seen);
}

}  // namespace

GradualView::GradualView(const TournamentsController& controller)
    : _gate(controller.EventController->GradualLaunchController), _tournament(controller.CurrentTournament()) {}

bool GradualView::IsLocked() const {
    // Without conditions nothing is locked, even if the flag was never set.
    return _gate->IsConditionsExist() &&
           !_tournament->Data.Progress().HasFlag(TournamentFlags::GradualConditionsPassed);
}

bool GradualView::IsCardUnlockDue() const {
    return IsUnlockUnseen(*_gate, _tournament->Data, TournamentFlags::GradualAnimationShown);
}

bool GradualView::IsBannerUnlockDue() const {
    return IsUnlockUnseen(*_gate, _tournament->Data, TournamentFlags::GradualBannerAnimationShown);
}

engagement::GradualConditionsProgress GradualView::Condition() const {
    // Only the first condition is used, and the value, fraction and text key all follow it.
    return _gate->GetConditionCount(0);
}

uint32_t GradualView::ShownValue() const {
    const uint32_t* shown = _tournament->Data.Progress().GradualLaunchShownValues.Find(Condition().ConditionId);
    // A condition that was never shown counts from 0.
    return shown ? *shown : 0;
}

float GradualView::FractionOf(uint32_t value) const {
    const uint32_t target = Condition().TargetValue;
    // 3 of 4 gives 0.75. A target of 0 gives 0 instead of a division by zero, and a value above
    // the target gives more than 1.
    return target == 0 ? 0 : static_cast<float>(value) / static_cast<float>(target);
}

std::string GradualView::TextKey(const std::string& ending) const {
    return fmt::format("tournaments_gradual_{}_{}", Condition().ConditionId, ending);
}

void GradualView::MarkValueShown() const {
    // Read once, so that the id and the value belong to the same condition.
    const auto condition = Condition();
    _tournament->Data.Progress().GradualLaunchShownValues[condition.ConditionId] = condition.CurrentValue;
    _tournament->Data.OnProgressChanged();
}

// Showing the unlock on the banner settles the card too, but showing it on the card leaves the
// banner's still due.
void GradualView::MarkUnlockShown(bool onBanner) const {
    _tournament->Data.Progress().SetFlag(TournamentFlags::GradualAnimationShown);
    if (onBanner) _tournament->Data.Progress().SetFlag(TournamentFlags::GradualBannerAnimationShown);
    _tournament->Data.OnProgressChanged();
}

}  // namespace vellicor::tournaments

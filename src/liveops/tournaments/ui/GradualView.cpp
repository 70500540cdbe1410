#include "liveops/tournaments/ui/GradualView.h"

#include <fmt/format.h>

#include "liveops/tournaments/TournamentsAnalytics.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/controls/TournamentsTextUtils.h"
#include "liveops/tournaments/model/TournamentsEventController.h"

namespace vellicor::tournaments {

namespace {

const TournamentsGradualLaunchController& GradualGate() {
    return *TournamentsController::Instance()->EventController->GradualLaunchController;
}

bool IsUnlockUnseen(const TournamentsEventProgressData& progress, TournamentFlags seen) {
    return GradualGate().IsConditionsExist() && progress.HasFlag(TournamentFlags::GradualConditionsPassed) &&
           !progress.HasFlag(seen);
}

}  // namespace

bool GradualView::IsLocked() const {
    return GradualGate().IsConditionsExist() &&
           !_tournament->Data.Progress().HasFlag(TournamentFlags::GradualConditionsPassed);
}

bool GradualView::IsCardUnlockDue() const {
    return IsUnlockUnseen(_tournament->Data.Progress(), TournamentFlags::GradualAnimationShown);
}

bool GradualView::IsBannerUnlockDue() const {
    return IsUnlockUnseen(_tournament->Data.Progress(), TournamentFlags::GradualBannerAnimationShown);
}

engagement::GradualConditionsProgress GradualView::Condition() const {
    return GradualGate().GetConditionCount(0);
}

uint32_t GradualView::ShownValue() const {
    const uint32_t* shown = _tournament->Data.Progress().GradualLaunchShownValues.Find(Condition().ConditionId);
    return shown ? *shown : 0;
}

float GradualView::FractionOf(uint32_t value) const {
    const uint32_t target = Condition().TargetValue;
    return target == 0 ? 0 : static_cast<float>(value) / static_cast<float>(target);
}

std::string GradualView::TextKey(const std::string& ending) const {
    return fmt::format("tournaments_gradual_{}_{}", Condition().ConditionId, ending);
}

void GradualView::MarkValueShown() const {
    const auto condition = Condition();
    _tournament->Data.Progress().GradualLaunchShownValues[condition.ConditionId] = condition.CurrentValue;
    _tournament->Data.OnProgressChanged();
}

void GradualView::MarkUnlockShown(bool onBanner) const {
    _tournament->Data.Progress().SetFlag(TournamentFlags::GradualAnimationShown);
    if (onBanner) _tournament->Data.Progress().SetFlag(TournamentFlags::GradualBannerAnimationShown);
    _tournament->Data.OnProgressChanged();
}

std::optional<std::string> FindMask(const std::string& key, int argsCount, const std::string& source) {
    std::string mask = TournamentsController::Instance()->LocalizationController->GetTranslation(key, false);
    if (TournamentsTextUtils::CheckMaskArguments(mask, argsCount)) return mask;
    TournamentsAnalytics::GameHandledException(
        source, TournamentsAnalytics::ExceptionReason::invalid_value, "localization",
        fmt::format("Invalid localization for key {}, args needed {}", key, argsCount));
    return std::nullopt;
}

}  // namespace vellicor::tournaments

/*
 * Judges a sequence, its payments, its bots and a level one by one, without changing them or
 * sharing state. Tests run from null to empty lists to the values inside, so later lines can
 * dereference and take a minimum or maximum. When several rules are broken, that order decides
 * which reason is reported.
 */
#include "liveops/events/teamgoal/records/TeamGoalValidationHelper.h"

#include <algorithm>

namespace vellicor::teamgoal {

namespace {

// A period cannot run past midnight: 22 to 24 passes, but 22 to 2 fails because 22 is not below 2.
// A pattern without periods passes.
bool HasValidPeriods(const TeamGoalBotPatternSession& pattern) {
    const auto isValid = [](const auto& period) {
        return period.FromHour < period.ToHour && period.ToHour <= HoursOfDay;
    };
    return pattern.Sessions.size() <= HoursOfDay && std::ranges::all_of(pattern.Sessions, isValid);
}

// Max may equal the field size: in a field of 8, a larger coordinate of 8 passes and 9 fails.
bool LiesInField(const TeamGoalJewelDataModel& jewel, uint32_t fieldSize) {
    return !jewel.Cells().empty() && static_cast<uint32_t>(std::max(jewel.Max().x, jewel.Max().y)) <= fieldSize;
}

}  // namespace

ValidationFailReason TeamGoalValidationHelper::ValidateSequence(const TeamGoalSequenceDataModel* sequence) {
    using enum ValidationFailReason;
    if (!sequence) return SequenceIsNull;
    if (sequence->Sequence.empty()) return SequenceIsEmpty;
    if (sequence->FieldSizes.empty()) return FieldSizeIsEmpty;
    if (sequence->Sequence.size() != sequence->FieldSizes.size()) return SequencesAndFieldSizeLength;
    // The length is compared first, so the minimum is taken over exactly SequenceStageCount
    // entries. A single zero fails them all.
    if (sequence->Stages.size() != SequenceStageCount || std::ranges::min(sequence->Stages) == 0) return StageError;
    return std::ranges::max(sequence->FieldSizes) > MaxFieldSize ? FieldIsTooLarge : None;
}

ValidationFailReason TeamGoalValidationHelper::ValidatePayments(const TeamGoalPaymentsDataModel* payments) {
    using enum ValidationFailReason;
    if (!payments) return PaymentsIsNull;
    if (payments->Payments.empty()) return PaymentsIsEmpty;
    if (payments->Rewarded == 0) return RewardedValueIsZero;
    return std::ranges::count(payments->Payments, 0u, &TeamGoalsPaymentDataModel::Value) ? PaymentValueIsZero : None;
}

ValidationFailReason TeamGoalValidationHelper::ValidateBots(const TeamGoalBalanceDataModel* bots) {
    using enum ValidationFailReason;
    using std::ranges::all_of;
    if (!bots) return BotsIsNull;
    if (bots->Bots.size() != BotsCount) return BotsCountIsInvalid;
    if (bots->PatternsMoves.empty() || bots->PatternsSession.empty()) return PatternsIsEmpty;
    // Equal ends are allowed, so a bot that starts with 3 to 3 moves passes.
    const bool areInOrder =
        all_of(bots->Bots, [](const auto& bot) { return bot.StartMovesFrom <= bot.StartMovesTo; }) &&
        all_of(bots->PatternsMoves, [](const auto& pace) { return pace.DelayFrom <= pace.DelayTo; });
    return areInOrder && all_of(bots->PatternsSession, HasValidPeriods) ? None : RangeIsInvalid;
}

ValidationFailReason TeamGoalValidationHelper::ValidateLevel(const TeamGoalLevelDataModel* level) {
    using enum ValidationFailReason;
    if (!level) return LevelIsNull;
    if (level->Jewels.empty()) return JewelsIsEmpty;
    if (level->FieldSize == 0) return FieldIsEmpty;
    // With MaxFieldSize at 16, a level may hold at most 256 jewels, whatever its own field size.
    if (level->FieldSize > MaxFieldSize || level->Jewels.size() > MaxFieldSize * MaxFieldSize) return FieldIsTooLarge;
    const auto fits = [level](const auto& jewel) { return LiesInField(jewel, level->FieldSize); };
    return std::ranges::all_of(level->Jewels, fits) ? None : JewelIsOutOfField;
}

}  // namespace vellicor::teamgoal

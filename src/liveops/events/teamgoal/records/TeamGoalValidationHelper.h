#pragma once

#include "liveops/events/teamgoal/records/TeamGoalLevels.h"

namespace vellicor::teamgoal {

inline constexpr uint32_t MaxFieldSize = 16;  // beyond this, no finger could hit a cell
inline constexpr uint32_t HoursOfDay = 24;

// The names are sent to analytics.
enum class ValidationFailReason {
    None,
    SequenceIsNull,
    SequenceIsEmpty,
    FieldSizeIsEmpty,
    SequencesAndFieldSizeLength,
    StageError,
    PaymentsIsNull,
    PaymentsIsEmpty,
    PaymentValueIsZero,
    RewardedValueIsZero,
    BotsIsNull,
    BotsCountIsInvalid,
    LevelIsNull,
    JewelsIsEmpty,
    FieldIsEmpty,
    FieldIsTooLarge,
    JewelIsOutOfField,
    PatternsIsEmpty,
    RangeIsInvalid,
};

// The checks that the game makes of downloaded content. Each returns the first rule that is broken, or None.
namespace TeamGoalValidationHelper {
ValidationFailReason ValidateSequence(const TeamGoalSequenceDataModel* sequence);
ValidationFailReason ValidatePayments(const TeamGoalPaymentsDataModel* payments);
ValidationFailReason ValidateBots(const TeamGoalBalanceDataModel* bots);
ValidationFailReason ValidateLevel(const TeamGoalLevelDataModel* level);
}  // namespace TeamGoalValidationHelper

}  // namespace vellicor::teamgoal

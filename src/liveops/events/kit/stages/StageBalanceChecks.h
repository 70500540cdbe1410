#pragma once

#include <initializer_list>
#include <string>

#include "liveops/events/kit/stages/StageRecords.h"

// The rules that the balances of both stage types share. Each returns the faults that it finds, or an empty text.
namespace vellicor::events::StageBalanceChecks {

std::string RewardFaults(const StageBalance& balance);
std::string PaymentFaults(const StageBalance& balance);
std::string MissingListFault(const StageBalance& balance);  // of the awards or the stages

std::string Join(std::initializer_list<std::string> faults);

}  // namespace vellicor::events::StageBalanceChecks

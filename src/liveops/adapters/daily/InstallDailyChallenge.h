#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::adapters {

void InstallDailyChallengeClasses();
void InstallDailyChallengeMigrator(core::ContextBase& context);  // before the early migrations
void InstallDailyChallenge(core::ContextBase& context);
void StartDailyChallenge(core::ContextBase& context);  // after the awards

}  // namespace vellicor::adapters

#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::adapters {

void InstallTodaysGoalsClasses();
void InstallTodaysGoals(core::ContextBase& context);
void StartTodaysGoals(core::ContextBase& context);  // after everything that offers levels

}  // namespace vellicor::adapters

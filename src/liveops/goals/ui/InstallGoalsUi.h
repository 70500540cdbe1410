#pragma once

namespace vellicor::goals {

void InstallGoalsUiClasses();

}  // namespace vellicor::goals

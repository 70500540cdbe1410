#pragma once

namespace vellicor::awards {

void InstallAwardsUiClasses();

}  // namespace vellicor::awards

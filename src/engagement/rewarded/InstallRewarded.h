/*
 * Declares the call that registers the rewarded popup's classes.
 */
#pragma once

namespace vellicor::engagement {

void InstallRewardedClasses();

}  // namespace vellicor::engagement

#pragma once

namespace vellicor::core {
class ContextBase;
}

// The services that all live modules share.
namespace vellicor::liveops {

void InstallLiveOpsServiceClasses();

void InstallOldLiveEvents(core::ContextBase& context);
void StartOldLiveEvents(core::ContextBase& context);

void InstallGradualConditions(core::ContextBase& context);
void StartGradualConditions(core::ContextBase& context);

}  // namespace vellicor::liveops

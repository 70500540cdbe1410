#pragma once

namespace vellicor::screens {

// Tells the assets about the components and settings that screens share.
void InstallCommonScreenClasses();

}  // namespace vellicor::screens

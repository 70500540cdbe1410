/*
 * Declares the setup steps for shared screen classes, the scene's paper and text materials.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::screens {

void InstallCommonScreenClasses();
void InstallFadedPaper(core::ContextBase& context);
void StartTextMaterials(core::ContextBase& context);

}  // namespace vellicor::screens

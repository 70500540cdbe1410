/*
 * Declares the steps that bind navigation into a context and request the first scene.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::app {

void InstallTabBarButtons(core::ContextBase& context);
void InstallNavigation(core::ContextBase& context);
void LoadFirstScene(core::ContextBase& context);

}  // namespace vellicor::app

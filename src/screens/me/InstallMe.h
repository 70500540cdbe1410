#pragma once

namespace vellicor::core {
class ContextBase;
}  // namespace vellicor::core

namespace vellicor::screens {

// Tells the assets about the rows, pages and settings of the profile tab.
void InstallMeClasses();
void InstallMe(core::ContextBase& context);  // binds UiElementsWrapper, also as IProfileScreen
void StartMe(core::ContextBase& context);    // binds MeSettingsFactoryScriptable

}  // namespace vellicor::screens

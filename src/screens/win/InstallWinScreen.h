#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::screens {

// Tells the assets about the components and settings of the win screen.
void InstallWinScreenClasses();

// The registries through which features take part in the win screen.
void InstallWinScreenModifiers(core::ContextBase& context);
void InstallWinScreenTitles(core::ContextBase& context);
void InstallWinScreenFlows(core::ContextBase& context);

// The settings that its cards are made from.
void InstallRewardMultipliers(core::ContextBase& context);
void InstallWidgetTemplates(core::ContextBase& context);

}  // namespace vellicor::screens

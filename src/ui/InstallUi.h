#pragma once

namespace vellicor::core {
class ContextBase;
}  // namespace vellicor::core

namespace vellicor::ui {

// Tells the assets about the components and settings of this layer.
void InstallUiClasses();

// Binds what all controls share, before any of them appears.
void InstallUi(core::ContextBase& context);

}  // namespace vellicor::ui

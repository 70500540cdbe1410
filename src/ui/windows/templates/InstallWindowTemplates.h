#pragma once

#include <memory>

#include "engine/Object.h"

namespace vellicor::engine {
class Template;
}  // namespace vellicor::engine
namespace vellicor::core {
class ContextBase;
}  // namespace vellicor::core

namespace vellicor::ui {

// The templates from which each screen makes a tab bar and a toast of its own.
struct WindowTemplates : Object {
    std::shared_ptr<Template> TabBar, Toast;
};

// Tells the assets about the tab bar, the toast and the "me" window.
void InstallWindowTemplateClasses();
void InstallWindowTemplates(core::ContextBase& context);  // binds WindowTemplates

}  // namespace vellicor::ui

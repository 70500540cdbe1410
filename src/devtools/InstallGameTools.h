#pragma once

namespace vellicor::core {
class ContextBase;
}

// The tester's tools that know this game, as opposed to the menu that shows them.
namespace vellicor::devtools {

void InstallGameToolsClasses();
// It must come before any tunable value is read.
void InstallAbParamsOverrider(core::ContextBase& context);
void AddGamePages();

}  // namespace vellicor::devtools

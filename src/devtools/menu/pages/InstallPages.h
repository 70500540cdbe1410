#pragma once

// The pages that the menu brings along.
namespace vellicor::devtools {

void InstallPagesClasses();  // registers their components
void AddBuiltInPages();      // the controller calls it when the menu is first switched on

}  // namespace vellicor::devtools

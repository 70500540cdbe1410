#pragma once

namespace vellicor::economy {

// Registers the components of the shops, their cards, the currency header and the purchase animation.
void InstallShopClasses();

}  // namespace vellicor::economy

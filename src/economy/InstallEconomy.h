/*
 * Declares the economy's installation steps; InstallEconomy must bind the wrapper before
 * StartEconomy fetches it.
 */
#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::economy {

void InstallEconomyClasses();
void InstallEconomy(core::ContextBase& context);
void StartEconomy(core::ContextBase& context);

}  // namespace vellicor::economy

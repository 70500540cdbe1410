#pragma once

namespace vellicor::watersort {

// Registers the classes that water sort's settings and packages name.
void InstallWaterSortClasses();

}  // namespace vellicor::watersort

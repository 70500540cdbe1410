/*
 * Declares the one call that adds the preparation's classes to the component registry.
 */
#pragma once

namespace vellicor::preparation {

void InstallPreparationClasses();

}  // namespace vellicor::preparation

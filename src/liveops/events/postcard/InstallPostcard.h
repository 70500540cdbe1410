#pragma once

namespace vellicor::postcard {

// Registers the classes that the postcard event's settings and packages name.
void InstallPostcardClasses();

}  // namespace vellicor::postcard

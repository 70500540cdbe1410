#pragma once

namespace vellicor::events {

// The components and settings of the banner, cards and popups that the kit's event types share.
void InstallKitUiClasses();

}  // namespace vellicor::events

#pragma once

namespace vellicor::events {

// The components and settings of the banners, popups and controls that all event types share.
void InstallEventUiClasses();

}  // namespace vellicor::events

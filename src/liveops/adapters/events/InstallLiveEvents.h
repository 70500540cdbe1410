#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::adapters {

void InstallLiveEventClasses();
void InstallLiveEvents(core::ContextBase& context);
void StartLiveEvents(core::ContextBase& context);

// The two ways by which live events and tournaments open screens of their own.
void InstallDeeplinks(core::ContextBase& context);
void InstallGalleryPopups(core::ContextBase& context);

}  // namespace vellicor::adapters

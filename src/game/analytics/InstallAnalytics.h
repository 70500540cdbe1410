#pragma once

namespace vellicor::core {
class ContextBase;
}

namespace vellicor::game {

// Binds the counters and the senders behind the interfaces of app/analytics. This happens in the first frame, so the
// senders look up the services that describe a level only when they send.
void InstallAnalytics(core::ContextBase& context);
void StartBoosterAnalytics(core::ContextBase& context);

}  // namespace vellicor::game

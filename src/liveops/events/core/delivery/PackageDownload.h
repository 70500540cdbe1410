#pragma once

#include <cstdint>
#include <functional>

#include "engine/Object.h"
#include "liveops/events/core/EventsCoreAnalytics.h"

namespace vellicor::events {

enum class PackageCallbackReason : int32_t { Success = 0, NoInternet = 1, NoSpace = 2, BadFile = 3, Error = 4 };

// One caller's wish for a package. Callers that want the same version share one download.
struct PackageDownload {
    using Callback = std::function<void(PackageCallbackReason)>;

    // Required. It identifies the caller, whose abort leaves the others waiting. Nothing is called once it is destroyed.
    Ref<Object> Owner;
    AnalyticsEventMeta Meta;
    // A download that has failed starts again with each session, and then calls these again.
    Callback OnDone;
    Callback OnAttemptFailed;
    bool UseColdUpdate = false;   // the version in place stays until the next start of the game
    bool IsOnNewSession = false;  // the download waits for the next session
};

}  // namespace vellicor::events

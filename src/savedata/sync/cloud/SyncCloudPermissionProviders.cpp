/*
 * Translates the games service's sign-in events into the provider's interface. Initialize waits
 * for one result of any kind, while IsAllowed asks the service each time. TryGetAccess has a
 * subscription of its own, which lasts until the next result.
 */
#include "savedata/sync/cloud/SyncCloudPermissionProviders.h"

#include "platform/games/JexoGpgs.h"

namespace vellicor::savedata {

using platform::JexoGpgs;
using platform::SignInStatus;

void SyncCloudPermissionProviderAndroid::Initialize() {
    JexoGpgs& games = JexoGpgs::Instance();
    if (games.IsAuthenticated() || games.HasAnswered()) return OnFirstResult({});
    games.OnGpgsAuthenticated.Add(this, &SyncCloudPermissionProviderAndroid::OnFirstResult);
}

void SyncCloudPermissionProviderAndroid::OnFirstResult(SignInStatus) {
    JexoGpgs::Instance().OnGpgsAuthenticated.Remove(this, &SyncCloudPermissionProviderAndroid::OnFirstResult);
    // The status is ignored, since a failed sign-in is an answer too. The flag is set before the
    // event because listeners ask IsInitialized while handling it.
    _isInitialized = true;
    Initialized();
}

bool SyncCloudPermissionProviderAndroid::IsAllowed() {
    return JexoGpgs::Instance().IsAuthenticated();
}

// A second request takes over the first one's subscription, so that one result is handled once.
void SyncCloudPermissionProviderAndroid::TryGetAccess(SyncCloudPermissionCallbackDelegate callback) {
    JexoGpgs& games = JexoGpgs::Instance();
    if (!_onAccess) games.OnGpgsAuthenticated.Add(this, &SyncCloudPermissionProviderAndroid::OnAccessResult);
    _onAccess = std::move(callback);
    games.Authenticate("sync", true);
}

void SyncCloudPermissionProviderAndroid::OnAccessResult(SignInStatus status) {
    JexoGpgs::Instance().OnGpgsAuthenticated.Remove(this, &SyncCloudPermissionProviderAndroid::OnAccessResult);
    // _onAccess is emptied before the call, so a callback that asks for access again gets a new
    // subscription.
    std::exchange(_onAccess, {})(status == SignInStatus::Success);
}

}  // namespace vellicor::savedata

/*
 * Sends one analytics event with the sign-in result and the sync permission, either directly in
 * Init or when the result arrives.
 */
#include "savedata/sync/cloud/GpgsEventsSender.h"

#include "app/common/AnalyticsConstants.h"
#include "platform/analytics/TalvenorAnalytics.h"
#include "platform/games/JexoGpgs.h"
#include "savedata/sync/cloud/SyncDestinationManagerCloud.h"

namespace vellicor::savedata {

void GpgsEventsSender::Init(Ref<SyncDestinationManagerCloud> cloud) {
    // Stored first, because the event may be sent before Init returns. Without a cloud,
    // sync_status is reported as false.
    _cloud = std::move(cloud);
    platform::JexoGpgs& games = platform::JexoGpgs::Instance();
    if (games.HasAnswered()) return SendIsAuthenticated();
    games.OnGpgsAuthenticated.Add(this, &GpgsEventsSender::OnAuthenticated);
}

void GpgsEventsSender::OnAuthenticated(platform::SignInStatus) {
    // Unsubscribing keeps a later sign-in result from sending a second event.
    platform::JexoGpgs::Instance().OnGpgsAuthenticated.Remove(this, &GpgsEventsSender::OnAuthenticated);
    SendIsAuthenticated();
}

void GpgsEventsSender::SendIsAuthenticated() {
    platform::TalvenorAnalytics::Create(app::AnalyticsConstants::GpgsAuth)
        .AddParam("successful", platform::JexoGpgs::Instance().IsAuthenticated())
        .AddParam("sync_status", _cloud && _cloud->PermissionController().IsSyncAllowed())
        .Send();
}

}  // namespace vellicor::savedata

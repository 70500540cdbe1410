/*
 * Builds each analytics event of the awards as one chain on TalvenorAnalytics that ends with Send,
 * and keeps nothing between calls. Two local helpers supply the shared parts: ActionEvent starts
 * an action event, and AddVersion puts in the module version as the last parameter before sending.
 * SendGameHandledException stands apart, with an event name given as text and its own key for the
 * version.
 */
#include "liveops/awards/Analytics.h"

#include "engine/EnumNames.h"
#include "liveops/awards/Constants.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::awards {

using platform::TalvenorAnalytics;

namespace {

TalvenorAnalytics& AddVersion(TalvenorAnalytics& event) {
    return event.AddParam("module_ver", std::string_view(Constants::VersionStr));
}

// Leaves the version to the caller, so that AwardClick can still add its own parameter before
// AddVersion closes the list.
TalvenorAnalytics& ActionEvent(AwardsActions action) {
    return TalvenorAnalytics::Create(AwardsAnalyticsEvents::g_awards_action).AddParam("action", EnumName(action));
}

}  // namespace

void Analytics::Open() {
    AddVersion(TalvenorAnalytics::Create(AwardsAnalyticsEvents::g_awards_open)).Send();
}

void Analytics::Action(AwardsActions action) {
    AddVersion(ActionEvent(action)).Send();
}

void Analytics::AwardClick(uint32_t awardId) {
    // The award's id travels under the key "type", which ToastShow fills with a name instead of a
    // number.
    AddVersion(ActionEvent(AwardsActions::award).AddParam("type", awardId)).Send();
}

void Analytics::ToastShow(ToastType type) {
    AddVersion(TalvenorAnalytics::Create(AwardsAnalyticsEvents::awards_toast_show).AddParam("type", EnumName(type)))
        .Send();
}

void Analytics::DownloadSuccess(int eventUid, int seconds, int64_t freeBytes) {
    // The free space goes out in whole mebibytes, rounded toward zero: 5,500,000 bytes become 5.
    AddVersion(TalvenorAnalytics::Create(AwardsAnalyticsEvents::awards_download_success)
                   .AddParam("uid", eventUid)
                   .AddParam("time_1s", seconds)
                   .AddParam("disk_space", freeBytes / (1 << 20)))
        .Send();
}

void Analytics::DownloadError(int eventUid, AwardsLoadFailReason reason, const std::string& message, int seconds) {
    AddVersion(TalvenorAnalytics::Create(AwardsAnalyticsEvents::awards_download_error)
                   .AddParam("uid", eventUid)
                   .AddParam("reason", EnumName(reason))
                   .AddParam("time_1s", seconds)
                   .AddParam("message", message))
        .Send();
}

void Analytics::SendGameHandledException(const std::string& source, GameHandledException reason,
                                         platform::TextOrNone object, platform::TextOrNone message) {
    // Here the version's key is "version" and not "module_ver", so AddVersion can't be used.
    TalvenorAnalytics::Create("game_handled_exception")
        .AddParam("module", std::string_view(Constants::PackageShortName))
        .AddParam("version", std::string_view(Constants::VersionStr))
        .AddParam("source", source)
        .AddParam("reason", EnumName(reason))
        .AddParamIfNotNull("object", object)
        .AddParamIfNotNull("message", message)
        .Send();
}

}  // namespace vellicor::awards

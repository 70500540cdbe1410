/*
 * Turns what happens in the sync module into analytics events, and failures into log lines as
 * well. Most methods go through SendWithModuleVersion, which adds the module version to the
 * event's own parameters; a serialization failure builds its parameters itself and sends them
 * directly. The parse, merge and cloud events pass their free text through PrepareForAnalytics,
 * while the log gets it unchanged.
 */
#include "savedata/sync/SyncAnalytics.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/Log.h"
#include "platform/analytics/TalvenorAnalytics.h"

namespace vellicor::savedata {

namespace {

// Takes the parameters by value, so the version can be appended without touching a list that the
// caller keeps.
void SendWithModuleVersion(const char* event, platform::EventArgs parameters = {}) {
    parameters.emplace_back("module_ver", std::string(SyncModuleVersion));
    platform::TalvenorAnalytics::SendEvent(event, parameters);
}

}  // namespace

void SyncAnalytics::LogParseDataError(const std::string& zolm, SyncDataSource source, const std::string& message) {
    LogWarning("A remote copy of the progress is unreadable: " + message);
    SendWithModuleVersion(
        "sync_data_parse_error",
        {{"zolm", zolm}, {"source", static_cast<int>(source)}, {"message", PrepareForAnalytics(message)}});
}

void SyncAnalytics::LogDataMergeError(const std::string& zolm, SyncDataSource source, const std::string& providerKey,
                                      const std::string& message) {
    LogWarning(fmt::format("The remote copy of {} was refused: {}", providerKey, message));
    SendWithModuleVersion("sync_data_merge_error", {{"zolm", zolm},
                                                    {"source", static_cast<int>(source)},
                                                    {"provider_key", providerKey},
                                                    {"message", PrepareForAnalytics(message)}});
}

void SyncAnalytics::LogSerializeException(const std::string& source, const std::string& subject,
                                          const std::string& message) {
    LogHandledError(fmt::format("sync, {} {}: {}", source, subject, message));
    // This general event carries the version as "version", next to the name of the module.
    // SendWithModuleVersion would add it a second time as "module_ver", hence the direct SendEvent
    // below.
    platform::EventArgs parameters = {{"module", std::string("sync")},
                                      {"version", std::string(SyncModuleVersion)},
                                      {"source", source},
                                      {"reason", std::string("serialize_exception")}};
    // The subject is empty when the record belongs to no single provider, as with SyncWaitData;
    // the event then has no object parameter at all.
    if (!subject.empty()) parameters.emplace_back("object", subject);
    if (!message.empty()) parameters.emplace_back("message", message);
    platform::TalvenorAnalytics::SendEvent("game_handled_exception", parameters);
}

void SyncAnalytics::LogCloudDataError(LoadType loadType, int code, const std::string& message) {
    LogWarning(fmt::format("A cloud {} has failed: {}", EnumName(loadType), message));
    SendWithModuleVersion("sync_cloud_data_error",
                          {{"message", PrepareForAnalytics(message)}, {"type", loadType}, {"error_code", code}});
}

void SyncAnalytics::LogSyncSettingOn() {
    SendWithModuleVersion("sync_setting_on");
}

void SyncAnalytics::LogSyncSettingOff() {
    SendWithModuleVersion("sync_setting_off");
}

void SyncAnalytics::LogSyncPopupShow(PopupMessage message) {
    SendWithModuleVersion("sync_popup_show", {{"message", message}});
}

// Works on a copy, so the caller can still log the original text. The length stays the same: a"b\c
// becomes a'b/c.
std::string SyncAnalytics::PrepareForAnalytics(std::string text) {
    std::ranges::replace(text, '"', '\'');
    std::ranges::replace(text, '\\', '/');
    return text;
}

}  // namespace vellicor::savedata

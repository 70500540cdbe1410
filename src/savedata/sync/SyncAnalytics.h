#pragma once

#include <string>

#include "savedata/sync/SyncRecords.h"

namespace vellicor::savedata {

inline constexpr const char* SyncModuleVersion = "2.1.0";

// The events of the sync module. Failures also go to the log.
struct SyncAnalytics {
    static void LogParseDataError(const std::string& zolm, SyncDataSource source, const std::string& message);
    static void LogDataMergeError(const std::string& zolm, SyncDataSource source, const std::string& providerKey,
                                  const std::string& message);
    static void LogSerializeException(const std::string& source, const std::string& subject,
                                      const std::string& message);

    enum class LoadType { download = 1, upload = 2 };
    enum class PopupMessage { backup_enabled = 0, error_occured = 1 };

    static void LogCloudDataError(LoadType loadType, int code, const std::string& message);
    static void LogSyncSettingOn();
    static void LogSyncSettingOff();
    static void LogSyncPopupShow(PopupMessage message);

    // Replaces double quotes with single ones, and backslashes with slashes.
    static std::string PrepareForAnalytics(std::string text);
};

}  // namespace vellicor::savedata

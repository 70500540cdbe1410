#include "liveops/goals/content/TodaysGoalsKivResourcesManager.h"

#include <filesystem>

#include "engine/Files.h"
#include "liveops/goals/TodaysGoalsAnalytics.h"
#include "net/kiv/KivOnePassReaders.h"

namespace vellicor::goals {

namespace {

void ReportUnreadablePackage(const std::string& filePath, const net::KivFailMessage& failure) {
    if (failure.Reason == net::KivFailReason::ResourceNotFound) return;
    TodaysGoalsAnalytics::SendDataException(filePath, TodaysGoalsAnalytics::ExceptionReason::read_exception,
                                            "TodaysGoalsKivResourcesManager.GetResourceBytes",
                                            failure.GetAsStringMessage());
}

}  // namespace

std::optional<storage::Bytes> TodaysGoalsKivResourcesManager::GetResourceBytes(const std::string& filePath,
                                                                               const std::string& assetName) {
    storage::Bytes bytes;
    net::KivFailMessage failure;
    if (net::OptimizedSingleResourceKivPackageParser::TryGetBytes(filePath, assetName, bytes, failure)) return bytes;
    ReportUnreadablePackage(filePath, failure);
    return std::nullopt;
}

std::string TodaysGoalsKivResourcesManager::GetResourceString(const std::string& filePath,
                                                              const std::string& assetName) {
    return std::string(TextOf(GetResourceBytes(filePath, assetName).value_or(storage::Bytes())));
}

std::vector<storage::Bytes> TodaysGoalsKivResourcesManager::GetMultipleResourceBytes(
    const std::string& filePath, const std::vector<std::string>& assetNames) {
    std::vector<storage::Bytes> files;
    net::KivFailMessage failure;
    std::error_code ignored;
    if (std::filesystem::exists(filePath, ignored) &&
        !net::OptimizedMultipleResourceKivPackageParser::TryGetByteFiles(filePath, assetNames, files, failure)) {
        ReportUnreadablePackage(filePath, failure);
    }
    return files;
}

}  // namespace vellicor::goals

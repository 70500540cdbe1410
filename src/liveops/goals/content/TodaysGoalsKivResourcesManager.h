#pragma once

#include <optional>
#include <string>
#include <vector>

#include "storage/Bytes.h"

namespace vellicor::goals {

// Reads resources out of a package file. A resource that the package lacks is not reported; any other failure is.
struct TodaysGoalsKivResourcesManager {
    static std::optional<storage::Bytes> GetResourceBytes(const std::string& filePath, const std::string& assetName);
    static std::string GetResourceString(const std::string& filePath, const std::string& assetName);
    // Returns all of them in one pass, or an empty list.
    static std::vector<storage::Bytes> GetMultipleResourceBytes(const std::string& filePath,
                                                                const std::vector<std::string>& assetNames);
};

}  // namespace vellicor::goals

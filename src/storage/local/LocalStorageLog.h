#pragma once

#include <string>

namespace vellicor::storage {

// What a folder holds, for developers: each record with its versions from early to late, then all other files.
struct LocalStorageLog {
    static std::string FilesInfo(const std::string& dataPath);
};

}  // namespace vellicor::storage

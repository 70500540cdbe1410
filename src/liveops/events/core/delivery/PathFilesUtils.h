#pragma once

#include <optional>
#include <string>

#include "liveops/events/core/Constants.h"
#include "storage/Bytes.h"

namespace vellicor::events {

// The files of one module under one of the two roots. Paths are relative to the module's directory. Nothing throws: an
// operation that fails says so, and gives the reason in `error`.
class PathFilesUtils {
public:
    static PathFilesUtils Syncable(std::string moduleDirectory = CoreModule::Directory);      // the player's records
    static PathFilesUtils Downloadable(std::string moduleDirectory = CoreModule::Directory);  // what can be fetched again

    std::string GetRootDirectory() const { return _root + "/" + _module; }
    std::string FullPath(const std::string& path) const { return GetRootDirectory() + "/" + path; }

    bool IsFileExists(const std::string& path) const;
    std::optional<storage::Bytes> TryGetFileBytes(const std::string& path, std::string* error = nullptr) const;

    // These two create the target's directory, and replace the target in one step.
    bool TrySaveFile(const std::string& path, storage::ByteView bytes, std::string* error = nullptr) const;
    bool TryMove(const std::string& from, const std::string& to, std::string* error = nullptr) const;

    // What is missing counts as removed. An empty path removes the module's whole directory.
    bool TryRemoveFile(const std::string& path, std::string* error = nullptr) const;
    bool TryRemoveDirectory(const std::string& path, std::string* error = nullptr) const;

private:
    PathFilesUtils(std::string root, std::string module) : _root(std::move(root)), _module(std::move(module)) {}

    template <class Operation>
    bool Try(const std::string& path, std::string* error, Operation operation) const;

    std::string _root, _module;
};

}  // namespace vellicor::events

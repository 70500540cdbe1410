/*
 * Carries out a module's file operations below its root directory. Except for IsFileExists, each
 * operation runs inside Try, which checks the path first and turns an exception into a false
 * result with a reason. The operations may therefore throw freely, and they receive the full path
 * while callers pass relative ones.
 */
#include "liveops/events/core/delivery/PathFilesUtils.h"

#include <filesystem>
#include <stdexcept>

#include "core/utils/ApplicationUtils.h"
#include "engine/Files.h"
#include "engine/Namespaces.h"

namespace vellicor::events {

namespace {

void CreateDirectoryOf(const std::string& file) {
    std::filesystem::create_directories(std::filesystem::path(file).parent_path());
}

}  // namespace

PathFilesUtils PathFilesUtils::Syncable(std::string moduleDirectory) {
    return {ApplicationUtils::OpsSaveDirectory(), std::move(moduleDirectory)};
}

PathFilesUtils PathFilesUtils::Downloadable(std::string moduleDirectory) {
    return {ApplicationUtils::OpsResources(), std::move(moduleDirectory)};
}

template <class Operation>
bool PathFilesUtils::Try(const std::string& path, std::string* error, Operation operation) const {
    try {
        // With an empty module name the module's directory would be the root itself, and
        // TryRemoveDirectory would delete everything under it.
        if (_module.empty()) throw std::invalid_argument("Submodule path is null");
        if (path.empty()) throw std::invalid_argument("File path is null");
        if (!StaysInFolder(path)) throw std::invalid_argument("File path leaves the module's directory");
        operation(FullPath(path));
        return true;
    } catch (const std::exception& failure) {
        // A full disk is reported in addition to the normal failure, even if the caller passes no
        // `error`.
        if (IsFullDisk(failure)) ReportFullDisk();
        if (error) *error = failure.what();
        return false;
    }
}

bool PathFilesUtils::IsFileExists(const std::string& path) const {
    std::error_code ignored;
    // The overload with an error code doesn't throw on a file system error, but answers false. A
    // directory isn't a regular file, so it gives false as well.
    return !_module.empty() && std::filesystem::is_regular_file(FullPath(path), ignored);
}

std::optional<storage::Bytes> PathFilesUtils::TryGetFileBytes(const std::string& path, std::string* error) const {
    std::optional<storage::Bytes> bytes;
    // The result of Try can be ignored: `bytes` stays empty unless the read has succeeded.
    Try(path, error, [&](const std::string& file) {
        if (!IsFileExists(path)) throw std::runtime_error("File not exists");
        bytes = ReadWholeFile(file);
    });
    return bytes;
}

bool PathFilesUtils::TrySaveFile(const std::string& path, storage::ByteView bytes, std::string* error) const {
    return Try(path, error, [&](const std::string& file) {
        CreateDirectoryOf(file);
        WriteWholeFile(file, bytes);
    });
}

bool PathFilesUtils::TryMove(const std::string& from, const std::string& to, std::string* error) const {
    return Try(to, error, [&](const std::string& target) {
        if (!IsFileExists(from)) throw std::runtime_error("from file not exists. path: '" + FullPath(from) + "'");
        CreateDirectoryOf(target);
        // A rename works only within one file system; source and target are both built from the
        // same module directory.
        std::filesystem::rename(FullPath(from), target);
    });
}

bool PathFilesUtils::TryRemoveFile(const std::string& path, std::string* error) const {
    // std::filesystem::remove doesn't throw for a missing file, which is why that case ends as a
    // success.
    return Try(path, error, [](const std::string& file) { std::filesystem::remove(file); });
}

bool PathFilesUtils::TryRemoveDirectory(const std::string& path, std::string* error) const {
    const std::string inside = path.empty() ? "everything" : path;  // the root itself is no path inside it
    return Try(inside, error, [&](const std::string& directory) {
        std::filesystem::remove_all(path.empty() ? GetRootDirectory() : directory);
    });
}

}  // namespace vellicor::events

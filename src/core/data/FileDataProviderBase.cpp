/*
 * Resolves keys to paths in one folder and leaves the contents of the files to the derived class,
 * through WriteFile and ReadFile. A bad key throws in GetPath before the disk is touched, except
 * in HasKey, which tests it first and answers false.
 */
#include "core/data/FileDataProviderBase.h"

#include <filesystem>
#include <stdexcept>

#include "engine/Files.h"

namespace vellicor::core {

namespace fs = std::filesystem;

FileDataProviderBase::FileDataProviderBase(std::string prepath, std::string extension)
    : _prepath(std::move(prepath)), _extension(std::move(extension)) {
    if (_prepath.empty()) throw std::invalid_argument("prepath is null or empty");
}

std::string FileDataProviderBase::GetPath(const std::string& key) const {
    if (!StaysInFolder(key)) throw std::invalid_argument("no key for a file: " + key);
    // The dot is added here, so the extension comes without one: "slot" with "dat" gives
    // "slot.dat".
    return fs::path(_prepath) / (_extension.empty() ? key : key + "." + _extension);
}

void FileDataProviderBase::Write(const std::string& key, const void* value, const ValueType& type) {
    WriteFile(GetPath(key), value, type);
}

bool FileDataProviderBase::Read(const std::string& key, void* value, const ValueType& type) {
    return ReadFile(GetPath(key), value, type);
}

void FileDataProviderBase::Delete(const std::string& key) {
    // A file that isn't there is no error.
    fs::remove(GetPath(key));
}

void FileDataProviderBase::DeleteAll() {
    if (!fs::is_directory(_prepath)) return;
    // Goes by what lies directly in the folder, not by keys or extension; sub-folders stay.
    for (const fs::directory_entry& entry : fs::directory_iterator(_prepath)) {
        if (entry.is_regular_file()) fs::remove(entry.path());
    }
}

bool FileDataProviderBase::HasKey(const std::string& key) {
    std::error_code error;
    return StaysInFolder(key) && fs::is_regular_file(GetPath(key), error);
}

}  // namespace vellicor::core

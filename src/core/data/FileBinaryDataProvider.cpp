/*
 * Maps keys to files below a folder that is fixed at construction by the data type and a
 * subfolder. Reading, saving and removing hand their work to one wrapper that tests the key and
 * turns exceptions into false.
 */
#include "core/data/FileBinaryDataProvider.h"

#include <filesystem>
#include <stdexcept>

#include "core/utils/ApplicationUtils.h"
#include "engine/EnumNames.h"
#include "engine/Files.h"

namespace vellicor::core {

namespace {

namespace fs = std::filesystem;

std::string GetPathForDataType(FileDataType dataType) {
    switch (dataType) {
        case FileDataType::GameSave:
            return ApplicationUtils::SaveDirectory();
        case FileDataType::GameContent:
            return ApplicationUtils::GameResources();
        case FileDataType::OpsSave:
            return ApplicationUtils::OpsSaveDirectory();
        case FileDataType::OpsContent:
            return ApplicationUtils::OpsResources();
    }
    throw std::runtime_error("There is no save path for type: " + EnumName(dataType));
}

// The key is tested before the work starts, so a refused key never touches the disk.
template <class Work>
bool Succeeds(const std::string& key, Work work) {
    try {
        if (!StaysInFolder(key)) return false;
        work();
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

}  // namespace

// Runs outside Succeeds, so a type without a folder throws from here.
FileBinaryDataProvider::FileBinaryDataProvider(FileDataType dataType, const std::string& subfolder)
    : _path(fs::path(GetPathForDataType(dataType)) / subfolder) {}

// Doesn't test the key: it gives a path even for keys that the other methods refuse.
std::string FileBinaryDataProvider::GetSaveKey(const std::string& key) {
    return fs::path(_path) / key;
}

bool FileBinaryDataProvider::GetData(const std::string& key, std::vector<uint8_t>& data) {
    // Cleared first, so a failed read doesn't leave the caller's old bytes behind.
    data.clear();
    return Succeeds(key, [&] { data = ReadWholeFile(GetSaveKey(key)); });
}

bool FileBinaryDataProvider::SaveData(const std::string& key, const std::vector<uint8_t>& data) {
    return Succeeds(key, [&] {
        std::string path = GetSaveKey(key);
        // A key such as "a/b" needs its folder "a" before the file can be written. Folders that
        // exist already are no error.
        fs::create_directories(fs::path(path).parent_path());
        WriteWholeFile(path, data);
    });
}

// A folder that isn't there can hold no file either, but asking for it is a failure.
bool FileBinaryDataProvider::RemoveData(const std::string& key) {
    return Succeeds(key, [&] {
        fs::path path = GetSaveKey(key);
        // Removing a missing file gives false without throwing, so a second removal of the same
        // key succeeds, too.
        if (!fs::remove(path) && !fs::is_directory(path.parent_path())) throw std::runtime_error("no such folder");
    });
}

}  // namespace vellicor::core

#pragma once

#include <filesystem>

namespace vellicor::desktop {

// The folder that a game stores its data in, held for this game alone: two would overwrite each other's progress.
class DataFolder {
public:
    // Makes the folder if need be, and rids it of files that a killed game left half-written. Throws when that fails or
    // another game holds it. The system lets go of it when the process ends, however that happens.
    explicit DataFolder(std::filesystem::path path);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;
    DataFolder& operator=(const DataFolder&) = delete;

    static DataFolder OfThePlayer();
    static DataFolder Temporary();  // removed with this object

    const std::filesystem::path& Path() const { return _path; }
    bool IsEmpty() const { return std::filesystem::is_empty(_path); }

private:
    DataFolder(std::filesystem::path path, bool isTemporary);

    std::filesystem::path _path;
    bool _isTemporary;
    int _lock = -1;
};

}  // namespace vellicor::desktop

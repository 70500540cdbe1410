#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace vellicor::devtools {

// Walks the downloaded resources, and damages, repairs or deletes single files. It never leaves its root and never
// follows a link: links are not listed, and a folder that is reached through one counts as missing.
class ResourceBrowser {
public:
    static constexpr std::string_view BackToParentDir = "..";
    static constexpr std::string_view EndOfBrokenFile = "_broken_file_end";

    struct Listing {
        std::vector<std::string> Directories;  // below the root, the first one is ".."
        std::vector<std::string> Files;        // in natural order
    };

    // `dataFolder` was chosen by the player and is trusted; `root` lies somewhere below it.
    ResourceBrowser(std::filesystem::path dataFolder, const std::filesystem::path& root);

    std::optional<Listing> List() const;  // returns nullopt if the current directory is missing
    void Enter(const std::string& directory);

    // These take the name of a file in the current directory, and do nothing if there is no such file. The last three
    // throw if the file can't be changed.
    bool IsBroken(const std::string& file) const;
    void Break(const std::string& file) const;
    void Fix(const std::string& file) const;
    void Delete(const std::string& file) const;

private:
    std::optional<std::filesystem::path> CurrentDirectory() const;
    std::optional<std::filesystem::path> PathOf(const std::string& file) const;

    std::filesystem::path _dataFolder;
    std::vector<std::string> _steps;  // from the data folder to the current directory
    size_t _stepsToRoot = 0;
};

}  // namespace vellicor::devtools

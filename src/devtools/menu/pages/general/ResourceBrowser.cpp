/*
 * Keeps the current place as a list of folder names below the data folder, and turns it into a
 * real path anew for each listing or change. Enter only edits that list. List, IsBroken, Break,
 * Fix and Delete go through CurrentDirectory, and the last four also through PathOf, which give
 * nothing unless each step is a real folder and the target a regular file.
 */
#include "devtools/menu/pages/general/ResourceBrowser.h"

#include <fstream>
#include <stdexcept>

#include "devtools/menu/PirkUiExtensions.h"

namespace vellicor::devtools {

namespace fs = std::filesystem;

namespace {

// Refuses whatever could lead out of the folder it is appended to: an empty name, the two dot
// names and a name with a slash.
bool IsSingleName(const std::string& name) {
    return !name.empty() && name != "." && name != ".." && name.find('/') == name.npos;
}

fs::file_type OwnTypeOf(const fs::path& path) {
    // symlink_status reports a link as a link, where status would report its target. The error
    // code keeps a missing path from throwing.
    std::error_code unknown;
    return fs::symlink_status(path, unknown).type();
}

}  // namespace

ResourceBrowser::ResourceBrowser(fs::path dataFolder, const fs::path& root) : _dataFolder(std::move(dataFolder)) {
    // With the data folder "/d" and the root "/d/a/b", the steps are "a" and "b" and _stepsToRoot
    // is 2.
    for (const fs::path& step : root.lexically_relative(_dataFolder)) _steps.push_back(step);
    _stepsToRoot = _steps.size();
}

std::optional<ResourceBrowser::Listing> ResourceBrowser::List() const {
    const std::optional<fs::path> directory = CurrentDirectory();
    if (!directory) return std::nullopt;
    Listing listing;
    for (const fs::directory_entry& entry : fs::directory_iterator(*directory)) {
        const fs::file_type type = OwnTypeOf(entry.path());
        if (type == fs::file_type::directory) listing.Directories.push_back(entry.path().filename());
        if (type == fs::file_type::regular) listing.Files.push_back(entry.path().filename());
    }
    PirkUiExtensions::SortReadable(listing.Files);
    if (_steps.size() > _stepsToRoot) listing.Directories.emplace(listing.Directories.begin(), BackToParentDir);
    return listing;
}

void ResourceBrowser::Enter(const std::string& directory) {
    if (IsSingleName(directory)) _steps.push_back(directory);
    // ".." is no single name, so it is never pushed as a step. At the root it does nothing.
    if (directory == BackToParentDir && _steps.size() > _stepsToRoot) _steps.pop_back();
}

bool ResourceBrowser::IsBroken(const std::string& file) const {
    const std::optional<fs::path> path = PathOf(file);
    if (!path) return false;
    std::string end(EndOfBrokenFile.size(), '\0');
    std::ifstream stream(*path, std::ios::binary);
    // In a file shorter than the mark the seek fails, nothing is read, and the file counts as not
    // broken.
    stream.seekg(-std::ssize(end), std::ios::end).read(end.data(), std::ssize(end));
    return stream && end == EndOfBrokenFile;
}

void ResourceBrowser::Break(const std::string& file) const {
    const std::optional<fs::path> path = PathOf(file);
    // A second mark is never added, because Fix takes off just one.
    if (!path || IsBroken(file)) return;
    std::ofstream stream(*path, std::ios::binary | std::ios::app);
    if (!(stream << EndOfBrokenFile << std::flush)) throw std::runtime_error(path->string() + " can't be written");
}

void ResourceBrowser::Fix(const std::string& file) const {
    const std::optional<fs::path> path = PathOf(file);
    // The mark has 16 bytes: Break turns a file of 100 bytes into 116, and this cuts it back to
    // 100.
    if (path && IsBroken(file)) fs::resize_file(*path, fs::file_size(*path) - EndOfBrokenFile.size());
}

void ResourceBrowser::Delete(const std::string& file) const {
    if (const std::optional<fs::path> path = PathOf(file)) fs::remove(*path);
}

// Every use checks the whole way again, because a folder may have been replaced since it was listed.
std::optional<fs::path> ResourceBrowser::CurrentDirectory() const {
    fs::path path = _dataFolder;
    for (const std::string& step : _steps) {
        path /= step;
        // The check runs at each level, since a link in the middle of the path would lead
        // elsewhere just as well as one at its end.
        if (!IsSingleName(step) || OwnTypeOf(path) != fs::file_type::directory) return std::nullopt;
    }
    return path;
}

std::optional<fs::path> ResourceBrowser::PathOf(const std::string& file) const {
    const std::optional<fs::path> directory = CurrentDirectory();
    if (!directory || !IsSingleName(file) || OwnTypeOf(*directory / file) != fs::file_type::regular)
        return std::nullopt;
    return *directory / file;
}

}  // namespace vellicor::devtools

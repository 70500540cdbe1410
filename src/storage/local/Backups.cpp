#include "storage/local/Backups.h"

#include <dirent.h>

#include <algorithm>
#include <cerrno>
#include <chrono>
#include <filesystem>
#include <memory>
#include <system_error>

#include "core/extensions/ParseWhole.h"
#include "engine/Namespaces.h"

namespace vellicor::storage {

namespace fs = std::filesystem;

namespace {

std::optional<int64_t> Number(std::string_view text) {
    int64_t number = 0;
    return ParseWhole(text, number) && number >= 0 ? std::optional(number) : std::nullopt;
}

// Every save lists the folder that holds all records. This takes a fifth of the time of std::filesystem, which makes a
// path of each name.
std::error_code ForEachName(const std::string& folder, auto see) {
    const std::unique_ptr<DIR, int (*)(DIR*)> opened(opendir(folder.c_str()), &closedir);
    while (opened) {
        errno = 0;
        const dirent* entry = readdir(opened.get());
        if (!entry) break;
        see(std::string_view(entry->d_name));
    }
    return {errno, std::generic_category()};
}

// Oldest first: what stands after the gap comes before what stands in front of it.
void Sort(std::vector<int>& ids) {
    std::ranges::sort(ids);
    auto gap = std::ranges::adjacent_find(ids, [](int id, int next) { return next != id + 1; });
    if (gap != ids.end()) std::ranges::rotate(ids, gap + 1);
}

}  // namespace

std::optional<PathData> PathData::Create(const std::string& fullPath) {
    fs::path path(fullPath);
    if (!path.has_filename() || fullPath.find('\0') != std::string::npos) return std::nullopt;
    std::string directory = path.has_parent_path() ? path.parent_path().string() : ".";
    return PathData{fullPath, std::move(directory), path.filename().string()};
}

Backups::Backups(const PathData& record, int saveFilesCount)
    : _stem(record.FullPath + BackupPostfix), _saveFilesCount(saveFilesCount) {
    List(record);
    Sort(_ids);
}

void Backups::List(const PathData& record) {
    const std::string prefix = record.FileName + BackupPostfix;
    std::vector<std::pair<int64_t, std::string>> aside;
    const std::error_code error = ForEachName(record.PathToDirectory, [&](std::string_view name) {
        if (!name.starts_with(prefix)) return;
        const std::string_view rest = name.substr(prefix.size());
        const std::optional<int64_t> id = rest.size() >= 2 ? Number(rest.substr(0, 2)) : std::nullopt;
        const std::string path = fs::path(record.PathToDirectory) / name;
        if (id && rest.size() == 2) {
            _ids.push_back(static_cast<int>(*id));
        } else if (rest.size() <= 2) {
            Misnamed.push_back(path);
        } else if (const std::optional<int64_t> order = Number(rest.substr(3)); id && rest[2] == '~' && order) {
            aside.emplace_back(*order, path);
        }
    });
    bool isThere = error != std::errc::no_such_file_or_directory && error != std::errc::not_a_directory;
    if (error && isThere) ListingError = error.message();
    std::ranges::sort(aside);
    for (auto& [order, path] : aside) SetAside.push_back(std::move(path));
    if (!aside.empty()) _lastNumberAside = aside.back().first;
}

std::string Backups::PathOf(int id) const {
    return _stem + static_cast<char>('0' + id / 10) + static_cast<char>('0' + id % 10);
}

std::vector<std::string> Backups::NewestFirst() const {
    std::vector<std::string> files = SetAside;
    for (int id : _ids) files.push_back(PathOf(id));
    std::ranges::reverse(files);
    return files;
}

std::vector<std::string> Backups::All() const {
    std::vector<std::string> files = NewestFirst();
    files.insert(files.end(), Misnamed.begin(), Misnamed.end());
    files.push_back(UnfinishedFile());
    return files;
}

std::vector<std::string> Backups::TakeSurplus() {
    std::vector<std::string> surplus;
    while (_ids.size() > static_cast<size_t>(_saveFilesCount)) {
        surplus.push_back(PathOf(_ids.front()));
        _ids.erase(_ids.begin());
    }
    return surplus;
}

Backups::WritePlan Backups::PlanWrite() const {
    int next = _ids.empty() || _ids.back() >= _saveFilesCount ? 0 : _ids.back() + 1;
    WritePlan plan{PathOf(next), {}};
    // By the clock, so that no name comes back while somebody may still be about to delete it.
    auto now = std::chrono::system_clock::now().time_since_epoch();
    int64_t aside =
        std::max<int64_t>(_lastNumberAside, std::chrono::duration_cast<std::chrono::microseconds>(now).count());
    std::vector<int> rest = _ids;
    // After another number of files was kept, the new one may need more room to be seen as the newest.
    auto isSeenAsNewest = [&] {
        std::vector<int> after = rest;
        after.push_back(next);
        Sort(after);
        return after.back() == next && std::ranges::find(rest, next) == rest.end();
    };
    while (!rest.empty() && (rest.size() >= static_cast<size_t>(_saveFilesCount) || !isSeenAsNewest())) {
        std::string path = PathOf(rest.front());
        plan.Outdated.emplace_back(path, path + "~" + std::to_string(++aside));
        rest.erase(rest.begin());
    }
    return plan;
}

}  // namespace vellicor::storage

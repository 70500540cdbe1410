/*
 * Walks a folder with all its subfolders and sorts the regular files into versions of records and
 * others. The path up to the backup postfix identifies a record, and its versions are then listed
 * afresh through Backups. The result is one text for people to read.
 */
#include "storage/local/LocalStorageLog.h"

#include <sys/stat.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "engine/DateTime.h"
#include "storage/local/Backups.h"

namespace vellicor::storage {

namespace fs = std::filesystem;

namespace {

std::string LastWriteTime(const std::string& path) {
    struct stat status{};
    // If stat fails, the zeroed struct yields the start of Unix time.
    stat(path.c_str(), &status);
    return DateTime::FromUnixSeconds(status.st_mtime).ToLocalTime().ToText();
}

}  // namespace

std::string LocalStorageLog::FilesInfo(const std::string& dataPath) {
    // Sets, so that three versions of one record become a single entry, and the output is sorted
    // by path.
    std::set<std::string> records, others;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(dataPath)) {
        if (!entry.is_regular_file()) continue;
        std::string path = entry.path();
        // Without the postfix this is npos, and substr then takes the whole path.
        size_t postfix = path.find(Backups::BackupPostfix);
        (postfix == std::string::npos ? others : records).insert(path.substr(0, postfix));
    }
    std::string text = "Captured Files: \n";
    for (const std::string& record : records) {
        text += "\nfile: " + fs::path(record).filename().string() + " - backups from early to late:\n";
        // 11 is the largest number of files a record can have: 10 backups and the newest.
        std::vector<std::string> files = Backups(*PathData::Create(record), 11).NewestFirst();
        std::ranges::reverse(files);
        for (const std::string& file : files) {
            text += " -- " + fs::path(file).filename().string() + " - last write time: " + LastWriteTime(file) + "\n";
        }
    }
    if (!others.empty()) text += "\nOther Files: \n";
    for (const std::string& other : others) text += "\n - " + fs::path(other).filename().string() + "\n";
    return text;
}

}  // namespace vellicor::storage

/*
 * Keeps content in a folder together with an index file that lists it. The constructor loads the
 * index into a set; a change to the set writes the whole index again. A path counts as content
 * only if the set lists it and its file exists, so neither a leftover file nor a stale entry is
 * enough. A failed index write or file removal goes to VuntAnalytics, not to the caller.
 */
#include "net/vunt/VuntCacheController.h"

#include <filesystem>

#include "net/PlainPath.h"
#include "net/vunt/VuntAnalytics.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::net {

namespace fs = std::filesystem;

VuntCacheController::VuntCacheController(FileDataType contentType, const std::string& subfolder)
    : _files(contentType, fs::path("com.talvenor.vunt") / subfolder) {
    LoadIndex();
}

bool VuntCacheController::IsValidPath(const std::string& relativePath) {
    return IsPlainPath(relativePath) && FirstPartOf(relativePath) != IndexName;
}

bool VuntCacheController::HasContent(const std::string& relativePath) {
    std::error_code missing;
    return _index.contains(relativePath) && fs::is_regular_file(GetContentPath(relativePath), missing);
}

void VuntCacheController::AddContent(const std::string& relativePath) {
    if (_index.insert(relativePath).second) SaveIndex();
}

void VuntCacheController::RemoveContent(const std::string& relativePath) {
    std::error_code error;
    // The path check keeps the removal inside the folder and away from the index file.
    if (!IsValidPath(relativePath) || !fs::is_regular_file(GetContentPath(relativePath), error)) return;
    if (!fs::remove(GetContentPath(relativePath), error)) {
        return VuntAnalytics::Report(VuntAnalytics::Reason::write_exception, relativePath, error.message());
    }
    // The entry goes only after its file, so a failed removal leaves both in place. For "a/b/c"
    // the walk below then tries "a/b" and "a", and stops at the empty path before it reaches the
    // cache folder itself.
    if (_index.erase(relativePath)) SaveIndex();
    // Removing a folder that isn't empty fails, which ends the walk.
    fs::path folder = fs::path(relativePath).parent_path();
    while (!folder.empty() && fs::remove(GetContentPath(folder), error)) folder = folder.parent_path();
}

void VuntCacheController::LoadIndex() {
    std::error_code missing;
    // No index yet is the normal state of a new cache and is not reported.
    if (!fs::exists(_files.GetSaveKey(IndexName), missing)) return;
    storage::Bytes bytes;
    std::shared_ptr<VuntCachedContentData> record;
    if (!_files.GetData(IndexName, bytes)) {
        VuntAnalytics::Report(VuntAnalytics::Reason::read_exception, IndexName, "Issue with retrieving file");
    } else if (bytes.empty()) {
        VuntAnalytics::Report(VuntAnalytics::Reason::no_data, IndexName, "data is null or empty");
    } else if (storage::JexoSerializer::TryDeserialize(bytes, record) && record) {
        // Paths read from disk pass the same check as new ones, so an entry that fails it is
        // dropped here and is gone from the file after the next save.
        std::ranges::copy_if(record->CachedData, std::inserter(_index, _index.end()), &IsValidPath);
    }
}

void VuntCacheController::SaveIndex() {
    storage::Bytes bytes;
    VuntCachedContentData record{{_index.begin(), _index.end()}};
    if (!storage::JexoSerializer::TrySerialize(record, bytes) || !_files.SaveData(IndexName, bytes)) {
        VuntAnalytics::Report(VuntAnalytics::Reason::write_exception, IndexName, "issue with updating file");
    }
}

}  // namespace vellicor::net

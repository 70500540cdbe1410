#pragma once

#include <set>
#include <string>
#include <vector>

#include "core/data/FileBinaryDataProvider.h"
#include "engine/Describe.h"

namespace vellicor::net {

// The index: the relative paths whose files are complete and verified.
struct VuntCachedContentData {
    std::vector<std::string> CachedData;

    static void Describe(auto& fields) {
        fields.template Class<VuntCachedContentData>(ClassId(1), ContainerId(1));
        fields("CachedData", &VuntCachedContentData::CachedData, At(1), Array);
    }
};

// The folder of cached content and its index. Main thread only.
class VuntCacheController {
public:
    static constexpr const char* IndexName = "vunt_content.data";

    // A rooted subfolder is the folder itself.
    VuntCacheController(FileDataType contentType, const std::string& subfolder);

    // Paths come from servers: a valid one stays inside the folder and spares the index.
    static bool IsValidPath(const std::string& relativePath);
    std::string GetContentPath(const std::string& relativePath) { return _files.GetSaveKey(relativePath); }

    bool HasContent(const std::string& relativePath);  // it is listed and its file exists
    void AddContent(const std::string& relativePath);
    void RemoveContent(const std::string& relativePath);  // with its file, and the folders that it leaves empty

private:
    void LoadIndex();
    void SaveIndex();

    FileBinaryDataProvider _files;
    std::set<std::string> _index;
};

}  // namespace vellicor::net

#pragma once

#include <string>

namespace vellicor::net {

// The cache's layout: each resource is a file under its id, with its meta record beside it.
struct CachePaths {
    static constexpr const char* CachedFolderPath = "/brolt_cache/";
    static constexpr const char* TalvenorMetaFormat = ".qmf";
    static constexpr const char* CoordCacheFileName = "coord";

    std::string PathToCacheFolder;

    std::string GetPathToCachedFile(const std::string& fileName) const { return PathToCacheFolder + fileName; }
    std::string GetMetaPath(const std::string& id) const { return GetPathToCachedFile(id) + TalvenorMetaFormat; }
    std::string CoordPath() const { return GetPathToCachedFile(CoordCacheFileName); }
};

}  // namespace vellicor::net

#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "net/brolt/BroltRecords.h"
#include "net/brolt/CachePaths.h"
#include "storage/Bytes.h"

namespace vellicor::net {

using ResourceIds = std::vector<std::string>;
using ResourceBytes = std::map<std::string, storage::Bytes>;

// The disk cache of remote resources, used from the main thread. Reads of bytes, writes and the expiry pass run one
// after the other in the background, so none of them sees half of another's work. Failures are reported, never thrown.
class CacheController : public Object {
public:
    // Migrates an old cache, and starts deleting what has expired.
    CacheController();

    bool IsResourceCached(const std::string& id) const { return ProvideResourcePath(id).has_value(); }
    bool IsCachingResource(const std::string& id) const { return _cachingResources.contains(id); }
    std::optional<std::string> ProvideResourcePath(const std::string& id) const;
    std::optional<CachedResourceMetaV2> GetCachedResourceMeta(const std::string& id) const;

    // Calls back once with those resources that could be read and have the right checksum; a copy that has not is
    // deleted. The call comes at once if none is cached, and after the time-out (0: none) at the latest.
    void ProvideResourcesAsDictionary(const ResourceIds& ids, int timeOutSeconds,
                                      std::function<void(ResourceBytes)> onComplete);
    void CacheResource(const std::string& id, storage::Bytes bytes, CachedResourceMetaV2 meta,
                       std::function<void(bool isCached)> onCachedStateUpdated);
    void UpdateResourceExpirationSeconds(const std::string& id, int seconds);
    void ClearCachedResource(const std::string& id);

    void CacheCoord(const CoordContentResponseModelV2& model);
    std::optional<storage::Bytes> GetCoordsContent() const;
    void ClearCoordsContent();

private:
    CachePaths _paths;
    std::multiset<std::string> _cachingResources;
};

}  // namespace vellicor::net

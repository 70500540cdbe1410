#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "net/http/ENetworkRequestModel.h"
#include "net/vunt/VuntCacheController.h"

namespace vellicor::engine {
class Bundle;
class BundleFile;
}  // namespace vellicor::engine

namespace vellicor::net {

class ENetwork;

// What one caller asks for. A caller that joins a running download of the same path adds only its callbacks and its
// permission to cache; the rest stays as the first caller set it.
struct VuntContentRequest {
    std::string ContentRelativePath;
    uint32_t Crc = 0;                        // 0: not checked
    std::vector<std::string> CdnCollection;  // tried in order; the path is appended to each as it is
    int Priority = 0;
    bool CacheAvailable = true;
    bool InternetCheck = true;
    float TimeOutSeconds = 0;
    float StallSeconds = 0;
    std::vector<int> RetryDelays = ENetworkRequestModel::DefaultRetryDelays();  // for each CDN

    std::function<void(uint64_t contentRequestId)> OnRegister;      // first of all, before the request returns
    Action OnCached;                                                // not for content that was cached already
    std::function<void(const std::shared_ptr<Bundle>&)> OnSuccess;  // callers of one download share the bundle
    Action OnFailed;                                                // after the last CDN
    // In place of OnSuccess, for a caller that unpacks the file itself. Even cached content then comes in a later frame,
    // since it is read in the background.
    std::function<void(const std::shared_ptr<const BundleFile>&)> OnRead;
};

// Content bundles by their relative paths: from the disk cache, or else downloaded, checked and cached.
class IVuntContentProvider {
public:
    virtual ~IVuntContentProvider() = default;

    virtual bool ContentCached(const std::string& contentRelativePath) = 0;
    // Downloads into the cache without loading. Calls nothing if the content is cached already.
    virtual void CacheContent(VuntContentRequest request) = 0;
    // With OnSuccess, cached content is delivered before the call returns.
    virtual void RequestContent(VuntContentRequest request) = 0;
    // Ends the retries of a running download; each remaining CDN gets one attempt.
    virtual void ForceUseLastAttemptRequestContent(const std::string& contentRelativePath) = 0;
    virtual void InvalidateContent(const std::string& contentRelativePath) = 0;
    // Calls nothing. The download goes on while it has other callers.
    virtual void AbortRequest(uint64_t contentRequestId) = 0;
};

class VuntContentProvider : public Object, public IVuntContentProvider {
public:
    VuntContentProvider(Ref<ENetwork> network, FileDataType contentType, const std::string& subfolder);

    bool ContentCached(const std::string& contentRelativePath) override {
        return _cache.HasContent(contentRelativePath);
    }
    void CacheContent(VuntContentRequest request) override;
    void RequestContent(VuntContentRequest request) override;
    void ForceUseLastAttemptRequestContent(const std::string& contentRelativePath) override;
    void InvalidateContent(const std::string& contentRelativePath) override {
        _cache.RemoveContent(contentRelativePath);
    }
    void AbortRequest(uint64_t contentRequestId) override;

private:
    struct VuntContentRequestModel;
    struct Checked;
    using Model = std::shared_ptr<VuntContentRequestModel>;
    using Body = std::shared_ptr<const std::string>;
    using File = std::shared_ptr<const BundleFile>;

    void LoadCached(const Model& model);
    void OnCachedRead(const Model& model, const File& file);
    void Download(const Model& model);
    void Check(const Model& model, const Body& body);
    static Checked CheckAndStore(const std::string& body, const std::string& name, uint32_t crc,
                                 const std::string& file);
    void OnChecked(const Model& model, const Body& body, const Checked& checked);
    void TryNextCdn(const Model& model);
    void Answer(const Model& model, const File& file, bool wasCachedNow);
    static void TellCached(const VuntContentRequestModel& model);

    Ref<ENetwork> _network;
    VuntCacheController _cache;
    std::map<std::string, Model> _running;  // by path
    std::map<uint64_t, Model> _byCaller;
    uint64_t _lastId = 0;
};

}  // namespace vellicor::net

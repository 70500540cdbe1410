#pragma once

#include <functional>
#include <map>

#include "app/analytics/EventsSenders.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/catalogue/OrvilCatalogProvider.h"

namespace vellicor::engine {
class Bundle;
class Node;
}
namespace vellicor::net {
class IVuntContentProvider;
struct VuntContentRequest;
}  // namespace vellicor::net

namespace vellicor::levels {

// The game's client of the content catalogue. It knows which levels there are (Orvil.cpp), and brings their bundles
// from the application, the cache or the content servers (OrvilContent.cpp).
class Orvil : public ILevelCatalog {
public:
    // The level object belongs to the callback. If it is null, the reason says why.
    using LevelCallback = std::function<void(std::shared_ptr<Node> levelObject, app::DownloadErrorReason reason)>;

    explicit Orvil(const OrvilInitializationData& data);
    // Asks for both catalogues. The server chooses each by the A/B groups that its provider names.
    void Init(Ref<savedata::AdditionalLevelsProvider> playersLevels, GroupsProvider regularGroupsProvider,
              GroupsProvider bonusGroupsProvider);

    OrvilBuiltInResources& BuiltInResources() const { return *_builtInResources; }
    OrvilRegularCatalogProvider& RegularCatalog() const { return *_regularCatalog; }
    const std::shared_ptr<OrvilBonusCatalogProvider>& BonusCatalog() const { return _bonusCatalog; }

    // ---- The catalogues. Only these four leave a catalogue unread. ----
    bool IsRegularCatalogInitialized() const { return _regularCatalog->CatalogInitialized(); }
    bool IsBonusCatalogInitialized() const { return _bonusCatalog->CatalogInitialized(); }
    Event<>& OnRegularCatalogInitialized() { return _regularCatalog->OnRemoteCatalogInitialized; }
    Event<>& OnBonusCatalogInitialized() { return _bonusCatalog->OnRemoteCatalogInitialized; }

    void ReloadRegularCatalog() { _regularCatalog->AttemptRequestCatalog(); }
    void ReloadRegularCatalogImmediate(int catalogId) override;
    void UseNewestRegularCatalog() override { _regularCatalog->UseNewestCatalog(); }
    void AddCatalogChangeBlocker(const Object* blocker) override;
    void RemoveCatalogChangeBlocker(const Object* blocker) override;

    // ---- Which levels there are ----
    int BuiltInLevelsCount() override;
    bool TryGetBuiltInLevelId(int index, int& orvilId) override;

    const std::vector<OrvilLevel>& RegularCatalogLevels();  // valid until the catalogue changes
    int RegularCatalogLevelsCount() override { return static_cast<int>(RegularCatalogLevels().size()); }
    levels::CdnCollection RegularCatalogCdnCollection() override;
    LevelContentMeta GetRegularLevel(int index) override;

    const std::vector<OrvilBonusLevel>& BonusCatalogLevels();
    levels::CdnCollection BonusCatalogCdnCollection();
    bool SearchBonusByOrvilId(int orvilId, LevelContentMeta& level, uint32_t& availableDate) override;

    // ---- Content ----
    // Paths below a content server and below the cache: "0/1234/level.bundle".
    static std::string GetLevelContentPath(int levelId, uint8_t quality);
    static std::string GetLevelPreviewContentPath(int levelId, uint8_t quality);
    bool HasCachedContent(const std::string& contentPath) const;

    // These download ahead of need. A level that is here already is a success at once.
    virtual void CacheProgressionLevel(const LevelContentMeta& meta, const Action& onSuccess, const Action& onFailed);
    virtual void CacheProgressionLevelPreview(const LevelContentMeta& meta);
    // A level always arrives in a later frame; a failure may come within the call.
    virtual void GetLevel(const LevelContentMeta& meta, const LevelCallback& callback);
    // Deletes the level's bundles and keeps its preview.
    virtual void ClearLevel(int orvilId);

    void GetLevelPreview(const LevelContentRequestData& request, const PreviewCallback& callback) override;
    void ReleasePreview(const LevelContentRequestData& request) override;
    void ClearContent(int levelId, uint8_t quality) override;

private:
    net::VuntContentRequest RequestFor(std::string path, uint32_t crc, const levels::CdnCollection& servers) const;
    std::string ChooseLevelPath(const LevelContentMeta& meta);
    void FetchLevel(const std::string& path, const LevelContentMeta& meta, const LevelCallback& callback);
    void GetBuiltInPreview(const std::string& path, const PreviewCallback& callback);
    void RequestPreview(const std::string& path, uint32_t crc, const PreviewCallback& callback);

    std::shared_ptr<OrvilBuiltInResources> _builtInResources;
    std::shared_ptr<OrvilRegularCatalogProvider> _regularCatalog;
    std::shared_ptr<OrvilBonusCatalogProvider> _bonusCatalog;
    Ref<net::IInternetStateProvider> _internet;
    std::shared_ptr<OrvilServerLink> _link;  // of the regular catalogue
    std::shared_ptr<net::IVuntContentProvider> _content;
    std::map<uint64_t, std::string> _runningPreviews;                // their paths, by the cache's request id
    std::map<std::string, std::shared_ptr<Bundle>> _loadedPreviews;  // by path
    // These are few, and the gallery's first page: once loaded, they are kept. By path.
    std::map<std::string, std::shared_ptr<LevelPreview>> _builtInPreviews;
};

}  // namespace vellicor::levels

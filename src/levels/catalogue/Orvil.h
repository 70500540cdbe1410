#pragma once

#include <functional>

#include "app/analytics/EventsSenders.h"
#include "app/config/AbGroupsWrapper.h"
#include "levels/catalogue/ILevelCatalog.h"
#include "levels/catalogue/OrvilCatalogProvider.h"

namespace vellicor::engine {
class Node;
}  // namespace vellicor::engine

namespace vellicor::levels {

class OrvilBuiltInResources;

// The game's client of the content catalogue: it knows the levels that there are, and brings their content. Until it
// has a server to ask, that is what the application was shipped with.
class Orvil : public ILevelCatalog {
public:
    // The level object, which belongs to whoever takes it; none with a reason.
    using LevelCallback = std::function<void(std::shared_ptr<Node> levelObject, app::DownloadErrorReason reason)>;
    using GroupsProvider = std::shared_ptr<app::IActualGroupsProvider>;

    Orvil(std::shared_ptr<OrvilBuiltInResources> builtInResources, savedata::SaveDataStorage& storage);
    // The server chooses each catalogue by the A/B groups that its provider names.
    void Init(Ref<savedata::AdditionalLevelsProvider> playersLevels, GroupsProvider regularGroupsProvider,
              GroupsProvider bonusGroupsProvider);
    std::vector<std::string> RegularCatalogGroups() const { return _regularGroupsProvider->ActualGroups(); }
    std::vector<std::string> BonusCatalogGroups() const { return _bonusGroupsProvider->ActualGroups(); }

    bool IsRegularCatalogInitialized() const { return _regularCatalog->CatalogInitialized(); }
    Event<>& OnRegularCatalogInitialized() { return _regularCatalog->OnRemoteCatalogInitialized; }

    OrvilBuiltInResources& BuiltInResources() const { return *_builtInResources; }
    OrvilRegularCatalogProvider& RegularCatalog() const { return *_regularCatalog; }
    const std::shared_ptr<OrvilBonusCatalogProvider>& BonusCatalog() const { return _bonusCatalog; }

    // ---- Which levels there are ----
    int BuiltInLevelsCount() override;
    bool TryGetBuiltInLevelId(int index, int& orvilId) override;
    int RegularCatalogLevelsCount() override;
    LevelContentMeta GetRegularLevel(int index) override;
    levels::CdnCollection RegularCatalogCdnCollection() override;
    bool SearchBonusByOrvilId(int orvilId, LevelContentMeta& level, uint32_t& availableDate) override;

    // ---- Content ----
    // Ahead of need; a level that is here already is a success at once.
    virtual void CacheProgressionLevel(const LevelContentMeta& meta, const Action& onSuccess, const Action& onFailed);
    virtual void CacheProgressionLevelPreview(const LevelContentMeta& meta);
    virtual void GetLevel(const LevelContentMeta& meta, const LevelCallback& callback);
    void GetLevelPreview(const LevelContentRequestData& request, const PreviewCallback& callback) override;
    // Forgets what was downloaded of a level.
    virtual void ClearLevel(int orvilId);

private:
    std::shared_ptr<OrvilBuiltInResources> _builtInResources;
    std::shared_ptr<OrvilRegularCatalogProvider> _regularCatalog;
    std::shared_ptr<OrvilBonusCatalogProvider> _bonusCatalog;
    GroupsProvider _regularGroupsProvider, _bonusGroupsProvider;
};

}  // namespace vellicor::levels

#pragma once

#include <vector>

#include "engine/assets/Asset.h"

namespace vellicor::levels {

struct BuiltInLevel {
    int LevelOrvilId = -1;
    std::string Content;  // its folder among the level bundles of the assets, "0/7"; may be empty

    static void Describe(auto& fields) {
        fields.template Class<BuiltInLevel>();
        fields("levelOrvilId", &BuiltInLevel::LevelOrvilId);
        fields("content", &BuiltInLevel::Content);
    }
};

// The levels that are shipped with the application, in their order in the gallery.
class OrvilBuiltInResources : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<OrvilBuiltInResources, Asset>();
        fields("levels", &OrvilBuiltInResources::_builtInLevels);
    }

    OrvilBuiltInResources() = default;
    explicit OrvilBuiltInResources(std::vector<BuiltInLevel> levels) : _builtInLevels(std::move(levels)) {}

    int LocalLevelsCount() const { return static_cast<int>(_builtInLevels.size()); }
    bool TryGetLevelOrvilIdByIndex(int index, int& orvilId) const;  // -1 and false without one
    bool HasLevel(int orvilId) const { return Find(orvilId) != nullptr; }
    bool HasLevelPreview(int orvilId) const { return HasLevel(orvilId); }

    // These return false if the level isn't built in. An entry without content yields an empty path.
    bool TryGetLevel(int orvilId, std::string& bundlePath) const;
    bool TryGetPreview(int orvilId, std::string& bundlePath) const;

private:
    const BuiltInLevel* Find(int orvilId) const;

    std::vector<BuiltInLevel> _builtInLevels;
};

// The sets of built-in levels: the usual one, and the one for pieces without contours.
class OrvilBuiltInResourcesProvider : public Asset {
public:
    using Resources = std::shared_ptr<OrvilBuiltInResources>;

    static void Describe(auto& fields) {
        fields.template Class<OrvilBuiltInResourcesProvider, Asset>();
        fields("builtInResources", &OrvilBuiltInResourcesProvider::_builtInResources);
        fields("softPiecesBuiltInResources", &OrvilBuiltInResourcesProvider::_softPiecesBuiltInResources);
    }

    OrvilBuiltInResourcesProvider() = default;
    OrvilBuiltInResourcesProvider(Resources builtInResources, Resources softPiecesBuiltInResources)
        : _builtInResources(std::move(builtInResources)),
          _softPiecesBuiltInResources(std::move(softPiecesBuiltInResources)) {}

    const Resources& BuiltInResources() const { return _builtInResources; }
    const Resources& GetResources(bool isUseSoftPiecesPack) const {
        return isUseSoftPiecesPack ? _softPiecesBuiltInResources : _builtInResources;
    }

private:
    Resources _builtInResources, _softPiecesBuiltInResources;
};

// The set of this run.
class OrvilBuiltInResourcesWrapper : public Object {
public:
    explicit OrvilBuiltInResourcesWrapper(std::shared_ptr<OrvilBuiltInResourcesProvider> provider)
        : _provider(std::move(provider)) {}

    void Initialize(bool isUseSoftPiecesPack) { _resources = _provider->GetResources(isUseSoftPiecesPack); }
    // Before that it is the usual set, and a report.
    const std::shared_ptr<OrvilBuiltInResources>& BuiltInResources() const;

private:
    std::shared_ptr<OrvilBuiltInResourcesProvider> _provider;
    std::shared_ptr<OrvilBuiltInResources> _resources;
};

}  // namespace vellicor::levels

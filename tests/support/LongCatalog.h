/*
 * Puts a catalogue with a chosen number of levels in front of the game's own and counts what is
 * asked of it. Install makes it and registers it together with a new preview loader. Most calls go
 * on to the real catalogue, while the public switches decide whether previews are passed on, held
 * or failed. DeliverPreviews later sends the held ones on their way.
 */
#pragma once

#include <vector>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "levels/assets/PreviewLoader.h"
#include "levels/catalogue/Orvil.h"
#include "tests/support/ReplaceService.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {

// A catalogue of any length for the running game. Its levels repeat the built-in ones, and its previews can be held back
// or fail.
class LongCatalog : public levels::ILevelCatalog {
public:
    // Tests may change these while the game runs; the next call goes by the new value.
    int RemoteLevels = 0;
    bool HoldsPreviews = false, FailsPreviews = false;
    bool KnowsBonusLevels = false;
    // The first two only grow, while Blockers is a balance that returns to zero when each added
    // blocker has been removed.
    int Requests = 0, Releases = 0, Blockers = 0;

    // Takes the place of the game's catalogue, for galleries that are made from now on.
    static Ref<LongCatalog> Install(int remoteLevels) {
        auto catalog = std::make_shared<LongCatalog>();
        catalog->RemoteLevels = remoteLevels;
        ReplaceService<levels::ILevelCatalog>(catalog);
        // A loader is given its catalogue when it is made, so the new catalogue needs a new
        // loader.
        ReplaceService<levels::PreviewLoader>(std::make_shared<levels::PreviewLoader>(catalog));
        return catalog;
    }
    void DeliverPreviews() {
        // Cleared first, so that a request made from within a callback is passed on at once. The
        // list is emptied before the loop for the same reason: a callback cannot change what is
        // being walked.
        HoldsPreviews = false;
        for (const auto& [request, callback] : std::exchange(_held, {})) _real->GetLevelPreview(request, callback);
    }

    int BuiltInLevelsCount() override { return _real->BuiltInLevelsCount(); }
    bool TryGetBuiltInLevelId(int index, int& orvilId) override { return _real->TryGetBuiltInLevelId(index, orvilId); }
    int RegularCatalogLevelsCount() override { return RemoteLevels; }
    levels::LevelContentMeta GetRegularLevel(int index) override {
        int id = 0;
        // With 10 built-in levels, index 23 gives built-in level 3. There must be at least one, or
        // the remainder divides by zero.
        TryGetBuiltInLevelId(index % BuiltInLevelsCount(), id);
        return levels::LevelContentMeta(id);
    }
    levels::CdnCollection RegularCatalogCdnCollection() override { return _real->RegularCatalogCdnCollection(); }
    bool SearchBonusByOrvilId(int orvilId, levels::LevelContentMeta& level, uint32_t& availableDate) override {
        // While bonus levels are unknown, the two output arguments stay untouched.
        return KnowsBonusLevels && _real->SearchBonusByOrvilId(orvilId, level, availableDate);
    }
    void AddCatalogChangeBlocker(const Object*) override { ++Blockers; }
    void RemoveCatalogChangeBlocker(const Object*) override { --Blockers; }
    void GetLevelPreview(const levels::LevelContentRequestData& request, const PreviewCallback& callback) override {
        ++Requests;
        // Failing goes before holding, and the callback runs before this call returns. The request
        // has been counted in either case.
        if (FailsPreviews) return callback(nullptr);
        if (HoldsPreviews) return _held.push_back({request, callback});
        _real->GetLevelPreview(request, callback);
    }
    void ReleasePreview(const levels::LevelContentRequestData&) override { ++Releases; }

private:
    // Asked for by its own type, not by ILevelCatalog, which is the type that Install replaces.
    Ref<levels::Orvil> _real = ProjectContext::GetInstance<levels::Orvil>();
    std::vector<std::pair<levels::LevelContentRequestData, PreviewCallback>> _held;
};

// Throws the menu's windows away, as a visit to a level does.
inline void UnloadMenuWindows() {
    auto windows = ProjectContext::GetInstance<ui::WindowsManager>();
    windows->CloseAll();
    windows->Unload();
}

inline void OpenGallery() {
    ProjectContext::GetInstance<app::ScreenManager>()->LoadGalleryScreen({}, app::GalleryScreenType::Main, "test");
}

}  // namespace vellicor::tests

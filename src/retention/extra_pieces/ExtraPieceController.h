#pragma once

#include "levels/flow/ClientEventsCoreLikeProviders.h"
#include "levels/flow/LevelStartConditionCollection.h"
#include "retention/extra_pieces/event/ExtraPieceEventLifecycle.h"
#include "retention/extra_pieces/pieces/ExtraPiecePiecesCache.h"
#include "screens/main/MainScreenPopupsProvider.h"
#include "ui/banners/BannerSnapshot.h"
#include "ui/banners/IBannersProvider.h"

namespace vellicor::retention {

struct ExtraPieceWinScreenWidgetData;

// The hub of the extra pieces event. It owns the event's parts, and offers its banner, its card and its last popup to
// the game's screens.
class ExtraPieceController : public Object,
                             public levels::ILevelStartCondition,
                             public levels::IEventsCoreLikeWidgetProvider,
                             public screens::IPopupProvider,
                             public ui::banners::IBannersProvider {
public:
    struct Parts {
        std::shared_ptr<ExtraPieceDataProvider> Data;
        std::shared_ptr<ExtraLevelsDownloadProvider> Downloads;
        std::shared_ptr<ExtraPieceLevelAppender> Appender;
        std::shared_ptr<ExtraPieceEventLifecycle> Lifecycle;
    };

    explicit ExtraPieceController(Parts parts);

    void Initialize(ExtraPieceEventLifecycle::StartCondition mayStart);

    ExtraPieceDataProvider& DataProvider() const { return *_parts.Data; }
    ExtraPieceEventLifecycle& Lifecycle() const { return *_parts.Lifecycle; }
    ExtraPiecePiecesCache& Cache() const { return *_cache; }

    // ---- Levels ----
    bool HidesPiecesIn(const levels::LevelModel& level) const;
    void CompletePieces(const std::vector<std::string>& ids);
    void OnSpecialLevelComplete(const levels::LevelModel& level);
    // Opens an unlocked special level: to be played, or at its finished picture.
    void StartLevel(int index, const std::string& placement);
    void StartLastUnlockedLevel();

    // Never holds a level back. It only takes the chance to try a failed preparation again.
    bool Match(levels::LevelModel& level, levels::LevelFailure& mismatch) override;

    // ---- Screens ----
    std::vector<ui::banners::BannerCreationData> GetVisibleBanners() override;
    std::optional<Entries> GetWinScreenEntries(levels::LevelModelData& level) override;
    screens::ModulesPopupResult TryShowPopup(ui::IWindowsManager& windowsManager, const Action& onClosed) override;

private:
    void OnEventStarted(int eventId);
    std::optional<ui::banners::BannerSnapshot> GetCurrentBannerSnapshot() const;  // empty without an event
    std::shared_ptr<ExtraPieceWinScreenWidgetData> MakeWidgetData() const;

    Parts _parts;
    std::shared_ptr<ExtraPiecePiecesCache> _cache;
};

}  // namespace vellicor::retention

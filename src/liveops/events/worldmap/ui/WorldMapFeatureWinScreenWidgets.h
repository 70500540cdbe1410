#pragma once

#include "liveops/events/kit/ui/WinScreenWidgets.h"
#include "liveops/events/worldmap/ui/WorldMapWinScreenWidgetContent.h"

namespace vellicor::worldmap {

class WorldMapController;

// What the world map puts on the win screen: one card of its own in three looks, and a wallet with the tickets that the
// picture has earned. An event has no card after the picture of one of its own points.
class WorldMapFeatureWinScreenWidgets : public events::WinScreenWidgets {
public:
    explicit WorldMapFeatureWinScreenWidgets(WorldMapController& controller);

private:
    WorldMapWidgetState GetWidgetState(const events::KitEvent& event) const;
    platform::EventArgs ReportOf(const events::KitEvent& event, const events::WidgetReport& report) const;

    bool MayShowCard(events::KitEvent& event) const override;
    bool MayShowWallet(events::KitEvent& event) const override;
    bool HasProgress(events::KitEvent&) const override { return true; }
    ui::cards::JexoWidgetContentDataPair ProgressCard(events::KitEvent& event) override;
    std::shared_ptr<ui::cards::JexoWidgetDataPair> MakeCard(events::KitEvent& event, WidgetType type) override;
    std::shared_ptr<ui::cards::JexoWalletDataPair> MakeWallet(events::KitEvent& event,
                                                              const ui::cards::JexoWidgetSetup& setup) override;
    void OnTap(events::KitEvent& event) override { _screens.TryOpenEventScreenFromWidget(event); }
    void ReportShow(events::KitEvent& event, const events::WidgetReport& report) override;
    void ReportAction(events::KitEvent& event, const events::AnalyticsWord& action,
                      const events::WidgetReport& report) override;

    WorldMapController& _worldMap;
};

}  // namespace vellicor::worldmap

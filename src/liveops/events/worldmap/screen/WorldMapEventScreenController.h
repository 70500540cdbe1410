#pragma once

#include "liveops/events/worldmap/screen/WorldMapEventScreenView.h"
#include "ui/windows/core/AbstractWindowController.h"

namespace vellicor::worldmap {

struct WorldMapEventScreenData {
    std::shared_ptr<WorldMapEvent> Ev;  // it has a balance
    std::string Placement;
    bool IsFromWinScreen = false;
    events::SortingOverride Sorting;
};

// The flow of the map: one tap pays for a point and starts its picture, or opens the store if tickets are missing.
class WorldMapEventScreenController : public ui::AbstractWindowController<WorldMapEventScreenView>,
                                      public ui::IOpen<WorldMapEventScreenData> {
public:
    std::string ScreenId() const override { return "ge_screen"; }
    void Open(WorldMapEventScreenData data) override;

private:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnUnload() override { StopFollowingEvent(); }
    void StopFollowingEvent();

    bool IsTutorialNeeded() const;
    Routine OpenTutorialSoon();

    void OnBack();
    void OnShop();
    void OnPointClick(const std::string& levelId, const Area& playButton);
    bool TryUnlock(const std::string& levelId);
    void OpenShop();

    WorldMapEvent& Ev() const { return *_data.Ev; }

    WorldMapEventScreenData _data;
    RoutineHandle _tutorialDelayed;
};

}  // namespace vellicor::worldmap

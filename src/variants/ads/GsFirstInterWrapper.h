#pragma once

#include "savedata/records/GsFirstInterDataContainer.h"

namespace vellicor::ui {
class IWindowController;
class IWindowsManager;
}  // namespace vellicor::ui
namespace vellicor::app {
class IConfigValueProvider;
class MetricsWrapper;
}  // namespace vellicor::app
namespace vellicor::game {
class GameTimeTracker;
}

namespace vellicor::variants {

class GsFirstInterDataController
    : public savedata::StoredDataController<savedata::GsFirstInterDataContainer, savedata::GsFirstInterDataWrapper> {
public:
    explicit GsFirstInterDataController(savedata::SaveDataStorage& storage) : StoredDataController(storage) {}

    float GetTimeSpend() { return Data().TimeSpend; }
    void AppendTimeSpend(float seconds);
    bool IsCompleted() { return Data().CompleteCalculating; }
    void SetCompleted(bool isCompleted);
};

// Adds up a new player's time on the game screen, over all sessions, and tells the adverts' metrics when it has reached
// the threshold. After that it never measures again.
class GsTimeSpentController : public Object {
public:
    GsTimeSpentController(app::MetricsWrapper& metrics, savedata::SaveDataStorage& storage);

    void Initialize(int thresholdMinutes);

private:
    void OnWindowOpened(ui::IWindowController* controller, ui::IWindowsManager*);
    void OnWindowClosed(ui::IWindowController* controller, ui::IWindowsManager*);
    void OnTick(float seconds);
    void LeaveTracker();
    void Done();

    Ref<app::MetricsWrapper> _metrics;
    const std::shared_ptr<GsFirstInterDataController> _data;
    double _thresholdSeconds = 0;
    Ref<game::GameTimeTracker> _tracker;
};

class GsFirstInterWrapper : public Object {
public:
    void Initialize(app::IConfigValueProvider& config, app::MetricsWrapper& metrics,
                    savedata::SaveDataStorage& storage);

private:
    std::shared_ptr<GsTimeSpentController> _controller;  // null while the feature is off
};

}  // namespace vellicor::variants

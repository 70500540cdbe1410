/*
 * Adds up the time spent in ordinary levels and reports it once, when it reaches a configured
 * threshold. Opening a game window subscribes to its time tracker, each tick adds to the saved
 * total, and closing the window unsubscribes. When the threshold is reached, the saved completion
 * flag and Done end the measuring for this session and later ones.
 */
#include "variants/ads/GsFirstInterWrapper.h"

#include "app/ads/MetricsWrapper.h"
#include "app/config/IConfigValueProvider.h"
#include "app/features/FeatureExtensions.h"
#include "game/window/GameWindowController.h"
#include "levels/model/LevelModel.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::variants {

namespace {
constexpr const char* FirstTimeMetric = "p_gs_first_time";
}

void GsFirstInterDataController::AppendTimeSpend(float seconds) {
    // Saved at every tick, so a session that ends abruptly keeps the time counted so far.
    Data().TimeSpend += seconds;
    Save();
}

void GsFirstInterDataController::SetCompleted(bool isCompleted) {
    Data().CompleteCalculating = isCompleted;
    Save();
}

GsTimeSpentController::GsTimeSpentController(app::MetricsWrapper& metrics, savedata::SaveDataStorage& storage)
    : _metrics(&metrics), _data(std::make_shared<GsFirstInterDataController>(storage)) {}

void GsTimeSpentController::Initialize(int thresholdMinutes) {
    // The config gives minutes and the ticks give seconds: 3 becomes 180.
    _thresholdSeconds = thresholdMinutes * 60.0;
    if (_data->IsCompleted()) return;
    // The metric is registered in seconds, although it is updated in minutes.
    _metrics->RegisterAdditionalMetric(
        {FirstTimeMetric, static_cast<int>(_data->GetTimeSpend()), platform::MetricType::Lifetime});
    ui::WindowsManager::OpenWindowStatic().Add(this, &GsTimeSpentController::OnWindowOpened);
    ui::WindowsManager::WindowClosedStatic().Add(this, &GsTimeSpentController::OnWindowClosed);
}

void GsTimeSpentController::OnWindowOpened(ui::IWindowController* controller, ui::IWindowsManager*) {
    auto* screen = dynamic_cast<game::GameWindowController*>(controller);
    if (!screen) return;
    const levels::LevelModelData& level = *screen->GetLevelModel().Data;
    if (level.Mode == levels::LevelMode::Win || level.IsTutorial()) return;
    // Drops an earlier tracker first; otherwise two subscriptions could count the same time twice.
    LeaveTracker();
    _tracker = screen->GetView()->Get<game::GameWindowView>()->GameTimeTracker();
    _tracker->OnTick.Add(this, &GsTimeSpentController::OnTick);
}

void GsTimeSpentController::OnWindowClosed(ui::IWindowController* controller, ui::IWindowsManager*) {
    if (dynamic_cast<game::GameWindowController*>(controller)) LeaveTracker();
}

void GsTimeSpentController::OnTick(float seconds) {
    _data->AppendTimeSpend(seconds);
    if (_data->GetTimeSpend() < _thresholdSeconds) return;
    _data->SetCompleted(true);
    // Whole minutes, rounded down: a total of 185 seconds is sent as 3.
    _metrics->UpdateAdditionalMetric(FirstTimeMetric, static_cast<int>(_data->GetTimeSpend() / 60));
    Done();
}

void GsTimeSpentController::LeaveTracker() {
    if (const auto tracker = std::exchange(_tracker, nullptr)) tracker->OnTick.RemoveAll(this);
}

// Also drops the window events, or the next level opened would start the counting again.
void GsTimeSpentController::Done() {
    LeaveTracker();
    ui::WindowsManager::OpenWindowStatic().RemoveAll(this);
    ui::WindowsManager::WindowClosedStatic().RemoveAll(this);
}

void GsFirstInterWrapper::Initialize(app::IConfigValueProvider& config, app::MetricsWrapper& metrics,
                                     savedata::SaveDataStorage& storage) {
    if (app::FeatureExtensions::Disabled(app::Feature::FirstTimeInter)) return;
    _controller = std::make_shared<GsTimeSpentController>(metrics, storage);
    _controller->Initialize(config.GetConfigValue<int>(app::ConfigValue::p_gs_first_time));
}

}  // namespace vellicor::variants

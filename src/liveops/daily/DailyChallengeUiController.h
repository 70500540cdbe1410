#pragma once

#include <array>
#include <optional>

#include "engine/Math.h"
#include "liveops/daily/DailyChallengeHost.h"

namespace vellicor::engine {
class Template;
}
namespace vellicor::ui {
class IWindowController;
}

namespace vellicor::daily {

class DailyChallengeCalendarDataController;
class DailyChallengeController;

// The lower left and upper right corner of a rectangle, in fractions of the screen.
using Corners = std::array<Vec2, 2>;

// What the calendar's window opens with.
struct DailyChallengeCalendarWindowSettings {
    std::function<void(ui::TabBarButtonType)> OnTabBarClick;
    Action OnBackEscape;
    std::optional<Corners> StarCorners;  // from where the star of a solved day flies in
    bool AutoClickPlay = false;
};

struct OpenCalendarOptions {
    std::optional<Corners> StarCorners;
    std::optional<DateTime> OpenMonth;
    bool ResetSelectedMonth = false;  // opens on the latest month that has something to play
    bool AutoClickPlay = false;
};

// Opens the calendar, and leads its tab bar and its back key to the host.
class DailyChallengeUiController : public Object {
public:
    DailyChallengeUiController(Ref<DailyChallengeController> controller,
                               Ref<DailyChallengeCalendarDataController> calendarDataController);
    void Initialize() { _isInitialized = true; }

    // These return null before Initialize.
    ui::IWindowController* OpenCalendar(ShowCalendarPlacement placement, const OpenCalendarOptions& options = {});
    std::shared_ptr<Template> GetTabBarPrefab() const;

    ui::IWindowController* OpenCalendarWindow(DailyChallengeCalendarWindowSettings settings,
                                              ShowCalendarPlacement placement);
    void OnNavigationBarClick(ui::TabBarButtonType buttonType) { _ui->OnTabBarClick(buttonType); }
    ShowCalendarPlacement ActualPlacement() const { return _actualPlacement; }

private:
    Ref<DailyChallengeController> _controller;
    Ref<DailyChallengeCalendarDataController> _calendarDataController;
    Ref<IDailyChallengeAdapterUi> _ui;
    bool _isInitialized = false;
    ShowCalendarPlacement _actualPlacement{};
};

}  // namespace vellicor::daily

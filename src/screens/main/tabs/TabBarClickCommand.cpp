/*
 * Carries out a click on a tab. A click on the screen's own tab only runs the repeated-click
 * action; any other is reported and then sent to the gallery, the calendar, the profile or, for
 * the remaining buttons, the aggregator. The result tells the caller whether the screen is being
 * left.
 */
#include "screens/main/tabs/TabBarClickCommand.h"

#include "app/analytics/EventsSenders.h"
#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "app/navigation/IProfileScreen.h"
#include "app/navigation/TabBarButtonsAggregator.h"
#include "screens/main/tabs/LibraryAnalytics.h"

namespace vellicor::screens {

namespace {

// Call this only once the screen has opened: it changes the current screen, from which later
// events take their source.
void ArriveByTab(app::ScreenType screen, const char* screenId, const std::string& sourceScreenId) {
    app::ScreenManager::SetCurrentScreen(screen);
    app::OptionalService<app::IScreenEventsSender>().SendDisplay(screenId, sourceScreenId);
}

}  // namespace

TabBarClickCommand::TabBarClickCommand(Ref<app::ScreenManager> manager, app::GalleryScreenType screenType,
                                       Action onRepeatedClick)
    : _manager(manager),
      _activeButton(app::GalleryScreensMap::GetTabBarButtonType(screenType)),
      _onRepeatedClick(std::move(onRepeatedClick)) {}

bool TabBarClickCommand::Execute(ui::TabBarButtonType button) const {
    if (button == _activeButton) {
        Call(_onRepeatedClick);
        return false;
    }
    // Must be read before anything opens, because ArriveByTab changes the current screen and the
    // source would then name the destination.
    const std::string sourceScreenId = LibraryAnalytics::GetCurrentMenuScreenId();
    // Reported before the outcome is known, so a click counts even if the calendar or profile
    // doesn't open.
    LibraryAnalytics::OnTabBarClicked(button);
    switch (button) {
        case ui::TabBarButtonType::Main:
            _manager->LoadGalleryScreen({}, app::GalleryScreensMap::GetScreen(button), sourceScreenId);
            return true;
        case ui::TabBarButtonType::DailyChallenge:
            return OpenDc(sourceScreenId);
        case ui::TabBarButtonType::Me:
            return OpenMe(sourceScreenId);
        default:
            return ProjectContext::GetInstance<app::TabBarButtonsAggregator>()->TryHandleClick(button, sourceScreenId);
    }
}

bool TabBarClickCommand::OpenDc(const std::string& sourceScreenId) {
    auto& calendar = app::OptionalService<app::IDailyChallengeCalendar>();
    // If the calendar doesn't open, the current screen stays as it was and no display event is
    // sent.
    if (!calendar.Open(app::ShowCalendarPlacement::start_screen, std::nullopt, true)) return false;
    ArriveByTab(app::ScreenType::DC, app::Constants::Windows::DcScreen, sourceScreenId);
    return true;
}

bool TabBarClickCommand::OpenMe(const std::string& sourceScreenId) {
    if (!app::OptionalService<app::IProfileScreen>().Open()) return false;
    ArriveByTab(app::ScreenType::Me, app::Constants::Windows::Me, sourceScreenId);
    return true;
}

}  // namespace vellicor::screens

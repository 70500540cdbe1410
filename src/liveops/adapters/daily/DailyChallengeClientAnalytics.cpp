/*
 * Turns the source of a daily level's start into a placement name, and sends the module's win
 * screen event with the level id and the date that the controller's side holds at that moment.
 */
#include "liveops/adapters/daily/DailyChallengeClientAnalytics.h"

#include "app/common/Constants.h"
#include "liveops/adapters/daily/DailyChallengeAppStateSender.h"
#include "liveops/daily/DailyChallengeAnalytics.h"

namespace vellicor::adapters {

std::string DailyChallengeClientAnalytics::GetPlacement(PlayClickSource source) {
    using Windows = app::Constants::Windows;
    if (PlayClickSourceExtensions::IsBanner(source)) return Windows::DcBanner;
    if (PlayClickSourceExtensions::IsTdg(source)) return Windows::TdgWidget;
    // A source that none of these tests match is reported as DcScreen, so a new enumerator needs a
    // test of its own here.
    return source == PlayClickSource::win_screen ? Windows::WinScreen : Windows::DcScreen;
}

void DailyChallengeClientAnalytics::SendWinScreen() {
    daily::DailyChallengeAnalytics::DailyChallengeWinScreen({}, _controller->AppStateSender()->LevelId(),
                                                            _controller->LastRequestedLevelDate);
}

}  // namespace vellicor::adapters

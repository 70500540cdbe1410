#include "liveops/adapters/daily/DailyChallengeClientAnalytics.h"

#include "liveops/adapters/daily/DailyChallengeAppStateSender.h"
#include "liveops/daily/DailyChallengeAnalytics.h"

namespace vellicor::adapters {

std::string DailyChallengeClientAnalytics::GetPlacement(PlayClickSource source) {
    if (PlayClickSourceExtensions::IsBanner(source)) return "dc_banner";
    if (PlayClickSourceExtensions::IsTdg(source)) return "tdg_widget";
    return source == PlayClickSource::win_screen ? "win_screen" : "dc_screen";
}

void DailyChallengeClientAnalytics::SendWinScreen() {
    daily::DailyChallengeAnalytics::DailyChallengeWinScreen({}, _controller->AppStateSender()->LevelId(),
                                                            _controller->LastRequestedLevelDate);
}

}  // namespace vellicor::adapters

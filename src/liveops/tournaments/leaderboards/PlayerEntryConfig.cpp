/*
 * Holds the rules that all rows of a leaderboard share: their colours, the trophy of a place, and
 * the text of scores and names. UpdateColors has to run before SelectTitleColor gives theme
 * colours.
 */
#include "liveops/tournaments/leaderboards/PlayerEntryConfig.h"

#include "liveops/leaderboards/RowTexts.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/content/TournamentsNicknameProvider.h"
#include "liveops/tournaments/content/TournamentsThemes.h"
#include "presentation/localization/CultureNumberFormatter.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::tournaments {

using leaderboards::GetTrunkedName;

void LeaderboardPlayerEntryTheme::UpdateColors(bool isMaintenance) {
    using enum TournamentsThemeColorsKey;
    _isMaintenance = isMaintenance;
    _title = AppThemeColor(tn_player);
    _titleHighlighted = AppThemeColor(tn_player_highlighted);
    _titleOutdated = AppThemeColor(tn_player_outdated);
    Selector = AppThemeColor(tn_player_selector);
    Divider = AppThemeColor(tn_player_divider);
}

Color LeaderboardPlayerEntryTheme::SelectTitleColor(bool isPlayer, bool isHighlighted) const {
    // During maintenance this comes before the highlight, so even the top places look outdated,
    // and only the player's row keeps its colour.
    if (_isMaintenance && !isPlayer) return _titleOutdated;
    return isPlayer || isHighlighted ? _titleHighlighted : _title;
}

const RankData* PlayerEntryConfig::RankAt(int place) const {
    // With three entries, places 0 to 2 give a pointer into RanksData, while -1 and 3 give null.
    return place >= 0 && place < std::ssize(RanksData) ? &RanksData[static_cast<size_t>(place)] : nullptr;
}

std::string PlayerEntryConfig::FormatScore(int score) {
    return presentation::LocalizationControllerBase::Instance()->NumberFormatter()->FormatNumber(score, "N0");
}

std::string PlayerEntryConfig::FormatName(const Text& label, const LeaderboardUserData& user) const {
    if (!user.IsPlayer()) return GetTrunkedName(user.Name(), label);
    const TournamentsNicknameProvider& nicknames = *Controller->NicknameProvider;
    // A stored nickname counts only while the player may change it. Otherwise the translated word
    // is used, which isn't cut to the label.
    const auto nickname = nicknames.CanChangeNickname() ? nicknames.TryGetNickname() : std::nullopt;
    return nickname ? GetTrunkedName(*nickname, label)
                    : Controller->LocalizationController->GetTranslation("tournaments_leaderboards_you_pointer", true);
}

}  // namespace vellicor::tournaments

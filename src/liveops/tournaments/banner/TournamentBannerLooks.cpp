/*
 * Fills in the tournament's banner: a line with the score, and a badge with the player's rank.
 * UpdateState runs both steps and skips the one whose view isn't set. The base class writes the
 * score line but asks the derived look for the number through GetScore, where no value hides the
 * line. Ranks count from 0 inside and are shown from 1.
 */
#include "liveops/tournaments/banner/TournamentBannerLooks.h"

#include "core/extensions/TextMask.h"
#include "liveops/tournaments/TournamentsController.h"
#include "liveops/tournaments/TournamentsSettings.h"
#include "liveops/tournaments/content/TournamentsLocalizationController.h"
#include "liveops/tournaments/model/TournamentEvent.h"
#include "liveops/tournaments/model/TournamentsHelper.h"
#include "liveops/tournaments/ui/ScreenTexts.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "presentation/localization/CultureNumberFormatter.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::tournaments {

// Relies on the checks in UpdateContent. The list of leaderboards must not be empty for front(),
// and a rank of -1 would pass the comparison with the number of trophies and index before the
// first one.
void TournamentsBannerContentRanked::ConfigureState(const TournamentEvent& currentTournament) {
    const auto trophies = currentTournament.AvailableTrophies.find(currentTournament.Leaderboards.front().type);
    // A leaderboard type without trophies gives an empty list, so every rank then gets the plain
    // badge.
    const std::vector<RankInfo> ranks = trophies == currentTournament.AvailableTrophies.end()
                                            ? std::vector<RankInfo>()
                                            : TournamentsHelper::CreateRanksData(trophies->second, _ranksInfo);
    const int rank = currentTournament.GetPlayerRank(0);
    // With three trophies, rank 2 wins the last one and shows 3, while rank 3 gets the plain badge
    // with 4. The signed size keeps the comparison free of a conversion of rank to unsigned.
    const bool winsTrophy = rank < std::ssize(ranks);

    _rankedBadgeTrophyImage->GetNode()->SetActive(winsTrophy);
    _rankedBadge->GetNode()->SetActive(!winsTrophy);
    if (winsTrophy) {
        _rankedBadgeTrophyImage->SetSprite(ranks[rank].Sprite);
        _rankedBadgeTrophyText->SetColor(ranks[rank].Color);
        ShowFixedText(*_rankedBadgeTrophyText, std::to_string(rank + 1));
    } else {
        _rankedBadge->SetText(std::to_string(rank + 1));
    }
    // The plain badge is measured only after its new text is set; the trophy has a fixed width.
    GetRectangle()->SetWidth(winsTrophy ? _rankedBadgeWithTrophiesWidth : _rankedBadge->Width());
}

// ---- The looks ----

void TournamentBannerStateBase::UpdateState(const TournamentEvent& tournament) {
    if (_description) UpdateDescription(tournament);
    if (_contentRanked) UpdateContent(tournament);
}

void TournamentBannerStateBase::UpdateDescription(const TournamentEvent& tournament) {
    const Ref controller = TournamentsController::Instance();
    const std::string& key = controller->Settings().BannerDescKey;
    // With an empty key there is no text to fill, so the score isn't even asked for.
    const std::optional<int64_t> score = key.empty() ? std::nullopt : GetScore(tournament);
    _description->GetNode()->SetActive(score.has_value());
    if (!score) return;

    const SpecialIcon icon = controller->UiController->GetSpecialIconSprite(false);
    if (_specialIcon) {
        _specialIcon->GetNode()->SetActive(icon.Type != SpecialIconType::None);
        _specialIcon->SetSprite(icon.Sprite);
    }
    if (_specialIconShadow) _specialIconShadow->SetActive(icon.Type == SpecialIconType::Star);

    // N0 stands for grouped digits without decimals, so 12500 reads 12,500 by English rules.
    const std::string number =
        presentation::LocalizationControllerBase::Instance()->NumberFormatter()->FormatNumber(*score, "N0");
    const std::string mask = controller->LocalizationController->GetTranslation(key, false);
    // The digits are localized last, over the whole text, so those in the translation change along
    // with the score.
    _description->SetText(FixWithLocalDigits(FillMask(mask, number)));
}

void TournamentBannerStateBase::UpdateContent(const TournamentEvent& tournament) {
    // The rank needs all three: a placed player, a leaderboard and the remote switch. Otherwise
    // the default content, if there is one, takes its place.
    const bool showsRank = tournament.GetPlayerRank(0) >= 0 && tournament.HasLeaderboards() &&
                           TournamentsController::Instance()->GetIsRankOnBannerEnabled();
    if (_contentDefault) _contentDefault->SetActive(!showsRank);
    _contentRanked->GetNode()->SetActive(showsRank);
    if (showsRank) _contentRanked->ConfigureState(tournament);
}

void TournamentUiBannerStateActive::UpdateState(const TournamentEvent& tournament) {
    // The base fills the shared parts first. The badge container isn't optional as they are, so
    // this look must have it set.
    TournamentBannerStateBase::UpdateState(tournament);
    _badgeContainer->SetActive(tournament.NeedShowBannerBadge());
}

std::optional<int64_t> TournamentUiBannerStateActive::GetScore(const TournamentEvent& tournament) const {
    // Until the player is calibrated and has leaderboards, the line shows the calibration score
    // instead.
    if (tournament.IsCalibrated() && tournament.HasLeaderboards()) return tournament.GetCalibratedScore();
    return tournament.GetCalibrationScoreForOneLeaderboard();
}

std::optional<int64_t> TournamentUiBannerStateCompleted::GetScore(const TournamentEvent& tournament) const {
    // Without this flag the finished tournament's banner has no score line.
    if (!tournament.Data.Progress().HasFlag(TournamentFlags::GradualConditionsPassed)) return std::nullopt;
    return tournament.GetCalibratedScore();
}

}  // namespace vellicor::tournaments

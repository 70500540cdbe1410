/*
 * Lets the base fill the banner, then shows either the title or the rank badge, depending on what
 * is stored for the current stage.
 */
#include "liveops/events/postcardleaderboards/ui/PostcardsLeaderboardsEventUiBanner.h"

#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsEvent.h"

namespace vellicor::postcardleaderboards {

void PostcardsLeaderboardsEventUiBanner::FillActive() {
    PostcardEventUiBanner::FillActive();
    const auto& race = _event->As<PostcardsLeaderboardsEvent>();
    const auto stored = race.BackendController().FindLeaderboard(race.Progress().CurrentStageIndex());
    // A fake leaderboard counts as no placement even if the player is in it, so the title stays
    // and the gallery header keeps its "event" key.
    const bool isPlaced = stored && stored->LeaderboardResponse.Leaderboard.HasPlayer() && !stored->IsFake();
    _title->SetActive(!isPlaced);
    _rankRoot->SetActive(isPlaced);
    if (isPlaced) _place->SetText(std::to_string(stored->LeaderboardResponse.Leaderboard.Place));
    if (_galleryHeader) {
        _galleryHeader->SetNewKey(race.Info().Texts.Prefix + std::string(isPlaced ? "banner_title_gallery" : "event"));
    }
}

}  // namespace vellicor::postcardleaderboards

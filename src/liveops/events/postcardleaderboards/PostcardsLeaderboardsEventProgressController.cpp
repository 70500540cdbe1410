/*
 * Keeps the player's score by stage and the medals won, on top of the general stage progress.
 * Medals are stored as claimed awards inside the analytics part of the progress record, keyed by
 * award id and not by stage. They get there by two ways: the backend controller calls NoteMedal
 * when the server answers, and ClaimAward calls it during maintenance with a result worked out on
 * the device.
 */
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsEventProgressController.h"

#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"

namespace vellicor::postcardleaderboards {

using ClaimedAward = PostcardsLeaderboardsAnalyticsAwardData;

// Packs the result under two numeric keys: third place gives key 1 the medal's number and key 2
// the value 3. Whoever reads the award back has to use the same keys.
awards::AwardParams AwardParamsOf(PlaceAndMedal result) {
    constexpr uint16_t CrownTypeKey = 1, RankKey = 2;
    awards::AwardParams params;
    params[CrownTypeKey] = static_cast<uint32_t>(result.Medal);
    params[RankKey] = result.Place;
    return params;
}

PostcardsLeaderboardsEventProgressController::PostcardsLeaderboardsEventProgressController(
    PostcardsLeaderboardsEvent& event, PostcardsLeaderboardsEventProgressData& data)
    : StageProgress(event, data), _race(event), _record(data) {}

uint32_t PostcardsLeaderboardsEventProgressController::GetStageScore(uint32_t stage) const {
    // A completed stage counts in full, whatever the level records say. With 10 levels in the
    // stage the score is 10, even if the player finished it under a balance of another length.
    if (IsStageCompleted(stage)) return LevelsByStages(stage);
    return stage == CurrentStageIndex() ? CurrentStageCompletedCounter() : GetStageCompletedLevelsCount(stage);
}

std::optional<PlaceAndMedal> PostcardsLeaderboardsEventProgressController::GetClaimedMedal(uint32_t stage) const {
    const std::vector<ClaimedAward>& claimed = _record.Analytics.ClaimedAwards;
    const auto found = std::ranges::find(claimed, _race.Awards().Id(stage), &ClaimedAward::AwardId);
    // An award with no entry yields an empty optional, so callers can tell "no medal yet" from a
    // stored result.
    if (found == claimed.end()) return {};
    return PlaceAndMedal{found->Rank, static_cast<MedalSubType>(found->Crown)};
}

bool PostcardsLeaderboardsEventProgressController::NoteMedal(uint32_t awardId, PlaceAndMedal result) {
    std::vector<ClaimedAward>& claimed = _record.Analytics.ClaimedAwards;
    const auto found = std::ranges::find(claimed, awardId, &ClaimedAward::AwardId);
    // Reuses the award's entry if there is one, so a changed result overwrites the old one and an
    // award never gets a second entry here.
    ClaimedAward& entry = found == claimed.end() ? claimed.emplace_back() : *found;
    const auto crown = static_cast<uint32_t>(result.Medal);
    if (entry.Crown == crown && entry.Rank == result.Place) return false;
    // The entry's order is id, crown, rank, while PlaceAndMedal has the place first.
    entry = {awardId, crown, result.Place};
    return true;
}

void PostcardsLeaderboardsEventProgressController::ClearLevelsProgress() {
    if (!_race.IsActive() || !_race.IsCanShowFullUi()) return;
    // Drops the levels that are partly done: one at 0.4 goes, while those at 0 or 1 stay.
    _record.RemoveLevels([](const auto& level) { return level.LevelProgress > 0 && level.LevelProgress < 1; });
}

void PostcardsLeaderboardsEventProgressController::OnCompletionReported(bool isNew) {
    // Counts repeated completions too, whereas the time stamp below moves for new ones alone.
    ++_record.Analytics.CompletedLevelsCount;
    if (isNew) _record.LastCompletedGameTimeStamp = ToUnixTimestamp(DateTime::UtcNow());
}

// The award is claimed plain, and the server's answer adds the medal. In maintenance the last known board decides it.
void PostcardsLeaderboardsEventProgressController::ClaimAward(uint32_t stage) {
    const uint32_t awardId = _race.Awards().Id(stage);
    // A stage whose award id is 0 has nothing to attach a medal to, so it takes the plain path
    // even in maintenance.
    if (awardId == 0 || !_race.Type().MaintenanceController().IsOnMaintenance())
        return StageProgress::ClaimAward(stage);
    const PlaceAndMedal result = _race.BackendController().GetPlaceAndMedalOnMaintenance(stage);
    _race.Awards().Claim(stage, AwardParamsOf(result));
    // Recording the medal now means that a later server answer with the same medal and place is
    // not reported as new, because NoteMedal then returns false.
    NoteMedal(awardId, result);
    _race.Analytics().RewardsClaimWithCustomMessage(awardId, result.Medal, result.Place - 1);  // this one counts from 0
}

void PostcardsLeaderboardsEventProgressController::ReportStageFinish(uint32_t stage, uint32_t timeSec) {
    _race.Analytics().StageFinish(stage, timeSec);
}

}  // namespace vellicor::postcardleaderboards

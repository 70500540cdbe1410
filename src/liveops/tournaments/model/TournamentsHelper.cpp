/*
 * Turns a tournament's result into sorted prize lists, and prizes into the records that the awards
 * system takes. Each entry of the result goes through the Create of its own type and then through
 * a sort by leaderboard. No state is kept between calls.
 */
#include "liveops/tournaments/model/TournamentsHelper.h"

#include "core/extensions/StableSort.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/achievements/AchievementsRecords.h"
#include "liveops/awards/records/LegacyAwards.h"

namespace vellicor::tournaments {

uint32_t TournamentsHelper::HashOf(const std::string& tournamentId) {
    return static_cast<uint32_t>(awards::StringHash(tournamentId));
}

std::vector<AchievementInfo> TournamentsHelper::RetrieveAchievementsFromResponse(
    const TournamentsResponseTournamentData& result) {
    std::vector<AchievementInfo> achievements;
    std::ranges::transform(result.Achievements, std::back_inserter(achievements), &AchievementInfo::Create);
    // The sort is stable, so achievements of the same leaderboard stay in the order of the result.
    StableSortBy(achievements, std::mem_fn(&AchievementInfo::Type));
    return achievements;
}

std::vector<TournamentsAchievementAvatarInfo> TournamentsHelper::RetrieveAchievedAvatarsFromResponse(
    const TournamentsResponseTournamentData& result) {
    using Avatar = TournamentsAchievementAvatarInfo;
    std::vector<Avatar> avatars;
    std::ranges::transform(result.AchievedAvatars, std::back_inserter(avatars), &Avatar::Create);
    StableSortBy(avatars, std::mem_fn(&Avatar::BoardType));
    return avatars;
}

awards::ClaimAwardModel TournamentsHelper::GetClaimAwardModel(uint32_t resourceId) {
    return {.AwardId = resourceId, .Type = awards::AwardType::Event, .IsSyncRequired = true};
}

awards::AwardEvent TournamentsHelper::CreateAward(const AchievementInfo& achievement, uint32_t resourceId) {
    awards::AwardEvent award;
    // Two ids meet here: Id is that of this one achievement, while AwardId is the resource that
    // the caller passes in.
    award.Id = achievement.Id;
    award.Type = awards::AwardType::Event;
    award.AwardId = resourceId;
    award.State = awards::AwardState::Accepted;
    // The date becomes one number of fourteen digits, year first and seconds last, so a later date
    // gives a larger number. It doesn't fit into 32 bits, hence stoll, which throws if the text
    // doesn't start with a number.
    award.ReceivedTimestamp = std::stoll(achievement.ClaimedDate.Format("yyyyMMddHHmmss"));
    award.EventState = awards::AwardEventState::Collected;
    award.EventType = awards::AwardEventType::Tournaments;
    return award;
}

}  // namespace vellicor::tournaments

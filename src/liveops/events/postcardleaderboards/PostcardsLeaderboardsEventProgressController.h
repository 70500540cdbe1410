#pragma once

#include "liveops/events/kit/stages/StageProgress.h"
#include "liveops/events/postcardleaderboards/LeaderboardData.h"

namespace vellicor::postcardleaderboards {

class PostcardsLeaderboardsEvent;

// The stage progress, with the medals that the player has won.
class PostcardsLeaderboardsEventProgressController : public events::StageProgress {
public:
    PostcardsLeaderboardsEventProgressController(PostcardsLeaderboardsEvent& event,
                                                 PostcardsLeaderboardsEventProgressData& data);

    uint32_t LastCompletedGameTimeStamp() const { return _record.LastCompletedGameTimeStamp; }
    bool IsStageCompleted(uint32_t stage) const { return IsComplete() || stage < CurrentStageIndex(); }
    uint32_t GetStageScore(uint32_t stage) const;  // the levels of it that count on its leaderboard

    // Returns nothing until the stage's award has got its medal.
    std::optional<PlaceAndMedal> GetClaimedMedal(uint32_t stage) const;
    // Returns false if the record says so already. The caller saves.
    bool NoteMedal(uint32_t awardId, PlaceAndMedal result);

    void ClearLevelsProgress() override;

private:
    bool GivesAvatars() const override { return false; }  // a balance may list some, as one of the postcards does
    void OnCompletionReported(bool isNew) override;
    void ClaimAward(uint32_t stage) override;
    void ReportStageFinish(uint32_t stage, uint32_t timeSec) override;

    PostcardsLeaderboardsEvent& _race;
    PostcardsLeaderboardsEventProgressData& _record;
};

// Returns what an award carries to the shelf.
OrderedMap<uint16_t, uint32_t> AwardParamsOf(PlaceAndMedal result);

}  // namespace vellicor::postcardleaderboards

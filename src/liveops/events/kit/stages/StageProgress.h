#pragma once

#include <optional>

#include "liveops/events/kit/stages/StageRecords.h"

namespace vellicor::events {

class StageEvent;

// What the last completed level has brought. All of it is claimed already; the screens only show it.
struct UnwatchedStep {
    bool IsStageChange = false;  // the next stage has begun; false after the last one
    std::vector<EventsReward> Rewards;
    std::optional<uint32_t> Award, Avatar;  // ids; 0 if the balance names one that the configuration lacks
};

struct LevelCompletion {
    uint32_t TimeSec = 0;
    bool IsDebug = false;
    // False is for all but the last purchase of a batch, so that it is saved and announced once.
    bool SaveAndSend = true;
};

// The player's way through the stages of one event. The stages open one after the other, and the levels of the current
// one are completed in any order, by playing them or by paying keys.
//
// A completion, the keys that it cost and its rewards are saved together, so a kill leaves all or none. An award goes
// to a server at once and can't be taken back, so it is claimed first: claiming it again changes nothing.
class StageProgress {
public:
    StageProgress(StageEvent& event, StageProgressData& data) : _event(event), _data(data) {}
    virtual ~StageProgress() = default;

    Event<uint32_t, bool, bool> OnLevelCompleted;  // its stage, whether that was completed, and LevelCompletion::IsDebug
    Event<> Complete;                              // the last stage is done; the event has finished by then

    bool IsLastChance = false;  // the screens' mark that the time ran out while a level could still be played

    // ---- The balance. Until one is applied, it has no stages. ----
    void ApplyBalance(StageBalance balance, bool forceUpdate = false);
    const StageBalance& Balance() const { return _balance; }
    bool HasBalance() const { return StageCount() > 0; }
    uint32_t StageCount() const { return static_cast<uint32_t>(_balance.Stages.size()); }
    uint32_t LevelsByStages(uint32_t stage) const;  // 0 for a stage that doesn't exist
    uint32_t LevelsTotal() const { return LevelsBefore(StageCount()); }
    std::vector<uint32_t> MedalsByLevels() const;  // the global indices of the levels that bring an award
    std::vector<uint32_t> AvatarsByLevels() const;
    const StageBalanceLevel* GetLevel(const std::string& levelId) const;  // of the current stage, or null

    // ---- Where the player stands ----
    StageProgressData& Data() const { return _data; }
    bool IsComplete() const { return _data.IsCompleted; }
    uint32_t CurrentStageIndex() const { return _data.CurrentStageIndex; }  // stays at the last stage
    uint32_t CurrentLevelIndexGlobal() const { return _data.CompletedLevelGlobalCounter; }
    uint32_t CurrentStageCompletedCounter() const { return _data.CurrentStageCompletedCounter; }
    uint32_t GetStageCompletedLevelsCount(uint32_t stage) const;
    float GetProgress(uint32_t stage, const std::string& levelId) const;
    std::string GetLevelAnalyticsLoc(const std::string& levelId) const;  // its column and row, as in "2, 3"

    // Returns the entries of a stage in the balance's order, and creates those that are missing.
    StageLevels GetStageLevelProgressDatas(uint32_t stage);
    // Throws for a level that the balance lacks. The event's own fields are left to the caller.
    EventPlayRequest GetPlayRequest(uint32_t globalIndex, uint32_t stageIndex, uint32_t localIndex);
    std::vector<EventPlayRequest> GetNextLevels(uint32_t limit);  // the open ones among those that have an entry

    // ---- Results. Those of a level that the current stage lacks are ignored. ----
    void LevelProgressChanged(const EventPlayRequest& request, float progress);
    void LevelFailed(const EventPlayRequest& request);
    void LevelCompleted(const EventPlayRequest& request, LevelCompletion completion = {});
    virtual void ClearLevelsProgress();  // begun levels start over

    // Pays for an open level of the current stage, which completes it. A refusal changes nothing.
    bool TryPurchase(uint32_t stageIndex, uint32_t localIndex, uint32_t& price, bool saveAndSend = true);
    void Save();  // and claims what the completions since the last save have brought
    void SaveAndSend(uint32_t stage, bool isDebug = false);  // ends a batch that was left without its last purchase

    // ---- What the player has still to see ----
    bool ProgressHasUnwatchedStep() const { return _data.HasUnwatchedStep; }
    const UnwatchedStep& Unwatched() const { return _unwatched; }
    void ApplyWatchedStep();
    void CompleteCall();

protected:
    // ---- Hooks ----
    virtual bool GivesAvatars() const { return true; }
    virtual void OnCompletionReported(bool isNew) {}  // before it is saved
    virtual void ClaimAward(uint32_t stage);          // what it changes in the record is saved
    virtual void ReportStageFinish(uint32_t stage, uint32_t timeSec);
    virtual void ReportClaim(const UnwatchedStep& step);

    // Fits the entries and the counters to the balance if its size has changed, or if it is forced to.
    void FillCommonData(bool forceUpdate);
    void Recount();
    void FinishStageIfFull();  // as the completion of its last level would; the caller saves
    StageLevel FindLevel(uint32_t stage, const std::string& levelId) const;
    uint32_t LevelsBefore(uint32_t stage) const;

    StageEvent& _event;
    StageProgressData& _data;

private:
    StageLevel AddLevel(uint32_t stage, uint32_t local, StageLevelState state);
    StageLevel CurrentLevel(const std::string& levelId);  // null if the current stage lacks it
    void SetProgress(const std::string& levelId, float progress);
    void Reindex();
    void TakeStep(uint32_t timeSec);
    void FillUnwatchedParams();

    StageBalance _balance;
    UnwatchedStep _unwatched;
    std::vector<uint32_t> _owedAwards;  // by their stages
    std::vector<EventsReward> _owedRewards;
};

}  // namespace vellicor::events

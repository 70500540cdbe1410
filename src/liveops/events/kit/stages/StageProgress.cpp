/*
 * Fits the player's stored level entries to a balance, takes in the results of levels, and turns
 * completions into steps that bring rewards and open the next stage. A balance has to be applied
 * first, since levels are looked up in it and results for a level it lacks are dropped. A
 * completion, played or bought, goes through LevelCompleted, Recount and TakeStep. TakeStep only
 * queues the awards and rewards, and Save claims them together with storing the record. The
 * entries are shared with the record, so changing one here changes what the next save stores.
 */
#include "liveops/events/kit/stages/StageProgress.h"

#include <fmt/format.h>

#include <cmath>

#include "liveops/events/core/IntegrationInterfaces.h"
#include "liveops/events/kit/KitController.h"
#include "liveops/events/kit/stages/StageEvent.h"
#include "storage/local/LocalStorage.h"

namespace vellicor::events {

namespace {

template <class Predicate>
StageLevel FirstLevel(const StageLevels& levels, Predicate matches) {
    const auto found = std::ranges::find_if(levels, [&](const StageLevel& level) { return matches(*level); });
    return found == levels.end() ? nullptr : *found;
}

StageLevel LevelWithId(const StageLevels& levels, const std::string& id) {
    return FirstLevel(levels, [&](const auto& level) { return level.LevelId == id; });
}

StageLevel CompleteLevelAt(const StageLevels& levels, uint32_t local) {
    return FirstLevel(levels, [&](const auto& level) { return level.LocalLevelIndex == local && level.IsComplete(); });
}

// The list is a copy, so erasing from it leaves the record's list alone, but its entries are the
// record's own.
StageLevels LevelsOfStage(const StageProgressData& data, uint32_t stage) {
    StageLevels levels = data.Levels();
    std::erase_if(levels, [stage](const StageLevel& level) { return level->StageIndex != stage; });
    return levels;
}

// A new balance can keep its total and still shorten the current stage, or move the levels that are complete in it.
bool FitsStage(const StageProgressData& data, const StageBalanceStage& stage) {
    // A finished event has no open cell left to protect, so only the total of levels decides for
    // it.
    if (data.IsCompleted) return true;
    const StageLevels entries = LevelsOfStage(data, data.CurrentStageIndex);
    uint32_t completed = 0;
    for (uint32_t local = 0; local < stage.Levels.size(); ++local) {
        const StageLevel entry = CompleteLevelAt(entries, local);
        if (entry && entry->LevelId != stage.Levels[local].LevelId) return false;
        if (entry) ++completed;
    }
    // At least one cell must still be open, or the stage could never be finished by playing. With
    // 4 levels complete, a stage cut from 5 levels to 4 gives 4 < 4, which is false, and the
    // caller then refits the record and finishes the stage.
    return completed < stage.Levels.size() && data.CurrentStageCompletedCounter < stage.Levels.size();
}

void TakeLookAndPrice(StageLevelProgress& entry, const StageBalanceLevel& level) {
    entry.BackgroundId = level.BackgroundId;
    entry.UnlockPrice = level.Unlock;
}

}  // namespace

// ---- The balance ----

void StageProgress::ApplyBalance(StageBalance balance, bool forceUpdate) {
    // Pointers that GetLevel gave out point into the old balance and are invalid after this.
    _balance = std::move(balance);
    FillCommonData(forceUpdate);
}

uint32_t StageProgress::LevelsByStages(uint32_t stage) const {
    return stage < StageCount() ? static_cast<uint32_t>(_balance.Stages[stage].Levels.size()) : 0;
}

// A stage past the end is cut to StageCount(), which is how LevelsTotal gets its sum. With stages
// of 3, 4 and 5 levels, stage 2 gives 7 and stage 3 or above gives 12.
uint32_t StageProgress::LevelsBefore(uint32_t stage) const {
    uint32_t count = 0;
    for (uint32_t earlier = 0; earlier < std::min(stage, StageCount()); ++earlier) count += LevelsByStages(earlier);
    return count;
}

std::vector<uint32_t> StageProgress::MedalsByLevels() const {
    std::vector<uint32_t> levels;
    // An award's Level is the number of levels completed when it is due, so Level 5 belongs to the
    // global index 4.
    for (const StageBalanceAward& award : _balance.Awards) levels.push_back(award.Level - 1);
    return levels;
}

std::vector<uint32_t> StageProgress::AvatarsByLevels() const {
    std::vector<uint32_t> levels;
    for (const StageBalanceAvatar& avatar : _balance.Avatars) levels.push_back(avatar.Level);
    return levels;
}

const StageBalanceLevel* StageProgress::GetLevel(const std::string& levelId) const {
    if (CurrentStageIndex() >= StageCount()) return nullptr;
    const auto& levels = _balance.Stages[CurrentStageIndex()].Levels;
    const auto found = std::ranges::find(levels, levelId, &StageBalanceLevel::LevelId);
    return found == levels.end() ? nullptr : &*found;
}

void StageProgress::FillCommonData(bool forceUpdate) {
    if (!HasBalance()) return;
    const bool isPastTheEnd = CurrentStageIndex() >= StageCount();
    // The check for the end must come first, as it keeps the stage index from reading outside the
    // balance.
    const bool fits = !isPastTheEnd && _data.LevelsTotalCached == LevelsTotal() &&
                      FitsStage(_data, _balance.Stages[CurrentStageIndex()]);
    // Nothing in the record changes here, so there is no save; only the step still to be shown is
    // rebuilt in memory.
    if (fits && !forceUpdate) return FillUnwatchedParams();

    // Taken before the record is changed, so that the finish is announced only when this balance
    // causes it, not each time one is applied to a finished event.
    const bool wasComplete = IsComplete();
    if (isPastTheEnd) {  // a new balance has fewer stages than the player has done
        _data.CurrentStageIndex = StageCount() - 1;
        _data.IsCompleted = true;
    }
    // Reindex has to run before Recount, which finds complete entries by the places that Reindex
    // sets.
    Reindex();
    Recount();
    _data.LevelsTotalCached = LevelsTotal();
    IsComplete() ? FillUnwatchedParams() : FinishStageIfFull();
    Save();
    if (IsComplete() && !wasComplete) CompleteCall();
}

// Matches entries to the balance by level id and gives them their new places. An entry whose level
// has left the balance keeps its old place, where Recount can still count it. The global index
// also advances over cells without an entry.
void StageProgress::Reindex() {
    const StageLevels entries = _data.Levels();
    for (uint32_t global = 0; const StageBalanceStage& stage : _balance.Stages) {
        for (uint32_t local = 0; local < stage.Levels.size(); ++local, ++global) {
            const StageLevel entry = LevelWithId(entries, stage.Levels[local].LevelId);
            if (!entry) continue;
            entry->LocalLevelIndex = local;
            entry->GlobalLevelIndex = global;
            entry->Difficulty = stage.Levels[local].Difficulty;
            TakeLookAndPrice(*entry, stage.Levels[local]);
        }
    }
}

// A cell that is complete stays so when a new balance puts another level into it.
void StageProgress::Recount() {
    const uint32_t stage = CurrentStageIndex();
    const StageLevels entries = LevelsOfStage(_data, stage);
    uint32_t completed = 0;
    for (uint32_t local = 0; local < LevelsByStages(stage); ++local) {
        const StageLevel entry = CompleteLevelAt(entries, local);
        if (entry) entry->LevelId = _balance.Stages[stage].Levels[local].LevelId;
        // In a finished event every cell counts, even one without an entry, as when a longer
        // balance arrives after the finish. Otherwise, with stages of 3 and 4 levels and 2
        // complete in stage 1, the counters become 2 and 3 + 2 = 5.
        if (entry || IsComplete()) ++completed;
    }
    _data.CurrentStageCompletedCounter = completed;
    _data.CompletedLevelGlobalCounter = LevelsBefore(stage) + completed;
}

// ---- The entries ----

StageLevel StageProgress::FindLevel(uint32_t stage, const std::string& levelId) const {
    return LevelWithId(LevelsOfStage(_data, stage), levelId);
}

// The indices aren't checked here, so callers must pass a cell that the balance has.
StageLevel StageProgress::AddLevel(uint32_t stage, uint32_t local, StageLevelState state) {
    const StageBalanceLevel& level = _balance.Stages[stage].Levels[local];
    const StageLevel entry = _data.AddLevel({.StageIndex = stage,
                                             .LocalLevelIndex = local,
                                             .LevelId = level.LevelId,
                                             .Difficulty = level.Difficulty,
                                             .State = state,
                                             .GlobalLevelIndex = LevelsBefore(stage) + local});
    TakeLookAndPrice(*entry, level);
    return entry;
}

// The counters go by an entry's place, so an entry that an older balance had elsewhere is moved here.
StageLevel StageProgress::CurrentLevel(const std::string& levelId) {
    const StageBalanceLevel* level = GetLevel(levelId);
    if (!level) return nullptr;
    const uint32_t stage = CurrentStageIndex();
    // The level points into the stage's own vector, so the distance from its start is the local
    // index.
    const auto local = static_cast<uint32_t>(level - _balance.Stages[stage].Levels.data());
    const StageLevels entries = LevelsOfStage(_data, stage);
    StageLevel entry =
        FirstLevel(entries, [&](const auto& it) { return it.LevelId == levelId && it.LocalLevelIndex == local; });
    if (!entry) entry = LevelWithId(entries, levelId);
    if (!entry) return AddLevel(stage, local, StageLevelState::Played);
    entry->LocalLevelIndex = local;
    return entry;
}

// Entries created here are only added to the record, not saved; they are stored with the next
// save.
StageLevels StageProgress::GetStageLevelProgressDatas(uint32_t stage) {
    const StageLevels stored = LevelsOfStage(_data, stage);
    StageLevels entries;
    for (uint32_t local = 0; local < LevelsByStages(stage); ++local) {
        const StageBalanceLevel& level = _balance.Stages[stage].Levels[local];
        StageLevel entry = FirstLevel(
            stored, [&](const auto& it) { return it.LocalLevelIndex == local && it.LevelId == level.LevelId; });
        if (!entry) entry = AddLevel(stage, local, StageLevelState::Unlocked);
        TakeLookAndPrice(*entry, level);
        // Stages that the player has passed are complete by definition, so entries there that were
        // missing or still open are brought into line.
        if (stage < CurrentStageIndex() || IsComplete()) entry->State = StageLevelState::Complete;
        entries.push_back(std::move(entry));
    }
    return entries;
}

uint32_t StageProgress::GetStageCompletedLevelsCount(uint32_t stage) const {
    const StageLevels entries = LevelsOfStage(_data, stage);
    uint32_t count = 0;
    // Counting by cell rather than by entry means that two complete entries in one place count
    // once, and entries beyond the stage's end don't count.
    for (uint32_t local = 0; local < LevelsByStages(stage); ++local) count += CompleteLevelAt(entries, local) ? 1 : 0;
    return count;
}

float StageProgress::GetProgress(uint32_t stage, const std::string& levelId) const {
    const StageLevel entry = FindLevel(stage, levelId);
    return entry ? entry->LevelProgress : 0;
}

std::string StageProgress::GetLevelAnalyticsLoc(const std::string& levelId) const {
    const StageLevel entry = LevelWithId(_data.Levels(), levelId);
    // Treats the stage as a square grid and rounds its side down. With 9 levels the side is 3, so
    // local index 5 gives column 5 % 3 + 1 = 3 and row 5 / 3 + 1 = 2, or "3, 2". A side of 0
    // returns early, which also avoids dividing by zero.
    const auto side = entry ? static_cast<uint32_t>(std::sqrt(LevelsByStages(entry->StageIndex))) : 0;
    if (side == 0) return "0, 0";
    return fmt::format("{}, {}", entry->LocalLevelIndex % side + 1, entry->LocalLevelIndex / side + 1);
}

EventPlayRequest StageProgress::GetPlayRequest(uint32_t globalIndex, uint32_t stageIndex, uint32_t localIndex) {
    const StageBalanceLevel& level = _balance.Stages.at(stageIndex).Levels.at(localIndex);
    StageLevel entry = FindLevel(stageIndex, level.LevelId);
    if (!entry) entry = AddLevel(stageIndex, localIndex, StageLevelState::Played);
    return {.LevelId = level.LevelId,
            .LevelNum = globalIndex + 1,
            .LevelMode = _balance.Meta.IsUniversal ? EventLevelMode::Universal : EventLevelMode::Self,
            .Difficulty = level.Difficulty,
            .Progress = entry->LevelProgress};
}

std::vector<EventPlayRequest> StageProgress::GetNextLevels(uint32_t limit) {
    const uint32_t stage = CurrentStageIndex();
    StageLevels open = LevelsOfStage(_data, stage);
    std::erase_if(open, [&](const auto& it) { return it->IsComplete() || it->LocalLevelIndex >= LevelsByStages(stage); });
    std::ranges::sort(open, {}, &StageLevelProgress::LocalLevelIndex);
    // Taking the smaller size keeps resize from growing the list with null entries, which the loop
    // below would dereference.
    open.resize(std::min<size_t>(open.size(), limit));
    std::vector<EventPlayRequest> requests;
    for (const StageLevel& level : open) {
        requests.push_back(GetPlayRequest(level->GlobalLevelIndex, stage, level->LocalLevelIndex));
    }
    return requests;
}

// ---- Results ----

void StageProgress::SetProgress(const std::string& levelId, float progress) {
    const StageLevel entry = IsComplete() ? nullptr : CurrentLevel(levelId);
    if (!entry) return;
    entry->LevelProgress = progress;
    entry->State = StageLevelState::Played;
    Save();
}

void StageProgress::LevelProgressChanged(const EventPlayRequest& request, float progress) {
    // The comparison is false for NaN too, so that also becomes 0.
    progress = progress > 0 ? std::min(progress, 1.f) : 0;
    // An unchanged value costs no save. A level without an entry reads as 0, so a report of 0
    // doesn't create one.
    if (progress != GetProgress(CurrentStageIndex(), request.LevelId)) SetProgress(request.LevelId, progress);
}

void StageProgress::LevelFailed(const EventPlayRequest& request) {
    SetProgress(request.LevelId, 0);
}

void StageProgress::ClearLevelsProgress() {
    const StageLevels entries = _data.Levels();
    for (const StageLevel& entry : entries) {
        // Complete levels keep their progress of 1.
        if (entry->State == StageLevelState::Played) entry->LevelProgress = 0;
    }
    if (!entries.empty()) Save();
}

void StageProgress::LevelCompleted(const EventPlayRequest& request, LevelCompletion completion) {
    // Holds the event until the end, as the callbacks below may let go of it.
    const auto held = Shared(&_event);
    const StageLevel entry = IsComplete() ? nullptr : CurrentLevel(request.LevelId);
    if (!entry) return OnCompletionReported(false);
    entry->LevelProgress = 1;
    entry->State = StageLevelState::Complete;

    // A late report can reopen a complete level. Counting the entries anew keeps it from counting twice.
    const uint32_t stage = CurrentStageIndex(), completedBefore = CurrentStageCompletedCounter();
    const uint32_t completed = GetStageCompletedLevelsCount(stage);
    OnCompletionReported(completed > completedBefore);
    if (completed > completedBefore) {
        // TakeStep reads both counters, so they have to be up to date first.
        Recount();
        TakeStep(completion.TimeSec);
    }
    if (completion.SaveAndSend) {
        SaveAndSend(stage, completion.IsDebug);
    } else if (IsComplete()) {
        // Within a batch the save is left to the last purchase, but a finished event must be
        // stored before its finish is announced below.
        Save();
    }
    if (IsComplete()) CompleteCall();
}

bool StageProgress::TryPurchase(uint32_t stageIndex, uint32_t localIndex, uint32_t& price, bool saveAndSend) {
    if (localIndex >= LevelsByStages(stageIndex)) return false;
    const StageBalanceLevel& level = _balance.Stages[stageIndex].Levels[localIndex];
    // The price is at least 1 key, and it is set before the refusals below, so the caller gets it
    // even if the purchase fails.
    price = std::max(level.Unlock, 1u);
    const StageLevel entry = FindLevel(stageIndex, level.LevelId);
    if (IsComplete() || stageIndex != CurrentStageIndex() || (entry && entry->IsComplete())) return false;
    // Keys are spent only after the other checks have passed, so nothing has to be given back.
    if (!_event.Wallet().TrySpend(price, false)) return false;
    LevelCompleted({.LevelId = level.LevelId}, {.SaveAndSend = saveAndSend});
    return true;
}

void StageProgress::Save() {
    if (_owedAwards.empty() && _owedRewards.empty()) return _event.SaveProgress();
    const KitController& type = _event.Controller();
    type.Setup().LocalStorage->SaveTogether([&] {
        // Each list is emptied before its claims run, so a save made during a claim finds nothing
        // owed and can't claim twice.
        for (uint32_t stage : std::exchange(_owedAwards, {})) ClaimAward(stage);
        _event.SaveProgress();
        for (const EventsReward& reward : std::exchange(_owedRewards, {})) type.Core().Rewards->ClaimReward(reward);
    });
}

void StageProgress::SaveAndSend(uint32_t stage, bool isDebug) {
    Save();
    // The index stays put after the last stage, so IsComplete() has to cover that case.
    OnLevelCompleted(stage, IsComplete() || stage != CurrentStageIndex(), isDebug);
}

// ---- Steps ----

void StageProgress::FinishStageIfFull() {
    const bool isFull = CurrentStageCompletedCounter() >= LevelsByStages(CurrentStageIndex());
    // LevelsByStages gives 0 for a stage past the end, which would look full, hence the check of
    // the index.
    if (isFull && !IsComplete() && CurrentStageIndex() < StageCount()) TakeStep(0);
}

void StageProgress::TakeStep(uint32_t timeSec) {
    const uint32_t stage = CurrentStageIndex();
    const bool isStageDone = CurrentStageCompletedCounter() >= LevelsByStages(stage);
    if (isStageDone) {
        ReportStageFinish(stage, timeSec);
        _data.IsCompleted = stage + 1 == StageCount();
    }
    // After the last stage the index and the full counter stay as they are, which is why
    // IsStageChange is false then. With 3 stages, finishing stage 1 moves to stage 2 with a
    // counter of 0.
    if (isStageDone && !IsComplete()) {
        _data.CurrentStageCompletedCounter = 0;
        ++_data.CurrentStageIndex;
    }
    // Must be set before the call below, which does nothing without it.
    _data.HasUnwatchedStep = true;
    FillUnwatchedParams();

    UnwatchedStep claimed = _unwatched;
    // Owed rewards add up over the steps of a batch, while _unwatched holds only the latest step.
    std::ranges::copy(claimed.Rewards, std::back_inserter(_owedRewards));
    if (claimed.Award) {
        claimed.Award = _event.Awards().Id(stage);
        _owedAwards.push_back(stage);
    }
    if (claimed.Award || claimed.Avatar || !claimed.Rewards.empty()) ReportClaim(claimed);
}

// Works from the saved flag and counters alone, so a step not yet watched can be rebuilt when a
// balance is applied after a restart. With 5 levels completed, it takes each reward of Level 5,
// but only the first award and the first avatar.
void StageProgress::FillUnwatchedParams() {
    if (!ProgressHasUnwatchedStep()) return;
    const uint32_t reached = CurrentLevelIndexGlobal();
    _unwatched = {.IsStageChange = CurrentStageCompletedCounter() == 0};
    for (const StageBalanceReward& reward : _balance.Rewards) {
        if (reward.Level == reached) _unwatched.Rewards.push_back(reward.ToReward());
    }
    const auto award = std::ranges::find(_balance.Awards, reached, &StageBalanceAward::Level);
    if (award != _balance.Awards.end()) _unwatched.Award = _event.Awards().Id(award->AwardValue);
    if (!GivesAvatars()) return;
    const auto avatar = std::ranges::find(_balance.Avatars, reached, &StageBalanceAvatar::Level);
    if (avatar != _balance.Avatars.end()) _unwatched.Avatar = _event.GetAvatarId(avatar->AvatarValue);
}

void StageProgress::ApplyWatchedStep() {
    _data.HasUnwatchedStep = false;
    _unwatched = {};
    Save();
}

// FillCommonData and LevelCompleted save before calling this, so listeners find the finish already
// stored.
void StageProgress::CompleteCall() {
    const auto held = Shared(&_event);
    _event.Lifecycle().OnCompleted();
    Complete();
}

void StageProgress::ClaimAward(uint32_t stage) {
    _event.Awards().Claim(stage);
}

void StageProgress::ReportStageFinish(uint32_t stage, uint32_t timeSec) {
    EventsCoreAnalytics::StageFinish(_event.Report().Meta(), _event.Segment(), stage, timeSec);
}

void StageProgress::ReportClaim(const UnwatchedStep& step) {
    EventsCoreAnalytics::Claimed claimed = EventsCoreAnalytics::ClaimedOf(step.Award, step.Rewards);
    // Tests whether there is an avatar, not its value, so an id of 0 is reported too.
    if (step.Avatar) claimed.emplace_back("avatar", *step.Avatar);
    _event.Report().RewardClaim(claimed);
}

}  // namespace vellicor::events

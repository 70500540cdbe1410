#include "liveops/events/postcard/PostcardEventProgressController.h"

#include <ranges>

#include "liveops/events/kit/stages/StageEvent.h"

namespace vellicor::postcard {

using events::StageLevel;
using events::StageLevelProgress;
using events::StageLevelState;

// The badge counts towards the last avatar that is still to come.
auto PostcardEventProgressController::GetCurrentAvatarProgress() const -> std::optional<AvatarProgress> {
    if (!_event.IsAvatars()) return {};
    const std::vector<uint32_t> levels = AvatarsByLevels();
    const uint32_t completed = CurrentLevelIndexGlobal();
    std::optional<uint32_t> chosen;
    for (uint32_t index = 0; index < levels.size(); ++index) {
        if (completed < levels[index] && completed < LevelsTotal()) chosen = index;
    }
    const uint32_t avatarId = chosen ? _event.GetAvatarId(*chosen) : 0;
    if (avatarId == 0) return {};
    return AvatarProgress{avatarId, static_cast<float>(completed) / static_cast<float>(levels[*chosen])};
}

// ---- The cloud's copy ----

void ReplaceProgress(events::StageProgressData& data, const PostcardCurrentEventSyncData& synced, bool syncLevels) {
    data.RemoveLevels([](const StageLevelProgress&) { return true; });
    for (const StageLevelProgress& level : synced.LevelsProgress) {
        if (syncLevels || level.State != StageLevelState::Played) data.AddLevel(level);
    }
    data.CurrentStageIndex = synced.CurrentStageIndex;
    data.HasUnwatchedStep = synced.HasUnwatchedStep;
}

void MergeProgress(events::StageProgressData& data, const PostcardCurrentEventSyncData& synced, bool syncLevels) {
    if (data.CurrentStageIndex < synced.CurrentStageIndex) {
        data.CurrentStageIndex = synced.CurrentStageIndex;
        data.HasUnwatchedStep = synced.HasUnwatchedStep;
    }
    std::map<std::string, StageLevel> known;
    for (const StageLevel& level : data.Levels()) known.emplace(level->LevelId, level);
    for (const StageLevelProgress& theirs : synced.LevelsProgress) {
        if (!theirs.IsComplete() && !(syncLevels && theirs.State == StageLevelState::Played)) continue;
        StageLevel& ours = known[theirs.LevelId];
        if (!ours) ours = data.AddLevel(theirs);
        if (ours->IsComplete() || (ours->State == theirs.State && theirs.LevelProgress < ours->LevelProgress)) continue;
        ours->State = theirs.State;
        ours->LevelProgress = theirs.LevelProgress;
    }
}

void PostcardEventProgressController::HotOverrideBySyncData(const PostcardCurrentEventSyncData& synced,
                                                            bool syncLevels) {
    ReplaceProgress(_data, synced, syncLevels);
    _data.LevelsTotalCached = 0;  // the entries are those of another balance
    Recount();
    _event.Data().LevelsMode = synced.LevelsMode;
    RaiseKeysTo(synced.Currency);
}

void PostcardEventProgressController::HotMergeBySyncData(const PostcardCurrentEventSyncData& synced, bool syncLevels) {
    MergeProgress(_data, synced, syncLevels);
    _data.LevelsTotalCached = 0;  // in case the balance is still to come
    RaiseKeysTo(synced.Currency);
    FillCommonData(true);
}

void PostcardEventProgressController::RaiseKeysTo(uint32_t keys) {
    if (_data.Currency < keys) _event.Wallet().Set(keys, false);
}

// ---- The debug menu ----

void PostcardEventProgressController::PlusOneDev() {
    const events::StageLevels levels = GetStageLevelProgressDatas(CurrentStageIndex());
    auto open = std::ranges::find(levels, _selectedLevel);
    if (open == levels.end() || (*open)->IsComplete()) {
        open = std::ranges::find_if_not(levels, &StageLevelProgress::IsComplete);
    }
    if (open != levels.end()) LevelCompleted({.LevelId = (*open)->LevelId}, {.IsDebug = true});
}

void PostcardEventProgressController::MinusOneDev() {
    if (IsComplete() || CurrentLevelIndexGlobal() == 0) return;
    const uint32_t stage = CurrentStageIndex() - (CurrentStageCompletedCounter() == 0 ? 1 : 0);
    const events::StageLevels levels = GetStageLevelProgressDatas(stage);
    const auto backwards = levels | std::views::reverse;
    const auto last = std::ranges::find_if(backwards, &StageLevelProgress::IsComplete);
    if (last == backwards.end()) return;
    (*last)->LevelProgress = 0;
    (*last)->State = StageLevelState::Played;
    _data.CurrentStageIndex = stage;
    Recount();
    Save();
}

void PostcardEventProgressController::CompleteOpenLevelsBut(size_t spared) {
    const auto held = Shared(&_event);
    events::StageLevels open = GetStageLevelProgressDatas(CurrentStageIndex());
    std::erase_if(open, std::mem_fn(&StageLevelProgress::IsComplete));
    open.resize(open.size() - std::min(spared, open.size()));
    for (const StageLevel& level : open) LevelCompleted({.LevelId = level->LevelId}, {.IsDebug = true});
}

}  // namespace vellicor::postcard

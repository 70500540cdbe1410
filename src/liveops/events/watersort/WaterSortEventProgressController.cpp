/*
 * Leads the player through the sequence: it picks the level to play, charges for pours, and
 * completes levels, stages and finally the event. The player's position is kept in the event's
 * saved record; only the sequence, the stage table and two flags live here. ApplyBalances() has to
 * run first, as new levels are found through the sequence. A level then goes from
 * GetActualLevelSave() through DecreaseCurrency() for its pours to OnLevelCompleted(), which moves
 * the index on and tells the listeners.
 */
#include "liveops/events/watersort/WaterSortEventProgressController.h"

#include <set>

#include "engine/Application.h"
#include "engine/Random.h"
#include "liveops/events/watersort/WaterSortEvent.h"
#include "liveops/events/watersort/game/WaterSortRules.h"
#include "liveops/events/watersort/records/WaterSortValidationHelper.h"

namespace vellicor::watersort {

namespace {

// Works out what follows from the flasks, for fresh and saved levels alike. Ids are positions from
// 0, and colours are counted once each: flasks with 1, 2 and 2, 1 and an empty one give a count of
// 2.
void PrepareLevelRuntimeData(WaterSortEventLevelProgressDataModel& level) {
    std::set<uint32_t> colors;
    for (int32_t id = 0; auto& flask : level.Flasks) {
        flask.Id = id++;
        flask.IsCompleted = WaterSortRules::CheckOnComplete(flask, level.FlasksCapacity);
        colors.insert(flask.Colors.begin(), flask.Colors.end());
    }
    level.ColorsCount = static_cast<uint32_t>(colors.size());
}

// A level that was handed out but never started doesn't count, and is read again next time.
bool IsInPlay(const WaterSortEventLevelProgressDataModel& level) {
    return level.IsLevelStarted && !level.IsLevelCompleted && !level.Flasks.empty();
}

}  // namespace

uint32_t WaterSortEventProgressController::Currency() const {
    return _event.Data().Currency;
}

uint32_t WaterSortEventProgressController::Stage() const {
    return _event.Data().CurrentStage;
}

uint32_t WaterSortEventProgressController::CurrentSequenceIndex() const {
    return _event.Data().CurrentSequenceIndex;
}

void WaterSortEventProgressController::ApplyBalances(std::shared_ptr<WaterSortSequenceDataModel> sequence,
                                                     bool isFirst) {
    _sequence = std::move(sequence);
    // Cleared because a balance may be applied more than once. For the stages 1, 1, 2 the third
    // entry changes the stage after two levels, which stores 2, and the push after the loop stores
    // 3 for the last stage. Entry 0 belongs to stage 1 only if the sequence starts with that
    // stage.
    _stagesByLevels.clear();
    uint32_t stage = 1, levels = 0;
    for (const auto& entry : _sequence->Sequence) {
        if (std::exchange(stage, entry.Stage) != entry.Stage) _stagesByLevels.push_back(levels);
        ++levels;
    }
    _stagesByLevels.push_back(levels);
    if (isFirst) _event.Wallet().AddInitial(_sequence->InitialMoves, {});
}

// ---- The level in play ----

WaterSortEventProgressController::LevelInPlay WaterSortEventProgressController::GetActualLevelSave(size_t paletteSize) {
    // A reference to the record's own pointer: a new level is put into the record, and the caller
    // shares it, so that pours made on it are saved.
    LevelInPlay& inPlay = _event.Data().Progress;
    if (!IsInPlay(*inPlay)) {
        auto level = ReadLevel(CurrentSequenceIndex(), paletteSize);
        // Past the end of the sequence, or if the next level can't be read, a level from the part
        // already solved takes its place.
        if (!level) level = ReadReplayLevel(paletteSize);
        if (!level) return nullptr;
        inPlay = std::make_shared<WaterSortEventLevelProgressDataModel>(WaterSortEventLevelProgressDataModel{
            level->Id, level->Difficulty, level->FlasksCount, level->FlasksCapacity, std::move(level->Flasks)});
    }
    PrepareLevelRuntimeData(*inPlay);
    return inPlay;
}

std::shared_ptr<WaterSortLevelDataModel> WaterSortEventProgressController::ReadReplayLevel(size_t paletteSize) {
    if (CurrentSequenceIndex() == 0) return nullptr;
    int32_t& index = _event.Data().RandomSequenceIndex;
    // An update may have left the sequence shorter than the player's way through it.
    const size_t solved = std::min<size_t>(CurrentSequenceIndex(), _sequence ? _sequence->Sequence.size() : 0);
    // A valid index is kept, so the same replay comes back after a restart. With four levels
    // solved, 0 to 3 are kept, while -1, set on completion, or 4 leads to a new draw. Without a
    // sequence, ReadLevel() returns null whatever is drawn.
    if (index < 0 || std::cmp_greater_equal(index, solved))
        index = App().GetRandom().Range(0, static_cast<int>(solved));
    return ReadLevel(index, paletteSize);
}

std::shared_ptr<WaterSortLevelDataModel> WaterSortEventProgressController::ReadLevel(int64_t sequenceIndex,
                                                                                     size_t paletteSize) const {
    // The size is taken as signed to match the index, which must not be negative.
    if (!_sequence || sequenceIndex >= std::ssize(_sequence->Sequence)) return nullptr;
    const std::string path = LevelPath(_sequence->Sequence[sequenceIndex].Id);
    const events::PackageCheck check(_event, events::EventPackageType::Levels);
    std::shared_ptr<WaterSortLevelDataModel> level;
    const bool isUsable = check.Passes([&] {
        level =
            check.ReadRecord<WaterSortLevelDataModel>(path, {"levelBytes null.path:{0}", "cant deserialize.path:{0}"});
        if (WaterSortValidationHelper::ValidateLevel(level.get(), paletteSize) != ValidationFailReason::None) {
            check.Reject(events::ExceptionReason::invalid_value, "cant validate level:" + path);
        }
    });
    // The pointer may hold a level that was read but then rejected, so the result of the check
    // decides.
    return isUsable ? level : nullptr;
}

// ---- Moves ----

bool WaterSortEventProgressController::DecreaseCurrency(bool needToSave) {
    if (Currency() == 0) return false;
    // Counted before the spending, so that a save made by TrySpend() includes it.
    ++_event.Data().CurrencySpent;
    return _event.Wallet().TrySpend(1, needToSave);
}

void WaterSortEventProgressController::SetCurrency(uint32_t value, bool needToSave) {
    if (!_event.Gradual().IsLocked()) _event.Wallet().Set(value, needToSave);
}

// ---- Completion ----

void WaterSortEventProgressController::OnLevelCompleted() {
    // Keeps the event alive to the end of this method, even if a listener or the lifecycle lets go
    // of it.
    const auto held = Shared(&_event);
    WaterSortEventDataModel& data = _event.Data();
    _event.Analytics().LevelFinished();
    data.Progress->IsLevelCompleted = true;
    ++data.CurrentSequenceIndex;
    data.RandomSequenceIndex = -1;
    data.CurrencySpent = data.Time1S = data.Shuffles = 0;
    // The index already points to the next level. In a sequence of six, solving the last one makes
    // it 6, which ends the event.
    if (data.CurrentSequenceIndex < _sequence->Sequence.size()) {
        MoveOnToStage(_sequence->Sequence[data.CurrentSequenceIndex].Stage);
    } else {
        CompleteEvent();
    }
}

void WaterSortEventProgressController::MoveOnToStage(uint32_t stage) {
    _isStageComplete = stage != Stage();
    // The exchange stores the new stage and reports the one just finished: going from 2 to 3
    // reports 2.
    if (_isStageComplete) _event.Report().StageFinish(std::exchange(_event.Data().CurrentStage, stage));
    _event.SaveProgress();
    LevelComplete(_isStageComplete, false);
}

// The progress is saved last: until then, a game that is killed finds the solved level again, and repeats all of this.
void WaterSortEventProgressController::CompleteEvent() {
    _event.Awards().Claim();
    _event.Report().StageFinish(Stage());
    _event.Report().RewardClaim(events::EventsCoreAnalytics::ClaimedOf(_event.Awards().Id()));
    // Set before the listeners are called, so that they already find the event complete when they
    // ask.
    _isComplete = _isStageComplete = true;
    LevelComplete(true, true);
    _event.Lifecycle().OnCompleted();
    Complete();
    _event.SaveProgress();
}

void WaterSortEventProgressController::CompleteSolvedLevel() {
    WaterSortEventLevelProgressDataModel& level = *_event.Data().Progress;
    if (!_event.IsActive() || !IsInPlay(level)) return;
    // The saved level needs its completion flags and colour count again before the rules and the
    // finish report use them.
    PrepareLevelRuntimeData(level);
    if (WaterSortRules::CheckLevelToComplete(level.Flasks)) OnLevelCompleted();
}

}  // namespace vellicor::watersort

#pragma once

#include <memory>
#include <vector>

#include "engine/Event.h"
#include "liveops/events/watersort/records/WaterSortEventDataModel.h"

namespace vellicor::watersort {

class WaterSortEvent;

// The player's way through the levels of one event: which level is in play, the plant's stage, and the end.
class WaterSortEventProgressController {
public:
    using LevelInPlay = std::shared_ptr<WaterSortEventLevelProgressDataModel>;

    explicit WaterSortEventProgressController(WaterSortEvent& event) : _event(event) {}

    Event<bool, bool> LevelComplete;  // whether it also completed a stage, and the event; the index has moved on
    Event<> Complete;                 // follows the last LevelComplete; the event has finished by then

    void ApplyBalances(std::shared_ptr<WaterSortSequenceDataModel> sequence, bool isFirst);
    const WaterSortSequenceDataModel* Sequence() const { return _sequence.get(); }  // null until then
    // How many levels are solved at the end of each stage: 2, 5, 6 for the stages 1, 1, 2, 2, 2, 3.
    const std::vector<uint32_t>& StagesByLevels() const { return _stagesByLevels; }

    uint32_t Currency() const;
    uint32_t Stage() const;
    uint32_t CurrentSequenceIndex() const;
    // These two are about the last level that was completed in this run.
    bool IsComplete() const { return _isComplete; }
    bool IsStageComplete() const { return _isStageComplete; }

    // Returns the level as the player left it, or begins the next one; null if no level can be read.
    LevelInPlay GetActualLevelSave(size_t paletteSize);
    bool DecreaseCurrency(bool needToSave);             // pays for a pour, if there is a move left
    void SetCurrency(uint32_t value, bool needToSave);  // is refused while the event is locked
    void OnLevelCompleted();
    // A pour is saved before its level is completed. This makes up for a game that was killed in between.
    void CompleteSolvedLevel();

private:
    std::shared_ptr<WaterSortLevelDataModel> ReadLevel(int64_t sequenceIndex, size_t paletteSize) const;
    std::shared_ptr<WaterSortLevelDataModel> ReadReplayLevel(size_t paletteSize);
    void MoveOnToStage(uint32_t stage);
    void CompleteEvent();

    WaterSortEvent& _event;
    std::shared_ptr<WaterSortSequenceDataModel> _sequence;
    std::vector<uint32_t> _stagesByLevels;
    bool _isComplete = false, _isStageComplete = false;
};

}  // namespace vellicor::watersort

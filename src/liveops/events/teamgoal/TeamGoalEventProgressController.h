#pragma once

#include "engine/Event.h"
#include "liveops/events/teamgoal/records/TeamGoalEventDataModel.h"

namespace vellicor::teamgoal {

class TeamGoalEvent;

// The game of one event. The team opens the cells of a field, a jewel is found once all its cells are open, and the
// jewels fill four stages. A move changes the record at once and is saved as a whole; the screen catches up.
class TeamGoalEventProgressController {
public:
    struct Balances {
        std::shared_ptr<TeamGoalSequenceDataModel> Sequence;
        std::shared_ptr<TeamGoalPaymentsDataModel> Payments;
        std::shared_ptr<TeamGoalBalanceDataModel> Bots;  // null without a team
    };

    explicit TeamGoalEventProgressController(TeamGoalEvent& event) : _event(event) {}

    // One move raises these in this order, as far as they apply. The last argument says that the move was forced: it
    // was made while catching up, and is not animated.
    Event<Cell, bool> CellRemoved;
    Event<bool> StageCompleted;                                   // the stage index has moved on
    Event<> Complete;                                             // the event has finished; the field stays
    Event<bool> LevelComplete;                                    // the next field is laid out
    Event<const TeamGoalJewelDataModel&, bool, bool> JewelFound;  // the second argument: it has filled a stage

    void ApplyBalances(Balances balances, bool isFirst);
    // These two are null until then.
    const TeamGoalSequenceDataModel* Sequence() const { return _balances.Sequence.get(); }
    const TeamGoalPaymentsDataModel* Payments() const { return _balances.Payments.get(); }

    uint32_t StageIndex() const { return Data().CurrentStageIndex; }
    uint32_t Currency() const { return Data().Currency; }
    uint32_t GetActualLevelId() const;  // 0 once the sequence is used up
    bool IsComplete() const { return StageIndex() >= SequenceStageCount; }
    bool IsOver() const;  // the event is complete, finished or retired, and takes no more moves

    // Opens a cell for one of the player's moves. Returns false and spends nothing if the event is over, the cell is
    // not closed, or no move is left.
    bool MakePlayerMove(Cell cell);
    void OnBotsMakesMove(uint32_t botId, bool force);  // the caller saves
    // Finds the jewels of a stored field that lie open without having been counted.
    void CollectOpenJewels();

private:
    TeamGoalEventDataModel& Data() const;
    std::optional<Cell> ChooseBotCell() const;
    void OpenCell(Cell cell, uint32_t memberId, bool force);
    bool CheckField(uint32_t memberId, bool force);
    void OnJewelFound(TeamGoalJewelDataModel jewel, uint32_t memberId, bool force);
    bool CheckOnStageComplete(bool force);
    void OnLevelCompleted(bool force);

    TeamGoalEvent& _event;
    Balances _balances;
};

}  // namespace vellicor::teamgoal

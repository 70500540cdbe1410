#pragma once

#include <algorithm>
#include <memory>

#include "core/extensions/OrderedMap.h"
#include "liveops/events/teamgoal/records/TeamGoalLevels.h"

namespace vellicor::teamgoal {

// The field in play, as the team has left it.
struct TeamGoalEventLevelProgressDataModel {
    static constexpr uint8_t Open = 0, Closed = 1;

    uint32_t Id = 0;
    uint32_t FieldSize = 0;
    std::vector<TeamGoalJewelDataModel> Jewels;  // those that are not found yet
    std::vector<uint8_t> Field;                  // row by row
    bool IsLevelStarted = false;                 // a cell was opened
    bool IsLevelCompleted = false;
    uint32_t OpenedCellsCount = 0;
    uint32_t OpenedCellsWithJewelsCount = 0;
    uint32_t CellsWithJewels = 0;

    // These two throw for a cell outside the field.
    uint8_t GetFieldValue(Cell cell) const { return Field.at(IndexOf(cell)); }
    void SetFieldValue(Cell cell, uint8_t value) {
        Field.at(IndexOf(cell)) = value;
        IsLevelStarted = true;
    }

    bool IsClosed(Cell cell) const { return IndexOf(cell) < Field.size() && GetFieldValue(cell) != Open; }
    // These two list the cells column by column.
    std::vector<Cell> ClosedCells() const {
        return ClosedOf(CellsBetween({}, {static_cast<int>(FieldSize), static_cast<int>(FieldSize)}));
    }
    std::vector<Cell> ClosedCells(const TeamGoalJewelDataModel& jewel) const { return ClosedOf(jewel.Cells()); }
    bool IsJewelOpen(const TeamGoalJewelDataModel& jewel) const { return ClosedCells(jewel).empty(); }
    bool IsAnyJewelCellOpened(const TeamGoalJewelDataModel& jewel) const {
        return ClosedCells(jewel).size() < jewel.Cells().size();
    }

    static void Describe(auto& fields) {
        using Self = TeamGoalEventLevelProgressDataModel;
        fields.template Class<Self>(ClassId(202));
        fields("Id", &Self::Id, At(1));
        fields("FieldSize", &Self::FieldSize, At(2));
        fields("Jewels", &Self::Jewels, At(3));
        fields("Field", &Self::Field, At(4), Array);
        fields("IsLevelStarted", &Self::IsLevelStarted, At(5));
        fields("IsLevelCompleted", &Self::IsLevelCompleted, At(6));
        fields("OpenedCellsCount", &Self::OpenedCellsCount, At(7));
        fields("OpenedCellsWithJewelsCount", &Self::OpenedCellsWithJewelsCount, At(8));
        fields("CellsWithJewels", &Self::CellsWithJewels, At(9));
    }

private:
    size_t IndexOf(Cell cell) const {
        const auto x = static_cast<size_t>(cell.x), y = static_cast<size_t>(cell.y);
        return x < FieldSize && y < FieldSize ? FieldSize * y + x : SIZE_MAX;
    }
    std::vector<Cell> ClosedOf(std::vector<Cell> cells) const {
        std::erase_if(cells, [this](Cell cell) { return !IsClosed(cell); });
        return cells;
    }
};

enum class TeamGoalPlayerPlace { Default, First, Second, Third, Fourth, Fifth };

// One row of the team's leaderboard.
struct TeamGoalEventPlayerDataModel {
    uint32_t Id = 0;
    std::string Name;  // empty for the player, and for a team-mate until the names have arrived
    bool IsPlayer = false;
    uint32_t JewelsFound = 0;
    uint32_t JewelsFoundTime = 0;                                     // of the last one
    TeamGoalPlayerPlace PlaceRuntime = TeamGoalPlayerPlace::Default;  // is not stored

    static void Describe(auto& fields) {
        using Self = TeamGoalEventPlayerDataModel;
        fields.template Class<Self>(ClassId(119));
        fields("Id", &Self::Id, At(1));
        fields("Name", &Self::Name, At(2));
        fields("IsPlayer", &Self::IsPlayer, At(3));
        fields("JewelsFound", &Self::JewelsFound, At(4));
        fields("JewelsFoundTime", &Self::JewelsFoundTime, At(5));
    }
};

// One simulated team-mate, whose moves are all planned when the event begins.
struct TeamGoalBotDataModel : TeamGoalBotDifficulty {
    uint8_t MovesPatternId = 0, SessionPatternId = 0;
    uint32_t TotalMoves = 0;      // that were planned within sessions
    std::vector<uint32_t> Moves;  // when the remaining ones are due, the earliest first

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalBotDataModel>(ClassId(115));
        DescribeDifficulty(fields);
        fields("MovesPatternId", &TeamGoalBotDataModel::MovesPatternId, At(6));
        fields("SessionPatternId", &TeamGoalBotDataModel::SessionPatternId, At(7));
        fields("TotalMoves", &TeamGoalBotDataModel::TotalMoves, At(8));
        fields("Moves", &TeamGoalBotDataModel::Moves, At(9));
    }
};

// The team's progress in one event.
struct TeamGoalEventDataModel {
    uint32_t Onboarding = 0;
    uint32_t Currency = 0;              // the moves that the player holds
    uint32_t CurrentStageIndex = 0;     // from 0; it equals the number of stages once they are all full
    uint32_t CurrentSequenceIndex = 0;  // of the field in play, and so the number of fields cleared
    // The screen shares this record, and keeps it until the next field falls in. It is never null.
    std::shared_ptr<TeamGoalEventLevelProgressDataModel> Progress =
        std::make_shared<TeamGoalEventLevelProgressDataModel>();
    int32_t RandomSequenceIndex = 0;  // the cleared field that stands in for a missing one; -1 draws a new one
    uint32_t CurrencyEarnedTotal = 0;
    uint32_t CurrencySpent = 0;  // on the field in play, as are Time1S and Shuffles
    uint32_t CurrencySpentTotal = 0;
    uint32_t Time1S = 0;
    uint32_t Shuffles = 0;
    uint32_t JewelsFound = 0;  // by the whole team, towards the current stage
    std::vector<TeamGoalEventPlayerDataModel> Players;
    std::vector<TeamGoalBotDataModel> Bots;
    OrderedMap<uint32_t, uint32_t> GradualLaunchShownValues;  // what the locked event last showed, by condition

    // Returns a member's row, and adds a nameless one if there is none yet.
    TeamGoalEventPlayerDataModel& Member(uint32_t id) {
        const auto found = std::ranges::find(Players, id, &TeamGoalEventPlayerDataModel::Id);
        if (found != Players.end()) return *found;
        return Players.emplace_back(TeamGoalEventPlayerDataModel{.Id = id, .IsPlayer = id == PlayerId});
    }
    bool HasNames() const {
        const auto isNamed = [](const auto& member) { return !member.Name.empty(); };
        return Players.size() == BotsCount + 1 && std::ranges::any_of(Players, isNamed);
    }

    static void Describe(auto& fields) {
        using Self = TeamGoalEventDataModel;
        fields.template Class<Self>(ClassId(201), ContainerId(200));
        fields("Onboarding", &Self::Onboarding, At(1));
        fields("Currency", &Self::Currency, At(2));
        fields("CurrentStageIndex", &Self::CurrentStageIndex, At(3));
        fields("CurrentSequenceIndex", &Self::CurrentSequenceIndex, At(4));
        fields("Progress", &Self::Progress, At(5));
        fields("RandomSequenceIndex", &Self::RandomSequenceIndex, At(6));
        fields("CurrencyEarnedTotal", &Self::CurrencyEarnedTotal, At(7));
        fields("CurrencySpent", &Self::CurrencySpent, At(8));
        fields("CurrencySpentTotal", &Self::CurrencySpentTotal, At(9));
        fields("Time1S", &Self::Time1S, At(10));
        fields("Shuffles", &Self::Shuffles, At(11));
        fields("JewelsFound", &Self::JewelsFound, At(12));
        fields("Players", &Self::Players, At(13));
        fields("Bots", &Self::Bots, At(14));
        fields("GradualLaunchShownValues", &Self::GradualLaunchShownValues, At(15));
    }
};

}  // namespace vellicor::teamgoal

#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/Describe.h"

// What the levels package of a team goal event holds. The game reads these records and never writes them.
namespace vellicor::teamgoal {

inline constexpr uint32_t SequenceStageCount = 4;
inline constexpr uint32_t BotsCount = 4;  // their ids are 0 to 3
inline constexpr uint32_t PlayerId = 4;

// A place on the field, or a size in cells. Columns count from the left, and rows from the top.
struct Cell {
    int x = 0, y = 0;
    bool operator==(const Cell&) const = default;
};

// Returns the cells of a rectangle, column by column. `max` lies just outside.
inline std::vector<Cell> CellsBetween(Cell min, Cell max) {
    std::vector<Cell> cells;
    for (int x = min.x; x < max.x; ++x) {
        for (int y = min.y; y < max.y; ++y) cells.push_back({x, y});
    }
    return cells;
}

struct TeamGoalJewelDataModel {
    uint8_t Id = 0;  // the tens are the shape (1 square, 2 upright, 3 lying), and the ones are the length
    uint8_t X = 0, Y = 0;

    Cell Size() const {
        const int shape = Id / 10, length = Id % 10;
        return {shape == 1 || shape == 3 ? length : 1, shape == 1 || shape == 2 ? length : 1};
    }
    Cell Min() const { return {X, Y}; }
    Cell Max() const { return {X + Size().x, Y + Size().y}; }  // lies just outside
    std::vector<Cell> Cells() const { return CellsBetween(Min(), Max()); }
    bool IsCoordsOverJewel(Cell cell) const {
        return cell.x >= X && cell.x < Max().x && cell.y >= Y && cell.y < Max().y;
    }
    bool operator==(const TeamGoalJewelDataModel&) const = default;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalJewelDataModel>(ClassId(102));
        fields("Id", &TeamGoalJewelDataModel::Id, At(1));
        fields("X", &TeamGoalJewelDataModel::X, At(2));
        fields("Y", &TeamGoalJewelDataModel::Y, At(3));
    }
};

struct TeamGoalLevelDataModel {
    uint32_t Id = 0;
    uint32_t FieldSize = 0;  // the side of the square field
    std::vector<TeamGoalJewelDataModel> Jewels;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalLevelDataModel>(ClassId(101), ContainerId(100));
        fields("Id", &TeamGoalLevelDataModel::Id, At(1));
        fields("FieldSize", &TeamGoalLevelDataModel::FieldSize, At(2));
        fields("Jewels", &TeamGoalLevelDataModel::Jewels, At(3));
    }
};

struct TeamGoalSequenceDataModel {
    std::vector<uint32_t> Sequence;    // the ids of the levels, in playing order
    std::vector<uint32_t> Stages;      // the jewels that each stage needs
    std::vector<uint32_t> FieldSizes;  // of the levels

    uint32_t TotalFieldSize() const {
        uint32_t cells = 0;
        for (uint32_t side : FieldSizes) cells += side * side;
        return cells;
    }

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalSequenceDataModel>(ClassId(104), ContainerId(103));
        fields("Sequence", &TeamGoalSequenceDataModel::Sequence, At(1), Array);
        fields("Stages", &TeamGoalSequenceDataModel::Stages, At(2), Array);
        fields("FieldSizes", &TeamGoalSequenceDataModel::FieldSizes, At(3), Array);
    }
};

// The moves that a won level of the main game pays.
struct TeamGoalsPaymentDataModel {
    int32_t Mode = 0, Difficulty = 0;
    uint32_t Value = 0;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalsPaymentDataModel>(ClassId(108));
        fields("Mode", &TeamGoalsPaymentDataModel::Mode, At(1));
        fields("Difficulty", &TeamGoalsPaymentDataModel::Difficulty, At(2));
        fields("Value", &TeamGoalsPaymentDataModel::Value, At(3));
    }
};

struct TeamGoalPaymentsDataModel {
    std::vector<TeamGoalsPaymentDataModel> Payments;
    uint32_t StartBalance = 0;
    uint32_t Rewarded = 0;  // the moves for a video

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalPaymentsDataModel>(ClassId(107), ContainerId(106));
        fields("Payments", &TeamGoalPaymentsDataModel::Payments, At(1));
        fields("StartBalance", &TeamGoalPaymentsDataModel::StartBalance, At(2));
        fields("Rewarded", &TeamGoalPaymentsDataModel::Rewarded, At(3));
    }
};

// How much one team-mate digs.
struct TeamGoalBotDifficulty {
    uint8_t Id = 0;
    uint8_t MovesPercent = 0;                       // of all the cells of the sequence
    uint8_t StartMoves = 0;                         // these come on top, in one first sitting
    uint32_t StartMovesFrom = 0, StartMovesTo = 0;  // when that begins, in minutes after the event's start

protected:
    static void DescribeDifficulty(auto& fields) {
        fields("Id", &TeamGoalBotDifficulty::Id, At(1));
        fields("MovesPercent", &TeamGoalBotDifficulty::MovesPercent, At(2));
        fields("StartMoves", &TeamGoalBotDifficulty::StartMoves, At(3));
        fields("StartMovesFrom", &TeamGoalBotDifficulty::StartMovesFrom, At(4));
        fields("StartMovesTo", &TeamGoalBotDifficulty::StartMovesTo, At(5));
    }
};

struct TeamGoalBotBalanceDataModel : TeamGoalBotDifficulty {
    static void Describe(auto& fields) {
        fields.template Class<TeamGoalBotBalanceDataModel>(ClassId(111));
        DescribeDifficulty(fields);
    }
};

// How fast a team-mate digs.
struct TeamGoalBotPatternMoves {
    uint8_t PatternId = 0;
    uint32_t DelayFrom = 0, DelayTo = 0;  // seconds between two moves

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalBotPatternMoves>(ClassId(114));
        fields("PatternId", &TeamGoalBotPatternMoves::PatternId, At(1));
        fields("DelayFrom", &TeamGoalBotPatternMoves::DelayFrom, At(2));
        fields("DelayTo", &TeamGoalBotPatternMoves::DelayTo, At(3));
    }
};

struct TeamGoalBotPatternSessionPeriod {
    uint8_t FromHour = 0, ToHour = 0;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalBotPatternSessionPeriod>(ClassId(112));
        fields("FromHour", &TeamGoalBotPatternSessionPeriod::FromHour, At(1));
        fields("ToHour", &TeamGoalBotPatternSessionPeriod::ToHour, At(2));
    }
};

// When in the day a team-mate digs: one session begins in each period.
struct TeamGoalBotPatternSession {
    uint8_t PatternId = 0;
    std::vector<TeamGoalBotPatternSessionPeriod> Sessions;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalBotPatternSession>(ClassId(113));
        fields("PatternId", &TeamGoalBotPatternSession::PatternId, At(1));
        fields("Sessions", &TeamGoalBotPatternSession::Sessions, At(2), Array);
    }
};

struct TeamGoalBalanceDataModel {
    std::vector<TeamGoalBotBalanceDataModel> Bots;
    std::vector<TeamGoalBotPatternMoves> PatternsMoves;
    std::vector<TeamGoalBotPatternSession> PatternsSession;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalBalanceDataModel>(ClassId(110), ContainerId(109));
        fields("Bots", &TeamGoalBalanceDataModel::Bots, At(1), Array);
        fields("PatternsMoves", &TeamGoalBalanceDataModel::PatternsMoves, At(2), Array);
        fields("PatternsSession", &TeamGoalBalanceDataModel::PatternsSession, At(3), Array);
    }
};

// Says by their numbers which sequence, team-mates and payments one segment of players gets.
struct TeamGoalEventArchiveDescriptionItemDataModel {
    uint32_t Sequence = 0, Segment = 0, Bot = 0, Payments = 0;

    static void Describe(auto& fields) {
        using Self = TeamGoalEventArchiveDescriptionItemDataModel;
        fields.template Class<Self>(ClassId(118));
        fields("Sequence", &Self::Sequence, At(1));
        fields("Segment", &Self::Segment, At(2));
        fields("Bot", &Self::Bot, At(3));
        fields("Payments", &Self::Payments, At(4));
    }
};

struct TeamGoalEventArchiveDescriptionDataModel {
    std::vector<TeamGoalEventArchiveDescriptionItemDataModel> Items;
    bool WithTeam = false;

    static void Describe(auto& fields) {
        using Self = TeamGoalEventArchiveDescriptionDataModel;
        fields.template Class<Self>(ClassId(116), ContainerId(117));
        fields("Items", &Self::Items, At(1), Array);
        fields("WithTeam", &Self::WithTeam, At(2));
    }
};

// The names of these records in the package.
inline constexpr const char* DescriptionPath = "Description";
inline std::string SequencePath(uint32_t number) {
    return "Sequences/Sequence" + std::to_string(number);
}
inline std::string PaymentsPath(uint32_t number) {
    return "Sequences/Payments" + std::to_string(number);
}
inline std::string BotsPath(uint32_t number) {
    return "Sequences/Bots" + std::to_string(number);
}
inline std::string LevelPath(uint32_t levelId) {
    return "Levels/Level" + std::to_string(levelId);
}

}  // namespace vellicor::teamgoal

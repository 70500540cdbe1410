#pragma once

#include "liveops/events/teamgoal/records/TeamGoalLevels.h"

// The forms in which a designer writes an event's content, and their conversion into the records of its package. Only
// the build uses these.
namespace vellicor::teamgoal {

struct TeamGoalJsonSequence {
    struct SequenceInternal {
        int32_t LevelId = 0, Stage = 0, JewelsCount = 0, FieldSize = 0;

        static void Describe(auto& fields) {
            fields.template Class<SequenceInternal>();
            fields("LevelId", &SequenceInternal::LevelId);
            fields("Stage", &SequenceInternal::Stage);
            fields("JewelsCount", &SequenceInternal::JewelsCount);
            fields("FieldSize", &SequenceInternal::FieldSize);
        }
    };

    std::vector<SequenceInternal> Sequence;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalJsonSequence>();
        fields("Sequence", &TeamGoalJsonSequence::Sequence);
    }
};

struct TeamGoalJsonPayments {
    struct PaymentsInternal {
        int32_t Mode = 0, Diff = 0;
        uint32_t Value = 0;

        static void Describe(auto& fields) {
            fields.template Class<PaymentsInternal>();
            fields("Mode", &PaymentsInternal::Mode);
            fields("Diff", &PaymentsInternal::Diff);
            fields("Value", &PaymentsInternal::Value);
        }
    };

    std::vector<PaymentsInternal> Payments;
    uint32_t StartBalance = 0, Rewarded = 0;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalJsonPayments>();
        fields("Payments", &TeamGoalJsonPayments::Payments);
        fields("StartBalance", &TeamGoalJsonPayments::StartBalance);
        fields("Rewarded", &TeamGoalJsonPayments::Rewarded);
    }
};

struct TeamGoalJsonBalanceBots {
    struct DifficultiesInternal {
        uint8_t BotId = 0, MovesPercent = 0, StartMoves = 0, StartMovesFrom = 0, StartMovesTo = 0;

        static void Describe(auto& fields) {
            fields.template Class<DifficultiesInternal>();
            fields("BotId", &DifficultiesInternal::BotId);
            fields("MovesPercent", &DifficultiesInternal::MovesPercent);
            fields("StartMoves", &DifficultiesInternal::StartMoves);
            fields("StartMovesFrom", &DifficultiesInternal::StartMovesFrom);
            fields("StartMovesTo", &DifficultiesInternal::StartMovesTo);
        }
    };

    std::vector<DifficultiesInternal> Difficulties;
    std::vector<TeamGoalBotPatternMoves> PatternsMoves;
    std::vector<TeamGoalBotPatternSession> PatternsSession;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalJsonBalanceBots>();
        fields("Difficulties", &TeamGoalJsonBalanceBots::Difficulties);
        fields("PatternsMoves", &TeamGoalJsonBalanceBots::PatternsMoves);
        fields("PatternsSession", &TeamGoalJsonBalanceBots::PatternsSession);
    }
};

struct TeamGoalJsonLevel {
    uint32_t LevelId = 0;
    // The rows from the top, with spaces between their cells. A jewel's id stands in its top left cell. Its other cells
    // may hold anything, and a cell without a positive number is empty.
    std::vector<std::string> Field;

    static void Describe(auto& fields) {
        fields.template Class<TeamGoalJsonLevel>();
        fields("LevelId", &TeamGoalJsonLevel::LevelId);
        fields("Field", &TeamGoalJsonLevel::Field);
    }
};

// These throw std::invalid_argument at the first rule that is broken. The file's name serves only its text.
namespace TeamGoalContentConverter {
TeamGoalSequenceDataModel ConvertSequence(const TeamGoalJsonSequence& sequenceImport, const std::string& fileName);
TeamGoalPaymentsDataModel ConvertPayments(const TeamGoalJsonPayments& paymentsImport, const std::string& fileName);
TeamGoalBalanceDataModel ConvertBalanceBots(const TeamGoalJsonBalanceBots& botsImport, const std::string& fileName);
TeamGoalLevelDataModel ConvertLevel(const TeamGoalJsonLevel& levelImport, const std::string& fileName);
}  // namespace TeamGoalContentConverter

}  // namespace vellicor::teamgoal

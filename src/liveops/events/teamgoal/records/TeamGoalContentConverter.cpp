/*
 * Turns the forms that a designer writes into package records, with a separate converter for each
 * kind of content. Each converter passes its rules to RequireOfContent and returns a record only
 * when they have all held. The first broken rule throws, so later mistakes in the same content
 * stay unreported until that one is gone.
 */
#include "liveops/events/teamgoal/records/TeamGoalContentConverter.h"

#include <fmt/format.h>

#include <algorithm>
#include <sstream>
#include <stdexcept>

#include "core/extensions/ParseWhole.h"
#include "liveops/events/teamgoal/records/TeamGoalValidationHelper.h"

namespace vellicor::teamgoal {

namespace {

// The arguments are evaluated even when the rule holds, so they must be readable by then. Only the
// formatting waits for a mistake.
template <class... Args>
void RequireOfContent(bool holds, fmt::format_string<Args...> mistake, Args&&... args) {
    if (!holds) throw std::invalid_argument(fmt::format(mistake, std::forward<Args>(args)...));
}

// Returns the number in each cell of a row, and 0 where there is none.
std::vector<uint32_t> ParseFieldRow(const std::string& row) {
    std::vector<uint32_t> codes;
    std::istringstream cells(row);
    for (std::string cell; cells >> cell;) {
        // The 0 goes in first, so a cell that isn't a number still keeps its column: "11 . 0"
        // gives 11, 0, 0.
        ParseWhole(cell, codes.emplace_back(0));
    }
    return codes;
}

}  // namespace

TeamGoalSequenceDataModel TeamGoalContentConverter::ConvertSequence(const TeamGoalJsonSequence& sequenceImport,
                                                                    const std::string& fileName) {
    TeamGoalSequenceDataModel sequence;
    std::vector<int32_t> stageNumbers;  // in the order in which they first appear
    for (const auto& entry : sequenceImport.Sequence) {
        sequence.Sequence.push_back(static_cast<uint32_t>(entry.LevelId));
        sequence.FieldSizes.push_back(static_cast<uint32_t>(entry.FieldSize));
        // Stage numbers only group the entries: stages 5, 5, 7 with 3, 2, 4 jewels give Stages {5,
        // 4}. A number that comes back later adds to its first total.
        if (std::ranges::count(stageNumbers, entry.Stage) == 0) stageNumbers.push_back(entry.Stage);
        sequence.Stages.resize(stageNumbers.size());
        const auto stage = std::ranges::find(stageNumbers, entry.Stage) - stageNumbers.begin();
        sequence.Stages[static_cast<size_t>(stage)] += static_cast<uint32_t>(entry.JewelsCount);
    }
    // Must come before the loop below, which reads SequenceStageCount elements.
    RequireOfContent(sequence.Stages.size() == SequenceStageCount,
                     "[ConvertSequence] Stages count is {} in file {}, require {} stages", sequence.Stages.size(),
                     fileName, SequenceStageCount);
    for (size_t stage = 0; stage < SequenceStageCount; ++stage) {
        RequireOfContent(sequence.Stages[stage] > 0, "[ConvertSequence] Jewels on stage {}  in file {}: 0", stage,
                         fileName);
    }
    return sequence;
}

TeamGoalPaymentsDataModel TeamGoalContentConverter::ConvertPayments(const TeamGoalJsonPayments& paymentsImport,
                                                                    const std::string& fileName) {
    TeamGoalPaymentsDataModel payments{.StartBalance = paymentsImport.StartBalance,
                                       .Rewarded = paymentsImport.Rewarded};
    // StartBalance has no such rule and may be 0.
    RequireOfContent(payments.Rewarded > 0, "[ConvertPayments] Rewarded is 0 in file {}", fileName);
    for (const auto& [mode, difficulty, value] : paymentsImport.Payments) {
        RequireOfContent(value > 0, "[ConvertPayments] Value for mode {}, diff {}  is 0 in file {}", mode, difficulty,
                         fileName);
        payments.Payments.push_back({mode, difficulty, value});
    }
    return payments;
}

TeamGoalBalanceDataModel TeamGoalContentConverter::ConvertBalanceBots(const TeamGoalJsonBalanceBots& botsImport,
                                                                      const std::string& fileName) {
    RequireOfContent(botsImport.Difficulties.size() == BotsCount,
                     "[ConvertBalanceBots] Bots count is {} in file {}, require {}", botsImport.Difficulties.size(),
                     fileName, BotsCount);
    TeamGoalBalanceDataModel balance{{}, botsImport.PatternsMoves, botsImport.PatternsSession};
    int percent = 0;
    for (const auto& bot : botsImport.Difficulties) {
        balance.Bots.push_back({{bot.BotId, bot.MovesPercent, bot.StartMoves, bot.StartMovesFrom, bot.StartMovesTo}});
        percent += bot.MovesPercent;
    }
    // The shares must stay below the whole: four bots at 25 make 100 and throw, while four at 24
    // make 96 and pass. StartMoves doesn't count here.
    RequireOfContent(percent < 100, "[ConvertBalanceBots] Bots moves percent is more than 100%");
    for (const TeamGoalBotPatternSession& pattern : balance.PatternsSession) {
        for (size_t index = 0; const auto& [from, to] : pattern.Sessions) {
            // HoursOfDay itself is allowed at either end. The index in the text starts from 0
            // again for each pattern.
            RequireOfContent(from <= HoursOfDay, "[ConvertBalanceBots] FromHour for {} session is invalid ({})", index,
                             from);
            RequireOfContent(to <= HoursOfDay, "[ConvertBalanceBots] ToHour for {} session is invalid ({})", index, to);
            ++index;
        }
    }
    return balance;
}

TeamGoalLevelDataModel TeamGoalContentConverter::ConvertLevel(const TeamGoalJsonLevel& levelImport,
                                                              const std::string& fileName) {
    TeamGoalLevelDataModel level{levelImport.LevelId, static_cast<uint32_t>(levelImport.Field.size())};
    for (size_t y = 0; y < level.FieldSize; ++y) {
        const std::vector<uint32_t> codes = ParseFieldRow(levelImport.Field[y]);
        RequireOfContent(codes.size() == level.FieldSize, "[ConvertLevel] Level {} is not square in file {}", level.Id,
                         fileName);
        for (size_t x = 0; x < codes.size(); ++x) {
            const TeamGoalJewelDataModel jewel{static_cast<uint8_t>(codes[x]), static_cast<uint8_t>(x),
                                               static_cast<uint8_t>(y)};
            // Cells are read from the top left, so a jewel's own corner comes before the rest of
            // it. With 22 at x 1, y 0, a jewel one wide and two high, the cell at x 1, y 1 is
            // skipped whatever it holds.
            const auto coversIt = [&](const auto& earlier) { return earlier.IsCoordsOverJewel(jewel.Min()); };
            if (codes[x] == 0 || std::ranges::any_of(level.Jewels, coversIt)) continue;
            // Comes after the skip, so that filler in covered cells can't throw, and before the
            // jewel is stored, as the uint8_t cast would have cut a code of 300 to 44.
            RequireOfContent(codes[x] >= 10 && codes[x] <= 99, "[ConvertLevel] Jewel {} has not two digits in file {}",
                             codes[x], fileName);
            level.Jewels.push_back(jewel);
        }
    }
    return level;
}

}  // namespace vellicor::teamgoal

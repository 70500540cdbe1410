/*
 * Tests the event's records without a running game: their exact stored bytes, the validators that
 * accept or refuse them, the planner that turns a team's balance into move times, and the
 * converter from the designers' forms. A validator returns one reason for a record, while the
 * converter throws an exception whose text names the place. The team cases start from SampleTeam
 * and change one thing, so that the reason has a single cause.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "liveops/events/teamgoal/bots/TeamGoalBotsCreator.h"
#include "liveops/events/teamgoal/records/TeamGoalContentConverter.h"
#include "liveops/events/teamgoal/records/TeamGoalEventBotsNames.h"
#include "liveops/events/teamgoal/records/TeamGoalValidationHelper.h"
#include "tests/support/StoredForm.h"

namespace vellicor::teamgoal {
namespace {

using testing::ElementsAre;
using Jewel = TeamGoalJewelDataModel;

// Four team-mates who make two moves 30 minutes after the start, and a tenth of all moves between 9 and 12 o'clock.
TeamGoalBalanceDataModel SampleTeam() {
    return {{{{0, 10, 2, 30, 30}}, {{1, 10, 2, 30, 30}}, {{2, 10, 2, 30, 30}}, {{3, 10, 2, 30, 30}}},
            {{1, 40, 40}},
            {{2, {{9, 12}}}}};
}

// Fixed bytes catch a change of layout that a round trip would miss, because a writer and a reader
// changed together still agree with each other.
TEST(TeamGoalRecordsTest, LevelsAndNamesKeepTheirBytes) {
    EXPECT_EQ(tests::HexOf(TeamGoalLevelDataModel{7, 5, {{12, 1, 2}}}),
              "01640001001300000011002400"
              "00000d000000"
              "650301cd02cd03d266660301c902c903c9"
              "65"
              "070000000500000001000c0102");
    EXPECT_EQ(tests::HexOf(TeamGoalEventBotsNames{true, {"Ann", "Bob", "Cid", "Dee"}}),
              "0105000100130000000a001d00000019000000"
              "320301c802d1d003d1d0"
              "32"
              "0104000300416e6e0300426f62030043696403004465650000");
}

TEST(TeamGoalRecordsTest, ContentOutOfRangeIsRefused) {
    using enum ValidationFailReason;
    using namespace TeamGoalValidationHelper;
    // A field size of 16 is still accepted. 65536 is 2 to the 16th and would turn into 0 if it
    // were cut to 16 bits before the check.
    const std::pair<TeamGoalSequenceDataModel, ValidationFailReason> sequences[] = {
        {{{1, 2}, {1, 1, 1, 1}, {5, 16}}, None},
        {{{1}, {1, 1, 1, 1}, {5, 5}}, SequencesAndFieldSizeLength},
        {{{1}, {1, 1, 1}, {5}}, StageError},
        {{{1}, {1, 0, 1, 1}, {5}}, StageError},
        {{{1}, {1, 1, 1, 1}, {65536}}, FieldIsTooLarge}};
    for (const auto& [sequence, reason] : sequences) EXPECT_EQ(ValidateSequence(&sequence), reason) << EnumName(reason);

    const std::pair<TeamGoalPaymentsDataModel, ValidationFailReason> payments[] = {
        {{{{0, 0, 1}}, 0, 1}, None},
        {{}, PaymentsIsEmpty},
        {{{{0, 0, 1}}, 5, 0}, RewardedValueIsZero},
        {{{{0, 0, 1}, {1, 0, 0}}, 5, 1}, PaymentValueIsZero}};
    for (const auto& [table, reason] : payments) EXPECT_EQ(ValidatePayments(&table), reason) << EnumName(reason);

    // Code 23 in column 4 fills rows 2 to 4 of a field of 5, so from row 3 it sticks out. Code 32
    // lies flat and is two cells wide: from column 4 it would need column 5.
    const std::pair<TeamGoalLevelDataModel, ValidationFailReason> levels[] = {
        {{1, 5, {{23, 4, 2}, {33, 2, 4}, {40, 4, 4}}}, None},
        {{1, 5, {}}, JewelsIsEmpty},
        {{1, 0, {{11}}}, FieldIsEmpty},
        {{1, 17, {{11}}}, FieldIsTooLarge},
        {{1, 5, {{23, 4, 3}}}, JewelIsOutOfField},
        {{1, 5, {{32, 4, 0}}}, JewelIsOutOfField},
        {{1, 5, {{20, 0, 0}}}, JewelIsOutOfField}};
    for (const auto& [level, reason] : levels) EXPECT_EQ(ValidateLevel(&level), reason) << EnumName(reason);

    // Equal ends are fine for the start and the delay, as 30 to 30 and 40 to 40 in the sample, but
    // a session from 12 to 12 is refused. Hour 24 is a valid end.
    const std::pair<void (*)(TeamGoalBalanceDataModel&), ValidationFailReason> teams[] = {
        {[](auto& team) {
             team.PatternsSession[0].Sessions = {{0, 24}};
         },
         None},
        {[](auto& team) { team.Bots.emplace_back(); }, BotsCountIsInvalid},
        {[](auto& team) { team.PatternsMoves.clear(); }, PatternsIsEmpty},
        {[](auto& team) { team.PatternsSession.clear(); }, PatternsIsEmpty},
        {[](auto& team) { team.Bots[3].StartMovesTo = 29; }, RangeIsInvalid},
        {[](auto& team) { team.PatternsMoves[0].DelayTo = 39; }, RangeIsInvalid},
        {[](auto& team) {
             team.PatternsSession[0].Sessions = {{12, 12}};
         },
         RangeIsInvalid}};
    for (const auto& [change, reason] : teams) {
        TeamGoalBalanceDataModel team = SampleTeam();
        change(team);
        EXPECT_EQ(ValidateBots(&team), reason) << EnumName(reason);
    }
}

TEST(TeamGoalRecordsTest, TeamMatesSpreadTheirShareOverWholeSessions) {
    constexpr uint32_t Hour = 3600, Day = 24 * Hour, Midnight = 20000 * Day, Start = Midnight + 10 * Hour;
    TeamGoalBalanceDataModel team = SampleTeam();
    // The created bot takes its number from its place in the list, so this 9 becomes 3 in the
    // result.
    team.Bots[3].Id = 9;
    team.Bots[0].StartMoves = 1;
    Random random(1);
    // The first and the last day cut their period, which leaves four sessions for 10.5 moves.
    const auto bots = TeamGoalBotsCreator(Start, Start + 5 * Day, 105, random).CreateBots(team);
    std::map<uint32_t, std::vector<uint32_t>> byDay;
    for (uint32_t move : bots.at(1).Moves) byDay[(move - Midnight) / Day].push_back(move);
    EXPECT_THAT(byDay[0], ElementsAre(Start + 1800, Start + 1840));
    // 10.5 moves over four sessions are 2.625 each. The running totals 2.625, 5.25, 7.875 and
    // 10.5, rounded down, are 2, 5, 7 and 10, which gives 2, 3, 2 and 3 moves. With the two at the
    // start that makes 12.
    for (auto [day, count] : {std::pair{1u, 2u}, {2, 3}, {3, 2}, {4, 3}}) {
        ASSERT_EQ(byDay[day].size(), count) << day;
        EXPECT_THAT(byDay[day][0] % Day / Hour, testing::AnyOf(9, 10, 11));
        EXPECT_EQ(byDay[day].back() - byDay[day][0], 40 * (count - 1));
    }
    EXPECT_EQ(bots[1].Moves.size(), 12u);
    EXPECT_EQ(bots[3].Id, 3);
    EXPECT_EQ(bots[3].StartMoves, 1) << "it has no difficulty of its own, and takes the first";
}

TEST(TeamGoalRecordsTest, AnExtremePlanNeitherWrapsIntoThePastNorOutgrowsItsRecord) {
    TeamGoalBalanceDataModel team = SampleTeam();
    // The start delay, turned into seconds, does not fit 32 bits, and the event starts less than
    // 300 million seconds below their limit. A share of 255% of 100,000 would ask for 255,000
    // moves.
    team.Bots[0] = {{0, 255, 255, UINT32_MAX, UINT32_MAX}};
    team.PatternsMoves = {{1, 0, UINT32_MAX}};
    Random random(1);
    TeamGoalEventDataModel data;
    data.Bots = TeamGoalBotsCreator(4'000'000'000, 4'000'500'000, 100'000, random).CreateBots(team);
    EXPECT_GE(data.Bots[0].Moves.front(), 4'000'000'000);
    EXPECT_NO_THROW(storage::JexoSerializer::Serialize(data));
}

TEST(TeamGoalRecordsTest, TheDesignersFormsBecomeRecordsOrSayWhatIsWrong) {
    using namespace TeamGoalContentConverter;
    // Two jewels come out of this form: the 12 in the middle, at column 1 of row 1, adds none, and
    // neither do 0, -3 and the other signs.
    const TeamGoalLevelDataModel level = ConvertLevel({4, {"12 # .", "0 12 x", ". -3 31"}}, "f");
    EXPECT_EQ(std::pair(level.Id, level.FieldSize), std::pair(4u, 3u));
    EXPECT_THAT(level.Jewels, ElementsAre(Jewel{12, 0, 0}, Jewel{31, 2, 2}));
    // The second number is the stage and the third its jewels. Stage 2 comes first with 3 + 5 = 8,
    // then stage 1 with 4: the totals stand in order of first appearance, not of stage number.
    EXPECT_THAT(ConvertSequence({{{1, 2, 3, 5}, {2, 1, 4, 5}, {3, 2, 5, 5}, {4, 3, 1, 5}, {5, 4, 2, 5}}}, "f").Stages,
                ElementsAre(8, 4, 1, 2));

    const std::pair<void (*)(), std::string> mistakes[] = {
        {[] {
             ConvertLevel({4, {"11 .", "."}}, "f");
         },
         "is not square"},
        {[] {
             ConvertLevel({4, {"267"}}, "f");
         },
         "267 has not two digits"},
        {[] {
             ConvertSequence({{{1, 1, 3, 5}}}, "f");
         },
         "Stages count is 1 in file f, require 4 stages"},
        {[] {
             ConvertSequence({{{1, 1, 3}, {2, 2, 0}, {3, 3, 1}, {4, 4, 1}}}, "f");
         },
         "Jewels on stage 1  in file f: 0"},
        {[] {
             ConvertPayments({{{2, 1, 0}}, 0, 1}, "f");
         },
         "Value for mode 2, diff 1  is 0 in file f"},
        {[] {
             // Four shares of 25 make exactly 100, and that is refused already.
             ConvertBalanceBots({{{0, 25}, {1, 25}, {2, 25}, {3, 25}}}, "f");
         },
         "more than 100%"},
        {[] {
             // The message counts sessions from 0, so session 1 is the second one, whose end of 25
             // is past 24.
             ConvertBalanceBots({{{}, {}, {}, {}}, {}, {{1, {{0, 24}, {3, 25}}}}}, "f");
         },
         "ToHour for 1 session is invalid (25)"}};
    for (const auto& [convert, text] : mistakes) {
        EXPECT_THAT(std::function(convert), testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr(text)));
    }
}

}  // namespace
}  // namespace vellicor::teamgoal

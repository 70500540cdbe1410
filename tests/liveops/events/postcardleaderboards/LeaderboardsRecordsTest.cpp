/*
 * Checks the race's records by themselves, without a running game: their stored bytes, the faults
 * found in a balance, and how a board orders its rows and gives medals. Boards are built from a
 * server's response and compared as short texts, so one line shows order, scores and the player's
 * row together.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "liveops/events/postcardleaderboards/LeaderboardData.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsBalance.h"
#include "tests/support/StoredForm.h"

namespace vellicor::postcardleaderboards {
namespace {

using testing::StartsWith;
using tests::FrameOf, tests::HexOf;
using enum MedalSubType;

TEST(LeaderboardsRecords, KeepTheBytesThatServersAndStoredFilesHave) {
    // Fixed byte for byte, because files already stored and servers have to go on reading it. If
    // this fails, the record's form has changed, and new expected bytes alone don't make old data
    // readable.
    EXPECT_EQ(HexOf(StageResult{.TimeZone = -3, .Segment = 2, .IsCompleted = true, .Levels = 12}),
              "0101000100130000000c001f000000150000000b0501cc02cc03c804cd05cf0b"
              "fdffffff02000000010c0000000000000000000000");
    EXPECT_THAT(HexOf(PostcardsLeaderboardsEventData()),
                StartsWith("0105000100130000004d006000000039000000280301cd022903cd"));
    EXPECT_THAT(HexOf(StageResponse{7, {{Silver, 2}}, {9, 1, Gold, {{"Al", 4}}}}),
                testing::EndsWith("050301cd02d1060308060201cb02cd080401cd02cd03cb04d107"
                                  "070201d002cd05070000000100c80002000000"
                                  "0900000001000000640001000200416c04000000"));
    // These are default records, so only the type, size and class of each are fixed here, not how
    // filled fields are written.
    EXPECT_EQ(FrameOf(StageResponse()), "type 12, 32 bytes, class 5");
    EXPECT_EQ(FrameOf(PostcardsLeaderboardsCommonData()), "type 3, 96 bytes, class 30");
    EXPECT_EQ(FrameOf(PostcardsLeaderboardsFinishData()), "type 4, 58 bytes, class 31");
    EXPECT_EQ(FrameOf(PostcardsLeaderboardsBackendEventData()), "type 7, 55 bytes, class 1");
    EXPECT_EQ(FrameOf(PostcardsLeaderboardsEventBalanceData()), "type 2, 78 bytes, class 21");
}

TEST(LeaderboardsRecords, ABalanceNeedsAnAwardOnItsLastLevelAndNoZeroAmounts) {
    // The stages have 4 + 5 = 9 levels, and the second award stands on the ninth. The payment of 0
    // is no fault yet, as levels aren't bought with keys in this mode.
    events::StageBalance balance{.Awards = {{0, 4}, {1, 9}}, .Payments = {{3, 1, 0}}};
    balance.Stages = {{std::vector<events::StageBalanceLevel>(4)}, {std::vector<events::StageBalanceLevel>(5)}};
    EXPECT_EQ(BalanceFaults(balance), "");
    // Now the zero payment counts. The zero reward and the award moved from level 9 to 8 add the
    // two other faults.
    balance.Meta.LevelsMode = events::ThroughProgressMode;
    balance.Rewards = {{1, 2, 1}, {1, 3, 0}};
    balance.Awards.back().Level = 8;
    EXPECT_EQ(BalanceFaults(balance),
              "reward-1-amount-is-zero,last-level-not-have-award,payment-for-gamemode-3-difficulty-1-is-zero, ");
    // With no levels at all, an award at 0 matches the last level, which leaves the empty stage as
    // the only fault.
    EXPECT_EQ(BalanceFaults({.Awards = {{0, 0}}, .Stages = {{}}}), "stage[0]-list-is-null");
}

// As in "Al 4! [Me 2] Bo 2": the player's row is in brackets, and one that has reached the goal is marked.
std::string RowsOf(const LeaderboardData& board) {
    std::vector<std::string> rows;
    for (const LeaderboardUserData& row : board.Data) {
        // Checked for each board that is printed: positions count from 0 without gaps, and the
        // player's row is the one at PlayerRank.
        EXPECT_EQ(row.Pos, rows.size());
        EXPECT_EQ(row.IsPlayer, row.Pos == board.PlayerRank);
        const std::string text = fmt::format("{} {}{}", row.Name, row.Score, row.IsCompleted ? "!" : "");
        rows.push_back(row.IsPlayer ? "[" + text + "]" : text);
    }
    return fmt::format("{}", fmt::join(rows, " "));
}

// The server counts places from 1 and the rows count from 0, so place 3 is "Me" in row 2. The goal
// is 4 levels, and the row without a name is shown as a dash.
LeaderboardData BoardWithPlayerAt(uint32_t place) {
    return LeaderboardData::Of(
        {.LeaderboardResponse = {.Leaderboard = {.Place = place,
                                                 .Scores = {{"Al", 4}, {"Bo", 2}, {"Me", 1}, {"", 1}, {"Cy", 0}}}}},
        4);
}

TEST(LeaderboardData, ANewScoreMovesThePlayerBehindEqualOnesAndLeavesTheOriginalAlone) {
    const LeaderboardData board = BoardWithPlayerAt(3);
    EXPECT_EQ(RowsOf(board.WithPlayerScore(2)), "Al 4! Bo 2 [Me 2] — 1 Cy 0");
    EXPECT_EQ(RowsOf(board.WithPlayerScore(4)), "Al 4! [Me 4!] Bo 2 — 1 Cy 0");
    EXPECT_EQ(RowsOf(board.WithPlayerScore(0)), "Al 4! Bo 2 — 1 Cy 0 [Me 0]");
    // An equal score would put the player behind the dash, but an unchanged one moves nobody.
    EXPECT_EQ(RowsOf(board.WithPlayerScore(1)), "Al 4! Bo 2 [Me 1] — 1 Cy 0") << "the server's order stands";
    EXPECT_EQ(RowsOf(board), "Al 4! Bo 2 [Me 1] — 1 Cy 0");
    // Five rows allow places 1 to 5. With 0 or 6 no row is the player's, so the new score changes
    // nothing.
    for (uint32_t place : {0, 6}) {
        EXPECT_EQ(RowsOf(BoardWithPlayerAt(place).WithPlayerScore(3)), "Al 4! Bo 2 Me 1 — 1 Cy 0");
    }
}

TEST(LeaderboardData, APlaceEarnsTheFirstMedalThatReachesIt) {
    LeaderboardData board = BoardWithPlayerAt(3);
    const auto medals = [&] {
        return std::vector{board.MedalAt(0), board.MedalAt(2), board.MedalAt(4), board.MedalAt(5)};
    };
    EXPECT_THAT(medals(), testing::ElementsAre(Gold, Bronze, White, None));
    // MedalAt takes a row from 0, while a trophy names the last place that it covers. Row 2 is
    // place 3 and row 4 is place 5, so both get silver, and place 6 gets none.
    board.AvailableTrophies = {{Gold, 1}, {Silver, 5}};
    EXPECT_THAT(medals(), testing::ElementsAre(Gold, Silver, Silver, None));
}

}  // namespace
}  // namespace vellicor::postcardleaderboards

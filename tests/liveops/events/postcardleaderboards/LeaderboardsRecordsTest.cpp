#include <fmt/format.h>
#include <gmock/gmock.h>

#include "liveops/events/postcardleaderboards/LeaderboardData.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsBalance.h"
#include "storage/serializer/JexoSerializer.h"

namespace vellicor::postcardleaderboards {
namespace {

using storage::JexoSerializer;
using testing::StartsWith;
using enum MedalSubType;

template <class Record>
std::string HexOfRecord(const Record& record) {
    return fmt::format("{:02X}", fmt::join(JexoSerializer::Serialize(record), " "));
}

// Returns the container's payload type, the size of its descriptions and the class of its root.
template <class Record>
std::string LayoutOf() {
    const storage::Bytes bytes = JexoSerializer::Serialize(Record());
    return fmt::format("type {}, {} bytes, class {}", bytes[1], bytes[9], bytes[19 + bytes[9]]);
}

TEST(LeaderboardsRecords, KeepTheBytesThatServersAndStoredFilesHave) {
    EXPECT_EQ(HexOfRecord(StageResult{.TimeZone = -3, .Segment = 2, .IsCompleted = true, .Levels = 12}),
              "01 01 00 01 00 13 00 00 00 0C 00 1F 00 00 00 15 00 00 00 0B 05 01 CC 02 CC 03 C8 04 CD 05 CF 0B "
              "FD FF FF FF 02 00 00 00 01 0C 00 00 00 00 00 00 00 00 00 00 00");
    EXPECT_THAT(HexOfRecord(PostcardsLeaderboardsEventData()),
                StartsWith("01 05 00 01 00 13 00 00 00 4D 00 60 00 00 00 39 00 00 00 28 03 01 CD 02 29 03 CD"));
    EXPECT_THAT(HexOfRecord(StageResponse{7, {{Silver, 2}}, {9, 1, Gold, {{"Al", 4}}}}),
                testing::EndsWith("05 03 01 CD 02 D1 06 03 08 06 02 01 CB 02 CD 08 04 01 CD 02 CD 03 CB 04 D1 07 "
                                  "07 02 01 D0 02 CD 05 07 00 00 00 01 00 C8 00 02 00 00 00 "
                                  "09 00 00 00 01 00 00 00 64 00 01 00 02 00 41 6C 04 00 00 00"));
    EXPECT_EQ(LayoutOf<StageResponse>(), "type 12, 32 bytes, class 5");
    EXPECT_EQ(LayoutOf<PostcardsLeaderboardsCommonData>(), "type 3, 96 bytes, class 30");
    EXPECT_EQ(LayoutOf<PostcardsLeaderboardsFinishData>(), "type 4, 58 bytes, class 31");
    EXPECT_EQ(LayoutOf<PostcardsLeaderboardsBackendEventData>(), "type 7, 55 bytes, class 1");
    EXPECT_EQ(LayoutOf<PostcardsLeaderboardsEventBalanceData>(), "type 2, 78 bytes, class 21");
}

TEST(LeaderboardsRecords, ABalanceNeedsAnAwardOnItsLastLevelAndNoZeroAmounts) {
    events::StageBalance balance{.Awards = {{0, 4}, {1, 9}}, .Payments = {{3, 1, 0}}};
    balance.Stages = {{std::vector<events::StageBalanceLevel>(4)}, {std::vector<events::StageBalanceLevel>(5)}};
    EXPECT_EQ(BalanceFaults(balance), "");
    balance.Meta.LevelsMode = events::ThroughProgressMode;
    balance.Rewards = {{1, 2, 1}, {1, 3, 0}};
    balance.Awards.back().Level = 8;
    EXPECT_EQ(BalanceFaults(balance),
              "reward-1-amount-is-zero,last-level-not-have-award,payment-for-gamemode-3-difficulty-1-is-zero, ");
    EXPECT_EQ(BalanceFaults({.Awards = {{0, 0}}, .Stages = {{}}}), "stage[0]-list-is-null");
}

// As in "Al 4! [Me 2] Bo 2": the player's row is in brackets, and one that has reached the goal is marked.
std::string RowsOf(const LeaderboardData& board) {
    std::vector<std::string> rows;
    for (const LeaderboardUserData& row : board.Data) {
        EXPECT_EQ(row.Pos, rows.size());
        EXPECT_EQ(row.IsPlayer, row.Pos == board.PlayerRank);
        const std::string text = fmt::format("{} {}{}", row.Name, row.Score, row.IsCompleted ? "!" : "");
        rows.push_back(row.IsPlayer ? "[" + text + "]" : text);
    }
    return fmt::format("{}", fmt::join(rows, " "));
}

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
    EXPECT_EQ(RowsOf(board.WithPlayerScore(1)), "Al 4! Bo 2 [Me 1] — 1 Cy 0") << "the server's order stands";
    EXPECT_EQ(RowsOf(board), "Al 4! Bo 2 [Me 1] — 1 Cy 0");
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
    board.AvailableTrophies = {{Gold, 1}, {Silver, 5}};
    EXPECT_THAT(medals(), testing::ElementsAre(Gold, Silver, Silver, None));
}

}  // namespace
}  // namespace vellicor::postcardleaderboards

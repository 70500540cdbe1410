/*
 * Tests the stage race against simulated rivals, first as a plain StageRace computed from a seed
 * and a time, then through the leaderboard service of a running game. The StageRace tests repeat
 * their checks over many seeds, because the rivals differ with the seed. The service tests post
 * results over HTTP with Post, and Report decodes the answer into the player's own score and
 * medal. The order of the reports matters there, since each builds on the race that earlier ones
 * started.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "core/web/WebRequest.h"
#include "services/leaderboards/StageRace.h"
#include "services/server/Request.h"
#include "tests/support/Game.h"

namespace vellicor::services {
namespace {

using postcardleaderboards::MedalSubType;
using postcardleaderboards::StageResponse;
using postcardleaderboards::StageResult;

constexpr int64_t HourOfRace = 3600;

// The same time is given twice, so the race is seen at the moment of its finish. A test can then
// move Seconds on alone to look at it later.
StageRace FinishedRace(uint64_t seed, uint32_t pictures, int64_t seconds) {
    return {seed, "Me", 9, pictures, 9, seconds, seconds};
}

TEST(StageRace, RivalsOnlyAdvanceAndAFinishersPlaceIsFinal) {
    for (uint64_t seed = 0; seed < 20; ++seed) {
        StageRace race = FinishedRace(seed, 6, 5 * HourOfRace);
        const uint32_t place = race.Standings().Leaderboard.Place;
        std::map<std::string, uint32_t> scores;
        // The steps go from hour 5 to hour 166, which gives 24 standings for each seed.
        for (; race.Seconds < 7 * 24 * HourOfRace; race.Seconds += 7 * HourOfRace) {
            const auto board = race.Standings().Leaderboard;
            EXPECT_EQ(board.Place, place);
            EXPECT_TRUE(std::ranges::is_sorted(board.Scores, std::greater{}, [](auto& row) { return row.Score; }));
            // The exchange stores the new score and yields the previous one, or 0 for a name seen
            // for the first time, so a rival that falls back fails here.
            for (const auto& row : board.Scores) EXPECT_LE(std::exchange(scores[row.Name], row.Score), row.Score);
        }
        // A name that changed between standings would push the count above 20, and two equal names
        // would keep it below.
        EXPECT_EQ(scores.size(), 20u) << "the names differ and stay";
    }
}

TEST(StageRace, PlayingRightThroughWinsAndTakingDaysDoesNot) {
    const auto placesAfter = [](uint32_t pictures, int64_t seconds) {
        std::vector<uint32_t> places;
        for (uint64_t seed = 0; seed < 51; ++seed) {
            places.push_back(FinishedRace(seed, pictures, seconds).Standings().Leaderboard.Place);
        }
        // Once the 51 places are sorted, front() is the best, back() the worst and index 25 the
        // median.
        std::ranges::sort(places);
        return places;
    };
    // The worst place is compared, so a player who needs 170 seconds a picture has to win with
    // every seed.
    for (uint32_t pictures : {1, 4, 9}) EXPECT_EQ(placesAfter(pictures, pictures * 170).back(), 1u);
    EXPECT_THAT(placesAfter(4, HourOfRace)[25], testing::AnyOf(2u, 3u));
    EXPECT_THAT(placesAfter(9, 24 * HourOfRace)[25], testing::AllOf(testing::Ge(2u), testing::Le(8u)));
    EXPECT_GT(placesAfter(4, 72 * HourOfRace).front(), 10u);
}

// The event of pictures that runs from 14 March 2026. Its first stage has four.
struct LeaderboardsServiceTest : testing::Test {
    tests::GamePlayer Game{{.Scenario = "five-pictures", .Scale = 0.25f, .Date = {2026, 3, 15, 10}}};
    // The last request is kept so that tests can read its headers after Post has returned the
    // status.
    std::shared_ptr<WebRequest> Last;

    int Post(const std::string& path, std::string body, const std::string& state = "") {
        Last = std::make_shared<WebRequest>("POST", "http://leaderboards.localhost/v1/" + path);
        if (!state.empty()) Last->SetHeader("x-jexo-state", state);
        Last->SetBody(std::move(body), "application/octet-stream");
        Last->Send();
        Game.WaitUntil("the answer", [&] { return Last->IsDone(); });
        return Last->Status();
    }
    // Returns the player's score and medal.
    std::string Report(const std::string& player, StageResult result) {
        Post(player + "/user/20526112/0", Reply::Record(result).Body);
        const auto response = storage::JexoSerializer::Deserialize<StageResponse>(BytesOf(Last->Body()));
        EXPECT_TRUE(response->IsValid());
        const auto& board = response->Leaderboard;
        // Place counts from 1, so the player's own row is at Place - 1.
        return fmt::format("{} {}", board.Scores.at(board.Place - 1).Score, static_cast<int>(board.Medal));
    }
};

TEST_F(LeaderboardsServiceTest, ARaceStartsWithTheFirstLevelAndAFinishCountsOnce) {
    // A report without levels does not start Ann's clock. She finishes after Bob's 72 hours and
    // still gets medal 100, while Bob, whose race began with his two levels, gets 400.
    EXPECT_EQ(Report("ann", {}), "0 0");
    EXPECT_EQ(Report("bob", {.Levels = 2}), "2 0");
    Game.Skip(72 * HourOfRace);
    EXPECT_EQ(Report("bob", {.Levels = 1}), "2 0");
    // Levels alone count up to 3 of the 4 pictures, even when 99 are reported; the last needs
    // IsCompleted. A lower report, such as the 1 before it, takes nothing away.
    EXPECT_EQ(Report("bob", {.Levels = 99}), "3 0");
    EXPECT_EQ(Report("bob", {.IsCompleted = true}), "4 400");
    EXPECT_EQ(Report("ann", {.Segment = 77, .IsCompleted = true}), "4 100");
    Game.Skip(48 * HourOfRace);
    Game.Restart();
    EXPECT_EQ(Report("ann", {.IsCompleted = true}), "4 100");
    // This date is before Bob's race began, and his result must survive a clock that is set back.
    Game.SetDate({2026, 3, 14, 1});
    EXPECT_EQ(Report("bob", {}), "4 400");
}

TEST_F(LeaderboardsServiceTest, AnswersWithTheRightStatus) {
    const std::string one = Reply::Record(StageResult{.Levels = 1}).Body;
    EXPECT_EQ(Post("ann//20526112/0", one), 200);
    const std::string state = Last->Header("x-jexo-state");
    // An unchanged standing is answered with 304 only if the client sends back the state it was
    // given. New progress makes the same state outdated, so the next post gets 200 again.
    EXPECT_EQ(Post("ann//20526112/0", one, state), 304);
    EXPECT_NE(Last->Header("x-jexo-update-time"), "");
    EXPECT_EQ(Post("ann//20526112/0", Reply::Record(StageResult{.Levels = 2}).Body, state), 200);

    // Other event numbers give 406 and an unknown last part 404, while a path that lacks a part or
    // has text in place of a number gives 400.
    const std::pair<const char*, int> refusals[] = {{"ann/u/20527112/0", 406}, {"ann/u/20521111/0", 406},
                                                    {"ann/u/20526112/4", 404}, {"ann/u/20526112", 400},
                                                    {"/u/20526112/0", 400},    {"ann/u/x/0", 400}};
    for (const auto& [path, status] : refusals) EXPECT_EQ(Post(path, one), status) << path;
    EXPECT_EQ(Post("ann/u/20526112/0", "nonsense"), 400);
}

}  // namespace
}  // namespace vellicor::services

/*
 * Pins down the records that are sent to the server or kept in files, without booting the module.
 * The first tests compare serialized bytes, so a changed field order, type or id shows up as a
 * different hex string. The next ones check the rules that records apply to themselves: validity,
 * scores not yet confirmed, the order of rows and progress. The last group writes through file
 * wrappers to a real storage and reads back through new ones, which shows what survives on disk
 * and what doesn't.
 */
#include <gmock/gmock.h>

#include "core/json/JsonValue.h"
#include "liveops/tournaments/records/LeaderboardData.h"
#include "liveops/tournaments/records/LegacyTournaments.h"
#include "liveops/tournaments/records/TournamentsFiles.h"
#include "platform/utils/JexoUtils.h"
#include "tests/platform/BridgeTest.h"
#include "tests/support/StoredForm.h"

namespace vellicor::tournaments {
namespace {

using testing::ElementsAre;
using tests::HexOf;
using RowRecord = TournamentsResponseTournamentLeaderboardData;

// Lets the expected hex strings be grouped for reading, while HexOf returns them in one piece.
std::string WithoutSpaces(std::string text) {
    std::erase(text, ' ');
    return text;
}

std::shared_ptr<RowRecord> RowOf(RowRecord row) {
    return std::make_shared<RowRecord>(std::move(row));
}

// Gives each game the same result id and token, so the counting tests depend on time and score
// alone.
SavedGameResults QueueOf(const std::vector<TournamentsRequestGameData>& games) {
    SavedGameResults queue;
    for (const auto& game : games)
        queue.push_back(std::make_shared<TournamentsSavedGameResultData>(1, "token", SavedGameInfoData{game}));
    return queue;
}

TEST(TournamentsRecordsTest, MessagesAndFilesHaveTheirExactBytes) {
    // The time 0x0102 has two different bytes, so a change of byte order would show here as well.
    EXPECT_EQ(HexOf(TournamentsRequestData{3, Protocol::DefaultIntValue, {{0x0102, 7}}}),
              WithoutSpaces("01 1600 0100 13000000 1a00 2d000000 18000000"
                            "1704 01cc 02cc 03d10a 04d11b  0a02 01ce 02cc  1b03 01ce 02cc 03cc"
                            "17 03000000 9cffffff 0100 0201000000000000 07000000 0000"));
    EXPECT_EQ(HexOf(TournamentsResponseData{}),
              WithoutSpaces("01 0900 0100 13000000 7400 87000000 04000000"
                            "0902 01d105 02d105"
                            "0509 01d0 02d0 03cc 04cc 05cc 06d10e 07d10f 08d10c 09d119"
                            "0e09 01d0 02d0 03c8 04ce 05ce 06c8 07d10b 08d118 09c8"
                            "0b04 01cd 02d0 03d0 04cc"
                            "1805 01cd 02d0 03cc 04cc 05cc"
                            "0f07 01d0 02c8 03cc 04ce 05cc 06ce 07cd"
                            "0c06 01d0 02cd 03d0 04d0 05c8 06ce"
                            "1904 01cd 02d0 03ce 04cc"
                            "09 0000 0000"));
    EXPECT_EQ(HexOf(TournamentsUiData{.IsBannerShown = true}),
              WithoutSpaces("01 0800 0100 13000000 0600 19000000 02000000 0802 01c8 02c8 08 0100"));
}

// Stored files rely on these ids, indices and types.
TEST(TournamentsRecordsTest, StoredRecordsKeepTheirLayout) {
    // Each entry holds the bytes of a default record, its id and the start of what follows the
    // header.
    const std::tuple<std::string, const char*, const char*> layouts[] = {
        {HexOf(CommonPersistentData{}), "01", "0106 01d0 02c8 03d0 04c8 05c8 06c8 01"},
        {HexOf(CachedResourcesData{}), "02", "0202 01d0 02d2d0 02"},
        {HexOf(LastRequestData{}), "03", "0303 01cc 02cc 03d0 03 00000000 ffffffff"},
        {HexOf(UserTokenData{}), "04", "0401 01d0 04"},
        {HexOf(TournamentsSavedGameResultsData{}), "07",
         "0701 01d20d  0d03 01ce 02d0 0306  0602 010a 02c8  0a02 01ce 02cc 07"},
        {HexOf(TournamentInfoData{}), "10", "1001 01d0 10"},
        {HexOf(ApiMigration::TournamentsMigrationData{}), "11", "1102 01c8 02c8 11"},
        {HexOf(TournamentsEventProgressData{}), "12",
         "120f 01d2cc 02d2cc 03c8 04c8 05cc 07c8 08c8 09c8 0ad3d0d0 0bd0 0ccf 0dd3cdcd 0ecd 0fcd 10c8 12"},
        {HexOf(TournamentsPirkData{}), "1a", "1a0c 01c8 02c8 03c8 04c8 05c8 07d0 08d0 09d0 0ac8 0bc8 0cc8 0dc8 1a"},
        {HexOf(TournamentsSavedExtraScoresData{}), "1b", "1c01 01d21b  1b03 01ce 02cc 03cc 1c"},
    };
    for (const auto& [bytes, containerId, afterHeader] : layouts) {
        // Two hex digits make a byte, so this is the second byte of the record.
        EXPECT_EQ(bytes.substr(2, 2), containerId);
        // Skips a header of 19 bytes. Only the start of the rest is compared, so default values
        // are pinned just where the table spells them out, as it does for LastRequestData.
        EXPECT_THAT(bytes.substr(2 * 19), testing::StartsWith(WithoutSpaces(afterHeader)));
    }
}

TEST(TournamentsRecordsTest, ATournamentIsValidOnlyIfAllItsPartsAre) {
    using Tournament = TournamentsResponseTournamentData;
    // The first five cases mark what is tolerated. An empty list of rows is valid, but a list that
    // has rows must include the player. Time zones run from -12 to 12, so 13 fails, and medal
    // names are case-sensitive. A broken achievement doesn't spoil the tournament, a broken trophy
    // or avatar does.
    const std::tuple<const char*, bool, void (*)(Tournament&)> cases[] = {
        {"as it is", true, [](Tournament&) {}},
        {"no info", true, [](Tournament& t) { t.SetInfo(nullptr); }},
        {"no rows", true, [](Tournament& t) { t.Scores.clear(); }},
        {"far west", true, [](Tournament& t) { t.TimeZone = -12; }},
        {"bad achievement", true, [](Tournament& t) { t.Achievements.emplace_back(); }},
        {"no id", false, [](Tournament& t) { t.Uuid.clear(); }},
        {"too far east", false, [](Tournament& t) { t.TimeZone = 13; }},
        {"no player", false, [](Tournament& t) { t.Scores.pop_back(); }},
        {"null row", false, [](Tournament& t) { t.Scores[0] = nullptr; }},
        {"nameless row", false, [](Tournament& t) { t.Scores[0]->U.clear(); }},
        {"negative score", false, [](Tournament& t) { t.Scores[0]->Ts = -1; }},
        {"no duration", false, [](Tournament& t) { t.Info()->EndTime = 10; }},
        {"no trophies", false, [](Tournament& t) { t.Info()->Trophies.clear(); }},
        {"capital medal", false, [](Tournament& t) { t.Info()->Trophies[0].Medal = "Gold"; }},
        {"no award", false, [](Tournament& t) { t.Info()->Trophies[0].AwardResourceId = 0; }},
        {"unknown give type", false, [](Tournament& t) { t.Info()->Avatars[0].GiveType = 4; }},
    };
    for (const auto& [name, isValid, change] : cases) {
        // Built anew for each case, because a change also reaches into the shared rows and the
        // info. It starts at 10 and ends at 20, so the "no duration" case, with its end at 10, has
        // a length of zero.
        Tournament tournament{.Uuid = "a", .TimeZone = 12, .Scores = {RowOf({"Ann"}), RowOf({"Bo", true})}};
        tournament.SetInfo(
            std::make_shared<TournamentsResponseTournamentInfoData>(TournamentsResponseTournamentInfoData{
                "Cup", "", false, 10, 20, true, {{5, "max_score", "gold", 1}}, {{1, "total_score", 0, 0, 3}}}));
        change(tournament);
        EXPECT_EQ(tournament.IsValid(), isValid) << name;
    }
}

TEST(TournamentsRecordsTest, UnconfirmedGamesCountOnEachBoardInItsOwnWay) {
    // The best score is 500, reached at time 10; the total is 1000, reached at time 20.
    const auto row = RowOf({"Ann", true, 500, 10, 1000, 20});
    LeaderboardUserData best(row, LeaderboardType::max_score), total(row, LeaderboardType::total_score);
    // Neither game counts: 500 only equals the best score, and 999 has no time. The result false
    // says that the row hasn't changed.
    EXPECT_FALSE(best.UpdatePendingScores(QueueOf({{30, 500}, {0, 999}})));
    // The higher score wins even though it is the earlier one, and the row takes its time, 40, not
    // that of the last game.
    EXPECT_TRUE(best.UpdatePendingScores(QueueOf({{40, 900}, {50, 700}})));
    EXPECT_EQ(best.GetActualScore(), 900);
    EXPECT_EQ(best.GetActualTime(), 40);

    // A negative score is skipped, so this adds 30. The next call adds to it instead of starting
    // over: 1000 + 30 + 40 = 1070.
    EXPECT_TRUE(total.UpdatePendingScores(QueueOf({{30, 30}, {35, -1}})));
    EXPECT_TRUE(total.UpdatePendingScores(QueueOf({{40, 40}})));
    EXPECT_EQ(total.GetActualScore(), 1070);
    EXPECT_EQ(total.GetActualTime(), 40);
    // The sum stops at the largest value; plain int addition would overflow here.
    total.UpdatePendingScores(QueueOf({{50, INT32_MAX}}));
    EXPECT_EQ(total.GetActualScore(), INT32_MAX);
}

TEST(TournamentsRecordsTest, RowsAreOrderedByScoreThenTimeThenTheirOldPlace) {
    auto board = LeaderboardData::Of(
        LeaderboardType::total_score,
        {RowOf({.U = "idle", .Tt = 9}), RowOf({.U = "idle too", .Tt = 1}), RowOf({.U = "late", .Ts = 5, .Tt = 8}),
         RowOf({.U = "early", .Ts = 5, .Tt = 2}), RowOf({.U = "best", .Ts = 6, .Tt = 9})});
    // Turns the rows round but leaves the Pos that each got from Of, so Sort can still tell their
    // old places.
    std::ranges::reverse(board.data);
    board.Sort();
    std::vector<std::string> order;
    for (const auto& row : board.data) order.push_back(std::to_string(row->Pos) + " " + row->Name());
    // With equal scores the earlier time comes first, so 2 beats 8. Rows without points ignore the
    // time: "idle" stays ahead of "idle too" in spite of 9 against 1. Sort then numbers the places
    // anew from 0.
    EXPECT_THAT(order, ElementsAre("0 best", "1 early", "2 late", "3 idle", "4 idle too"));
}

TEST(TournamentsRecordsTest, ProgressReportsOnlyRealChanges) {
    TournamentsEventProgressData progress{.SeenPlayerRanks = {4}};
    // Brings the seen scores to the length of the seen ranks, so that index 0 can be changed
    // below.
    progress.TryPopulateSeen();
    progress.CreateSeenData(1);
    // A negative argument leaves the stored value alone: here rank 4 stays and only the score
    // becomes 7. On the new entry the rank becomes 0 and the score keeps its -1.
    progress.ModifySeenData(0, -1, 7);
    progress.ModifySeenData(1, 0, -5);
    EXPECT_THAT(progress.SeenPlayerRanks, ElementsAre(4, 0));
    EXPECT_THAT(progress.SeenPlayerScores, ElementsAre(7, -1));

    // An empty value under a new key is a change, the same value again isn't. An empty key is
    // refused with an exception.
    EXPECT_TRUE(progress.TrySetCustomValue("a", ""));
    EXPECT_FALSE(progress.TrySetCustomValue("a", ""));
    EXPECT_THROW(progress.TrySetCustomValue("", "1"), std::invalid_argument);

    // Zero and negative scores are rejected and leave the sums as they are: the total is 3 + 2 = 5
    // and the largest is 3.
    for (int score : {3, 0, -1, 2}) EXPECT_EQ(progress.TryAddCalibrationScore(score), score > 0);
    EXPECT_EQ(progress.CalibrationScoreTotal, 5u);
    EXPECT_EQ(progress.CalibrationScoreMax, 3u);

    progress.SetFlag(TournamentFlags::GradualAnimationShown);
    // HasFlag asks for every bit of its argument, so one of the two bits isn't enough.
    EXPECT_FALSE(progress.HasFlag(TournamentFlags{3}));
    progress.SetFlag(TournamentFlags::GradualConditionsPassed);
    EXPECT_TRUE(progress.HasFlag(TournamentFlags{3}));
}

struct TournamentsFilesTest : platform::BridgeTest {
    struct RoomyDevice : platform::JexoUtils {
        // Reports plenty of free space, so that no write fails for lack of it. The shift needs a
        // 64-bit operand, since 40 is beyond the width of an int.
        int64_t GetAvailableDiskMemoryBytes() override { return int64_t{1} << 40; }
    };
    static auto NewStorage() {
        return std::make_shared<storage::LocalStorage>(storage::LocalStorageConfig(), std::make_shared<RoomyDevice>());
    }
};

TEST_F(TournamentsFilesTest, AnOldReplyIsConvertedAndStored) {
    // Mixes what an old reply may contain: null where a list is expected, award ids as strings,
    // and score kinds given for the application and not for each tournament.
    const auto old = FromJson<BackendSingleResponse>(R"({"application": {"has_max_score": true},
        "tournament": {"uuid": "b", "games_left": 2, "timezone": -3, "scores": null, "info": {"name": "Cup",
            "brolt": null, "start_time": 10, "end_time": 20, "trophies": [{"award": "7"}, {"award": "-7"}]}},
        "tournament_result": {"uuid": "a", "status": "not.found",
            "scores": [{"u": "Ann", "p": true, "ms": 1, "mt": 2, "ts": 3, "tt": 4}],
            "achievements": [{"trophy": "t", "award": "9", "type": "max_score", "medal": "copper", "claimed_at": 60}]}})");
    const auto storage = NewStorage();
    const auto file = TournamentsResponseDataWrapper::Create(*storage);
    file->SetNewData(old.ToBackendSingleResponseData());
    // Set before the write to prove that it isn't stored: the copy read back has it as false.
    file->Data()->IsUpdatedFromServer = true;
    file->Write();

    const auto read = TournamentsResponseDataWrapper::Create(*storage)->Data();
    EXPECT_FALSE(read->IsUpdatedFromServer);
    // The "not.found" status is on the result, not on the running tournament, and has to be enough
    // to end it.
    ASSERT_TRUE(read->IsForceKill());
    EXPECT_EQ(read->GetLastTournamentUuid(), "b");
    EXPECT_EQ(read->Tournament()->TimeZone, -3);
    const auto info = read->Tournament()->Info();
    EXPECT_TRUE(info->HasMaxScore && !info->HasTotalScore);
    EXPECT_EQ(info->Trophies.at(0).AwardResourceId, 7u);
    // A negative id becomes 0 instead of wrapping round to a large unsigned number. As an award of
    // 0 makes a trophy invalid, the mistake can be noticed later.
    EXPECT_EQ(info->Trophies.at(1).AwardResourceId, 0u);

    const auto result = read->GetActualTournamentResponse();
    const RowRecord& row = *result->Scores.at(0);
    EXPECT_THAT(std::tie(row.U, row.P, row.Ms, row.Mt, row.Ts, row.Tt), testing::FieldsAre("Ann", true, 1, 2, 3, 4));
    // The achievement's 60 seconds are 00:01 in UTC; with two hours added the date must read
    // 02:01.
    Time->SetOffset(TimeSpan(2, 0, 0));
    EXPECT_THAT(
        AchievementInfo::Create(result->Achievements.at(0)),
        testing::FieldsAre(DateTime(1970, 1, 1, 2, 1), TrophyType::Copper, LeaderboardType::max_score, 9u, "t"));
    // A time far beyond the range of dates ends at the last year, 9999, and doesn't throw.
    EXPECT_EQ(AchievementInfo::Create({.ClaimedAt = INT64_MAX}).ClaimedDate.Year(), 9999);
}

TEST_F(TournamentsFilesTest, AFileAppearsWhenWrittenAndOutlivesAFailedWrite) {
    const auto storage = NewStorage();
    const auto cached = CachedResourcesDataWrapper::Create(*storage);
    // The second "a" isn't added again, so after "b" is removed "a" and "c" remain.
    for (const char* id : {"a", "b", "a", "c"}) cached->Add(id);
    cached->Remove("b");
    EXPECT_FALSE(cached->IsExistsOnDisk());
    cached->Write();
    // A name of 70000 characters makes the write fail. The new wrapper below reads from disk and
    // still finds the list of the last good write.
    cached->Add(std::string(70000, 'x'));
    EXPECT_FALSE(cached->Write().IsSuccess);
    EXPECT_THAT(CachedResourcesDataWrapper::Create(*storage)->Data()->CachedResources, ElementsAre("a", "c"));
    EXPECT_THAT(TournamentsPaths::Directory(), testing::EndsWith("save/ops/com.talvenor.tournaments"));
}

TEST_F(TournamentsFilesTest, NewProgressComesFromTheLatestLegacySource) {
    const auto storage = NewStorage();
    // There is no file for this progress yet, so the getter supplies it. Of the two custom values
    // with the same key the later one counts.
    const auto file = TournamentsEventProgressDataWrapper::Create(*storage, "a", [](const std::string& id) {
        auto progress = FromJson<TournamentsEventProgress>(R"({"SeenPlayerRanks": [4], "PendingScore": 9,
            "CustomValues": [{"Key": "k", "Value": "1"}, {"Key": "k", "Value": "2"}]})")
                            .ToTournamentsEventProgressData();
        progress->TournamentId = id;
        return progress;
    });
    EXPECT_EQ(file->Data()->TournamentId, "a");
    EXPECT_THAT(file->Data()->SeenPlayerRanks, ElementsAre(4));
    EXPECT_EQ(file->Data()->TryGetCustomValue("k"), "2");

    file->Data()->Flags = 5;
    // Set takes over the new id but leaves the flags at 5; they are neither replaced by 2 nor
    // combined with it to 7.
    file->Set({.TournamentId = "b", .Flags = 2});
    EXPECT_EQ(file->Data()->TournamentId, "b");
    EXPECT_EQ(file->Data()->Flags, 5u);

    // The wrapper itself is dropped, but creating it without a getter replaces the legacy source.
    // After Delete the data therefore starts empty and doesn't come back with the id "a".
    TournamentsEventProgressDataWrapper::Create(*storage);
    file->Delete();
    EXPECT_EQ(file->Data()->TournamentId, "");
}

}  // namespace
}  // namespace vellicor::tournaments

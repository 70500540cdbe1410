/*
 * Posts requests to the tournaments service as the clients of several players would, and checks
 * the leaderboards, results, trophies and refusals that come back. Post sends one raw request,
 * Exchange adds serialization and the echoed state, and Play is the short form for requests that
 * only carry games. States keeps what the last reply gave each player, and Now follows the clock
 * that the tests set, so the order of calls within a test matters.
 */
#include <set>

#include "services/tournaments/TournamentPlayer.h"
#include "services/tournaments/TournamentsService.h"
#include "tests/net/NetTest.h"

namespace vellicor::services {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using tournaments::Protocol;
using tournaments::TournamentsRequestData;
using tournaments::TournamentsResponseData;

struct TournamentsServiceTest : net::NetTest {
    static constexpr Tournament First{7000}, Second{7001};
    static constexpr int64_t Hour = 3600;
    // Sent as time zone or score group, this leaves the remembered value as it is.
    static constexpr int32_t Same = Protocol::DefaultIntValue;
    using Games = std::vector<tournaments::TournamentsRequestGameData>;

    void Connect() override { AddTournamentsService(Server()); }
    void SetUp() override {
        NetTest::SetUp();
        SetTime(First.Start() + Hour);
    }
    // Now has to move together with the clock, since games are dated by it and expected headers
    // are computed from it.
    void SetTime(int64_t seconds) {
        Now = seconds;
        Time->SetLocal(DateTime::FromUnixSeconds(seconds).ToLocalTime());
    }

    // An empty player, state or tournament leaves its header out. Callers read Last right
    // afterwards, so the reply has to arrive within the one frame.
    void Post(const std::string& player, std::string body, const std::string& named = "") {
        Last = std::make_shared<WebRequest>("POST", "http://tournaments.localhost/2.0");
        if (!player.empty()) Last->SetHeader("X-Jexo-Zolm", player);
        if (!States[player].empty()) Last->SetHeader("X-Jexo-State", States[player]);
        if (!named.empty()) Last->SetHeader("X-Jexo-Tournament", named);
        Last->SetBody(std::move(body), "application/octet-stream");
        Last->Send();
        Frames(1);
    }
    // Echoes the state as a client does, and checks that a client would accept the reply.
    TournamentsResponseData Exchange(const std::string& player, const TournamentsRequestData& request,
                                     const std::string& named = "") {
        // The body is deserialized whatever the status is, so requests that are to be refused go
        // through Post instead.
        Post(player, Reply::Record(request).Body, named);
        States[player] = Last->Header("X-Jexo-State");
        const auto response = storage::JexoSerializer::Deserialize<TournamentsResponseData>(BytesOf(Last->Body()));
        EXPECT_TRUE(response->Tournament()->IsValid());
        EXPECT_TRUE(!response->IsFinished() || response->TournamentResult()->IsValid());
        return *response;
    }
    TournamentsResponseData Play(const std::string& player, Games games = {}) {
        return Exchange(player, {Same, Same, std::move(games)});
    }
    // Three games are enough for a place on the leaderboard; they add up to three times the score.
    Games Calibration(int32_t score) const { return {{Now - 30, score}, {Now - 20, score}, {Now - 10, score}}; }

    // P marks the row of the player who asked. Until calibration is complete there are no rows,
    // and this throws.
    static TournamentRow OwnRow(const std::shared_ptr<TournamentPlayer::TournamentData>& tournament) {
        for (const auto& row : tournament->Scores)
            if (row->P) return *row;
        throw std::runtime_error("the player has no row");
    }
    static Texts TrophiesOf(const TournamentsResponseData& response) {
        Texts trophies;
        for (const auto& won : response.TournamentResult()->Achievements)
            trophies.push_back(won.Type + " " + won.Medal + " " + std::to_string(won.Award));
        return trophies;
    }

    int64_t Now = 0;
    std::map<std::string, std::string> States;
    std::shared_ptr<WebRequest> Last;
};

TEST_F(TournamentsServiceTest, CalibrationLeadsToALeaderboardAndSettingsAreRemembered) {
    // The game dated 0 doesn't count, and the entry with three numbers is no calibration game, so
    // two games are still to be played.
    auto tournament = Exchange("ann", {3, 2, {{Now - 9, 3}, {0, 3}}, {{Now - 8, 6, 3}}}).Tournament();
    EXPECT_EQ(tournament->GamesLeft, 2);
    EXPECT_THAT(tournament->Scores, IsEmpty());
    EXPECT_EQ(Last->Header("X-Jexo-Update-Time"), std::to_string(Now + 900));

    Restart();
    // The game from the far future counts as played now: 3 + 6 + 2 + 2 make 13, reached at Now.
    // The 6 raises the total but not the best game, which stays the 3 of Now - 9.
    tournament = Play("ann", {{Now - 5, 2}, {Now + 999 * Hour, 2}}).Tournament();
    EXPECT_THAT(std::tie(tournament->GamesLeft, tournament->TimeZone, tournament->ScoreGroup),
                testing::FieldsAre(0, 3, 2));
    const TournamentRow own = OwnRow(tournament);
    EXPECT_THAT(std::tie(own.Ts, own.Tt, own.Ms, own.Mt), testing::FieldsAre(13, Now, 3, Now - 9));
    EXPECT_TRUE(std::ranges::is_sorted(tournament->Scores, std::greater(), &TournamentRow::Ts));
}

TEST_F(TournamentsServiceTest, AResultThatIsSentTwiceCountsOnce) {
    // Equal entries within one request are separate games: 3 + 3 + 2 + 3 make 11.
    TournamentsRequestData request{Same, Same, {{Now, 3}, {Now, 3}, {Now, 2}}, {{Now, 3, 3}}};
    EXPECT_EQ(OwnRow(Exchange("ann", request).Tournament()).Ts, 11);
    Restart();
    // Of the three equal games now in the list, two are known already, so only one is new: 11 + 3
    // = 14. For bo the whole list is new, with the same sum.
    request.Games.push_back({Now, 3});
    EXPECT_EQ(OwnRow(Exchange("ann", request).Tournament()).Ts, 14);
    EXPECT_EQ(OwnRow(Exchange("bo", request).Tournament()).Ts, 14);

    SetTime(Second.Start());
    Play("ann");
    // A late game can count in the next tournament, but these have all been counted in the first.
    EXPECT_THAT(Exchange("ann", request).Tournament()->Scores, IsEmpty());
}

TEST_F(TournamentsServiceTest, PlayersOfOneLeagueSeeEachOther) {
    const std::string ann = OwnRow(Play("ann", Calibration(100)).Tournament()).U;
    const auto seenByBo = Play("bo", Calibration(200)).Tournament()->Scores;
    const auto seenByAnn = Play("ann").Tournament()->Scores;
    ASSERT_EQ(seenByAnn.size(), seenByBo.size());
    // bo leads ann by 600 to 300 on both boards; only the mark of the player's own row differs.
    for (size_t i = 0; i < seenByAnn.size(); ++i) {
        EXPECT_EQ(seenByAnn[i]->U, seenByBo[i]->U);
        EXPECT_EQ(seenByAnn[i]->P, i == 1);
        EXPECT_EQ(seenByBo[i]->P, i == 0);
    }
    EXPECT_EQ(seenByBo[1]->U, ann);

    const size_t alone = RivalsOfALeague + 1;
    // Another score group means another league, in which the player meets nobody but the rivals.
    EXPECT_EQ(Exchange("expert", {Same, 5, Calibration(3)}).Tournament()->Scores.size(), alone);
    // ann and bo take the first two places, so the loop fills their league to its limit and the
    // next player lands in a new one.
    for (int i = 2; i < TournamentPlayer::PlayersOfALeague; ++i) Play("player " + std::to_string(i), Calibration(3));
    EXPECT_EQ(Play("one too many", Calibration(3)).Tournament()->Scores.size(), alone);
}

TEST_F(TournamentsServiceTest, TheResultComesWithTheNextTournamentUntilItHasArrived) {
    Play("ann", Calibration(100));
    Play("bo", Calibration(120));
    Play("idle", Calibration(0));
    Play("newcomer");
    SetTime(First.End() - 60);
    EXPECT_FALSE(Play("ann").IsFinished());
    // Now + 900 would lie beyond the end, so the end itself is announced.
    EXPECT_EQ(Last->Header("X-Jexo-Update-Time"), std::to_string(First.End()));

    // The first of these games was won offline before the end.
    SetTime(Second.Start() + Hour);
    // The 70 lifts ann from 300 to 370, past bo's 360, hence the gold for the total; bo's best
    // game of 120 still beats 100. The 2 counts in the second tournament.
    const Games late{{First.End() - 1, 70}, {Second.Start(), 2}};
    const auto response = Play("ann", late);
    EXPECT_EQ(response.TournamentResult()->Uuid, First.Uuid());
    EXPECT_THAT(TrophiesOf(response), ElementsAre("total_score gold 2014000", "max_score silver 2064001"));
    EXPECT_EQ(response.Tournament()->Info()->StartTime, response.TournamentResult()->Info()->EndTime);
    EXPECT_EQ(OwnRow(response.Tournament()).Ts, 2);

    // The reply gets lost, and somebody else's late game doesn't change it.
    Play("bo", {{First.End() - 1, 500}});
    // With the older state, ann looks like a player whom the reply never reached.
    States["ann"] = First.Uuid();
    EXPECT_EQ(TrophiesOf(Play("ann", late)), TrophiesOf(response));
    // The state now shows that the result has arrived, so this late game goes to the second
    // tournament: 2 + 3 = 5.
    const auto next = Play("ann", {{First.End() - 2, 3}});
    EXPECT_FALSE(next.IsFinished());
    EXPECT_EQ(OwnRow(next.Tournament()).Ts, 5);

    EXPECT_THAT(TrophiesOf(Play("idle")), IsEmpty());
    const auto uncalibrated = Play("newcomer");
    EXPECT_THAT(TrophiesOf(uncalibrated), IsEmpty());
    EXPECT_EQ(uncalibrated.Tournament()->GamesLeft, TournamentPlayer::FirstCalibrationGames);
}

TEST_F(TournamentsServiceTest, ATournamentThatTheServerDoesNotKnowIsWithdrawn) {
    // A string that is no identifier, an earlier tournament and one that hasn't begun are answered
    // alike: the reply names what the client held and the current tournament.
    for (const std::string& held : {std::string("x'; --"), Tournament{6999}.Uuid(), Second.Uuid()}) {
        const auto response = Exchange("ann", {Same, Same}, held);
        ASSERT_TRUE(response.IsForceKill()) << held;
        EXPECT_EQ(response.TournamentResult()->Uuid, held);
        EXPECT_EQ(response.GetLastTournamentUuid(), First.Uuid());
    }
}

TEST_F(TournamentsServiceTest, BadRequestsAreRefusedAndWildValuesSpoilNothing) {
    const std::string body = Reply::Record(TournamentsRequestData{Same, Same, Calibration(3)}).Body;
    Post("", body);
    EXPECT_EQ(Last->Status(), 400);
    Post("ann", body.substr(0, body.size() - 1));
    EXPECT_EQ(Last->Status(), 400);
    // Three times INT32_MAX would overflow, so the total stops at the limit.
    EXPECT_EQ(OwnRow(Exchange("ann", {13, -7, Calibration(INT32_MAX)}).Tournament()).Ts, INT32_MAX);

    Last = std::make_shared<WebRequest>("GET", "http://tournaments.localhost/timestamp");
    Last->Send();
    Frames(1);
    EXPECT_EQ(Last->Status(), 200);
    EXPECT_EQ(Last->Header("X-Jexo-Time"), std::to_string(Now));
}

TEST(TournamentsRivalsTest, TheyDifferKeepPlayingAndCanBeBeaten) {
    for (uint64_t seed = 0; seed < 20; ++seed) {
        // One seed has to give the same rivals at both times, with only their totals growing.
        const auto opening = RivalsAt(seed, 1, 5000, 5000), end = RivalsAt(seed, 1, 5000, Tournament::Seconds);
        std::set<std::string> names;
        std::set<int32_t> totals;
        for (size_t i = 0; i < end.size(); ++i) {
            EXPECT_EQ(end[i]->U, opening[i]->U);
            EXPECT_GT(opening[i]->Ts, 0);
            EXPECT_GT(end[i]->Ts, opening[i]->Ts);
            names.insert(end[i]->U);
            totals.insert(end[i]->Ts);
        }
        EXPECT_EQ(names.size(), end.size());
        EXPECT_GT(totals.size(), 15u);
        // The best rival ends between 51 and 179 points.
        EXPECT_GT(*totals.rbegin(), 50);
        EXPECT_LT(*totals.rbegin(), 3 * 20 * 3) << "twenty pictures a day always win";
    }
}

}  // namespace
}  // namespace vellicor::services

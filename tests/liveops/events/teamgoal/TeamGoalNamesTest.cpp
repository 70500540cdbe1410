/*
 * Plays the event against a scripted name service and checks when names are asked for, which
 * replies are refused and what becomes of the scores while names are missing. Answer sets the
 * reply and collects the requests, ChangeNetwork prompts another attempt, and Ranking turns the
 * leaderboard into lines to compare. A reply has to be set before the step that triggers the
 * request.
 */
#include <set>

#include "core/utils/ApplicationUtils.h"
#include "liveops/events/teamgoal/records/TeamGoalEventBotsNames.h"
#include "net/http/ENetwork.h"
#include "tests/liveops/events/teamgoal/TeamGoalTest.h"

namespace vellicor::teamgoal {
namespace {

using services::Reply;
using testing::ElementsAre;

struct TeamGoalNamesTest : TeamGoalTest {
    std::vector<services::Request> Requests;

    // The handler holds its own copy of the reply and returns it for as many requests as come,
    // while Requests grows through the captured fixture pointer. Tests call Answer again to change
    // the reply midway.
    void Answer(Reply reply) {
        services::Server::Current().Host("liveops").Get("/api/v2/event_core/generate_name/nouns",
                                                        [=, this](auto& request) {
                                                            Requests.push_back(request);
                                                            return reply;
                                                        });
    }
    // Toggling between two kinds of connection is a real change whatever the state before, and
    // names that are still missing are then asked for again. The 1.2 seconds leave time for the
    // request and its reply.
    void ChangeNetwork() {
        using enum NetworkReachability;
        ApplicationUtils::SetInternetReachability(
            ApplicationUtils::InternetReachability() == ViaCarrier ? ViaLocalNetwork : ViaCarrier);
        Game.Seconds(1.2);
    }
    // Rows run from the last place to the first, such as "Fifth Cid 0", with "me" in place of the
    // player's name.
    static Words Ranking() {
        Words rows;
        for (const auto& member : TeamGoalEventUiDataProvider::Leaderboard(Data())) {
            rows.push_back(fmt::format("{} {} {}", EnumName(member.PlaceRuntime), member.IsPlayer ? "me" : member.Name,
                                       member.JewelsFound));
        }
        return rows;
    }
};

TEST_F(TeamGoalNamesTest, TheServiceNamesFourDifferentTeamMatesOnce) {
    AwaitEvent();
    Game.Expect("the names", [] { return Data().HasNames(); });
    std::set<std::string> names;
    for (const auto& member : Data().Players) names.insert(member.Name);
    EXPECT_EQ(names.size(), 5u);

    const Words before = Ranking();
    Game.Take({"days=0.001", "restart"});
    AwaitEvent();
    Game.Seconds(1);
    EXPECT_EQ(Ranking(), before);
}

TEST_F(TeamGoalNamesTest, TheEventRunsWithoutNamesAndLateOnesKeepTheJewels) {
    AwaitEvent();
    // Three names for a team of four: the request asks for 4, so this reply is dropped and the
    // event stays unnamed for the refusals below.
    Answer(Reply::Record(TeamGoalEventBotsNames{true, {"Ann", "Bob", "Cid"}}));
    events::MasterConfigEvent another = Running()->Config();
    another.Meta->EventId = 1;
    Type().SetEvents({Running()->Config(), another});
    Game.Take({"screen=gallery_screen", "wait=2"});
    ASSERT_EQ(Requests.size(), 1u);
    EXPECT_EQ(Requests[0].Query["count"], "4");
    EXPECT_EQ(Requests[0].Headers.Get("X-Jexo-Module-Ver"), "1.6.1");
    EXPECT_THAT(Complaints(), ElementsAre()) << "a wrong number of names is dropped silently";

    const std::pair<Reply, std::string> refusals[] = {
        {{.Body = "\x09"}, "[Serializer]"},
        {Reply::Record(TeamGoalEventBotsNames{true}), "Content is null"},
        {Reply::Record(TeamGoalEventBotsNames{false, {"x"}, {"a", "b"}}), "a, b"},
        {Reply::Record(TeamGoalEventBotsNames{false, {"x"}}), "unknown server errors"}};
    for (const auto& [reply, message] : refusals) {
        Answer(reply);
        ChangeNetwork();
        EXPECT_THAT(Complaints(), ElementsAre(testing::StartsWith("game_handled_exception " + message)));
    }

    Data().Players.clear();
    LayOut(1, {{11, 0, 0}});
    DigUpJewel();
    Game.Seconds(2);
    // Members 3 and 1 each dig up a one-cell field while nobody has a name. The four names later
    // go by member number, 0 to 3, so these jewels turn up beside Dee and Bob.
    for (uint32_t botId : {3, 1}) {
        LayOut(1, {{11, 0, 0}});
        Running()->Progress().OnBotsMakesMove(botId, true);
    }
    EXPECT_THAT(Ranking(), ElementsAre());
    Answer(Reply::Record(TeamGoalEventBotsNames{true, {"Ann", "Bob", "Cid", "Dee"}}));
    for (bool isInBackground : {true, false}) App().PauseChanged(isInBackground);
    Game.Seconds(1);
    EXPECT_THAT(Ranking(), ElementsAre("Fifth Cid 0", "Fourth Ann 0", "Third Dee 1", "Second Bob 1", "First me 1"));

    Requests.clear();
    ChangeNetwork();
    EXPECT_THAT(Requests, testing::IsEmpty());
}

TEST_F(TeamGoalNamesTest, ARequestThatTheNetworkDoesNotTakeIsMadeAgain) {
    AwaitEvent();
    Answer(Reply::Record(TeamGoalEventBotsNames{true, {"Ann", "Bob", "Cid", "Dee"}}));
    Game.Take({"screen=gallery_screen", "wait=1"});
    Requests.clear();
    const auto uninitialized = std::make_shared<net::ENetwork>();
    // The event type keeps this pointer itself, so the cast lets the test swap the network in
    // place and put the working one back later.
    auto& network = const_cast<Ref<net::ENetwork>&>(Type().Network());
    const Ref<net::ENetwork> working = std::exchange(network, uninitialized);
    events::MasterConfigEvent another = Running()->Config();
    another.Meta->EventId = 1;
    Type().SetEvents({Running()->Config(), another});
    Game.Seconds(1);
    EXPECT_THAT(Requests, testing::IsEmpty());

    network = working;
    ChangeNetwork();
    Game.Expect("the names", [] { return Type().GetEvent(1)->Data().HasNames(); });
}

}  // namespace
}  // namespace vellicor::teamgoal

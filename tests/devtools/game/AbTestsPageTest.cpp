/*
 * Checks the menu page that shows a player's A/B groups as the server holds them and sends changes
 * back. One test works with the answers the test server gives by itself and reads the controller's
 * groups after a restart, because a change holds only from the next start. The other two put their
 * own handlers on the "player" host, to choose what a read returns and to record what a write
 * sends.
 */
#include "app/config/VellicorAbController.h"
#include "engine/ui/Selectable.h"
#include "platform/app/IJexoAppController.h"
#include "services/server/Server.h"
#include "tests/devtools/game/TesterGame.h"

namespace vellicor::devtools {
namespace {

using services::Reply;
using services::Request;
using services::Server;
using testing::ElementsAre;

constexpr const char* AnyEnvironment = "/player/device/debug/*";

// The controller is fetched after the restart, so the groups are those of the new run and not the
// ones in force when the page was used.
std::vector<std::string> GroupsAfterRestart(TesterGame& game) {
    game.Restart();
    game.AwaitGallery();
    return game.Service<app::VellicorAbController>().ActualGroups();
}

// The reply is copied into the handler, which outlives this call. A later call sets a new answer
// for reads, whatever the environment in the path.
void AnswerReadsWith(Reply reply) {
    Server::Current().Host("player").Get(AnyEnvironment, [reply](const Request&) { return reply; });
}

TEST(AbTestsPageTest, AnAssignmentHoldsFromTheNextStart) {
    TesterGame game;
    game.OpenPage("AbTests");
    // The button turns from Join to Leave once the player is in a test, so waiting for Leave means
    // the change has gone through. Joining ab_deck without choosing a group ends in deck_control.
    game.Take({"for=Active environment: production", "tap=ab_hint/Change", "for=Please restart the app",
               "for=ab_hint/Change/Leave", "tap=ab_hint", "tap=hint_offer", "wait=0.2", "tap=ab_deck/Change",
               "for=ab_deck/Change/Leave"});
    EXPECT_THAT(GroupsAfterRestart(game), testing::UnorderedElementsAre("hint_offer", "deck_control"));
    EXPECT_EQ(game.Service<app::VellicorAbController>().GetConfigValue<int>(app::ConfigValue::offer_type), 1);

    // Production has a list of its own, and the last write decides which of the two holds.
    game.OpenPage("AbTests");
    game.Take({"reads=ab_hint:hint_offer", "for=Active environment: sandbox", "tap=Environment", "tap=production",
               "for=ab_hint/Change/Join", "tap=ab_iap_economy/Change", "for=ab_iap_economy/Change/Leave",
               "for=Active environment: production"});
    EXPECT_THAT(GroupsAfterRestart(game), ElementsAre("iap_economy_1"));

    // Without the menu the run has no groups at all, although nothing has removed the assignments.
    game.GetScenario().Configuration["pirk_enabled"] = false;
    EXPECT_THAT(GroupsAfterRestart(game), ElementsAre());
}

TEST(AbTestsPageTest, EachChangePostsTheWholeList) {
    TesterGame game;
    // The awkward cases are all here: "t" is assigned twice, "old" is assigned but no longer
    // available, and "empty" has no groups to join.
    AnswerReadsWith({.Body = R"({"success": true, "content": {
        "ab": [{"name": "t", "group": "a"}, {"name": "old", "group": "x"}, {"name": "t", "group": "c"}],
        "available": [{"name": "t", "groups": ["a", "b", "c"]}, {"name": "empty"}]}})"});
    std::vector<Request> writes;
    Server::Current().Host("player").Post(AnyEnvironment, [&](const Request& request) {
        writes.push_back(request);
        return Reply{};
    });
    game.OpenPage("AbTests");
    game.Take({"tap=Rows/t", "tap=b", "wait=0.2", "tap=empty/Change", "tap=t/Change", "wait=0.2"});

    // Three changes are tapped but two are posted, as "empty" offers no group. Choosing "b" alters
    // the first entry of "t" and leaves the second, while leaving "t" takes out both. "old" is
    // sent along each time, since a post replaces the whole list.
    ASSERT_EQ(writes.size(), 2u);
    EXPECT_EQ(writes[0].Body,
              R"({"ab":[{"name":"t","group":"b"},{"name":"old","group":"x"},{"name":"t","group":"c"}]})");
    EXPECT_EQ(writes[1].Body, R"({"ab":[{"name":"old","group":"x"}]})");
    EXPECT_EQ(writes[0].Path, "/player/device/debug/sandbox");
    EXPECT_EQ(writes[0].Headers.Get("Content-Type"), "application/json");
    EXPECT_EQ(writes[0].Headers.Get("Keep-Alive"), "timeout=60, max=1000");
    EXPECT_EQ(writes[0].Headers.Get("X-Jexo-Qorv"), game.Service<platform::IJexoAppController>().Qorv());
    EXPECT_EQ(writes[0].Headers.Get("X-Jexo-Zolm"), game.Service<platform::IJexoAppController>().Zolm());
}

TEST(AbTestsPageTest, AFailureIsShownAndLeavesThePageUsable) {
    TesterGame game;
    game.OpenPage("AbTests");
    game.WaitFor("ab_hint");
    const auto error = [&] { return game.ReadableText(*game.WaitFor("Rows/Error")); };

    game.Take({"server=player:silent", "tap=Get", "wait=1"});
    // Get stays disabled while a request is under way. The silent server never answers, so it
    // takes the long wait below for the error to appear in place of the rows.
    EXPECT_FALSE(game.Find("Get")->Get<Selectable>()->Interactable());
    game.Seconds(60);
    EXPECT_THAT(error(), testing::StartsWith("Error:\n"));
    EXPECT_FALSE(game.TryFind("ab_hint"));
    game.Take({"server=player:none"});

    // An empty body gives the same message as a refusal without reasons, whereas a body that is
    // not JSON gives a parse error and a failed request shows its status.
    const std::pair<Reply, const char*> cases[] = {
        {{.Body = R"({"success": false, "errors": ["one", "two"]})"}, "Error:\none\ntwo"},
        {{.Body = R"({"success": false})"}, "Error:\nFailed to get AB groups. No errors provided."},
        {{.Body = ""}, "Error:\nFailed to get AB groups. No errors provided."},
        {{.Body = "<html>"}, "parse error"},
        {Reply::Error(503, "busy"), "503"},
    };
    for (const auto& [reply, expected] : cases) {
        AnswerReadsWith(reply);
        game.Push("Get");
        EXPECT_THAT(error(), testing::HasSubstr(expected));
        // Apply is disabled after a failure, but Get has to work again, or the next round could
        // not push it.
        EXPECT_FALSE(game.Find("Apply")->Get<Selectable>()->Interactable());
    }
}

}  // namespace
}  // namespace vellicor::devtools

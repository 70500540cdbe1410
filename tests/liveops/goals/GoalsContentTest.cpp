/*
 * Checks how the balance and the levels packages are fetched, cached and replaced, also when the
 * server, the disk or a cached file fails. A test changes what is served through the fixture's
 * fields or a callback given to Launch, starts the goals, and then looks at the requests, the
 * cached files, the reports and the picture that plays. The cache outlives a start, so a second
 * Launch in one test shows what the first one left behind.
 */
#include <filesystem>

#include "liveops/goals/content/TodaysGoalsCacheManager.h"
#include "liveops/goals/content/TodaysGoalsResourcesManager.h"
#include "tests/liveops/goals/GoalsTest.h"

namespace vellicor::goals {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

class GoalsContentTest : public GoalsTest {
protected:
    static std::string InCache(const char* name) { return TodaysGoalsCacheManager::GetFilePath(name); }
    // Takes the requests made so far without those to the goals service, which leaves the files
    // that were fetched. Taking empties the list, so a second call shows only later requests.
    Texts Downloads() {
        Texts requests = TakeRequests();
        std::erase_if(requests, [](const std::string& request) { return request.starts_with("GET goals"); });
        return requests;
    }
};

// The second start asks the service what is current but fetches no file, and the third finds no
// service at all and plays from the cache.
TEST_F(GoalsContentTest, WhatWasFetchedIsOnlyRevalidatedAndPlaysWithoutAServer) {
    Launch();
    EXPECT_THAT(Downloads(), ElementsAre("GET cdn/balance", "GET cdn/levels/1", "GET cdn/levels/2"));
    EXPECT_THAT(Events("tdg_download_pack_finish"),
                Contains(R"({"id":"2","content":"levels","success":1,"error":""})"));
    EXPECT_THAT(Events("tdg_request_finish"), Contains(HasSubstr("{sequence: 1, url:'levels/1', updated_atUint:")));
    EXPECT_TRUE(Module->PublicApi().IsActualPackDownloaded());

    HttpHeaders headers;
    Launch([&] {
        Server().Watch([&](const Request& request) {
            // The headers are copied while the request passes, because they are compared only
            // after the start. A filled If-None-Match makes the request conditional: it names the
            // version the client already holds.
            if (request.Path.ends_with("content")) headers = request.Headers;
        });
    });
    EXPECT_THAT(Downloads(), IsEmpty());
    EXPECT_NE(headers.Get("If-None-Match"), "");
    for (const auto& [name, value] :
         {std::pair{"x-jexo-limit", "2"}, {"x-jexo-zolm", "user-1"}, {"x-jexo-module-version", "2.1.6"}}) {
        EXPECT_EQ(headers.Get(name), value);
    }

    Launch([&] { Server().Fail(services::Server::AllServices, Fault::Down); });
    EXPECT_EQ(PlaySecretLevel(), "level 11");
}

// Ten rounds, five faults for each of two services, share one test, so whatever a failed round
// left in the cache would also show in the rounds after it.
TEST_F(GoalsContentTest, AFailingServerLeavesNothingBehindAndIsMadeUpForAtTheNextStart) {
    for (const char* service : {"goals", "cdn"}) {
        for (Fault fault : {Fault::Down, Fault::Silent, Fault::Error, Fault::Garbage, Fault::CutShort}) {
            SCOPED_TRACE(service + (" " + EnumName(fault)));
            Launch([&] { Server().Fail(service, fault); });
            Frames(25, 1);
            EXPECT_EQ(WidgetState(), State::Hidden);
            EXPECT_THAT(CachedFiles(), IsEmpty());
            // With the goals service failing, the failure shows in the report of the request. With
            // the cdn failing, the list arrives and the failure shows in the report of the
            // download.
            const Texts reports =
                Events(service == std::string("cdn") ? "tdg_download_pack_finish" : "tdg_request_finish");
            EXPECT_THAT(reports, ElementsAre(HasSubstr(R"("success":0)"), HasSubstr(R"("success":0)")));
        }
    }
    Launch();
    EXPECT_EQ(PlaySecretLevel(), "level 11");
}

// Where a reply came, the error is its HTTP status. Garbage is therefore reported as 200: the
// reply arrived in good order but could not be read. Without a reply there is no status, and a
// word takes its place.
TEST_F(GoalsContentTest, TheReportSaysWhyARequestFailed) {
    for (const auto& [fault, error] : {std::pair{Fault::Down, "no_internet"},
                                       {Fault::Silent, "timeout"},
                                       {Fault::Error, "500"},
                                       {Fault::Garbage, "200"}}) {
        Launch([&] { Server().Fail("goals", fault); });
        Frames(12, 1);
        EXPECT_THAT(Events("tdg_request_finish"),
                    Contains(fmt::format(R"({{"id":"1","content":"levels","success":0,"error":"{}"}})", error)));
    }
}

// The three counts come before the goals and their targets are known. They must be kept and appear
// as "b 3/4" once the answer is there, while the widget stays hidden until then.
TEST_F(GoalsContentTest, WhatIsDoneWhileASlowServiceAnswersCounts) {
    Launch([&] { Server().Fail("goals", Fault::Slow); });
    Count("b", 3);
    EXPECT_EQ(WidgetState(), State::Hidden);
    Seconds(7);
    EXPECT_EQ(Goals(), "a 0/2, b 3/4, day14 0/1");
}

// The first address gives nothing, the second answers each path with a web page, and the third has
// the files. The page comes as an ordinary reply, so only its content can show that the next
// server is needed. The addresses with and without a closing slash and the path with a leading one
// also check the joining, and the cached name is "v2/balance" without that slash.
TEST_F(GoalsContentTest, TheNextContentServerIsTriedAfterAnErrorOrAnErrorPage) {
    Cdn = {"http://broken.localhost", "http://portal.localhost/", "http://cdn.localhost/"};
    BalancePath = "/v2/balance";
    Launch([&] { Server().Host("portal").Get("/*", [](const Request&) { return Reply::Of(BytesOf("<html>")); }); });
    EXPECT_THAT(CachedFiles(), ElementsAre("levels/1", "levels/2", "v2/balance"));
    EXPECT_EQ(WidgetState(), State::Goals);
}

// Three ways lead out of the folder: straight up, up behind a folder ("a/../../" enters one and
// leaves two), and an absolute path. The refusal must come before the request, so no download is
// seen.
TEST_F(GoalsContentTest, APathThatLeavesTheCacheIsRefused) {
    for (const std::string& folder : {std::string("../"), std::string("a/../../"), "/" + DataFolder + "/"}) {
        BalancePath = folder + "balance";
        PackagesPath = folder;
        Launch();
        EXPECT_THAT(Downloads(), IsEmpty());
        EXPECT_THAT(TakeFailures(), Contains(HasSubstr("The path leaves the cache")));
        EXPECT_EQ(Parts().LevelsProvider->GetActualPackageId(), "");
    }
    // With ordinary paths again, the refused ones must not have left anything that hinders a
    // start.
    BalancePath = "balance";
    PackagesPath = "levels/";
    Launch();
    EXPECT_EQ(PlaySecretLevel(), "level 11");
}

TEST_F(GoalsContentTest, ADiskThatRefusesEndsTheDownload) {
    // This makes "balance" a folder, so no file of that name can be written.
    std::filesystem::create_directories(InCache("balance/in the way"));
    Launch();
    Frames(20);
    // The download succeeds each time and only the writing fails, so without a limit it would be
    // repeated on and on.
    EXPECT_EQ(std::ranges::count(Downloads(), "GET cdn/balance"), 3);
    EXPECT_THAT(Events("tdg_download_pack_finish"), Contains(HasSubstr(R"("content":"balance","success":0)")));
}

TEST_F(GoalsContentTest, ARetryWaitsItsDelayAndTheFifthIsDropped) {
    Launch();
    std::string ran;
    // The attempt is captured by value because the action runs after the loop has ended. With a
    // delay of 2 seconds, nothing has run after 1.5, and after 2.5 only the fourth has.
    for (int attempt : {4, 5})
        Parts().ResourcesManager->Retry(
            2, [&, attempt] { ran += '0' + attempt; }, attempt);
    Seconds(1.5);
    EXPECT_EQ(ran, "");
    Seconds(1);
    EXPECT_EQ(ran, "4");
}

// A new balance and two new packages are offered, but the second package is missing at first.
// Until it arrives, the old picture 11 is played although the other files could be had.
TEST_F(GoalsContentTest, NewVersionsTakeEffectTogetherOnceAllHaveArrived) {
    Launch();
    Balance.Segments[0].Tasks["a"] = 3;
    BalancePath = "new-balance";
    Packages = {{1, {"51"}}, {2, {"61"}}};
    Launch([&] { Server().Host("cdn").Get("/levels/2", [](const Request&) { return Reply::NotFound(); }); });
    ReachGoals();
    EXPECT_EQ(TapPlay(), "level 11");

    Launch();
    EXPECT_EQ(Goals(), "a 2/2, b 4/4, day14 1/1") << "a run keeps its balance";
    EXPECT_THAT(CachedFiles(), ElementsAre("levels/1", "levels/2", "new-balance"));
    EXPECT_EQ(TapPlay(), "level 51");
    // Only this start uses the new balance: the target of "a" rises from 2 to 3, and the count of
    // 2 stays, so a reached goal is open again.
    Launch();
    EXPECT_EQ(Goals(), "a 2/3, b 4/4, day14 1/1");
}

TEST_F(GoalsContentTest, ABalanceThatCannotBeFetchedLeavesTheOldOneInUse) {
    Launch();
    BalancePath = "new-balance";
    Launch([&] { Server().Fail("cdn", Fault::Error); });
    Launch([&] { Server().Fail("cdn", Fault::Error); });
    EXPECT_EQ(WidgetState(), State::Goals);
}

TEST_F(GoalsContentTest, ABlockedUpdateKeepsTheOldPackage) {
    Launch();
    Packages[1] = {"51"};
    // The path is a plain prefix of the package's number: "levels/" gives "levels/1" and "new"
    // gives "new1", the name that is taken here.
    PackagesPath = "new";
    WriteWholeFile(InCache("new1"), BytesOf("in the way"));
    Launch();
    EXPECT_THAT(TakeFailures(), ElementsAre(HasSubstr("write_exception ApplyPackagesUpdate")));
    EXPECT_THAT(CachedFiles(), Contains("levels/1"));
}

TEST_F(GoalsContentTest, DamagedPackagesAreFetchedAgain) {
    Launch();
    for (const char* name : {"balance", "levels/1"}) WriteWholeFile(InCache(name), BytesOf("damaged"));
    Launch();
    EXPECT_THAT(TakeFailures(), Contains(HasSubstr("Exception while reading balance file")));
    EXPECT_EQ(PlaySecretLevel(), "level 11");
}

TEST_F(GoalsContentTest, ABalanceThatIsServedEmptyIsNotFetchedForEver) {
    Balance.Segments.clear();
    Launch();
    Frames(20);
    EXPECT_EQ(std::ranges::count(Downloads(), "GET cdn/balance"), 2);
    EXPECT_THAT(TakeFailures(), Contains(HasSubstr("Balance file is empty")));
    EXPECT_EQ(WidgetState(), State::Hidden);
}

// An empty list is reported as a failure and not read as an order to delete what is cached.
TEST_F(GoalsContentTest, AnEmptyListTakesNoPackageAway) {
    Launch();
    Packages.clear();
    Launch();
    EXPECT_THAT(TakeFailures(), ElementsAre(HasSubstr("No packages listed")));
    EXPECT_EQ(PlaySecretLevel(), "level 11");
}

// Packages 8 and 9 name the same file, so deleting 8 may only end its own claim on it.
TEST_F(GoalsContentTest, AFileThatTwoPackagesShareGoesWithTheLastOfThem) {
    Launch();
    TodaysGoalsCacheManager& cache = *Parts().CacheManager;
    for (int sequence : {8, 9}) cache.TrySaveContentPackage(sequence, {"shared", 1}, BytesOf("levels"));
    cache.DeletePackage(8);
    EXPECT_TRUE(cache.IsPackageExist(9));
    EXPECT_FALSE(cache.IsPackageExist(8));

    cache.TrySaveContentPackage(8, {"shared", 1}, BytesOf("levels"));
    // Package 8 moves to a file of its own. Applying this must leave the old file, which 9 still
    // uses, and only the deletion of 9 removes it.
    cache.TrySaveContentPackage(8, {"own", 2}, BytesOf("levels"));
    cache.ApplyUpdates();
    EXPECT_TRUE(cache.IsPackageExist(9));
    cache.DeletePackage(9);
    EXPECT_THAT(CachedFiles(), Not(Contains("shared")));
}

TEST_F(GoalsContentTest, ClearingTheCacheKeepsThePlayersProgress) {
    BalancePath = "/balance";
    Launch();
    Count("a", 1);
    TodaysGoalsPublicApi::ClearCacheManagerData(*Storage);
    EXPECT_THAT(CachedFiles(), IsEmpty());
    Launch();
    EXPECT_EQ(Goals(), "a 1/2, b 0/4, day14 0/1");
}

}  // namespace
}  // namespace vellicor::goals

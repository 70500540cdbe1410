/*
 * Runs the race in a whole game from its start conditions to its end: when it begins, which
 * packages it accepts, how keys are earned and spent, what it reports, and how older files are
 * taken over. Most tests change the shipped configuration, give it to the controller under another
 * id and fetch the resulting event by that id. Reports are emptied before such a change, so what
 * is found afterwards belongs to the test. Time moves only when a test passes it or sets the date,
 * and the server's clock is set apart from the device's.
 */
#include <filesystem>

#include "engine/assets/BundleFile.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/PublicApi.h"
#include "liveops/events/core/delivery/PathFilesUtils.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsBalance.h"
#include "tests/liveops/events/ChangedPackages.h"
#include "tests/liveops/events/postcardleaderboards/LeaderboardsTest.h"

namespace vellicor::postcardleaderboards {
namespace {

using events::EventFlag;
using events::StageLevelResult;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

// ---- The start ----

// The device is five and a half hours ahead of UTC.
struct LeaderboardsStartTest : LeaderboardsTest {
    LeaderboardsStartTest() : LeaderboardsTest("postcard-leaderboards", TimeSpan(5, 30, 0)) {}

    // Adds a copy of the shipped event whose only start condition is the given date. The shipped
    // one stays in the list, and the count grows with each call so that the copies don't share an
    // id.
    std::shared_ptr<PostcardsLeaderboardsEvent> ConfigureAt(events::EventConditionType kind, DateTime date) {
        events::MasterConfigEvent config = Shipped;
        config.Meta->EventId += ++_count;
        // Cleared first, or a condition of the shipped event could hold the copy back.
        config.Meta->StartConditions = {};
        config.Meta->StartConditions[static_cast<uint32_t>(kind)] = ToUnixTimestamp(date);
        Type().SetEvents({Shipped, config});
        Settle();
        return Type().GetEvent(config.Id());
    }
    // The reply is one fixed time that doesn't run on, and it has no effect until the game asks
    // for it. The time is captured by value because the handler is called after this method has
    // returned.
    static void ServerClockShows(DateTime utc) {
        services::Server::Current().Host("leaderboards").Get("/timestamp", [utc](auto&) {
            return services::Reply{.Headers = {{"x-jexo-time", std::to_string(utc.UnixSeconds())}}};
        });
    }
    static bool HasBegun(const std::shared_ptr<PostcardsLeaderboardsEvent>& event) {
        return event->HasFlag(EventFlag::ConditionsPassed);
    }

    uint32_t _count = 0;
};

TEST_F(LeaderboardsStartTest, DatesGoByTheServersClockInTheDevicesZone) {
    using enum events::EventConditionType;
    EXPECT_THAT(Reports("lo_state", {"state", "time_zone"}), Contains("active 5"));
    // Whole hours are sent, so the half hour of 5:30 is dropped.
    EXPECT_EQ(LastRequest.Record<StageResult>()->TimeZone, 5);
    // 03:00 UTC is 08:30 in the device's zone, so a local start at 08:30 has just been reached and
    // one at 09:00 has not.
    ServerClockShows(DateTime(2026, 3, 15, 3));
    Type().BackendController().ServerTime().DoTimeStampRequest();
    Settle();

    EXPECT_TRUE(HasBegun(ConfigureAt(DateLocal, DateTime(2026, 3, 15, 8, 30))));
    EXPECT_FALSE(HasBegun(ConfigureAt(DateLocal, DateTime(2026, 3, 15, 9)))) << "the device's clock shows ten";
    // Ten minutes after the server's time, so 590 seconds are too few and 10 more make the 600.
    // The jump of the device's date in between must not count. The start is kept in local time:
    // 03:10 + 5:30 = 08:40.
    const auto event = ConfigureAt(DateUtc, DateTime(2026, 3, 15, 3, 10));
    Game.SetDate(DateTime(2026, 3, 16, 10));
    Pass(590);
    EXPECT_FALSE(HasBegun(event));
    Pass(10);
    EXPECT_TRUE(HasBegun(event));
    EXPECT_EQ(FromUnixTimestamp(event->StartDate()), DateTime(2026, 3, 15, 8, 40));
}

TEST_F(LeaderboardsStartTest, ANewEventWaitsForTheServersTimeAndAsksAgainInTheNextSession) {
    Game.Take({"server=leaderboards:down"});
    Restart();
    // The server can be reached again, but it refuses both the timestamp and the stage requests,
    // so this session is left without a server time.
    Game.Take({"server=leaderboards:none"});
    services::Server::Current().Host("leaderboards").Get("/timestamp", [](auto&) {
        return services::Reply::NotFound();
    });
    services::Server::Current().Host("leaderboards").Post("/v1/*", [](auto&) { return services::Reply::NotFound(); });
    Game.Seconds(62);  // the repeats fail for good
    const auto event = ConfigureAt(events::EventConditionType::DateLocal, DateTime(2026, 3, 14));
    // From here a request for the time would succeed, yet the event still waits, because none is
    // made before the session starts anew.
    ServerClockShows(DateTime::UtcNow());
    EXPECT_FALSE(HasBegun(event)) << "the time of the last run doesn't count";
    Type().InitializationData().AppController->SessionStateChanged(platform::JexoSessionState::started);
    Settle();
    EXPECT_TRUE(HasBegun(event));
}

// ---- Packages and keys ----

struct LeaderboardsBalanceTest : LeaderboardsTest {
    using Balance = PostcardsLeaderboardsEventBalanceData;

    // Four stages of one level, which costs 3 keys.
    static Balance KeysBalance(std::vector<events::StagePayment> payments) {
        Balance balance;
        balance.Meta.LevelsMode = events::ThroughProgressMode;
        for (const events::StagePayment& payment : payments) balance.Payments.push_back({payment});
        for (uint32_t stage = 0; stage < 4; ++stage) {
            balance.Stages.emplace_back().Levels.push_back({{{.LevelId = std::to_string(stage), .Unlock = 3}}});
            // An award's level is counted through all stages, so with one level in each the awards
            // stand at levels 1, 2, 3 and 4. A stage without its award would get the whole balance
            // refused.
            balance.Awards.push_back({{{stage, stage + 1}}});
        }
        return balance;
    }
    // Both segments get the same bytes, so it doesn't matter which one the player belongs to.
    std::shared_ptr<PostcardsLeaderboardsEvent> Configure(const Balance& balance) {
        const storage::Bytes bytes = storage::JexoSerializer::Serialize(balance);
        Sent.Take();
        events::ConfigureChanged(
            Game, Type(), Shipped, ++_id, events::EventPackageType::Levels,
            events::KivOf({{"postcards_leaderboards_balance_1", bytes}, {"postcards_leaderboards_balance_2", bytes}}));
        return Type().GetEvent(_id);
    }

    uint32_t _id = 0;
};

TEST_F(LeaderboardsBalanceTest, ALevelPaysByItsResult) {
    // A payment is a mode, a difficulty, an amount and a result, where a win is the default. The
    // closest entry pays: mode 1 with difficulty 2 gives 10, the unlisted difficulty 5 falls back
    // to difficulty 0 and gives 6, and the unlisted mode 7 falls back to mode 0 and gives 3.
    const auto event = Configure(KeysBalance(
        {{0, 0, 3}, {1, 0, 6}, {1, 2, 10}, {1, 0, 2, StageLevelResult::Lose}, {1, 0, 4, StageLevelResult::Tie}}));
    const auto& game = events::EventsController::Instance()->PublicApi().Levels;
    game.AnyLevelCompleted({.Mode = 1, .Difficulty = 2}, {});
    game.AnyLevelCompleted({.Mode = 1, .Difficulty = 5}, {});
    game.AnyLevelCompleted({.Mode = 7}, {});
    // This only notes the 6 keys that a win would have paid. The balance stays at 19 until the
    // loss itself adds its 2.
    game.AnyLevelPreLose({.Mode = 1}, {});
    EXPECT_EQ(event->Wallet().LastPreLoseIncome(), 6u);
    game.AnyLevelLose({.Mode = 1}, {});
    // A draw takes the payment for a tie, and half of 4 gives 2.
    game.AnyLevelLose({.Mode = 1}, {.IsDraw = true, .Income = {0.5f, events::RoundLogic::CeilToInt}});
    ExpectLogged("unknown rounding");
    // A rounding that isn't known is logged and pays nothing, so it has no line among the reports
    // below.
    game.AnyLevelLose({.Mode = 1}, {.Income = {.Round = static_cast<events::RoundLogic>(9)}});
    EXPECT_EQ(event->Wallet().LastIncome(), 0u);
    event->Wallet().Add(1, {"widget", "rewarded"});
    EXPECT_THAT(Reports("lo_currency_got", {"value", "result", "boosters", "currency_count"}),
                ElementsAre("10 Win 10", "6 Win 16", "3 Win 19", "2 Lose 21", "2 Tie 23", "1 rewarded 24"));
}

TEST_F(LeaderboardsBalanceTest, ABalanceWithAnotherNumberOfAwardsIsRefusedSilently) {
    Balance balance = KeysBalance({{0, 0, 3}});
    // Three awards are left for four stages. The first one goes, so the last level keeps its award
    // and that rule isn't broken as well.
    balance.Awards.erase(balance.Awards.begin());
    EXPECT_FALSE(Configure(balance)->IsCanShowBanner());
    EXPECT_THAT(events::TakeComplaints(Sent, "postcard-leaderboards"), IsEmpty());
}

TEST_F(LeaderboardsBalanceTest, ABalanceThatCannotBeReadBreaksARuleOfItsPackage) {
    const storage::Bytes broken = {9, 9};
    Sent.Take();
    events::ConfigureChanged(
        Game, Type(), Shipped, ++_id, events::EventPackageType::Levels,
        events::KivOf({{"postcards_leaderboards_balance", broken}, {"postcards_leaderboards_balance_1", broken}}));
    // Unreadable bytes are complained about, unlike the wrong number of awards above.
    EXPECT_THAT(events::TakeComplaints(Sent, "postcard-leaderboards"),
                Contains(testing::StartsWith("lo_validation_error cant deserialize. path: ")));
}

TEST_F(LeaderboardsBalanceTest, ARaceGivesNoAvatarsThoughItsBalanceListsSome) {
    Balance balance = KeysBalance({{0, 0, 3}});
    // It sits on level 1 like the first award, so the one purchase below reaches both, and the
    // missing avatar can't come from too little progress.
    balance.Avatars.push_back({{{0, 1}}});
    const auto event = Configure(balance);
    uint32_t price = 0;
    // Exactly the price of one level, which is also the whole first stage.
    event->Wallet().Add(3, {});
    EXPECT_TRUE(event->TryPurchaseLevel(0, 0, price));
    EXPECT_TRUE(event->Progress().Unwatched().Award);
    EXPECT_FALSE(event->Progress().Unwatched().Avatar);
}

TEST_F(LeaderboardsTest, ABannerHasToNameItsTextsAndThemes) {
    // Neither case names the themes, but each gets a single complaint: the texts are checked
    // first, and the check ends at the first path that is missing.
    const std::pair<const char*, const char*> cases[] = {
        {"", "bannerDataLocalizationsPath is null or empty"},
        {"localizationsPath='Texts'", "bannerDataThemesPath is null or empty"}};
    for (uint32_t id = 0; const auto& [paths, complaint] : cases) {
        engine::BundleWriter bundle;
        const std::string type = "PostcardsLeaderboardsEventBannerData";
        bundle.Add(type, type + ".asset", "test", fmt::format("<{} bannerUiPhonePath='Banner' {}/>", type, paths));
        // The template and the texts are really in the bundle, so the only fault is in the paths
        // that the banner names.
        bundle.Add("Template", "Banner", "test", "<Node/>");
        bundle.Add("LocalizationTextFiles", "Texts", "test", "<LocalizationTextFiles/>");
        const std::string bytes = bundle.Finish();
        Sent.Take();
        events::ConfigureChanged(Game, Type(), Shipped, ++id, events::EventPackageType::Banner,
                                 {bytes.begin(), bytes.end()});
        EXPECT_THAT(events::TakeComplaints(Sent, "postcard-leaderboards"),
                    ElementsAre(std::string("lo_validation_error ") + complaint));
    }
}

TEST_F(LeaderboardsTest, OnlyARunningRaceForgetsWhatWasBegun) {
    const auto event = Launched();
    event->Progress().GetStageLevelProgressDatas(0);
    const events::EventPlayRequest begun = event->GetNextLevels(1).Levels.at(0);
    EXPECT_EQ(begun.EventAnalyticsId, event->Report().Meta().AnalyticsId);
    // Progress is set anew before each clearing, so a 0 means that it was forgotten and 0.5 that
    // it was kept.
    const auto clearAndRead = [&] {
        event->Progress().LevelProgressChanged(begun, 0.5f);
        Type().ProviderLevels().ClearEventsLevelsProgress(true);
        return event->Progress().GetProgress(0, begun.LevelId);
    };
    EXPECT_EQ(clearAndRead(), 0);
    // The finish date is in local time, so the time left is measured by the local clock too.
    Pass(event->FinishDate() - events::LocalNowUnix());
    ASSERT_TRUE(event->IsFinished());
    EXPECT_EQ(clearAndRead(), 0.5f);
}

TEST_F(LeaderboardsTest, TheEventStartsWithItsBannerWhileItsTextsAreMissing) {
    // Three bytes make no bundle, so the texts can't be loaded. The banner does without them, but
    // the full screens have to wait.
    events::ConfigureChanged(Game, Type(), Shipped, 1, events::EventPackageType::Localization, {1, 2, 3});
    const auto event = Type().GetEvent(1);
    EXPECT_TRUE(event->IsActive() && event->IsCanShowBanner());
    EXPECT_FALSE(event->IsCanShowFullUi());
}

struct LeaderboardsKeysTest : LeaderboardsTest {
    LeaderboardsKeysTest() : LeaderboardsTest("postcard-leaderboards-keys") {}
};

TEST_F(LeaderboardsKeysTest, ABatchOfCellsIsReportedOnceAndReportsTellThePlace) {
    Sent.Take();
    const auto event = Launched();
    uint32_t price = 0;
    // Two of the nine cells are complete from the start, and these seven finish the stage. Only
    // the purchase of cell 8 saves and sends, which is why a single result tells of all nine.
    for (uint32_t cell = 2; cell < 9; ++cell) EXPECT_TRUE(event->TryPurchaseLevel(0, cell, price, cell == 8));
    Settle();
    EXPECT_THAT(TakeResults(), ElementsAre("0: 9 done", "1: 0"));
    EXPECT_THAT(Shelf(), ElementsAre("0 100 1"));
    EXPECT_THAT(Reports("lo_stage_finish", {"id", "stage", "team_id"}), ElementsAre("winter 0 1"));

    event->Report().Screen("ge_screen", "g_banner");
    EXPECT_THAT(Reports("lo_screen", {"team_id", "place", "stage", "progress", "state"}),
                ElementsAre("1 20 2 7 active"));
    event->MarkScreenShown();
    Pass(event->FinishDate() - events::LocalNowUnix());
    EXPECT_THAT(Reports("lo_finish", {"reason", "stage", "team_id", "place", "currency_left_total"}),
                ElementsAre("time 2 2 20 6"));
}

// ---- Its end, and old files ----

TEST_F(LeaderboardsTest, TheLastPostcardWinsTheEventEvenAfterItsTime) {
    const auto event = Launched();
    event->MarkScreenShown();
    for (int stage = 0; stage < 3; ++stage) Win(4);
    // Eight wins leave one level of the last stage, so the time runs out one short of the end. The
    // last chance keeps that level open, and winning it still wins the event.
    Win(8);
    Pass(event->FinishDate() - events::LocalNowUnix());
    EXPECT_TRUE(event->IsFinished() && event->Progress().IsLastChance);
    Win(1);
    EXPECT_TRUE(event->IsWon());
    EXPECT_THAT(Shelf(), ElementsAre("0 100 1", "1 100 1", "2 100 1", testing::StartsWith("3 400 ")));
}

TEST_F(LeaderboardsTest, PlainFilesOfAnOlderVersionAreTakenOverBeforeTheMarkerIsWritten) {
    // The folder and the common data come from the running controller, so both are fetched before
    // the game stops.
    const auto files = events::PathFilesUtils::Syncable(Type().ModuleDirectory());
    PostcardsLeaderboardsCommonData common = Type().CommonData();
    common.Flags = PostcardsLeaderboardsCommonFlags::TutorialShown;
    // A fresh race begins at stage 0, so a board for stage 2 can only have come from the old file.
    PostcardsLeaderboardsBackendEventData boards{{std::make_shared<StoredLeaderboard>(StoredLeaderboard{.Stage = 2})}};
    const storage::Bytes commonBytes = storage::JexoSerializer::Serialize(common);
    Game.Stop();
    // The marker goes with everything else, so the next start finds just the two plain files. The
    // game is stopped by now, or it could write its own files over them.
    std::filesystem::remove_all(files.GetRootDirectory());
    files.TrySaveFile("common_data", commonBytes);
    files.TrySaveFile(fmt::format("progresses/{}_bd", Shipped.Id()), storage::JexoSerializer::Serialize(boards));
    Game.Start();
    AwaitLaunch();
    EXPECT_TRUE(Type().HasCommonFlag(PostcardsLeaderboardsCommonFlags::TutorialShown));
    EXPECT_TRUE(Boards().FindLeaderboard(2));
    EXPECT_TRUE(files.IsFileExists("local_storage_migrated"));
}

}  // namespace
}  // namespace vellicor::postcardleaderboards

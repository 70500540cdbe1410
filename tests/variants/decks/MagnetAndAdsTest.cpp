/*
 * Runs the whole game to check which magnet distance is in force after good, broken and
 * switched-off balances, how play time adds up for the first-interstitial metric, and whether
 * background time counts in the pause timer. BalancePackage packs segments the way the magnet
 * wrapper reads a download, and GridForce reads back the force it then gives. GridForce finds the
 * wrapper in the project context, so a VariantGame must be running before it is called.
 */
#include "app/ads/AdsVellicorManager.h"
#include "app/time/IApplicationPauseProvider.h"
#include "net/brolt/ResourcesProvider.h"
#include "net/kiv/KivWriter.h"
#include "tests/support/ExpectLogged.h"
#include "tests/variants/decks/VariantGame.h"
#include "variants/ads/GsPauseTimerWrapper.h"
#include "variants/magnet/MagnetGridWrapper.h"

namespace vellicor::variants {
namespace {

storage::Bytes BalancePackage(std::vector<savedata::MagnetGridBalanceItemData> segments) {
    auto balance = std::make_shared<savedata::MagnetGridBalanceDataContainer>();
    balance->Segments = std::move(segments);
    return net::KivWriter().Add("balance", savedata::BinaryDataFacadeDecorator::Serialize(balance)).Finish();
}

float GridForce() {
    // The start value matches no expected force, so a failed lookup shows up in the caller's
    // comparison too.
    float force = -1;
    EXPECT_TRUE(VariantGame::Service<MagnetGridWrapper>().TryGetMagnetizeDistance(force));
    return force;
}

TEST(MagnetGridTest, ABrokenBalanceGivesWayToTheBuiltInOne) {
    VariantGame game("variant-magnet-grid");
    auto& grid = game.Service<MagnetGridWrapper>();
    const storage::Bytes junk{1, 2, 3};
    const std::pair<storage::Bytes, const char*> broken[] = {
        {{}, "Bytes are empty"},
        {junk, "Can't get magnet grid balance bytes from kiv: "},
        {net::KivWriter().Add("other", junk).Finish(), "from kiv: ResourceNotFound"},
        {net::KivWriter().Add("balance", junk).Finish(), "Can't deserialize magnet grid balance"},
        {BalancePackage({}), "Can't deserialize magnet grid balance"},
    };
    for (const auto& [package, report] : broken) {
        // A good balance goes in before each broken one. The force is then 22, from the segment
        // keyed 0, so the 80 that follows must be the built-in value and not a leftover of the
        // previous round.
        grid.ApplyDownloaded(BalancePackage({{-1, 11}, {0, 22}, {5, 33}}));
        EXPECT_EQ(GridForce(), 22);
        // The expected message is announced before the call that logs it.
        ExpectLogged(report);
        grid.ApplyDownloaded(package);
        EXPECT_EQ(GridForce(), 80) << report;
    }
}

TEST(MagnetGridTest, ALevelKeepsItsMagnetAndTheCacheIsClearedWithTheFeature) {
    VariantGame game("variant-magnet-grid");
    game.OpenLevel();
    const auto isCached = [] {
        return VariantGame::Service<net::ResourcesProvider>().IsResourceCached("magnet_grid_balance1");
    };
    EXPECT_TRUE(isCached());
    // The level that is already open keeps 0.08, which is the built-in 80 divided by 1000. Only
    // the level opened next takes the new 120, as 0.12.
    game.Service<MagnetGridWrapper>().ApplyDownloaded(BalancePackage({{-2, 11}, {-1, 120}}));
    EXPECT_FLOAT_EQ(game.Piece(0).MagnetizeDistance(), 0.08f);
    game.Back();
    game.OpenLevel();
    EXPECT_FLOAT_EQ(game.Piece(0).MagnetizeDistance(), 0.12f);

    game.Take({R"(configuration={"magnet_force_segment_enabled": 0})", "restart"});
    game.OpenLevel();
    EXPECT_FLOAT_EQ(game.Piece(0).MagnetizeDistance(), 0.07f);
    EXPECT_FALSE(isCached());
}

TEST(FirstInterstitialTest, OnlyTimeInALevelCountsOverSessionsUntilTheThreshold) {
    using testing::ContainsRegex, testing::HasSubstr, testing::Not;
    VariantGame game("variant-first-interstitial");
    size_t read = 0;
    // Gives only the text added since the last call: exchange returns the old offset and stores
    // the new length. Each call uses up what it reads, so text needed by two checks must be kept.
    const auto newMetrics = [&] {
        const std::string log = tests::ReadText(game.DataFolder() / "device/metrics.log");
        return log.substr(std::exchange(read, log.size()));
    };
    game.OpenLevel();
    game.Seconds(30);
    game.Back();
    // These 30 seconds in the gallery must not count. If they did, the next session would register
    // about 60 and not 30 to 39.
    game.Take({"screen=gallery_screen", "wait=30"});
    EXPECT_THAT(newMetrics(), Not(HasSubstr("p_gs_first_time = ")));

    game.Restart();
    game.OpenLevel();
    EXPECT_THAT(newMetrics(), ContainsRegex("register .*p_gs_first_time[^}]*[ \"]3[0-9]"));
    // The 30 seconds carried over were not enough to report; with these 25, about 55 in all, the
    // threshold is passed.
    game.Seconds(25);
    EXPECT_THAT(newMetrics(), HasSubstr("p_gs_first_time = 1\n"));

    game.Restart();
    game.OpenLevel();
    EXPECT_THAT(newMetrics(), Not(HasSubstr("p_gs_first_time")));
}

TEST(PauseTimerTest, SecondsInTheBackgroundDontCount) {
    VariantGame game("adverts");
    // Without the setting there is no timer at all, so it is fetched again after the restart that
    // turns the setting on.
    EXPECT_EQ(game.Service<app::IGsPauseTimerWrapper>().ProgressInterTimer(), nullptr);
    game.Take({R"(configuration={"gs_timer_pause_enabled": 1, "smart_gsinter_delay": "1=4"})", "restart",
               "screen=gallery_screen"});
    const auto timer = game.Service<app::IGsPauseTimerWrapper>().ProgressInterTimer();
    auto& pause = game.Service<app::IApplicationPauseProvider>().OnApplicationPauseStatusChanged;
    timer->ResetStartTime();
    game.Seconds(2);
    pause(true);
    game.Seconds(5);
    pause(false);
    // By the clock 7 seconds have gone by, but only the 2 before the pause count. Three more make
    // 5, and then the delay has passed.
    EXPECT_FALSE(timer->IsSmartDelayPassed(5));
    game.Seconds(3);
    EXPECT_TRUE(timer->IsSmartDelayPassed(5));
}

}  // namespace
}  // namespace vellicor::variants

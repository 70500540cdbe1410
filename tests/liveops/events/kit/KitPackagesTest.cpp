/*
 * Follows the packages of events from their download into use and off the disk again, with broken,
 * updated, shared and mismatched ones. A test replaces a package in a config, delivers the config,
 * and then checks the event's standing, the stored packages or the number of requests. An update
 * is stored beside the package in use and takes over only after a restart, so these tests restart
 * and deliver the config again before they look at its effect.
 */
#include <fmt/format.h>

#include "engine/assets/BundleFile.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "platform/app/IJexoAppController.h"
#include "services/server/Server.h"
#include "tests/liveops/events/kit/KitTest.h"

namespace vellicor::events {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct KitPackagesTest : KitTest {
    // Positions in a config's package list. The banner comes before them at 0, which makes four
    // packages for an event.
    static constexpr size_t ResourcesAt = 1, LocalizationAt = 2, LevelsAt = 3;

    // The server's watcher and the test share the counter, so it lives as long as either needs it.
    // It is atomic because a request need not arrive on the test's thread. A matching path adds 1,
    // any other adds 0.
    std::shared_ptr<std::atomic<int>> CountDownloads() {
        const auto count = std::make_shared<std::atomic<int>>();
        services::Server::Current().Watch(
            [count](const services::Request& request) { *count += request.Path.starts_with("/sample/"); });
        return count;
    }
};

TEST_F(KitPackagesTest, ABrokenPackageIsDeletedAndFetchedAgainOnlyInTheNextSession) {
    Install(SampleMoves());
    const auto downloads = CountDownloads();
    MasterConfigEvent config = Config();
    config.Packages[ResourcesAt] = Package(EventPackageType::Resources, {"other"});
    Configure({config});
    // The wait gives a hasty retry time to happen. Four requests and three stored packages then
    // prove that the broken one was deleted and not fetched again.
    Player.Seconds(3);
    EXPECT_THAT(Reports("lo_validation_error", {"object", "message"}), ElementsAre("package_resources_5 Has no ok"));
    EXPECT_EQ(Standing(), "Cached Idle");
    EXPECT_EQ(Host->TakeLog(), "");
    EXPECT_EQ(DownloadedCount(config), 3);
    EXPECT_EQ(*downloads, 4);

    Setup.AppController->SessionStateChanged(platform::JexoSessionState::started);
    // Only the broken package is requested anew: four requests become five. It is just as broken
    // as before, so the launch needs the corrected package set below.
    Player.WaitUntil("the second download", [&] { return *downloads == 5; });

    config.Packages[ResourcesAt] = Package(EventPackageType::Resources, {"ok"});
    Configure({config});
    Restart();
    Reconfigure();
    EXPECT_EQ(Standing(), "Cached Active");
}

TEST_F(KitPackagesTest, APackageThatCannotBeTakenIntoUseIsFetchedAgainInTheNextSession) {
    Install(SampleMoves());
    const auto downloads = CountDownloads();
    Host->FailsToTakeBalance = true;
    Configure({Config()});
    Player.Seconds(3);
    // The failure is reported as a handled exception and leaves the event waiting, so the next
    // session can still launch it.
    EXPECT_THAT(Reports("game_handled_exception", {"message"}), ElementsAre("The balance can't be taken"));
    EXPECT_EQ(Standing(), "Cached Idle");

    Host->FailsToTakeBalance = false;
    Setup.AppController->SessionStateChanged(platform::JexoSessionState::started);
    Player.WaitUntil("the launch", [&] { return Standing() == "Cached Active"; });
    // The four first downloads and one more: the three packages that caused no trouble are not
    // fetched again.
    EXPECT_EQ(*downloads, 5);
}

TEST_F(KitPackagesTest, APlayerWithoutABalanceGetsTheTypesFallback) {
    EXPECT_THAT(
        ForEachType([&](TimedTypeInfo type) {
            // There is no balance for segment 2. The first two types fall back to 0, the third and
            // fifth to 1, and the fourth has no fallback, so it keeps 2 and never launches.
            Launch(std::move(type), [&] { Host->Segment = 2; });
            return fmt::format("{} {}", Standing(), Current()->Segment());
        }),
        ElementsAre("Cached Active 0", "Cached Active 0", "Cached Active 1", "Cached Idle 2", "Cached Active 1"));
}

TEST_F(KitPackagesTest, AnUpdateIsFetchedAtOnceAndUsedFromTheNextStart) {
    auto segmentAfterUpdate = [&](TimedTypeInfo type) {
        MasterConfigEvent config = Launch(std::move(type))->Config();
        const MasterConfigEventPackage old = config.Packages[LevelsAt];
        // The chained assignment changes the config and keeps a copy to compare with. The new
        // package holds only balance1.
        const MasterConfigEventPackage update = config.Packages[LevelsAt] =
            Package(EventPackageType::Levels, {"balance1"});
        Configure({config});
        Player.WaitUntil("the update", [&] { return Controller->Core().Packages->IsPackageUpdateDownloaded(update); });
        EXPECT_EQ(Current()->Package(EventPackageType::Levels), old);

        Restart();
        Reconfigure();
        EXPECT_EQ(Current()->Package(EventPackageType::Levels), update);
        EXPECT_THAT(Current()->Meta().Packages().Update, IsEmpty());
        EXPECT_TRUE(Current()->IsCanShowFullUi());
        EXPECT_EQ(Current()->Wallet().Balance(), 3u);
        return Current()->Segment();
    };
    // The third type keeps the segment it launched with even though the new package has no balance
    // for it; the fifth moves to segment 1. The wallet keeps its 3 in both cases.
    EXPECT_EQ(segmentAfterUpdate(SampleMoves()), 0u);
    EXPECT_EQ(segmentAfterUpdate(SampleMap()), 1u);
}

TEST_F(KitPackagesTest, UpdatesAreStoredInTheOrderOfTheirTypes) {
    MasterConfigEvent config = Launch(SampleMoves())->Config();
    // A later time alone turns a package into an update, even when nothing else about it has
    // changed.
    for (MasterConfigEventPackage& package : config.Packages) ++package.UpdatedAtUnix;
    Controller->SetEvents({config});
    std::vector<EventPackageType> types;
    for (const auto& update : Current()->Meta().Packages().Update) types.push_back(update.PackageType);
    using enum EventPackageType;
    EXPECT_THAT(types, ElementsAre(Banner, Resources, Localization, Levels));
}

TEST_F(KitPackagesTest, TwoEventsMayShareTheirPackages) {
    Install(SampleMoves());
    // The copy gets its own id but names the same four packages, so no event owns a file alone.
    MasterConfigEvent first = Config(1), second = first;
    second.Meta->EventId = 2;
    Configure({first, second});
    // While the game is closed, the first one gets new levels. Then it is withdrawn, and cleared away.
    first.Packages[LevelsAt] = Package(EventPackageType::Levels, {"balance1"});
    // Each round is a new start. The old levels leave the first event in round one and the event
    // itself goes after that, yet all four files must stay because the second still uses them.
    for (const auto& configs : {std::vector{first, second}, {second}, {second}}) {
        Restart();
        Controller->SetEvents(configs);
        EXPECT_EQ(DownloadedCount(second), 4);
    }
}

TEST_F(KitPackagesTest, AnUpdateThatOneEventNoLongerGetsStaysForTheOther) {
    Install(SampleMoves());
    MasterConfigEvent first = Config(1), second = first;
    second.Meta->EventId = 2;
    Configure({first, second});
    const MasterConfigEventPackage old = first.Packages[LevelsAt];
    first.Packages[LevelsAt] = second.Packages[LevelsAt] = Package(EventPackageType::Levels, {"balance1"});
    Configure({first, second});
    const auto hasUpdate = [&] {
        return Controller->Core().Packages->IsPackageUpdateDownloaded(second.Packages[LevelsAt]);
    };
    Player.WaitUntil("the update", hasUpdate);
    // The first event returns to its old levels while the update is already stored. Dropping it
    // for the first must not delete the file that the second still waits to use.
    first.Packages[LevelsAt] = old;
    Controller->SetEvents({first, second});
    EXPECT_TRUE(hasUpdate());
}

TEST_F(KitPackagesTest, PackagesThatDoNotFitTogetherStopOnlyATypeThatChecksThat) {
    EXPECT_THAT(ForEachType([&](TimedTypeInfo type) {
                    Install(std::move(type));
                    MasterConfigEvent config = Config();
                    config.Packages[LevelsAt] = Package(EventPackageType::Levels, {"balance0", "picture"});
                    Configure({config});
                    Controller->Screens().TryOpenEventScreen(*Current(), "link");
                    // Takes the last word of the log. Without a space rfind returns npos, and
                    // adding 1 wraps to 0, so the whole log is returned.
                    return Host->Log.substr(Host->Log.rfind(' ') + 1);
                }),
                ElementsAre("SomethingWrong", "SomethingWrong", "screen7@link", "screen7@link", "screen7@link"));
}

TEST_F(KitPackagesTest, ATypeThatSwapsTextsNeedsItsTableInTheLocalization) {
    TimedTypeInfo type = SampleCards();
    type.Packages.LocalizationAsset = "Texts";
    type.Packages.SwapAsset = "Swaps";
    Install(type);
    BundleWriter bundle;
    auto config = [&](uint32_t id) {
        MasterConfigEvent config = Config(id);
        config.Packages[LocalizationAt] = Serve(EventPackageType::Localization, BytesOf(bundle.Finish()));
        return config;
    };
    bundle.Add("LocalizationTextFiles", "Texts", "test", "<LocalizationTextFiles/>");
    // This config must be built before the swap table is added, because the bundle is finished
    // inside the call. Event 1 therefore gets the texts alone, and event 2 is built later with the
    // table.
    const MasterConfigEvent withoutSwaps = config(1);
    bundle.Add("LocalizationKeysSwapDictionary", "Swaps", "test",
               R"(<LocalizationKeysSwapDictionary><items><item key="title" value="event_moves_title"/></items>
                  </LocalizationKeysSwapDictionary>)");
    Configure({withoutSwaps, config(2)});
    EXPECT_THAT(Reports("lo_validation_error", {"uid", "message"}), ElementsAre("1 Has no swap dict"));
    EventTexts& texts = Current(2)->Texts();
    // The key title has no text of its own here; the table leads it to event_moves_title, so both
    // lookups must agree.
    EXPECT_EQ(texts.Get("title", {.General = true}), texts.Get("event_moves_title", {.General = true}));
}

TEST_F(KitPackagesTest, AFinishedEventWithoutItsPackagesGoesQuietly) {
    const auto event = Launch(SampleMoves());
    event->Lifecycle().OnCompleted();
    // One package is gone before the restart, so the win can't be shown properly. The event then
    // retires without fetching it again, and the three packages left are deleted too.
    Controller->Core().Packages->RemovePackage(event->Config().Packages[ResourcesAt]);
    Restart();
    Reconfigure();
    Player.Frames(20);
    EXPECT_EQ(Standing(), "Finished Complete");
    EXPECT_EQ(DownloadedCount(event->Config()), 0);
}

}  // namespace
}  // namespace vellicor::events

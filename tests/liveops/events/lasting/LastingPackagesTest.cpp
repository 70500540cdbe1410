/*
 * Checks how the book and the preparation get their three packages, refuse broken ones, take
 * updates and share files, and what a tap does while something is missing. A case calls Begin,
 * which fills the assets, spoils some of them, and only then calls Configure with Config, because
 * Config serves the assets as they stand at that moment. Launch bundles these steps and clears the
 * log and the reports afterwards. The outcome is read from the reports, from the number of
 * downloaded packages and from the words that Game has noted.
 */
#include "core/utils/ApplicationUtils.h"
#include "host/DesktopHost.h"
#include "liveops/events/core/common/BalanceVariantsUtils.h"
#include "liveops/events/core/delivery/SubControllerPackages.h"
#include "services/server/Server.h"
#include "tests/liveops/events/lasting/LastingTest.h"
#include "tests/support/ExpectLogged.h"

// The chain of downloads, what is read from the packages, and the wait behind the loading screen.

namespace vellicor::events {
namespace {

using testing::Each, testing::ElementsAre, testing::IsEmpty;

// Packages[2] is the levels package in these cases, since Config lists the banner first, the
// resources second and the levels last. A change of that order breaks the cases that swap the
// levels by index.
class LastingPackagesTest : public LastingTest {
protected:
    // Starts an event of spoilt packages, and returns how many of them are left and what was reported.
    Words Spoilt(const std::function<void(Kind)>& spoil, LevelsMode mode = LevelsMode::AnyLevel) {
        // The book runs first and the preparation second, so the first expected string is the
        // book's. A whole event counts 3 packages; "2: " means that the spoilt one was deleted and
        // the other two stayed.
        return ForBoth([&](Kind kind) {
            Begin(kind, mode);
            spoil(kind);
            Configure({Config()});
            return fmt::format("{}: {}", DownloadedCount(Configs[0]),
                               fmt::join(Reports("game_handled", {"reason", "object", "message"}), "; "));
        });
    }
    // The table sends the host's variant 2 to balance 5, whose entries are then named balance_5
    // and segment_5_N. Variant 0 works without a table and reads balance and segment0.
    void PutVariants() {
        std::string error;
        Levels["variants_table"] = *BalanceVariantsUtils::TryPackVariantsTable({{2, 5}}, error);
    }
    // The log is taken together with the tap, so the result also holds whatever was noted since
    // the log was last taken or cleared.
    std::string Tap() {
        Type->Screens().TryOpenEventScreen(*Current(), "g_event_banner_active");
        return Game->TakeLog();
    }
    int Position() {
        auto* book = dynamic_cast<bookstory::BookStoryEvent*>(Current().get());
        return book ? book->Progress().EventProgress() : Feast().EventProgress();
    }
};

TEST_F(LastingPackagesTest, ABundleThatLacksSomethingIsReportedAndDeleted) {
    // Both kinds name Tutorial among their paths, but only the book reports a missing Lose. Every
    // missing asset gets a report of its own, while the package is deleted once.
    EXPECT_THAT(
        Spoilt([&](Kind) { Resources.erase("Tutorial"), Resources.erase("Lose"); }),
        ElementsAre("2: no_data Tutorial event_id:7; no_data Lose event_id:7", "2: no_data Tutorial event_id:7"));
    EXPECT_FALSE(Current()->IsCanShowBanner());
    // Only the preparation's data names the Wallet asset, so the book keeps all 3 packages
    // although the asset is gone.
    EXPECT_THAT(Spoilt([&](Kind) { Resources.erase("Wallet"); }, LevelsMode::Currency),
                ElementsAre("3: ", "2: no_data Wallet event_id:7"));
    // The preparation checks its loaded banner once more, which also brings up the sound settings,
    // although only the texts were erased.
    EXPECT_THAT(Spoilt([&](Kind) { Banner.erase("Texts"); }),
                ElementsAre("2: no_data Texts event_id:7",
                            "2: no_data Texts event_id:7; invalid_value EventPreparationUiBanner event_id:7 "
                            "error:localization_text_files_null,sound_engine_settings_null"));
    const auto withoutPaths = [&](Kind) {
        // The tablet path and the path of the texts are left out, and the book names both of them
        // in a single report.
        Banner["EventsBookStoryBanner"] = R"(<EventsBookStoryBannerData bannerUiPhonePath="a" themesPath="b"/>)";
        Banner["EventPreparationBannerData"] = Banner["EventsBookStoryBanner"];  // which is of the wrong class
    };
    // The preparation reports no_data and not invalid_value: the asset has the right name, but
    // ServeBundle stores it under the class of its root element, so it isn't found as banner data.
    EXPECT_THAT(
        Spoilt(withoutPaths),
        ElementsAre("2: invalid_value EventsBookStoryBanner event_id:7. error: banner_tablet_path_null_or_empty,"
                    "localization_text_files_path_null_or_empty",
                    "2: no_data EventPreparationBannerData event_id:7"));
}

TEST_F(LastingPackagesTest, ABalanceThatCantBeUsedIsReportedAndDeleted) {
    EXPECT_THAT(Spoilt([&](Kind) { Levels.erase("balance"); }), Each("2: no_data balance event_id: 7, variant: 0"));
    // The balance itself is whole here, so the fault is found one step later, when its segment is
    // looked up.
    EXPECT_THAT(Spoilt([&](Kind) { Levels.erase("segment0"); }),
                Each("2: invalid_value segment0 event_id: 7, variant: 0, error: 'missing segment'"));
    // Cutting the bytes to 30 leaves an entry that is found but can't be parsed. The text after
    // the opening quote comes from the parser, so only the start is compared.
    EXPECT_THAT(Spoilt([&](Kind) { Levels["segment0"].resize(30); }),
                ElementsAre(testing::StartsWith("2: parse_error segment0 event_id: 7, balanceIndex: 0, error: '"),
                            testing::StartsWith("2: parse_error segment0 event_id: 7, variant: 0, error: '")));
    // Mode 4 is refused by both kinds, each with a wording of its own.
    EXPECT_THAT(Spoilt([&](Kind) { PutBalance("balance", LevelsMode{4}); }),
                ElementsAre("2: invalid_value balance event_id: 7, variant: 0, error: 'levels_mode_wrong_value'",
                            "2: invalid_value balance event_id: 7, variant: 0, error: 'wrong_levels_mode'"));
    // The table knows only variant 2, so variant 3 has no balance to go to, even though the plain
    // balance is still in the package.
    EXPECT_THAT(Spoilt([&](Kind) { Game->Variant = 3, PutVariants(); }),
                Each("2: invalid_value balance_variant_table event_id: 7. variant_index: 3, error: 'variant not found "
                     "in table'"));
    // The preparation ran last, so this is its event, left without levels. A win must neither
    // crash nor count.
    Win();  // which must do nothing
    EXPECT_EQ(Position(), 0);
}

TEST_F(LastingPackagesTest, AMissingSegmentFallsBackToSegmentZero) {
    const auto ofVariant = [&](Kind) {
        // Variant 2 with segment 3 asks for segment_5_3, which isn't in the package, and neither
        // is segment_5_0.
        Game->Variant = 2;
        Game->Segment = 3;
        PutVariants();
        PutBalance("balance_5", LevelsMode::AnyLevel);
    };
    const std::string missing = "invalid_value segment_5_3 event_id: 7, variant: 5, error: 'missing segment'";
    // The book reports the missing segment and keeps its levels. The preparation looks for
    // segment_5_0 next, reports that as well and loses the package.
    EXPECT_THAT(Spoilt(ofVariant),
                ElementsAre("3: " + missing,
                            "2: " + missing +
                                "; no_data segment_5_0 event_id:7, variant: 5, error: 'missing default segment'"));
}

// Variant 0 plays for points and variant 2 for levels, so the mode in the answer tells which
// balance is in use and the number tells whose progress it is.
TEST_F(LastingPackagesTest, EachVariantHasAProgressOfItsOwnUntilTheEventIsWon) {
    for (Kind kind : {Kind::Book, Kind::Feast}) {
        Launch(kind, LevelsMode::ScorePoints, [&] {
            PutVariants();
            PutBalance("balance_5", LevelsMode::Default);
            Levels["segment_5_0"] = Levels["segment0"];
        });
        // Changing the host's variant does nothing by itself; the client has to announce it. Game
        // outlives Restart, so the variant chosen here stays in force after it.
        const auto switchTo = [&](uint32_t variant) {
            Game->Variant = variant;
            Client().ActiveVariantChanged();
            return fmt::format("{} {}", EnumName(Current()->Mode()), Position());
        };
        // The book counts steps and the preparation counts points: 300 points at 100 a step make 3
        // steps, and 3 points stay 3. That is why both kinds expect "ScorePoints 3" below.
        Hear(LevelMoment::Scored, CountedMode, kind == Kind::Book ? 300 : 3);
        EXPECT_EQ(switchTo(2), "Default 0");
        WinOwnLevel();
        // Both progresses must come back from the stored record, not from memory.
        Restart();
        EXPECT_EQ(switchTo(0), "ScorePoints 3");
        EXPECT_EQ(switchTo(2), "Default 1");
        EXPECT_TRUE(Current()->IsCanShowFullUi());
        while (!Current()->IsWon()) WinOwnLevel();
        // Once the event is won it stays with the balance it was won on, so going back to variant
        // 0 no longer changes the mode.
        EXPECT_THAT(switchTo(0), testing::StartsWith("Default"));
    }
}

TEST_F(LastingPackagesTest, ABookWhoseFirstBalanceWasBrokenStillTakesTheModeOfTheNext) {
    // Begin has already put the balance, so erasing it here spoils only the first levels package
    // that is served.
    Launch(Kind::Book, LevelsMode::Currency, [&] { Levels.erase("balance"); });
    PutBalance("balance", LevelsMode::Currency);
    // The new levels go into Configs because Restart configures from there.
    Configs[0].Packages[2] = ServeLevels();
    Restart();
    EXPECT_EQ(Current()->Mode(), LevelsMode::Currency);
}

TEST_F(LastingPackagesTest, AListenerThatBreaksCostsTheEventNoPackage) {
    for (Kind kind : {Kind::Book, Kind::Feast}) {
        Begin(kind);
        ExpectLogged("The news can't be shown");
        // The listener must be added after Begin, which builds a new controller, and before
        // Configure, which launches the event and so calls it.
        Type->Processor().EventLaunched.AddCall(
            Game.get(), [](auto...) { throw std::runtime_error("The news can't be shown"); });
        Configure({Config()});
        EXPECT_TRUE(Current()->IsCanShowFullUi());
    }
}

TEST_F(LastingPackagesTest, ANewVersionWaitsForTheNextStartAndCostsNoProgress) {
    for (Kind kind : {Kind::Book, Kind::Feast}) {
        Launch(kind);
        Win(2);
        const MasterConfigEventPackage old = Configs[0].Packages[2];
        // The same package id makes this an update of the old package and not a different package.
        MasterConfigEventPackage update = ServeLevels();
        update.PackageId = old.PackageId;
        update.UpdatedAtUnix = 2;
        Configs[0].Packages[2] = update;
        // The controller is opened before it hears of the update, so the event already stands on
        // its old levels. The new file is downloaded beside them and the progress of 2 stays
        // valid.
        Restart();
        SubControllerPackages& store = *Type->Core().Packages;
        EXPECT_EQ(Current()->Package(EventPackageType::Levels), old);
        EXPECT_TRUE(store.IsPackageUpdateDownloaded(update));
        EXPECT_TRUE(Current()->Packages().IsAllPackagesLoaded());
        EXPECT_EQ(Position(), 2);

        // The service takes it back, and then only moves the old one to another address.
        MasterConfigEvent config = Configs[0];
        // The first round drops the update, the second changes nothing but the address, and the
        // third changes it back. The event must count as fully loaded after each of them.
        for (const std::string& url : {old.Url, old.Url + "?moved", old.Url}) {
            config.Packages[2] = old;
            config.Packages[2].Url = url;
            Configure({config});
            EXPECT_FALSE(store.IsPackageUpdateDownloaded(update));
            EXPECT_TRUE(Current()->Packages().IsAllPackagesLoaded());
        }
    }
}

TEST_F(LastingPackagesTest, AnUpdateOfAPackageThatIsNoLongerConfiguredIsDropped) {
    Begin(Kind::Book);
    MasterConfigEvent config = Config();
    config.Packages.push_back(Package(EventPackageType::Localization, {"texts"}));
    Configure({config});
    // Only the time of the extra fourth package moves, which is enough to record an update for it.
    ++config.Packages.back().UpdatedAtUnix;
    Configure({config});
    EXPECT_EQ(Current()->Packages().Record()->PackagesUpdate.size(), 1u);
    // With the package gone from the config its update has nothing left to replace, so the record
    // must let go of it.
    config.Packages.pop_back();
    Configure({config});
    EXPECT_THAT(Current()->Packages().Record()->PackagesUpdate, IsEmpty());
}

TEST_F(LastingPackagesTest, AnUpdateThatOnlyMovedAPackageIsDroppedWithoutItsFile) {
    Launch(Kind::Book);
    const MasterConfigEvent first = Configs.front();
    MasterConfigEvent moved = first;
    for (MasterConfigEventPackage& package : moved.Packages) package.Url += "?mirror";
    Configure({moved});
    // SetEvents is called without the frames that Configure lets pass, so the files are counted
    // before a new download gets frames to run in.
    Type->SetEvents({first});
    EXPECT_EQ(DownloadedCount(first), 3);
}

TEST_F(LastingPackagesTest, TwoEventsMayShareTheirPackages) {
    Begin(Kind::Feast);
    MasterConfigEvent first = Config(1), second = first;
    second.Meta->EventId = 2;
    Configure({first, second});
    // Withdrawing the first event must not delete files that the second still uses.
    Configure({second});
    EXPECT_EQ(DownloadedCount(second), 3);

    // The other one is withdrawn while the game is closed.
    Configure({first, second});
    // Reopen builds a new controller without giving it any events, so the withdrawal is first seen
    // by the SetEvents below.
    Reopen();
    Type->SetEvents({second});
    EXPECT_EQ(DownloadedCount(second), 3);

    // The other one gets new levels while the game is closed.
    Configure({first, second});
    // Only the first event moves on to new levels; the second still names the old file, which must
    // therefore stay.
    first.Packages[2] = ServeLevels();
    Reopen();
    Type->SetEvents({first, second});
    EXPECT_EQ(DownloadedCount(second), 3);

    // Neither of them may keep the packages of a version that the game can't use any more.
    Configure({first, second});
    // The version is kept in the stored common record, so it has to be saved before Reopen for the
    // next controller to meet it.
    Type->Common()->Version = "";
    Type->Common().Save();
    Reopen();
    Type->SetEvents({first, second});
    EXPECT_EQ(DownloadedCount(second), 0);
}

TEST_F(LastingPackagesTest, AnUpdateThatOneEventNoLongerGetsStaysForTheOther) {
    Begin(Kind::Feast);
    MasterConfigEvent first = Config(1), second = first;
    second.Meta->EventId = 2;
    Configure({first, second});
    const MasterConfigEventPackage old = first.Packages[2];
    MasterConfigEventPackage update = ServeLevels();
    update.PackageId = old.PackageId;
    update.UpdatedAtUnix = old.UpdatedAtUnix + 1;
    // Both events wait for the same update. The first then goes back to the old levels, and the
    // update may go only when the second doesn't need it either.
    first.Packages[2] = second.Packages[2] = update;
    Configure({first, second});
    first.Packages[2] = old;
    Type->SetEvents({first, second});
    EXPECT_TRUE(Type->Core().Packages->IsPackageUpdateDownloaded(update));
}

TEST_F(LastingPackagesTest, ATapDownloadsWhatIsMissingBehindALoadingScreenOfAtLeastASecond) {
    for (const auto& [kind, screen] :
         {std::pair{Kind::Book, "screen@g_event_banner_active"}, {Kind::Feast, "screen@banner"}}) {
        // With every package present the tap opens the screen at once, without a loading screen.
        // The preparation names its own placement, "banner", instead of the one it is given.
        Launch(kind);
        EXPECT_EQ(Tap(), screen);
        Current()->Packages().RemovePackage(EventPackageType::Resources);
        // Another placement doesn't open the loading screen; only the banner's tap waits for the
        // download.
        EXPECT_FALSE(Type->Screens().TryOpenEventScreen(*Current(), "widget"));
        EXPECT_EQ(Tap(), "loading");
        // The download is done early, but the screen must not flash by: after 0.9 seconds it is
        // still waiting, and after 0.9 + 0.2 = 1.1 seconds it opens.
        Player.Seconds(0.9);
        EXPECT_EQ(Game->TakeLog(), "offer offer");
        Player.Seconds(0.2);
        EXPECT_EQ(Game->TakeLog(), screen);
    }
}

TEST_F(LastingPackagesTest, ATapTriesAFailedDownloadAgainAtOnce) {
    Launch(Kind::Feast);
    Current()->Packages().RemovePackage(EventPackageType::Resources);
    services::Server::Current().Fail("content", services::Fault::Error);
    // This attempt fails while the server is faulty. The tap must start a new one itself, as the
    // screen has to be open 1.2 seconds later.
    Current()->Packages().DownloadResources();
    Player.Seconds(1);
    services::Server::Current().Fail("content", services::Fault::None);
    EXPECT_EQ(Tap(), "loading");
    Player.Seconds(1.2);
    EXPECT_THAT(Game->TakeLog(), testing::EndsWith("screen@banner"));
}

TEST_F(LastingPackagesTest, AWaitBehindTheLoadingScreenNeverEndsNowhere) {
    auto& device = host::DesktopHost::Running().GetDevice().Settings();
    const auto usual = device;
    // Runs one wait from a fresh launch: "before" acts ahead of the tap, "meanwhile" acts while
    // the loading screen is up. The words before the colon come from the tap, those after it from
    // the wait.
    const auto wait = [&](const Action& before, const Action& meanwhile = {}) {
        Launch(Kind::Feast);
        Feast().CheckBalanceFitsField({1});  // which the balance doesn't
        Call(before);
        std::string log = Tap();
        Call(meanwhile);
        Player.Seconds(1.2);
        // The device and the server are shared by the cases, so both are put back here. What is
        // changed in Game needs no such care, since each Launch makes a new one.
        device = usual;
        services::Server::Current().Fail("content", services::Fault::None);
        return log + ": " + Game->TakeLog();
    };
    EXPECT_EQ(wait({}), "loading: offer screen@banner");
    EXPECT_EQ(wait([&] { device.FreeDiskBytes = 0; }), "loading: NoDiskSpace");
    EXPECT_EQ(wait([&] { services::Server::Current().Fail("content", services::Fault::Garbage); }),
              "loading: start-screen");
    // The loading screen is already up when windows stop opening, so the event's screen fails to
    // open and an alert takes its place.
    EXPECT_EQ(wait({}, [&] { Game->OpensWindows = false; }), "loading: offer SomethingWrong");
    // The player closes the loading screen, so nothing may open afterwards.
    EXPECT_EQ(wait({}, [&] { Game->ClosePopup(); }), "loading: offer");
    EXPECT_EQ(wait({}, [&] { Type->SetEvents({}); }), "loading: start-screen banner- widget-");
    // Without a network the tap shows the alert at once and no loading screen. The reachability
    // isn't restored by wait, so further cases belong above this one.
    EXPECT_EQ(wait([] { ApplicationUtils::SetInternetReachability(NetworkReachability::NotReachable); }),
              "NoInternet: ");
}

TEST_F(LastingPackagesTest, APreparationThatAsksAgainTakesNewLevelsAtOnce) {
    Launch(Kind::Feast);
    // The field knows item 1 only. In the sample, level 5 shows item 2 and steps 1 and 2 show
    // items 2 and 3, which gives the three faults below; level 2 and step 0 show item 1 and pass.
    Feast().CheckBalanceFitsField({1});
    EXPECT_THAT(Reports("game_handled", {"object", "message"}),
                ElementsAre("balance event_id:7 error:levels_5_show_item_0_id_invalid,steps_1_show_item_0_id_invalid,"
                            "steps_2_show_item_0_id_invalid"));
    MasterConfigEvent config = Configs[0];
    config.Packages[2] = ServeLevels();
    Configure({config});
    Tap();
    Player.Seconds(1.2);
    // Unlike an ordinary update, these levels replace the old ones without a restart, because the
    // old ones can't be played on this field.
    EXPECT_EQ(Current()->Package(EventPackageType::Levels), config.Packages[2]);
    EXPECT_TRUE(Current()->IsCanShowFullUi());
}

}  // namespace
}  // namespace vellicor::events

/*
 * Takes an event controller through installs, configurations, passing days and restarts, and
 * checks what is left in its ledger, its files and its reports. A test installs a sample type,
 * hands over a list of configurations and reads where the event stands as two words, such as
 * "Cached Active". The later tests leave events mostly aside and work on single record files,
 * which are saved by hand or when the session may stop. The controller, the type and the setup are
 * shared with the fixture, so a change to the type acts on the controller already installed or on
 * its next restart.
 */
#include <fmt/format.h>

#include "engine/Files.h"
#include "tests/liveops/events/kit/KitTest.h"
#include "tests/support/Kill.h"

namespace vellicor::events {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class KitControllerTest : public KitTest {
protected:
    void LetSessionStop() {
        // The size is read before the window shrinks, as it is needed to restore it. The two
        // frames at zero size give the game time to notice and to write the records that are
        // waiting.
        const Vec2 screen = Player.ScreenSize();
        Player.Resize(0, 0);  // the window is minimised
        Player.Frames(2);
        Player.Resize(static_cast<int>(screen.x), static_cast<int>(screen.y));
    }
};

TEST_F(KitControllerTest, AsksForAFreshConfigurationOnceAndTouchesNothingWhileSwitchedOff) {
    EXPECT_TRUE(Install(SampleMoves()));
    EXPECT_FALSE(Restart());
    // A new version makes the type ask again, but just once: the next restart with the same
    // version does not.
    Type->Type.Version = "1.10.3";
    EXPECT_TRUE(Restart());
    EXPECT_FALSE(Restart());
    EXPECT_TRUE(Install(SampleCards()));
    // Cards takes the changed version into its ledger without asking, unlike Moves. Book, below,
    // does not ask even when it is first installed.
    Type->Type.Version = "1.9.0";
    EXPECT_FALSE(Restart());
    EXPECT_EQ(Controller->Ledger().Version(), "1.9.0");
    EXPECT_FALSE(Install(SampleBook()));

    Setup.IsEnabledByDefault = false;
    EXPECT_FALSE(Install(SampleMoves()));
    EXPECT_FALSE(Controller->IsEnabled());
    EXPECT_FALSE(Controller->GetFeature<IEventTypeFeatureDeeplink>());
    EXPECT_THAT(Controller->GetCachedEvents(), IsEmpty());
    // A type that is switched off must not even create its directory.
    EXPECT_FALSE(std::filesystem::exists(PathFilesUtils::Syncable(Type->Type.ModuleDirectory).GetRootDirectory()));
}

TEST_F(KitControllerTest, RefusesAnEntryThatLacksWhatItsTypeNeeds) {
    using Config = MasterConfigEvent;
    // Each case holds a type, a change to a good configuration, and the reports expected, each as
    // reason, object and message. An empty list means that the type accepts the entry: Cards puts
    // up with an empty award that Moves refuses.
    const struct {
        TimedTypeInfo Type;
        std::function<void(Config&)> Spoil;
        Words Reported;
    } cases[] = {
        {SampleCards(), [](Config& c) { c = {c.Meta}; }, {"invalid_value awards awards are null. ev id: 7"}},
        {SampleCards(), [](Config& c) { c.Awards.push_back({}); }, {}},
        {SampleMoves(),
         [](Config& c) { c.Awards.push_back({}); },
         {"invalid_value MasterConfigEvent Award are null. EventId: 7"}},
        {SampleMoves(), [](Config& c) { c.Packages.clear(); }, {"invalid_value packages packages are null. ev id: 7"}},
        {SampleMoves(),
         [](Config& c) { c.Packages.resize(2); },
         {"invalid_value packages Localization package null. ev id: 7",
          "invalid_value packages Levels package null. ev id: 7"}},
        {SampleBook(), [](Config& c) { c.Awards.clear(), c.Packages.pop_back(); }, {"no_data levels no levels in 7"}},
        {SampleHoliday(), [](Config& c) {}, {"invalid_value ev_7 no data"}},
    };
    for (const auto& [type, spoil, reported] : cases) {
        Install(type);
        // The qualifier is needed because the alias above hides the fixture's method of the same
        // name.
        Config config = KitTest::Config();
        spoil(config);
        Configure({config});
        EXPECT_EQ(Reports("game_handled_exception", {"reason", "object", "message"}), reported);
        // A refused entry leaves no trace: the event is unknown and is not counted among the valid
        // configurations. An accepted one is active at once.
        EXPECT_EQ(Standing(), reported.empty() ? "Cached Active" : "unknown");
        EXPECT_EQ(Controller->LastValidConfigsCount(), reported.empty() ? 1u : 0u);
    }
}

TEST_F(KitControllerTest, TellsWhichEventsItHoldsAndHowManyAreOver) {
    auto tally = [&](TimedTypeInfo type) {
        Install(std::move(type));
        // The ids stand for different fates: 1 waits for 99 sessions, 2 simply runs, 3 is
        // completed, 4 lasts one day and is over on day 1, and 5 comes from another device without
        // a configuration.
        MasterConfigEvent waiting = Config(1), lost = Config(4);
        waiting.Meta->StartConditions[static_cast<uint32_t>(EventConditionType::Sessions)] = 99;
        lost.Meta->DurationSec = Day;
        Configure({waiting, Config(2), Config(3), lost});
        for (uint32_t id : {3, 4}) Current(id)->OnBannerShown();
        Current(3)->Lifecycle().OnCompleted();
        SetDay(1);
        bool isNew = false;
        // Asking the ledger for event 5 creates its record, and the flag makes it look like one
        // that arrived by sync.
        Controller->Ledger().GetMetaData(Config(5), isNew)->SetFlag(EventFlag::AppearedFromSync);
        IEventTypeProviderEventsStates& states = Controller->ProviderEventsStates();
        // Whatever the type keeps, only event 2 can be played: the others are waiting, completed,
        // out of time or not configured here.
        EXPECT_THAT(states.GetEventsInfos(), ElementsAre(testing::Field(&EventPlayInfo::EventId, 2)));
        return fmt::format("{}: {} over, {} won", fmt::join(Controller->GetCachedEvents(), ","),
                           states.GetFinishedEventsCount(EventFinishFilter::All),
                           states.GetFinishedEventsCount(EventFinishFilter::Win));
    };
    // Cards keeps all five and counts 3 and 4 as over, of which 3 was won. The other types drop
    // some of these or count them differently, though the steps are the same.
    EXPECT_EQ(tally(SampleCards()), "1,2,3,4,5: 2 over, 1 won");
    EXPECT_EQ(tally(SampleMoves()), "2,3,4,5: 0 over, 0 won");
    EXPECT_EQ(tally(SampleBook()), "2,5: 0 over, 0 won");
    TimedTypeInfo holiday = SampleHoliday();
    // With its own Config the type refuses the plain sample entry for having no data, as the test
    // of refused entries shows. Without it the entry is accepted.
    holiday.Type.Config = {};
    EXPECT_EQ(tally(holiday), "2,5: 2 over, 0 won");
}

TEST_F(KitControllerTest, AWithdrawnEventIsClearedAtTheNextStartAndGoesOnIfItComesBack) {
    Install(SampleMoves());
    const MasterConfigEvent config = Config();
    Configure({config});
    Current()->Wallet().Add(10, {});
    Sent.Take();
    Configure({});
    // The second empty list must not report the loss again, hence the single "disappeared" below.
    // Until the next start the event is only marked and can return as if nothing had happened.
    Configure({});
    EXPECT_THAT(Reports("lo_state", {"state"}), ElementsAre("disappeared"));
    EXPECT_EQ(Standing(), "PreRemoved Active");
    Configure({config});
    EXPECT_EQ(Standing(), "Cached Active");

    Configure({});
    Restart();
    EXPECT_EQ(Standing(), "Finished Active");
    EXPECT_EQ(DownloadedCount(config), 0);
    // The packages are gone, but the event's time is not up, so it may still come back with its
    // progress.
    EXPECT_FALSE(Controller->ProviderEventsStates().IsOverForGood(Id));
    Configure({config});
    // The initial 3 and the 10 added before the withdrawal are both kept; the return does not pay
    // the initial amount again.
    EXPECT_EQ(Current()->Wallet().Balance(), 13u);
    Restart();
    EXPECT_EQ(Standing(), "Cached Active");
    EXPECT_THAT(Controller->Ledger().Items(EventLedger::List::Finished), IsEmpty());

    Configure({});
    // On day 8 the event's time is over too. A start then deletes the progress and the event can't
    // come back.
    SetDay(8);
    Restart();
    EXPECT_FALSE(HasFile("progresses/7"));
    EXPECT_TRUE(Controller->ProviderEventsStates().IsOverForGood(Id));
}

TEST_F(KitControllerTest, AnEventThatIsWithdrawnBeforeItsLaunchKeepsItsInitialAmount) {
    Install(SampleMoves());
    MasterConfigEvent config = Config();
    const MasterConfigEventPackage whole = config.Packages[1];
    // The broken package keeps the event from launching, so it is idle but already has its initial
    // 3. After the withdrawal and the return with the whole package it must have 3, not 0 or 6.
    config.Packages[1] = Package(EventPackageType::Resources, {"broken"});
    Configure({config});
    ASSERT_EQ(Standing(), "Cached Idle");
    ASSERT_EQ(Current()->Wallet().Balance(), 3u);

    Configure({});
    Restart();
    config.Packages[1] = whole;
    Configure({config});
    EXPECT_EQ(Standing(), "Cached Active");
    EXPECT_EQ(Current()->Wallet().Balance(), 3u);
}

TEST_F(KitControllerTest, AnEventFromAnotherDeviceOutlivesConfigurationsUntilOneKnowsIt) {
    Launch(SampleCards())->SetFlag(EventFlag::AppearedFromSync);
    // A list that names just event 8 would withdraw an ordinary event 7, but not one that came
    // from another device. An empty list withdraws it all the same.
    Configure({Config(8)});
    EXPECT_EQ(Standing(), "Cached Active");
    Configure({});
    EXPECT_EQ(Standing(), "PreRemoved Active");

    Configure({Config()});
    Restart();
    Configure({Config()});
    // Once a configuration has named event 7 it is treated like any other, so the same list with
    // only event 8 now withdraws it.
    Configure({Config(8)});
    EXPECT_EQ(Standing(), "PreRemoved Active");
}

TEST_F(KitControllerTest, ATypeMayKeepMoreOfTheConfigurationInItsRecord) {
    Install(SampleCards());
    MasterConfigEvent config = Config();
    config.Avatars = {{5, 1}};
    Configure({config});
    Restart();
    // The restart makes the avatars come from the saved record. The cast holds because this type's
    // records are of SampleMeta.
    EXPECT_EQ(static_cast<SampleMeta&>(*Controller->Ledger().Find(EventLedger::List::Cached, Id)).Avatars,
              config.Avatars);
}

TEST_F(KitControllerTest, APackageThatAnotherEventUsesStays) {
    Install(SampleMoves());
    MasterConfigEvent first = Config(), second = Config(8);
    // Both events now refer to one package. Ending the first removes its other packages and leaves
    // this one, so the count is 1; when event 8 ends too, nobody needs it and the count is 0.
    second.Packages[1] = first.Packages[1];
    Configure({first, second});
    Current()->Lifecycle().Terminate();
    EXPECT_EQ(DownloadedCount(first), 1);
    Current(8)->Lifecycle().Terminate();
    EXPECT_EQ(DownloadedCount(second), 0);
}

TEST_F(KitControllerTest, RecordsOutliveAStartInEitherBackingAndABrokenOneIsReplaced) {
    const RecordPlace place = RecordPlace::Progress(1, 2);
    // Each call opens the record anew, so it shows what a later reader would get and not what an
    // open object holds.
    auto stored = [&] { return EventRecordFile<SampleProgress>(*Controller, place)->Balance; };
    Install(SampleMoves());
    {
        const EventRecordFile<SampleProgress> file(*Controller, place);
        EXPECT_TRUE(file.IsNew());
        file->Balance = 5;
        file.Save();
    }
    EXPECT_EQ(stored(), 5u);

    Type->Type.Backing = RecordBacking::StorageFromPlain;
    {
        const EventRecordFile<SampleProgress> file(*Controller, place);
        EXPECT_FALSE(file.IsNew());
        // The new backing finds the 5 that was saved as a plain file. The 6 is never saved by
        // hand, so that only the stop of the session can write it.
        EXPECT_EQ(std::exchange(file->Balance, 6), 5u);
        const RecordPlace unread = RecordPlace::Progress(1, 3);
        // This record is opened but not changed, and after the stop it must still exist for the
        // next one who opens it.
        const EventRecordFile<SampleProgress> opened(*Controller, unread);
        LetSessionStop();
        EXPECT_FALSE(EventRecordFile<SampleProgress>(*Controller, unread).IsNew());
    }
    EXPECT_EQ(stored(), 6u) << "it is written when the session may stop";
    AnyRecordFile::Delete(*Controller, place);
    EXPECT_EQ(stored(), 0u);

    Launch(SampleMoves());
    // The paths are copied before Close, because the controller is gone when the file is spoiled.
    const PathFilesUtils files = Controller->BinaryFilesProvider()->Syncable();
    Close();
    files.TrySaveFile("common_data", BytesOf("broken"));
    // Losing common_data makes the type ask for a configuration again. The damage is reported
    // once, and the event runs again after that configuration.
    EXPECT_TRUE(Restart());
    EXPECT_THAT(Sent.Take("game_handled_exception"), ElementsAre(testing::HasSubstr("902_common_data")));
    Reconfigure();
    EXPECT_EQ(Standing(), "Cached Active");
}

TEST_F(KitControllerTest, APlainRecordThatAFullDiskRefusedIsSavedWhenTheSessionMayStop) {
    Install(SampleMoves());
    const RecordPlace place = RecordPlace::Progress(1, 2);
    const EventRecordFile<SampleProgress> file(*Controller, place);
    file->Balance = 5;
    // The refused save leaves the 5 in memory only. Saves work again before the stop, which then
    // has to write it without another call.
    tests::FailSaves(ENOSPC);
    EXPECT_FALSE(file.TrySave());
    tests::FailSaves(0);
    LetSessionStop();
    EXPECT_EQ(EventRecordFile<SampleProgress>(*Controller, place)->Balance, 5u);
}

TEST_F(KitControllerTest, ATypeMayReportWhyARecordCouldNotBeDecoded) {
    const RecordPlace place = RecordPlace::Progress(1, 2);
    for (const bool tells : {false, true}) {
        Install(SampleMoves());
        Type->Type.Backing = RecordBacking::Storage;
        Type->Type.ReportsCodecErrors = tells;
        // The record is written as one type and read as another, so it can't be decoded. The
        // reader gets a default record with balance 0, and parse_error is added before
        // read_exception only if the type asks for it.
        EventRecordFile<SampleFinishData>(*Controller, place).Save();
        Sent.Take();
        EXPECT_EQ(EventRecordFile<SampleProgress>(*Controller, place)->Balance, 0u);
        EXPECT_EQ(Reports("game_handled_exception", {"reason"}),
                  tells ? Words({"parse_error", "read_exception"}) : Words({"read_exception"}));
    }
}

TEST_F(KitControllerTest, ADeletedRecordStaysAwayWhileSomebodyStillHoldsIt) {
    const RecordPlace place = RecordPlace::Progress(1, 2);
    for (const RecordBacking backing : {RecordBacking::Plain, RecordBacking::Storage}) {
        Install(SampleMoves());
        Type->Type.Backing = backing;
        const EventRecordFile<SampleProgress> file(*Controller, place);
        file->Balance = 5;
        tests::FailSaves(ENOSPC);
        // The failed save leaves the record waiting to be written. The stop of the session would
        // bring the file back after the deletion if the waiting save were not dropped; the holder
        // still keeps its 5.
        file.Save();
        tests::FailSaves(0);
        AnyRecordFile::Delete(*Controller, place);
        LetSessionStop();
        EXPECT_FALSE(HasFile(place.Path));
        EXPECT_EQ(file->Balance, 5u);
    }
}

}  // namespace
}  // namespace vellicor::events

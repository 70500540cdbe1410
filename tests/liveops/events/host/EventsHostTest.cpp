/*
 * Runs the game with sample event types and checks what the host does for the events framework:
 * playing levels, paying rewards, choosing segments, planning reminders, passing on links,
 * ordering popups and handing over old progress. A test lists its types, starts the game, changes
 * what a type claims about itself and then acts through the game or the framework. Effects often
 * come frames later, so the tests wait before they look. Journal is shared by the types and the
 * sample greetings, which is why the order between them can be compared.
 */
#include "app/ads/AdsVellicorManager.h"
#include "app/loading/LoadingWindow.h"
#include "app/popups/NoInternetPopupController.h"
#include "core/extensions/DateTimeExtensions.h"
#include "levels/catalogue/OrvilRecords.h"
#include "levels/flow/EventLevelsIdsCleaner.h"
#include "levels/model/LevelModel.h"
#include "liveops/adapters/LiveOpsProgressCollection.h"
#include "liveops/adapters/events/EventSegmentations.h"
#include "liveops/adapters/events/EventsCoreWrapper.h"
#include "liveops/adapters/events/LiveOpsEventsCoreMigration.h"
#include "liveops/awards/achievements/EventParticipateAchievement.h"
#include "liveops/events/core/HostServices.h"
#include "liveops/goals/TodaysGoalsContext.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "savedata/player/EventsCleanerDataProvider.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/MainScreenPopupsProvider.h"
#include "tests/liveops/events/EventsGame.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/PendingNotifications.h"
#include "tests/support/Puzzler.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::adapters {
namespace {

using events::EventLevelMode, events::EventPlayRequest;
using testing::ElementsAre, testing::IsEmpty;

struct EventsHostTest : tests::EventsGame {
    // This asks for level 501 in event 7 of type 111. Play offers a catalogue with just that
    // level.
    const EventPlayRequest OwnLevel{111, 7, "501", 1};

    template <class T>
    static T& Get() {
        // The service is looked up on each call, so code that runs after a restart should call
        // this again and not keep an earlier reference.
        return *ProjectContext::GetInstance<T>();
    }
    static storage::Bytes CatalogOf(int levelId) {
        levels::OrvilRegularCatalogServerData catalog;
        catalog.CdnData = std::make_shared<levels::CdnData>(
            std::make_shared<std::vector<std::string>>(1, "http://content.localhost/levels/"));
        catalog.OrvilContentLevels = std::make_shared<levels::OrvilContentLevels>();
        auto& level = catalog.OrvilContentLevels->Levels.emplace_back();
        level.LevelId = levelId;
        // The checksums are stored by position, the level's bundle first and the preview's second.
        // They are taken from the built files, so a download of the same files matches them.
        for (const char* bundle : {"level", "preview"}) {
            const auto path = tests::Player::BuiltAssets() / fmt::format("levels/0/{}/{}.bundle", levelId, bundle);
            level.CrcCollection.push_back(CrcCalculator::GetCrc(path));
        }
        return storage::JexoSerializer::Serialize(catalog);
    }
    void Play(const EventPlayRequest& request) {
        // Lines from the start are dropped here, so the journal then holds only what came from
        // this request.
        Journal.clear();
        Type(111).Catalog = CatalogOf(501);
        Type(111).RequestLevelStart(request);
        Game->WaitForScreen("game_screen");
    }
    void CoverTheGallery() {
        // An open window is enough to make the gallery count as covered; the test takes it away
        // again with Back.
        Get<ui::WindowsManager>().Open<app::NoInternetPopupController>(app::NoInternetPopupConfig{}, true);
        Game->Seconds(1);
    }
};

// ---- Levels ----

TEST_F(EventsHostTest, AnEventsOwnLevelIsPlayedAndLeadsBackToTheEvent) {
    StartInGallery();
    Play(OwnLevel);
    tests::Puzzler(*Game).PlayLevel();
    Game->TapOnceStill("Continue");
    Game->WaitForScreen("win_screen");
    // An event's own level is announced twice, once to its event by id and once as any level with
    // its mode. Other lines may stand between them.
    EXPECT_THAT(TakeJournal(), testing::IsSupersetOf({"111 started own 501", "111 started mode 4",
                                                      "111 completed own 501", "111 completed mode 4 with 0 points"}));
    const auto counts = goals::TodaysGoalsContext::GetInstance<goals::TodaysGoalsDataController>();
    // The goal counts the level once, although its completion was announced in two ways.
    EXPECT_EQ(counts->Data().ActualModel.CountOf("tg_liveops_lvls"), 1);
    Game->Seconds(2);
    Game->Back();
    Game->WaitForScreen("gallery_screen");  // since the sample type has no screen
    EXPECT_THAT(Journal, ElementsAre("111 open 7 from g_event_winscreen"));
    // The request must be gone after the return, or the next level could be taken for the event's.
    EXPECT_FALSE(Get<EventsAdapterApi>().CurrentRequest());
}

TEST_F(EventsHostTest, ARequestForAnyLevelStartsTheGallerysNextOne) {
    StartInGallery();
    Play({.EventType = 111, .EventId = 7, .LevelMode = EventLevelMode::Any});
    Settle();
    // No line speaks of an own level: the gallery's level is only reported with its mode.
    EXPECT_THAT(Journal, ElementsAre("111 started mode 0"));
    // While the level is being played the request stays, so that the event can be found again
    // afterwards.
    EXPECT_EQ(Get<EventsAdapterApi>().CurrentRequest()->EventId, 7u);
}

TEST_F(EventsHostTest, ALevelThatCannotBeHadShowsAPopupAndLeavesNoRequest) {
    StartInGallery();
    // The catalogue knows only level 502, so the request for 501 fails at once, before anything is
    // fetched.
    Type(111).Catalog = CatalogOf(502);
    Type(111).RequestLevelStart(OwnLevel);
    EXPECT_TRUE(Get<ui::WindowsManager>().IsOpened<app::NoInternetPopupController>());
    EXPECT_FALSE(Get<EventsAdapterApi>().CurrentRequest());
    Game->Seconds(1);
    Game->Back();
    Game->Seconds(1);

    AllowLogged("501");
    // This time the catalogue has the level, but its content cannot be fetched. The failure comes
    // later, hence the wait for the request to go.
    services::Server::Current().Fail("content", services::Fault::Down);
    Type(111).Catalog = CatalogOf(501);
    Journal.clear();
    Type(111).RequestLevelStart(OwnLevel);
    Game->WaitUntil("the request to go", [] { return !Get<EventsAdapterApi>().CurrentRequest(); });
    EXPECT_THAT(Journal, testing::Contains("111 open 7 from g_event_gamescreen")) << "the player came from there";
}

TEST_F(EventsHostTest, TheProgressOfAnUnfinishedLevelGoesWithItsEventAndNoSooner) {
    Types = {{113}, {111}};
    StartInGallery();
    Play(OwnLevel);
    tests::Puzzler(*Game).PlacePiece();
    Game->Seconds(1);
    Game->Back();
    Game->WaitForScreen("gallery_screen");
    // A new model is made on each call, so the answer comes from the stored progress and not from
    // an object left over from play.
    const auto isBegun = [&] { return levels::LevelModel::TryCreateForEventLevel(OwnLevel)->Data->IsInProcess(); };

    // Its own event can't be played now: it waits for its packages, or the service has withdrawn it.
    Type(111).Infos = {};
    // Another type's finish sets off the clean-up. Type 111 offers no event at this moment, but
    // that alone must not cost the player the progress.
    Type(113).EventFinished(113, 1, 0);
    Settle();
    EXPECT_TRUE(isBegun());

    // Now the type itself says that event 7 is over, and the next finish, again of the other type,
    // clears its level.
    Type(111).EventsOver = {7};
    Type(113).EventFinished(113, 2, 0);
    Settle();
    EXPECT_FALSE(isBegun());
}

TEST_F(EventsHostTest, TheLevelsOfEarlierGoalsAreForgottenAtTheStart) {
    // The provider is built anew for each use, since the second Start replaces the storage that an
    // earlier one would hold.
    const auto stored = [] {
        return savedata::EventsCleanerDataProvider([](int) {}, Get<savedata::SaveDataStorage>());
    };
    Start();
    stored().AddLevelToEvent("TodaysGoals", "13.3.2026", 401);
    stored().AddLevelToEvent("TodaysGoals", "14.3.2026", 402);
    // The day serves as the event's id. This start removes the levels of the day before and keeps
    // those of the current day.
    Start();
    const auto days = stored().Events().at("TodaysGoals");
    ASSERT_EQ(days.size(), 1u);
    EXPECT_EQ(days[0].EventId, "14.3.2026");
}

// ---- What the framework asks ----

TEST(EventSegmentsTest, ActivityFallsIntoFiveSegments) {
    // Pairs such as 6 and 7, 15 and 16, or 63 and 64 stand on both sides of a boundary; 32 and 63
    // share the fourth segment.
    for (auto [levels, segment] : {std::pair{0, 1}, {6, 1}, {7, 2}, {15, 2}, {16, 3}, {32, 4}, {63, 4}, {64, 5}}) {
        EXPECT_EQ(GetSegmentByLevelsComplete(levels), segment) << levels;
    }
}

TEST_F(EventsHostTest, EachTypeHasItsOwnSegmentation) {
    Types = {{101}, {107}, {111}, {112}, {122}};
    const auto segments = [&] {
        std::vector<int> all;
        // The results keep the order of Types, so the third number below belongs to type 111.
        for (const auto& type : Types) all.push_back(Framework().Client().GetSegmentationParameter(type.Id));
        return all;
    };
    Start();
    Type(111).EventsWon = 1;
    EXPECT_THAT(segments(), ElementsAre(0, 1, 1, 1, 3));
    Type(112).EventsWon = 1;
    // The win of type 112 lifts its own segment and that of 107 from 1 to 2 and leaves the other
    // three alone.
    EXPECT_THAT(segments(), ElementsAre(0, 2, 1, 2, 3));
    Situation.Configuration["lo_segmentation"] = 0;
    Start();
    // With this setting at 0, types 107 and 112 fall to segment 0, while 111 and 122 keep theirs.
    EXPECT_THAT(segments(), ElementsAre(0, 0, 1, 0, 3));
}

TEST_F(EventsHostTest, EventsPayInHintsAndCountForTheAchievement) {
    using enum events::EventsRewardType;
    Start();
    const auto hints = [] { return Get<savedata::PlayerData>().GetBoosterCount(savedata::BoosterType::Hint); };
    const int before = hints();
    events::IEventsAdapterRewards& rewards = *Type(111).CoreInitializationData().Rewards;
    // Two hints and one make the 3 expected below. Coins add none, and neither does UINT32_MAX,
    // which would take one away if it were read as -1.
    rewards.ClaimRewards({{Hints, 2}, {Coins, 50}, {Hints, UINT32_MAX}, {Hints, 1}});
    EXPECT_EQ(hints(), before + 3);
    EXPECT_TRUE(rewards.CanShowReward(Hints) && !rewards.CanShowReward(Coins));
    Get<app::AdsVellicorManager>().UpdateAdsState(false);
    // Whether hints can be shown as a reward also depends on the state of the ads, not on the kind
    // alone.
    EXPECT_FALSE(rewards.CanShowReward(Hints));

    Type(111).Infos = {{111, 7, 1234, 3, EventLevelMode::Self}, {111, 8, 99, 5, EventLevelMode::Any}};
    // Only the 3 levels of the event with its own levels count; those of the event that takes any
    // level would make it 8.
    EXPECT_EQ(Get<app::IEventsAdapterApi>().GetAvailableUniqueLevelsCount(), 3);
    auto& participation = Get<awards::IParticipationEvents>();
    EXPECT_EQ(*participation.GetRunningEvents()->Find(7), 1234u);
    // The handler replaces the whole journal, so one line with the event's id, not the type's, is
    // all that may be left.
    participation.EventFinished.AddCall(&participation, [&](uint32_t id) { Journal = {std::to_string(id)}; });
    Type(111).EventFinished(111, 7, 0);
    EXPECT_THAT(Journal, ElementsAre("7"));
}

TEST_F(EventsHostTest, RemindersComeAtTheirLocalTimeAndThoseOfTwoEventsDoNotReplaceEachOther) {
    Types = {{122}, {111}};
    // The device is five hours behind UTC, so a time that was not converted would show up as a
    // different hour below.
    Setup.UtcOffset = {-5, 0, 0};
    Start();
    Game->WaitForScreen("game_screen");
    const auto on = [](int day) { return ToUnixTimestamp(DateTime(2026, 3, day, 10, 31)); };
    // All three reminders have the same name, and two of them also share their type. Those two
    // must both survive, told apart by their events.
    Type(122).Reminders = {{"last_day", on(16), "event: map", "", "", 122, 9}};
    Type(111).Reminders = {{"last_day", on(16), "event: first", "", "", 111, 7},
                           {"last_day", on(17), "event: second", "", "", 111, 8}};
    // The list of pending notifications is read after the game has lost the focus and settled.
    Game->SetFocus(false);
    Settle();
    Lines pending;
    for (const host::PendingNotification& reminder : tests::PendingNotifications(*Game)) {
        // The game plans notifications of its own as well; only those with the titles made here
        // are compared.
        if (!reminder.Title.starts_with("event")) continue;
        // The stored time is in UTC. Adding the offset turns 15:31 back into the local 10:31.
        pending.push_back((DateTime::FromUnixSeconds(reminder.Time) + Setup.UtcOffset).Format("dd HH:mm ") +
                          reminder.Title);
    }
    EXPECT_THAT(pending, ElementsAre("16 10:31 event: first", "17 10:31 event: second"));
}

// ---- Links and popups ----

TEST_F(EventsHostTest, TheLinkThatOpenedTheGameReachesItsTypeOnce) {
    Types = {{113}, {111}};
    Setup.Arguments = {"vellicor://type111?eventid=7"};
    // The scenario is named in Setup and loaded from that same value, so the player and Situation
    // agree.
    Situation = desktop::Scenario::Load(tests::Player::BuiltAssets(), Setup.Scenario = "five-pictures");
    Start();
    // The focus comes and goes while the game is still starting.
    Game->Restart();
    Journal.clear();
    for (int frame = 0; frame < 240; ++frame) {
        // Even frames take the focus away and odd ones give it back, so the link could be handled
        // again at each return.
        Game->SetFocus(frame % 2 == 1);
        Game->Frame();
    }
    // Other lines may appear in the journal, but the link must be there exactly once: neither lost
    // on the way nor repeated.
    EXPECT_EQ(std::ranges::count(Journal, "111 link vellicor://type111?eventid=7"), 1);
}

struct SampleGreeting : Object, screens::IPopupProvider {
    std::string Name;
    std::vector<std::string>* Journal = nullptr;
    bool IsDue = true, Fails = false;
    Action Close;

    // A greeting shows once and keeps the closing callback, so that the test decides when it is
    // over. A failing one throws before it uses up its turn, and so would fail on each attempt.
    screens::ModulesPopupResult TryShowPopup(ui::IWindowsManager&, const Action& onClosed) override {
        if (Fails) throw std::runtime_error("no greeting, please");
        if (!std::exchange(IsDue, false)) return {};
        Journal->push_back(Name);
        Close = onClosed;
        return {.Shown = true, .CanShowCrossPromo = false};
    }
};

TEST_F(EventsHostTest, PopupsGreetOneAtATimeInTheirOrderAndOnlyOnTheBareGallery) {
    StartInGallery();
    Journal.clear();
    const auto greeting = [&](const char* name, screens::ModulePopupOptions options) {
        const auto provider = std::make_shared<SampleGreeting>();
        provider->Name = name;
        provider->Journal = &Journal;
        Get<screens::MainScreenPopupsProvider>().AddProvider(provider, options);
        return provider;
    };
    // late is added first on purpose: the options and not the order of adding decide, so early
    // goes ahead of the events and late comes after them.
    const auto late = greeting("late", screens::ModulePopupOptions::None);
    const auto early = greeting("early", screens::ModulePopupOptions::BeforeModulePopups);
    Type(111).HasPopup = true;
    auto& manager = Get<screens::IModulesPopupPriorityManager>();

    CoverTheGallery();
    // Shown is true although nobody was greeted, because the window that covers the gallery
    // already holds the place.
    EXPECT_TRUE(manager.AttemptShowPopups().Shown);
    EXPECT_THAT(Journal, IsEmpty());
    Game->Back();
    Game->Seconds(1);
    Api().Ui.RequestShowPopup();
    EXPECT_THAT(TakeJournal(), ElementsAre("early"));

    early->Close();
    // Asking does not let late jump the queue. The event's popup is before it and takes the place.
    late->RequestShowPopup();
    early->Close();  // a second call must not free the place of the popup that is open now
    late->RequestShowPopup();
    EXPECT_THAT(TakeJournal(), ElementsAre("111 popup"));

    // That one never says that it has closed, but a new gallery starts afresh.
    Play({.EventType = 111, .EventId = 7, .LevelMode = EventLevelMode::Any});
    Game->Seconds(2);
    Game->Back();
    Game->WaitForScreen("gallery_screen");
    Game->Seconds(1);
    // Playing and coming back leave lines of their own in the journal, so only the last one is
    // compared.
    EXPECT_EQ(Journal.back(), "late");
    late->Close();
    // Early, the event and late have all had their turn, so nothing is left to show.
    EXPECT_FALSE(manager.AttemptShowPopups().Shown);
}

TEST_F(EventsHostTest, APopupWaitsUntilTheLoadingWindowHasGone) {
    StartInGallery();
    Game->Seconds(1);
    Journal.clear();
    Type(111).HasPopup = true;
    Get<app::LoadingWindow>().Show();
    Api().Ui.RequestShowPopup();
    Game->Seconds(1);
    // What the player has waited for has come, and a level follows at once.
    Get<app::LoadingWindow>().Hide();
    // The window is back before a frame has run, so the short gap must not let the popup through.
    Get<app::LoadingWindow>().Show();
    Game->Seconds(1);
    EXPECT_THAT(Journal, IsEmpty());
    Get<app::LoadingWindow>().Hide();
    // Nobody asks again here. The request made during loading was kept and is met once the window
    // stays away.
    Game->Frames(2);
    EXPECT_THAT(Journal, ElementsAre("111 popup"));
}

TEST_F(EventsHostTest, AGreetingOrEventThatFailsLeavesItsTurnToTheNext) {
    Types = {{113}, {111}};
    StartInGallery();
    Journal.clear();
    const auto broken = std::make_shared<SampleGreeting>(), sound = std::make_shared<SampleGreeting>();
    broken->Fails = true;
    sound->Name = "greeting";
    sound->Journal = &Journal;
    // Both greetings have the same option, so the broken one is first in line and its exception
    // must be got over before the other can show.
    for (const auto& greeting : {broken, sound}) {
        Get<screens::MainScreenPopupsProvider>().AddProvider(greeting, screens::ModulePopupOptions::BeforeModulePopups);
    }
    Type(113).HasPopup = Type(111).HasPopup = true;
    Type(113).Fails = true;
    ExpectLogged("no greeting, please");
    ExpectLogged("not this event, please");
    auto& manager = Get<screens::IModulesPopupPriorityManager>();
    EXPECT_TRUE(manager.AttemptShowPopups().Shown);
    // The place has to be free before the next attempt can reach the events, where type 113 fails
    // and 111 steps in.
    sound->Close();
    EXPECT_TRUE(manager.AttemptShowPopups().Shown);
    // The failing type is told of the level as well, and its exception must not keep the news from
    // type 111.
    Api().Levels.AnyLevelStarted({.Mode = 1});
    EXPECT_THAT(Journal, ElementsAre("greeting", "111 popup", "111 started mode 1"));
}

// ---- The old live events ----

TEST_F(EventsHostTest, OldProgressIsOfferedUntilItIsTakenOver) {
    using engagement::LiveOpsEventProgress;
    Start();
    IDataProvider& preferences = Get<IDataProvider>();
    liveops::LiveOpsProgressCollection records(&preferences);
    records.SetProgress(12, LiveOpsEventProgress{.EventStage = 1});
    // The id is given as text this time. Stage 3 from here is what the migration later offers, not
    // the 1 set just before.
    records.SetProgress("12", LiveOpsEventProgress{.EventStage = 3});
    records.SetProgress(12, engagement::LiveOpsPostcardLevelsProgress{});
    preferences.SetValue(engagement::LiveOpsController::CommonProgressKey, engagement::LiveOpsCommonProgress{12});
    // This record is written past the collection. DeleteProgress therefore does not find it and
    // DeleteAll leaves it in place, though GetProgress can still read it.
    preferences.SetValue("LiveOpsEventProgressLiveOpsProgress_13", LiveOpsEventProgress{});
    EXPECT_EQ(records.GetAll<LiveOpsEventProgress>().size(), 2u);
    EXPECT_FALSE(records.DeleteProgress<LiveOpsEventProgress>(13));

    std::vector<int> offered;
    // The first offer is not confirmed, so it is made again. The second is, so the third start
    // offers nothing and two entries remain.
    for (bool isApplied : {false, true, true}) {
        // Each round starts the game anew, so what has been taken over must be remembered in
        // storage.
        Start();
        LiveOpsEventsCoreMigration(&Get<savedata::MigrationFlagsWrapper>(), &Get<engagement::LiveOpsController>())
            .TryToSetMigrationData([&](engagement::PostcardMigrationData data, Action onApplied) {
                offered.push_back(data.EventProgress.value().EventStage);
                if (isApplied) onApplied();
            });
    }
    EXPECT_THAT(offered, ElementsAre(3, 3));

    // The game has been started again since records was made, so a new collection is built on the
    // current preferences.
    liveops::LiveOpsProgressCollection later(&Get<IDataProvider>());
    EXPECT_TRUE(later.DeleteAll());
    // A second DeleteAll returns false because the first has left it nothing to delete.
    EXPECT_FALSE(later.GetProgress<LiveOpsEventProgress>(12) || later.DeleteAll());
    EXPECT_TRUE(later.GetProgress<LiveOpsEventProgress>(13));
}

}  // namespace
}  // namespace vellicor::adapters

/*
 * Plays the whole game through dates of its shipped calendar and checks which events run, what
 * they report and what they leave on the disk. A test creates the game with Begin, moves the clock
 * or spoils files, restarts, and then reads the running events from the adapter or from the
 * controllers. Both readers go through global instances of the running game, so they need a game
 * that has begun. Restarts come after a change of date or files, because the tests look at what a
 * start makes of it.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "core/extensions/DateTimeExtensions.h"
#include "levels/catalogue/PackCatalog.h"
#include "liveops/adapters/events/EventsAdapterApi.h"
#include "liveops/events/core/EventsController.h"
#include "liveops/events/core/SubControllerEventsProcessor.h"
#include "liveops/events/core/delivery/PathFilesUtils.h"
#include "liveops/events/kit/KitController.h"
#include "net/kiv/KivProviders.h"
#include "platform/app/IJexoAppController.h"
#include "services/AwardsCatalogue.h"
#include "services/ContentService.h"
#include "services/EventsCalendar.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"

// The game's own event types, with the events of its own calendar.

namespace vellicor::adapters {
namespace {

using testing::Contains, testing::HasSubstr, testing::Not;

struct ShippedEventsTest : testing::Test {
    // It is filled by Begin because each test needs its own setup. A second Begin in the same test
    // ends the former game before the new one is built, which the test that removes the player's
    // data relies on for each Sunday.
    std::optional<tests::GamePlayer> Game;

    void Begin(tests::Player::Setup setup) {
        setup.Scale = 0.25f;
        Game.emplace(setup);
        Game->Seconds(3);
    }
    void BeginWithEveryType() {
        Begin({.Scenario = "bonus-pictures"});
        Game->GetScenario().Configuration = JsonValue::Object();  // scenarios switch the event types off
    }
    void Restart() {
        Game->Restart();
        Game->Seconds(3);
    }
    // The ids keep the order in which the adapter gives them, so tests that compare two results as
    // whole vectors also require the same order after a restart.
    static std::vector<uint32_t> Running() {
        std::vector<uint32_t> ids;
        for (const auto& event : ProjectContext::GetInstance<EventsAdapterApi>()->GetAvailableEvents()) {
            ids.push_back(event.EventId);
        }
        return ids;
    }
    // The cast is to a reference, so an enabled type that is not a KitController throws instead of
    // being passed over. The result shares ownership, and a test can go on using these event
    // objects after the player's data is removed.
    static std::vector<std::shared_ptr<events::KitEvent>> AllEvents() {
        std::vector<std::shared_ptr<events::KitEvent>> all;
        for (const auto& type : events::EventsController::Instance()->EventsProcessor().EnabledSubs()) {
            const auto events = dynamic_cast<events::KitController&>(*type).KitEvents();
            all.insert(all.end(), events.begin(), events.end());
        }
        return all;
    }
    static constexpr uint32_t Fortune = 1000;
    // Returns the types of the events that have got one.
    static std::set<std::string> Wealthy() {
        std::set<std::string> types;
        for (const auto& event : AllEvents()) {
            if (event->Wallet().Balance() >= Fortune) types.insert(event->Info().Name);
        }
        return types;
    }
    // It asks the clock at each call, so after a skip in time it gives a later event. The event is
    // returned by value because the list it was found in ends with the call.
    static events::MasterConfigEvent WaterSortOfToday() {
        const auto around = services::EventsCalendar::Shipped().EventsAround(DateTime::UtcNow());
        return *std::ranges::find(around, 111u, [](const auto& event) { return event.Meta->EventType; });
    }
    // The name on the disk is made of the package's type and id and not of its Url: type 2 with id
    // 15 is packages-save/2_15.
    static std::string FileOf(const events::MasterConfigEventPackage& package) {
        return events::PathFilesUtils::Downloadable().FullPath(
            fmt::format("packages-save/{}_{}", static_cast<int>(package.PackageType), package.PackageId));
    }
    static bool HasAnyPackageOf(const events::MasterConfigEvent& event) {
        return std::ranges::any_of(event.Packages,
                                   [](const auto& each) { return std::filesystem::exists(FileOf(each)); });
    }
};

TEST_F(ShippedEventsTest, EveryDayHasAnEventAndEveryEventPassesTheGamesOwnChecks) {
    BeginWithEveryType();
    const services::EventsCalendar calendar = services::EventsCalendar::Shipped();
    tests::SentEvents sent(*Game);
    std::set<std::string> launched;
    for (DateTime day(2026, 3, 16, 12); day.Year() < 2028; day = day.AddDays(1)) {
        bool isAnyRunning = false;
        for (const events::MasterConfigEvent& event : calendar.EventsAround(day)) {
            // The calendar also returns events that are close to the day but have not begun. They
            // are left for a later day, and they don't count as running on this one.
            if (event.Meta->UpdatedAtUnix > ToUnixTimestamp(day)) continue;
            isAnyRunning = true;
            // An event is around for many days but is launched only on the first day that finds it
            // begun. The failed insert skips the restart, which would otherwise be repeated for
            // each day of each event.
            if (!launched.insert(event.Meta->AnalyticsId).second) continue;
            SCOPED_TRACE(event.Meta->AnalyticsId);
            Game->SetDate(day);
            Restart();
            EXPECT_THAT(Running(), Contains(event.Id()));
            // Taking the messages after each restart keeps those of one event apart from the next,
            // so a failure belongs to the event in the trace.
            EXPECT_THAT(sent.Take(),
                        Not(Contains(testing::AnyOf(HasSubstr("lo_validation_error"), HasSubstr("lo_download_error"),
                                                    HasSubstr("game_handled_exception")))));
            for (const auto& award : event.Awards) {
                EXPECT_TRUE(services::AwardsCatalogue::Shipped().EntryOf(award.AwardId, "en"));
            }
        }
        ASSERT_TRUE(isAnyRunning) << day.ToText();
    }
    // Equality shows that the days reached every entry of the calendar. It also fails if two
    // events have the same AnalyticsId, since the set would hold them once.
    EXPECT_EQ(launched.size(), calendar.Events.size());
}

// What a player has done of a level is saved under the level's id alone.
TEST_F(ShippedEventsTest, EventsThatRunAtTheSameTimeShareNoLevel) {
    Begin({});
    const auto levelsOf = [](const events::MasterConfigEvent& event) {
        const auto package = events::GetPackage(event.Packages, events::EventPackageType::Levels);
        storage::Bytes bytes;
        net::KivFailMessage failure;
        const std::string file = services::ServedFolder() + "/" + package.value().Url;
        std::set<int> ids;
        // A package whose catalogue can't be read gives an empty set, so such an event takes no
        // part in the comparison.
        if (!net::KivSingleResourceProvider::TryGetBytes(file, levels::CatalogResourceName, bytes, failure)) return ids;
        const auto catalog = storage::JexoSerializer::Deserialize<levels::OrvilRegularCatalogServerData>(bytes);
        for (const levels::OrvilLevel& level : catalog->OrvilContentLevels->Levels) ids.insert(level.LevelId);
        return ids;
    };
    const services::EventsCalendar calendar = services::EventsCalendar::Shipped();
    std::map<int, std::string> owners;
    // These are the noons of eight weeks, 56 days. The owners are cleared after each day, because
    // two events may use the same level as long as they don't run on the same day.
    for (DateTime day(2026, 3, 16, 12); day < DateTime(2026, 5, 11); day = day.AddDays(1), owners.clear()) {
        for (const events::MasterConfigEvent& event : calendar.EventsAround(day)) {
            const int64_t start = event.Meta->UpdatedAtUnix, now = ToUnixTimestamp(day);
            // The start belongs to the event and the end does not, so an event that begins in the
            // very second another one ends does not overlap with it.
            if (now < start || now >= start + event.Meta->DurationSec) continue;
            for (int level : levelsOf(event)) {
                // A failed emplace leaves the first entry in place, and owner then points at the
                // event that already had the level, which the message names.
                const auto [owner, isNew] = owners.emplace(level, event.Meta->AnalyticsId);
                ASSERT_TRUE(isNew) << owner->second << " and " << event.Meta->AnalyticsId << " have level " << level;
            }
        }
    }
}

TEST_F(ShippedEventsTest, ALinkOpensTheEventAlsoWithoutNetwork) {
    Begin({.Scenario = "water-sort", .Arguments = {"vellicor://watersort"}});
    tests::SentEvents sent(*Game);
    // The first start has followed the link too. Its messages are thrown away so that the single
    // lo_deeplink expected below comes from the start without network.
    sent.Take();
    Game->GetScenario().Answers["Online"] = false;
    Restart();
    EXPECT_THAT(sent.Take("lo_deeplink"), testing::ElementsAre(HasSubstr(R"("result":1)")));
    EXPECT_THAT(app::ScreenManager::ActualScreenId(), Not("gallery_screen"));
}

TEST_F(ShippedEventsTest, APackageThatHasRottedOnTheDiskIsFetchedAgain) {
    Begin({.Scenario = "water-sort"});
    const events::MasterConfigEvent event = WaterSortOfToday();
    for (const events::MasterConfigEventPackage& package : event.Packages) {
        SCOPED_TRACE(package.Url);
        // Twenty bytes are too few for the package but the file still exists, so looking for the
        // file alone would not notice the damage. One package is cut at a time while the others
        // stay whole.
        std::filesystem::resize_file(FileOf(package), 20);
        Restart();
        EXPECT_EQ(app::ScreenManager::ActualScreenId(), "gallery_screen");
        // The file is judged after a second start; after the first one the game only has to reach
        // the gallery in spite of the damage.
        Restart();
        EXPECT_EQ(std::filesystem::file_size(FileOf(package)), package.SizeBytes);
        EXPECT_THAT(Running(), Contains(event.Id()));
    }
}

// The Sundays of four weeks see all types of events, three at a time.
TEST_F(ShippedEventsTest, EventsGoOnAfterAKillWithoutNetworkAndAfterTheLossOfAllTheirPackages) {
    BeginWithEveryType();
    std::set<uint32_t> types;
    for (DateTime sunday(2026, 3, 15, 12); sunday < DateTime(2026, 4, 12); sunday = sunday.AddDays(7)) {
        SCOPED_TRACE(sunday.ToText());
        Game->SetDate(sunday);
        Restart();
        // This list is the measure for both halves of the test: the start without network has to
        // repeat it from what is on the disk, and so do the two starts after the packages are cut.
        const std::vector<uint32_t> running = Running();
        EXPECT_GE(running.size(), 3u);
        Game->GetScenario().Answers["Online"] = false;
        Game->KillAndRestart();
        Game->Seconds(3);
        EXPECT_EQ(Running(), running);

        Game->GetScenario().Answers["Online"] = true;
        for (uint32_t id : running) {
            const auto event = services::EventsCalendar::Shipped().EventOfId(id).value();
            types.insert(event.Meta->EventType);
            // Here the packages of all running events are damaged together, so no whole one is
            // left to any of them.
            for (const auto& package : event.Packages) std::filesystem::resize_file(FileOf(package), 20);
        }
        for (int start = 0; start < 2; ++start) Restart();
        EXPECT_EQ(Running(), running);
    }
    EXPECT_EQ(types.size(), 7u);
}

TEST_F(ShippedEventsTest, ARunningEventGoesOnAsANewOneWhenThePlayersDataIsRemoved) {
    std::set<std::string> types;
    for (DateTime sunday(2026, 3, 15, 12); sunday < DateTime(2026, 4, 12); sunday = sunday.AddDays(7)) {
        SCOPED_TRACE(sunday.ToText());
        BeginWithEveryType();
        Game->SetDate(sunday);
        Restart();
        const auto running = AllEvents();
        for (const auto& event : running) event->Wallet().Add(Fortune, {});
        // The types are gathered before the removal. The count at the end thus proves that each of
        // the seven really had a fortune to lose, and that the checks for an empty set mean
        // something.
        types.merge(Wealthy());
        ProjectContext::GetInstance<platform::IJexoAppController>()->RemoveUserData([] {});
        EXPECT_THAT(Wealthy(), testing::IsEmpty());
        // These objects are from before the removal. Opening and saving them must not write the
        // old balance back, which the kill and the new start then check from the disk.
        for (const auto& event : running) {
            event->Controller().Screens().TryOpenEventScreen(*event, "");
            Game->Seconds(1);
            event->SaveProgress();
        }
        Game->KillAndRestart();
        Game->Seconds(3);
        EXPECT_THAT(Wealthy(), testing::IsEmpty());
    }
    EXPECT_EQ(types.size(), 7u);
}

TEST_F(ShippedEventsTest, AnEventThatEndedLongAgoLeavesNoPackagesAndTheNextOneRuns) {
    Begin({.Scenario = "water-sort"});
    const events::MasterConfigEvent event = WaterSortOfToday();
    // Without this check the later absence would prove nothing, as the packages might never have
    // been there.
    EXPECT_TRUE(HasAnyPackageOf(event));
    Game->Stop();
    // Four weeks pass while the game is stopped, so the event's end is found by the next start and
    // not by a running game.
    Game->Skip(28 * 24 * 3600);
    Game->Start();
    Game->Seconds(3);
    EXPECT_FALSE(HasAnyPackageOf(event));
    EXPECT_THAT(Running(), testing::AllOf(Contains(WaterSortOfToday().Id()), Not(Contains(event.Id()))));
}

}  // namespace
}  // namespace vellicor::adapters

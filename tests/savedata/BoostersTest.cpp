/*
 * Checks the player's boosters and the list of levels that belong to events. The booster tests
 * change counts through PlayerData and compare what listeners were told, what was reported and
 * what a restart reads back. The event tests open an EventsCleanerDataProvider on the same storage
 * as the player, because removing an event also has to remove the progress of its levels.
 */
#include <gmock/gmock.h>

#include "savedata/player/EventsCleanerDataProvider.h"
#include "tests/savedata/SaveDataTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::savedata {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

struct BoostersTest : SaveDataTest {
    std::vector<std::string> Told;
    // Writes each notice as one line: sign, count, type, for removals the number left, and the
    // reason. The listeners belong to the present Player, so they have to be added again after a
    // Restart.
    void Listen() {
        Player->BoostersData().OnBoosterAdded.AddCall(
            Player.get(), [this](BoosterType type, int count, const std::string& reason) {
                Told.push_back("+" + std::to_string(count) + " " + EnumName(type) + " " + reason);
            });
        Player->BoostersData().OnBoosterRemoved.AddCall(
            Player.get(), [this](BoosterType type, int count, int left, const std::string& reason) {
                Told.push_back("-" + std::to_string(count) + " " + EnumName(type) + " " + std::to_string(left) + " " +
                               reason);
            });
    }
};

TEST_F(BoostersTest, StartWithTheConfiguredHintsOnce) {
    struct Case {
        std::optional<int> Configured;
        int Hints;
    };
    // Without a setting the player gets one hint, and so does a negative setting. Zero is a valid
    // choice and gives none.
    for (const Case& c : {Case{{}, 1}, Case{3, 3}, Case{-2, 1}, Case{0, 0}}) {
        Config = std::make_shared<FakeConfig>();
        if (c.Configured) Config->Set("start_hints", *c.Configured);
        // Without a record on the disk, Init treats the player as new. Otherwise the hints of the
        // case before would remain.
        BoostersDataWrapper::Create(*Storage)->Delete();
        Restart();
        Player->Init(*HelpDesk, *Config);
        EXPECT_EQ(Player->GetBoosterCount(BoosterType::Hint), c.Hints);
    }
    // The last case left a record with zero hints. Once it is saved, a later setting of 5 must not
    // hand out hints again.
    Player->BoostersData().SaveDataContainer();
    Config->Set("start_hints", 5);
    Restart();
    Player->Init(*HelpDesk, *Config);
    EXPECT_EQ(Player->GetBoosterCount(BoosterType::Hint), 0);
}

TEST_F(BoostersTest, AreCountedAndTold) {
    ExpectLogged("Can't use booster with type Focus");
    Listen();
    Player->AddBooster(BoosterType::Hint, 3, "gift");
    Player->RemoveBooster(BoosterType::Hint, 1);
    // Two hints are left when five are removed. The count stops at zero, but listeners are told
    // the five that were asked for.
    Player->RemoveBooster(BoosterType::Hint, 5);
    EXPECT_THAT(Told, ElementsAre("+3 Hint gift", "-1 Hint 2 hint", "-5 Hint 0 hint"));
    Native->TakeCalls();
    // The player has no entry for Focus, so the removal is reported and no listener hears of it.
    Player->RemoveBooster(BoosterType::Focus, 1);
    EXPECT_THAT(Reports(), ElementsAre("Boosters/invalid_value/Focus/Can't use booster with type Focus. There is no "
                                       "such key in the collection."));
    EXPECT_EQ(Told.size(), 3u);
}

TEST_F(BoostersTest, CountTheirUseInEachLevel) {
    // Counters are kept by level and by type, and are on the disk without a separate call to save.
    Player->IncreaseBoosterUsageCounter(42, BoosterType::Hint);
    Player->IncreaseBoosterUsageCounter(42, BoosterType::Hint);
    Player->IncreaseBoosterUsageCounter(43, BoosterType::Focus);
    Restart();
    EXPECT_THAT(Player->GetBoostersUsage(42), ElementsAre(Pair(BoosterType::Hint, 2)));
    Player->RemoveBoosterUsageCounterData(42);
    EXPECT_THAT(Player->GetBoostersUsage(42), IsEmpty());
    EXPECT_THAT(Player->GetBoostersUsage(43), ElementsAre(Pair(BoosterType::Focus, 1)));
}

struct EventLevelsTest : SaveDataTest {
    Ids Removed;
    std::shared_ptr<EventsCleanerDataProvider> Events;
    // Reads the events anew from the present Storage. It has to be called again after Restart,
    // which replaces that storage. The callback notes the levels whose event has gone.
    void Open() {
        Events = std::make_shared<EventsCleanerDataProvider>([this](int id) { Removed.push_back(id); }, *Storage);
    }
};

TEST_F(EventLevelsTest, AreForgottenOnceCompleted) {
    Open();
    Events->AddLevelToEvent("EventCore", "e1", 7);
    // A level is listed once per event however often it is added, and an entry without an event
    // type isn't kept.
    Events->AddLevelToEvent("EventCore", "e1", 7);
    Events->AddLevelToEvent("", "e1", 7);
    Open();
    EXPECT_THAT(Events->Events().at("EventCore").at(0).LevelsIds, ElementsAre(7));
    // Taking out the last level removes the event and its type too. The call for TodaysGoals,
    // which has no such entry, must change nothing.
    Events->RemoveLevelToEvent("EventCore", "e1", 7);
    Events->RemoveLevelToEvent("TodaysGoals", "e1", 7);
    Open();
    EXPECT_THAT(Events->Events(), IsEmpty());
}

TEST_F(EventLevelsTest, LoseTheirProgressWithTheEvent) {
    Open();
    // The event "over" gets 7, 8 and 9, and "running" gets 9 and 10, so 9 belongs to both.
    for (int id : {7, 8, 9, 10}) {
        Player->LevelsData().SaveLevelData(std::make_shared<LevelDataModel>(id));
        if (id < 10) Events->AddLevelToEvent("TodaysGoals", "over", id);
        if (id > 8) Events->AddLevelToEvent("TodaysGoals", "running", id);
    }
    // The function tells which events are still active. Levels 7 and 8 lose their progress with
    // "over", but 9 keeps it, because "running" still needs it.
    Events->RemoveInactiveEventsWithLevelsData("TodaysGoals", [](const std::string& id) { return id == "running"; });
    EXPECT_THAT(Removed, ElementsAre(7, 8));
    // The player is read anew, since the provider removes the progress in the storage and not
    // through this Player.
    Restart();
    Open();
    EXPECT_THAT(Player->LevelsData().GetInProgressLevelIds(), ElementsAre(9, 10));
    ASSERT_EQ(Events->Events().at("TodaysGoals").size(), 1u);
    Events->RemoveInactiveEventsWithLevelsData("TodaysGoals", [](const std::string&) { return false; });
    EXPECT_THAT(Events->Events(), IsEmpty());
}

}  // namespace
}  // namespace vellicor::savedata

/*
 * Checks the rules of the world map event beneath its screens: what makes a balance or a
 * configuration valid, when the event launches, how tickets are earned and spent, and which
 * reminders are due. The two plain tests need no game. The others run in a whole game held by the
 * fixture, change a package, a setting or the event itself, and compare the resulting state with
 * the reports that were sent. Reading the reports also removes them, so the order of the checks
 * matters. In a standing, x is a finished point, o an unlocked one and a dot a locked one,
 * followed by the ticket balance.
 */
#include "engine/assets/BundleFile.h"
#include "services/ContentService.h"
#include "tests/liveops/events/worldmap/WorldMapTest.h"

namespace vellicor::worldmap {
namespace {

using testing::ElementsAre, testing::IsEmpty, testing::StartsWith;

TEST(WorldMapBalance, NamesTheFirstRuleThatItBreaks) {
    using Change = void (*)(WorldMapBalanceData&);
    // An empty string means that the map is valid, so packs of 0 tickets are allowed. The second
    // case breaks two rules at once and expects the one about wins, which fixes the order of the
    // checks. For duplicates the index is that of the later point: point 1 repeats the id of point
    // 0, hence [1]. A name has to follow the pattern of place_0; a plain city name or an empty one
    // is refused.
    const std::pair<Change, const char*> cases[] = {
        {[](auto& map) { map.TicketsSmallPack = map.TicketsBigPack = 0; }, ""},
        {[](auto& map) { map.TicketsPerWin = map.TicketsPerRewarded = 0; }, "tickets-per-win-zero"},
        {[](auto& map) { map.TicketsPerRewarded = 0; }, "tickets-per-rewarded-zero"},
        {[](auto& map) { map.Points.clear(); }, "points-empty"},
        {[](auto& map) { map = SampleMap(std::vector<uint32_t>(101, 1)); }, "points-too-many"},
        {[](auto& map) { map.Points[1] = {}; }, "level-id-empty[1]"},
        {[](auto& map) { map.Points[1].LevelId = "1501"; }, "level-id-duplicate[1]: 1501"},
        {[](auto& map) { map.Points[0].Cost = 0; }, "cost-zero[0]"},
        {[](auto& map) { map.Points[2].NameId = "Paris"; }, "name-id-invalid[2]: 'Paris'"},
        {[](auto& map) { map.Points[2].NameId = ""; }, "name-id-invalid[2]: ''"},
        {[](auto& map) { map.Points[2].NameId = "place_0"; }, "name-id-duplicate[2]: place_0"},
    };
    // Each case changes a fresh map of three points, so faults don't pile up from one case to the
    // next.
    for (const auto& [change, fault] : cases) {
        WorldMapBalanceData map = SampleMap({5, 3, 8});
        change(map);
        EXPECT_EQ(map.Fault(), fault);
    }
}

TEST(WorldMapRequests, OnlyThePointsOwnPictureIsTakenForIt) {
    WorldMapLevelRequests requests;
    // The mark is used up by the first start, which returns true; the same start repeated returns
    // false.
    requests.MarkNextStartContinued(true);
    EXPECT_TRUE(requests.Started(7, "1501"));
    EXPECT_FALSE(requests.Started(7, "1501")) << "the mark holds for one start";
    requests.OnAnyLevelStarted("1501");
    requests.Completed(7, "1501");
    // Asking about another level must not use up the completion, or the right question on the next
    // line would fail. The right one succeeds once.
    EXPECT_FALSE(requests.TryConsumeOwnCompletion("12"));
    EXPECT_TRUE(requests.TryConsumeOwnCompletion("1501"));
    EXPECT_FALSE(requests.TryConsumeOwnCompletion("1501"));
    // Consuming the completion doesn't forget the event: it remains the completed one until the
    // next start of a level, here of "12".
    EXPECT_TRUE(requests.IsCompletedPointEvent(7));
    EXPECT_FALSE(requests.IsCompletedPointEvent(8));
    requests.OnAnyLevelStarted("12");
    EXPECT_FALSE(requests.IsCompletedPointEvent(7));
}

TEST_F(WorldMapTest, ARemoteValueThatBreaksItsRuleGivesWayAndIsReportedOnce) {
    // Puts the module into the running game and returns what is read back as "enabled days
    // bounds". Keys that are left out show their defaults.
    const auto read = [&](const std::string& module) {
        Game.Take({R"(configuration-now={"world_map_module": )" + module + "}", "wait=0.2"});
        const WorldMapConfigParams params = Type().ReadConfigParams();
        return fmt::format("{} {} {}", params.Enabled, params.SegmentDays, fmt::join(params.SegmentMax, ","));
    };
    // Drops the reports of the launch, so that the complaints below can only come from these
    // configurations.
    Sent.Take();
    // 45 days are lowered to 30 without a complaint, unlike the 0 days further down, which are
    // reported and replaced by the default 5.
    EXPECT_EQ(read(R"({"segment_days": 45, "segment_max": [1, 2, 3, 4]})"), "1 30 1,2,3,4");
    // A bound belongs to its own segment: with bounds 1,2,3,4 two finishes give segment 2, and
    // five, being above the last bound, give segment 5.
    for (const auto& [finishes, segment] : {std::pair{0, 1}, {1, 1}, {2, 2}, {4, 4}, {5, 5}}) {
        EXPECT_EQ(Type().ReadConfigParams().GetSegment(finishes), segment);
    }
    EXPECT_THAT(Complaints(), IsEmpty());
    // Each bad value is replaced on its own and reported by name. Two bounds instead of four void
    // the whole list, not just the missing part.
    EXPECT_EQ(read(R"({"enabled": 2, "segment_days": 0, "segment_max": [3, 8]})"), "1 5 5,10,20,40");
    EXPECT_THAT(Reports("game_handled", {"object", "message"}),
                ElementsAre("world_map_module.enabled value=2", "world_map_module.segment_days value=0",
                            "world_map_module.segment_max values=3,8"));
    // Bounds have to be four rising numbers above zero. The lists break this by an equal pair, a
    // zero, a falling pair and by being empty. The valid "enabled": 0 beside them is kept, and no
    // further complaint is sent.
    for (const char* bounds : {"[5, 5, 20, 40]", "[0, 10, 20, 40]", "[9, 8, 20, 40]", "[]"}) {
        EXPECT_EQ(read(fmt::format(R"({{"enabled": 0, "segment_max": {}}})", bounds)), "0 5 5,10,20,40") << bounds;
    }
    EXPECT_THAT(Complaints(), IsEmpty());
}

TEST_F(WorldMapTest, AMapThatFailsItsCheckFallsBackToTheFirstSegmentOrDoesNotLaunch) {
    // The fallback can only be told from the player's own map if that one isn't segment 1 already.
    ASSERT_NE(Map().Segment(), 1u);
    const std::string own = fmt::format("segment{}", Map().Segment());
    const storage::Bytes good = Packed(SampleMap({1})), catalog = {1};

    EXPECT_FALSE(Configure({{own, good}})->HasStarted());
    EXPECT_THAT(Complaints(), ElementsAre("lo_validation_error has no catalog resource"));
    // Bytes that can't be read lead to a second attempt with segment1. The package has none, so
    // there are two complaints and no launch.
    EXPECT_FALSE(Configure({{"catalog", catalog}, {own, {9, 9}}})->HasStarted());
    EXPECT_THAT(Complaints(), ElementsAre(StartsWith("game_handled_exception cant deserialize. path: " + own),
                                          "game_handled_exception balance bytes are empty. path: segment1"));

    // This map can be read but breaks a rule, since its only point costs 0. That leads to the same
    // fallback, which now finds a valid map.
    const auto event = Configure({{"catalog", catalog}, {own, Packed(SampleMap({0}))}, {"segment1", good}});
    EXPECT_THAT(Complaints(), ElementsAre("lo_validation_error path: " + own + ". error: cost-zero[0]"));
    EXPECT_TRUE(event->IsActive());
    EXPECT_EQ(event->Segment(), 1u);
}

TEST_F(WorldMapTest, AnEventDoesNotLaunchWithoutATemplateThatItsScreensWillShow) {
    const auto shipped = engine::BundleFile::Open(services::ServedFolder() + "/events/grand-tour/resources.bundle");
    const std::pair<std::string, std::string> cases[] = {
        {"screen/screen", "SceneSettings have no WorldMapEventScreenView"},
        {"store/store", "SceneSettings have no WorldMapNeedMoreTicketsView"},
        {"cards/WalletChip", "WalletData has no icon, chip or badge"},
        {"cards/RewardBadge", "WalletData has no icon, chip or badge"}};
    for (uint32_t id = 0; const auto& [changedTemplate, complaint] : cases) {
        engine::BundleWriter changed;
        for (int index = 0; const auto& entry : shipped->Entries()) {
            if (entry.Name != changedTemplate) {
                changed.Add(entry.Type, entry.Name, entry.Place, shipped->Bytes(index), false);
            }
            // The index has to move on for the replaced entry too, because Bytes() takes the
            // position in the shipped bundle.
            ++index;
        }
        const int other = shipped->Named("screen/word").at(0);
        // The template keeps its name but gets the content of screen/word. So it is found, and the
        // launch has to notice that the needed parts are absent from it.
        changed.Add(shipped->Entries().at(other).Type, changedTemplate, {}, shipped->Bytes(other), false);
        const std::string bytes = changed.Finish();
        Sent.Take();
        events::ConfigureChanged(Game, Type(), Shipped, ++id, events::EventPackageType::Resources,
                                 {bytes.begin(), bytes.end()});
        EXPECT_FALSE(Type().GetEvent(id)->HasStarted());
        EXPECT_THAT(Complaints(), ElementsAre("lo_validation_error " + complaint));
    }
}

TEST_F(WorldMapTest, PointsAreUnlockedInAnyOrderAndTheLastOneWinsTheAward) {
    const auto event = Launch(SampleMap({5, 3, 8}));
    WorldMapEventProgressController& progress = event->Progress();
    event->AddTickets(10, TicketSource::inapp);
    // Points are counted as bought together from the cheapest on: 3 + 5 = 8 fits into 10 tickets,
    // and the 2 left don't pay for the 8. Counting each price alone would give 3.
    EXPECT_EQ(progress.AvailablePointsCount(), 2);
    EXPECT_EQ(progress.CheapestLockedCost(), 3u);

    EXPECT_TRUE(progress.TryUnlock("1501"));
    // Unlocking a point again succeeds without a second payment: the balance is 10 - 5 = 5, not 0.
    EXPECT_TRUE(progress.TryUnlock("1501"));
    EXPECT_FALSE(progress.TryUnlock("1503"));
    EXPECT_FALSE(progress.TryUnlock("unknown"));
    EXPECT_EQ(Standing(*event), "o.. 5");
    // An unlocked picture that still waits counts as available. It and the point for 3 tickets
    // make 2; once it is completed, 1 is left.
    EXPECT_EQ(progress.AvailablePointsCount(), 2);
    progress.CompletePoint("1501");
    EXPECT_EQ(progress.AvailablePointsCount(), 1);

    // 5 + 6 = 11 tickets pay for exactly the remaining 8 and 3. The award comes with the last
    // unlock, while the event stays active until the last picture is completed.
    event->AddTickets(6, TicketSource::inapp);
    progress.TryUnlock("1503");
    EXPECT_FALSE(HasAward());
    progress.TryUnlock("1502");
    EXPECT_EQ(Standing(*event), "xoo 0");
    EXPECT_TRUE(HasAward());
    EXPECT_THAT(Reports("lo_reward_claim", {"name"}), ElementsAre("lo_reward_claim"));
    EXPECT_TRUE(event->IsActive()) << "two pictures are still waiting";

    progress.CompletePoint("1502");
    progress.CompletePoint("1503");
    EXPECT_THAT(Reports("lo_finish", {"reason"}), ElementsAre("win"));
}

TEST_F(WorldMapTest, AnotherBalanceKeepsThePointsByPositionAndAnotherSizeNeedsAnUntouchedMap) {
    const auto event = Launch(SampleMap({5, 3, 8}));
    const auto apply = [&](WorldMapBalanceData map) {
        event->Progress().ApplyBalance(std::make_shared<WorldMapBalanceData>(std::move(map)));
    };
    // Nothing is unlocked yet, so the progress may grow from three points to four.
    apply(SampleMap({1, 1, 1, 1}));
    event->AddTickets(2, TicketSource::rewarded);
    event->Progress().TryUnlock("1502");
    EXPECT_EQ(Standing(*event), ".o.. 1");

    // With a point unlocked, a map of another size is refused and the old progress stays. That is
    // why the next balance has four points again.
    apply(SampleMap({1, 1}));
    EXPECT_THAT(Complaints(), ElementsAre("game_handled_exception ev 1. progress points 4 != balance points 2"));
    WorldMapBalanceData renamed = SampleMap({1, 1, 1, 1});
    // Progress is matched by position: the second point gets a new level id and keeps its unlocked
    // status.
    renamed.Points[1].LevelId = "524";
    apply(renamed);
    EXPECT_EQ(event->Progress().GetStatus("524"), PointStatus::Unlocked);
    EXPECT_EQ(event->Data().Points[1].LevelId, "524");
}

TEST_F(WorldMapTest, ARunningEventRefusesAPackageWithAMapOfAnotherSize) {
    // The saved progress is made one point shorter than the shipped map, so after the restart the
    // package no longer fits it.
    Map().Data().Points.pop_back();
    Map().SaveProgress();
    Sent.Take();
    Game.Take({"restart", "screen=gallery_screen", "wait=2", "absent=WorldMapBanner"});
    EXPECT_THAT(Complaints(), testing::Contains("lo_validation_error path: segment1. error: wrong-points-count"));
}

TEST_F(WorldMapTest, ACountedWinEarnsEveryRunningMapItsTicketsButAPointsOwnPictureEarnsNone) {
    WorldMapEvent& shipped = Map();
    const auto second = Launch(SampleMap({1, 1}));
    Api().AnyLevelCompleted("7", 2, {});
    EXPECT_THAT(Reports("lo_currency_got", {"value"}), IsEmpty()) << "the tutorial's mode doesn't count";
    // The same win pays each map by its own balance: 1 ticket makes 5 + 1 = 6 on the shipped map,
    // and 2 tickets make 0 + 2 = 2 on the other.
    Api().AnyLevelCompleted("7", 0, {});
    EXPECT_THAT(Reports("lo_currency_got", {"value", "source", "currency_count", "boosters"}),
                ElementsAre("1 game_finish 6", "2 game_finish 2"));

    // The calls follow the order of a real game. The event's completion comes before the general
    // one, which is how the latter can be recognised as the point's own picture. Both balances
    // stay at 6 and 2.
    Api().SetCurrentEventPlayRequest({.EventType = 122, .EventId = Shipped.Id(), .LevelId = "1503", .LevelNum = 3});
    Api().EventLevelStarted();
    Api().AnyLevelStarted("1503", 4);
    Api().EventLevelCompleted(30, {});
    Api().AnyLevelCompleted("1503", 4, {});
    EXPECT_EQ(Standing(shipped), "xxx......... 6");
    EXPECT_EQ(Standing(*second), ".. 2");
    EXPECT_THAT(Reports("lo_level", {"name", "stage"}), ElementsAre("lo_level_start 3", "lo_level_finish 3"));
    EXPECT_THAT(Api().GetWinScreenWallets(4), IsEmpty());
    EXPECT_EQ(Api().GetWinScreenWidgets(4).size(), 1u) << "only the other map has a card";

    // A request for an event that isn't running ends in a report and not in a crash.
    Api().SetCurrentEventPlayRequest({.EventType = 122, .EventId = 99, .LevelId = "1503"});
    Api().EventLevelCompleted(30, {});
    EXPECT_THAT(Complaints(), ElementsAre("game_handled_exception EventLevelCompleted: event not found"));
}

TEST_F(WorldMapTest, RemindersNeedAFlightForTheLastDayAndStopOnceTheMapIsWon) {
    const auto reminders = [] {
        Words ids;
        for (const auto& reminder : Api().GetNotifications()) {
            EXPECT_FALSE(reminder.Title.empty() || reminder.Text.empty()) << reminder.NotificationId;
            // The size of the literal includes its terminating zero, so one character more than
            // the prefix is cut off, namely the separator behind it.
            ids.push_back(reminder.NotificationId.substr(std::size("worldmap_notiffication")));
        }
        return ids;
    };
    EXPECT_THAT(reminders(), ElementsAre("start_", "1dayleft_", "day_2_", "3daysleft_", "5daysleft_"));
    // The statuses are set directly, past the progress controller. Without a single flight only
    // the reminder for the last day drops out.
    for (auto& point : Map().Data().Points) point.Status = PointStatus::Locked;
    EXPECT_THAT(reminders(), ElementsAre("start_", "day_2_", "3daysleft_", "5daysleft_"));
    tests::VisitPoints(Map(), 11);
    // Enough tickets for the last point. Its unlock wins the map, and the reminders stop although
    // the last picture hasn't been played.
    Map().Wallet().Set(50);
    Map().Progress().TryUnlock("1512");
    EXPECT_THAT(reminders(), IsEmpty());
}

}  // namespace
}  // namespace vellicor::worldmap

/*
 * Checks the life of a day's goals: counting, midnight, clocks that jump, the segment that sets
 * the targets, and records kept over a restart. Tests move the clock, send counts by goal and
 * compare a text such as "a 1/2, b 0/4, day14 0/1", which gives count and target of each goal. The
 * third goal carries the day of the month, so the text also tells which day is in force. Unless a
 * test sets another date, it starts on 14 March 2026.
 */
#include "core/data/IDataProvider.h"
#include "engine/Preferences.h"
#include "liveops/goals/TodaysGoalsParametersProvider.h"
#include "liveops/goals/records/TodaysGoalsFiles.h"
#include "liveops/goals/uidata/TodaysGoalsWidgetDataController.h"
#include "tests/liveops/goals/GoalsTest.h"

namespace vellicor::goals {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

using GoalsDayTest = GoalsTest;

TEST_F(GoalsDayTest, ADayIsCountedReportedOnceAndKeptOverARestart) {
    Launch();
    EXPECT_THAT(Events("tdg_segment_get"), ElementsAre(R"({"new_seg":"1","old_seg":"","recalc_count":0})"));
    for (int i = 0; i < 2; ++i) EXPECT_EQ(Ui().UpdateWidgetState(false), State::Goals);
    EXPECT_THAT(Events("tdg_banner_show"), ElementsAre(R"({"segment":1})"));
    EXPECT_THAT(Events("tdg_task_get"), ElementsAre(R"({"task_id":"a","value":2,"is_alt":false,"segment":1})",
                                                    HasSubstr(R"("b")"), HasSubstr("day14")));
    // The report of a reached goal must show these 90 seconds.
    Time->Pass(90);
    // The 5 for "a" stop at its target of 2 and the further 1 changes nothing, so one report is
    // sent. The -1 takes nothing from "b", and a goal that is not of today is ignored.
    for (const auto& [id, amount] : {std::pair{"a", 5}, {"a", 1}, {"b", 1}, {"b", -1}, {"other", 3}}) Count(id, amount);
    EXPECT_EQ(Goals(), "a 2/2, b 1/4, day14 0/1");
    EXPECT_THAT(Events("tdg_task_done"),
                ElementsAre(R"({"task_id":"a","value":2,"is_alt":false,"segment":1,"time_1s":90})"));

    Launch();
    EXPECT_EQ(Goals(), "a 2/2, b 1/4, day14 0/1");
    Ui().UpdateWidgetState(false);
    EXPECT_THAT(Events("tdg_banner_show"), IsEmpty());
    // The time in the next report is 7 and not 97, so the 90 seconds before the restart are not in
    // it. The goals are then reached twice to show that the report is sent once.
    Time->Pass(7);
    for (int i = 0; i < 2; ++i) ReachGoals();
    EXPECT_THAT(Events("tdg_task_done_all"), ElementsAre(R"({"segment":1,"time_1s":7})")) << "not since 1970";
    EXPECT_EQ(WidgetState(), State::SecretLevel);
}

TEST_F(GoalsDayTest, MidnightBringsTheNextDaysGoalsAlsoAtTheEndOfAMonth) {
    Time->SetLocal({2028, 1, 30, 12});
    Launch();
    // The days cross the end of a month, the leap day of 2028 and the end of a year. Each round
    // begins three seconds before midnight and lets the clock run over it.
    for (const DateTime day : {DateTime(2028, 1, 31), {2028, 2, 1}, {2028, 2, 29}, {2028, 3, 1}, {2029, 1, 1}}) {
        MoveClockTo(day.AddSeconds(-3));
        ReachGoals();
        Ui().WidgetDataController().GetProgress();
        // Progress in the secret picture belongs to its day, so after midnight it must read 0
        // again.
        Ui().WidgetDataController().SetProgress(1);
        Texts shown;
        // The goals are read inside the notification, so a listener that is told too early would
        // record the old day. The list must also not be empty, since Each accepts an empty one.
        Ui().DataChanged.AddCall(Host.get(), [&] { shown.push_back(Goals()); });
        Seconds(3);
        // The listener refers to a list that ends with this round, so it has to be removed before
        // then.
        Ui().DataChanged.RemoveAll(Host.get());
        EXPECT_THAT(shown, testing::AllOf(testing::Not(IsEmpty()),
                                          testing::Each(fmt::format("a 0/2, b 0/4, day{} 0/1", day.Day()))));
        EXPECT_EQ(WidgetState(), State::Goals);
        EXPECT_EQ(Ui().WidgetDataController().GetProgress(), 0);
    }
}

TEST_F(GoalsDayTest, AnEventInTheFirstMomentOfADayCountsForThatDay) {
    Launch();
    Count("a", 1);
    // The clock is set to midnight, and the count arrives before any time is run. It must open the
    // new day first: "b" counts for the 15th, and the 1 of "a" stays with the 14th.
    Time->SetLocal({2026, 3, 15});
    Count("b", 1);
    Seconds(2);
    EXPECT_EQ(Goals(), "a 0/2, b 1/4, day15 0/1");
}

// Both days have had their picture, so going back and forth between them must find each completed.
// The next new day then gives 21, the picture after 11 and 12.
TEST_F(GoalsDayTest, AClockSetBackOverMidnightGivesNoPictureTwiceAndSkipsNone) {
    Launch();
    EXPECT_EQ(PlaySecretLevel(), "level 11");
    NextDay();
    EXPECT_EQ(PlaySecretLevel(), "level 12");

    for (const DateTime& time : {DateTime(2026, 3, 15, 1), {2026, 3, 14, 23}, {2026, 3, 15, 2}}) {
        MoveClockTo(time);
        EXPECT_EQ(Goals(), fmt::format("a 2/2, b 4/4, day{} 1/1", time.Day()));
        EXPECT_EQ(WidgetState(), State::Completed);
    }
    NextDay();
    EXPECT_EQ(PlaySecretLevel(), "level 21");
}

TEST_F(GoalsDayTest, ADayGetsItsCountsBackWhenTheClockReturnsToIt) {
    Launch();
    Count("a", 1);
    NextDay();
    Count("b", 3);
    MoveClockTo({2026, 3, 14, 23});
    Count("b", 1);
    EXPECT_EQ(Goals(), "a 1/2, b 1/4, day14 0/1");
    // Here the clock changes together with a restart, so the 3 of "b" must come from what was
    // saved.
    Launch([this] { Time->SetLocal({2026, 3, 15, 1}); });
    EXPECT_EQ(Goals(), "a 0/2, b 3/4, day15 0/1");

    // Two days far in the past must not push out the record of 15 March.
    for (const DateTime& wrong : {DateTime(2020, 1, 1), {2020, 1, 2}}) MoveClockTo(wrong);
    EXPECT_EQ(Goals(), "a 0/2, b 0/4, day2 0/1");
    MoveClockTo({2026, 3, 15, 2});
    EXPECT_EQ(Goals(), "a 0/2, b 3/4, day15 0/1");

    MoveClockTo({2026, 4, 20});
    Count("a", 1);
    MoveClockTo({2026, 3, 15, 3});
    EXPECT_EQ(Goals(), "a 0/2, b 3/4, day15 0/1");
    MoveClockTo({2026, 4, 20});
    // Until now a return from April brought the counts of March back. Once a picture has been
    // played in April, the same return finds the day empty.
    PlaySecretLevel();
    MoveClockTo({2026, 3, 15, 4});
    EXPECT_EQ(Goals(), "a 0/2, b 0/4, day15 0/1") << "its picture may have been played, too";
}

TEST_F(GoalsDayTest, GoalsThatAreReachedStayReachedHoweverMuchIsPlayed) {
    Launch();
    NextDay();
    ReachGoals();
    // The 9 levels raise the average, but today's targets are already given and stay, also over a
    // restart. The next day they double from 2 and 4 to 4 and 8.
    Host->ActivityChanged(9);
    Launch();
    EXPECT_EQ(Goals(), "a 2/2, b 4/4, day15 1/1");
    NextDay();
    EXPECT_EQ(Goals(), "a 0/4, b 0/8, day16 0/1") << "9 levels in 2 days";
}

TEST_F(GoalsDayTest, ADayGetsItsGoalsBackWhenTheClockReturnsToIt) {
    // The sequence holds three goals for each day of the month, so the 14th begins at 13 * 3 = 39,
    // and its goals are 39, 40 and 41.
    Sequence.Tasks[39] = {"a", true, {"c"}};
    Launch();
    ReachGoals();
    Host->ActivityChanged(9);
    // Although "a" has an alternative and can no longer be offered, the return to the 14th must
    // show the goals that were given then, not a new choice.
    Host->UnavailableGoals = {"a"};  // as once the day's picture is solved

    MoveClockTo({2026, 3, 15, 1});
    EXPECT_EQ(Goals(), "a 0/8, b 0/16, day15 0/1");
    Count("b", 16);
    MoveClockTo({2026, 3, 14, 23});
    EXPECT_EQ(Goals(), "a 2/2, b 4/4, day14 1/1");
    Launch([this] { Time->SetLocal({2026, 3, 15, 2}); });
    EXPECT_EQ(Goals(), "a 0/8, b 16/16, day15 0/1");
}

// The segment follows the average of levels per day, rounded up. It may rise by several steps at
// once but falls by one a day: 9 levels in one day lead from 1 to 4, and the empty day after them
// only to 3, although the average already fits 2.
TEST_F(GoalsDayTest, TheSegmentRisesAtOnceAndFallsByOne) {
    const auto playDay = [&](int levels) {
        if (levels > 0) Host->ActivityChanged(levels);
        NextDay();
        // The index starts at 0 and the reports at 1, so one is added to compare the same numbers.
        return Module->PublicApi().ActualSegmentIndex() + 1;
    };
    Launch();
    // Takes the report of the first start, so that the next comparison sees only the change.
    Events("tdg_segment_get");
    EXPECT_EQ(playDay(9), 4);
    EXPECT_EQ(Goals(), "a 0/8, b 0/16, day15 0/1");
    EXPECT_THAT(Events("tdg_segment_get"), ElementsAre(R"({"new_seg":"4","old_seg":"1","recalc_count":1})"));
    EXPECT_EQ(playDay(0), 3) << "9 levels in 2 days fit the second segment";
    EXPECT_EQ(playDay(0), 2);
    EXPECT_EQ(playDay(0), 2) << "9 in 4 days are rounded up to 3";
    EXPECT_EQ(playDay(0), 1);
    for (int day = 0; day < 2; ++day) EXPECT_EQ(playDay(0), 1);

    // The first week is over, so the change of 19 March holds until the 26th.
    for (int day = 22; day < 26; ++day) EXPECT_EQ(playDay(9), 1) << day;
    // The 9 levels were played on each of the 21st to the 24th, which makes 36. Spread over the
    // six days from the 20th to the 25th they give 6 a day, and the segment goes from 1 straight
    // to 3.
    EXPECT_EQ(playDay(0), 3) << "36 levels in the 6 days that are remembered";
    // Six past days and today.
    EXPECT_EQ(Parts().DataController->Data().ActivityDictionary.size(), 7u);
}

TEST_F(GoalsDayTest, AGoalThatTheGameCannotOfferGivesWayToOneThatItCan) {
    // Alternatives are tried in order: "c" is unavailable as well, so "d" is taken and the last
    // one is not needed. Goal 40 finds no available alternative and keeps "b", as does the day's
    // third goal, which was given none.
    Sequence.Tasks[39] = {"a", true, {"c", "d", "without a target"}};
    Sequence.Tasks[40] = {"b", true, {"c"}};
    Host->UnavailableGoals = {"a", "b", "c", "day14"};
    Launch();
    EXPECT_EQ(Goals(), "d 0/8, b 0/4, day14 0/1");
    EXPECT_TRUE(Ui().Data()->Goals[0]->IsAlt);
    Host->UnavailableGoals = {};
    // The choice holds for the day, even when "a" can be offered again.
    Launch();
    EXPECT_EQ(Goals(), "d 0/8, b 0/4, day14 0/1");
}

TEST_F(GoalsDayTest, ABalanceThatLacksSomethingGivesNoGoalsAndNoFreePicture) {
    const std::pair<Action, const char*> cases[] = {
        {[&] { Balance.Segments[0].IsDefault = false; }, "No segment is the default"},
        {[&] { Balance.Segments[0].Tasks.erase("b"); }, "A goal of today has no target"},
        {[&] { Sequence.Tasks.resize(41); }, "The sequence ends before today"}};
    const auto whole = std::pair(Balance, Sequence);
    for (const auto& [damage, report] : cases) {
        std::tie(Balance, Sequence) = whole;
        damage();
        // Without this, a start could go on with the balance cached in the round before. In the
        // first round nothing has been started yet, so there is no module.
        if (Module) TodaysGoalsPublicApi::ClearCacheManagerData(*Storage);
        Launch();
        // Asking for the segment once more must not report the same failure a second time.
        Parts().SegmentController->SyncActualSegment();
        EXPECT_EQ(WidgetState(), State::Hidden) << report;
        EXPECT_THAT(TakeFailures(), ElementsAre(HasSubstr(report)));
    }
    std::tie(Balance, Sequence) = whole;
    for (int start = 0; start < 2; ++start) Launch();
    EXPECT_EQ(Goals(), "a 0/2, b 0/4, day14 0/1") << "a mended balance helps on the same day";
}

TEST_F(GoalsDayTest, TheGoalsAreOfferedWithinTheServersLimits) {
    // Starting at 8 with 14 hours allotted, the goals end at 22. The cases stand on both sides of
    // each limit: 7:59 and 8:00, 21:59 and 22:00, 9 and 10 levels, the first day and the next.
    ServerSettings.Content = {
        {"tdg_min_levels", "10"}, {"tdg_min_days", "1"}, {"tdg_start_time", "8"}, {"tdg_allotted_time", "14"}};
    Launch();
    const std::tuple<DateTime, int, bool> cases[] = {
        {{2026, 3, 14, 21}, 10, false}, {{2026, 3, 15, 7, 59}, 10, false}, {{2026, 3, 15, 8}, 10, true},
        {{2026, 3, 15, 8}, 9, false},   {{2026, 3, 15, 21, 59}, 10, true}, {{2026, 3, 15, 22}, 10, false}};
    for (const auto& [time, levels, isOffered] : cases) {
        Host->CompletedLevels = levels;
        MoveClockTo(time);
        EXPECT_EQ(WidgetState(), isOffered ? State::Goals : State::Hidden) << time.ToText() << " " << levels;
    }
    EXPECT_EQ(Ui().EndTimeForGoals(), 22);
}

// A value of 0 switches off, 1 switches on, and 2 leaves it to the default. When off, no request
// may be sent either.
TEST_F(GoalsDayTest, TheConfigurationSwitchesTheModule) {
    for (const auto& [byDefault, value, isOn] :
         {std::tuple{true, 0, false}, {true, 2, true}, {false, 2, false}, {false, 1, true}}) {
        Settings->IsEnabledByDefault = byDefault;
        TakeRequests();
        Launch([&] { Config->Set("tdg_enabled", value); });
        EXPECT_EQ(TodaysGoalsController::IsInitialized(), isOn);
        EXPECT_EQ(TakeRequests().empty(), !isOn);
    }
    Settings->IsEnabledByDefault = true;
    Launch([&] {
        Config->Set("tdg_silent", true);
        Config->Set("tdg_game_banner_type", 3);
    });
    // A second initialization must not listen twice, or the single count below would read 2. While
    // silent, the goals count but the widget stays hidden.
    Module->Initialize();
    Count("a", 1);
    EXPECT_EQ(Goals(), "a 1/2, b 0/4, day14 0/1");
    EXPECT_EQ(WidgetState(), State::Hidden);
    EXPECT_EQ(Parts().ParametersProvider->GameBannerType(), TodaysGoalsGameBannerType::Disabled);
}

TEST_F(GoalsDayTest, WhatAnOlderVersionKeptInThePreferencesIsTakenOverOnce) {
    const auto keep = [&](const char* key, const std::string& json) { App->GetPreferences().Set(key, json); };
    const uint32_t today = ToUnixTimestamp(DateTime::Today());
    // Doubled braces stand for single ones in the JSON, and {0} puts today's time in three places,
    // so the old record counts as one of today.
    keep("TodaysGoalsDataController.Data",
         fmt::format(
             R"({{"ModuleInstallDate":86400,"CalculateSegmentDate":{0},"ActualSegmentIndex":1,"ActualDate":{0},)"
             R"("AnalyticsModel":null,"ActualModel":{{"EventsData":{{"c":3}}}},"ActivityDictionary":{{"{0}":2}}}})",
             today));
    keep("TodaysGoalsSegmentController.Data",
         fmt::format(R"({{"Date":{},"Tasks":[{{"Id":"c","Alt":null}},{{"Id":"d"}},{{"Id":"a"}}]}})", today));
    // Index 0 of sequence 2 is the picture that was used last, so 22 comes next and not 21.
    keep("TodaysGoalsLevelsProvider.Data", R"({"ActualSequence":2,"ActualLevelIndex":0})");
    // One unreadable entry is reported and starts anew, while the other three are still taken
    // over.
    keep("TodaysGoalsRewardsDataController.Data", "no JSON");
    Settings->UiSettings.CanShowWhatsNewPopup = true;
    Launch();
    EXPECT_THAT(TakeFailures(), ElementsAre(HasSubstr("parse_error TodaysGoalsRewardsDataWrapper")));
    EXPECT_EQ(Goals(), "c 3/7, d 0/8, a 0/4");
    Ui().UpdateWidgetState(false);
    EXPECT_THAT(Host->TakeAsked(), ElementsAre("what's new"));
    EXPECT_EQ(PlaySecretLevel(), "level 22");

    Launch();
    EXPECT_EQ(Ui().UpdateWidgetState(false), State::Completed);
    EXPECT_THAT(Host->TakeAsked(), IsEmpty());
}

TEST_F(GoalsDayTest, ADamagedRecordIsReportedAndStartsAnew) {
    Launch();
    Count("a", 1);
    const std::string folder = TodaysGoalsFile::Directory();
    Restart();
    for (const auto& file : std::filesystem::directory_iterator(folder)) {
        // Each file whose name begins like this is damaged, so no intact one of them is left to
        // read.
        if (file.path().filename().string().starts_with("common_data")) WriteWholeFile(file.path(), BytesOf("damaged"));
    }
    Launch();
    EXPECT_THAT(TakeFailures(), testing::Contains(HasSubstr("read_exception TodaysGoalsData")));
    EXPECT_EQ(Goals(), "a 0/2, b 0/4, day14 0/1");
}

}  // namespace
}  // namespace vellicor::goals

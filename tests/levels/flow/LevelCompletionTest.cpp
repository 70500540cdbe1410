/*
 * Completes levels of each type and compares, in order, what the rest of the game is told about
 * it. The notes come from the fakes of the base fixture, which write to one shared list, and from
 * listeners that the tests add themselves. Most checks complete the same level twice, because a
 * repeated completion must not count again. The last tests ask the strategies directly for their
 * names, rewards and messages.
 */
#include "levels/flow/LevelCompletedCommand.h"
#include "tests/levels/flow/LevelFlowTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::levels {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct LevelCompletionTest : LevelFlowTest {
    Texts Complete() {
        // Returns everything noted since the list was last taken, including notes from before the
        // command.
        std::make_shared<LevelCompletedCommand>()->Execute();
        return TakeTold();
    }
};

TEST_F(LevelCompletionTest, CountsTheLevelAndTellsEverybodyInOrder) {
    LevelModel& level = Play(2, LevelType::Progression, 1);
    level.Data->SetPiecesCount(1);
    level.MatchPiece("1a");
    level.Data->SetWasUsedHint(true);
    level.Data->SetWasRestarted(true);
    auto listen = [this](const char* name) {
        return [this, name](LevelModel* completed, bool wasUsedHint) {
            // The note has the number of matched pieces at the moment of the call: 1 shows that
            // listeners still see the finished board, although the progress is 0 once the command
            // is done. The restart flag set above is already cleared by then, so no note ends in
            // "restarted".
            Told.push_back(std::string(name) + (wasUsedHint ? " with hint " : " ") +
                           std::to_string(completed->Data->IdsOfMatchedPieces().size()) +
                           (completed->Data->WasRestarted() ? " restarted" : ""));
        };
    };
    Events->OnLevelComplete.AddCall(Main.get(), listen("complete"));
    Events->OnAfterLevelComplete.AddCall(Main.get(), listen("after"));

    EXPECT_THAT(Complete(), ElementsAre("goals: any", "events: 2 of type 0 after 0", "events: count", "tournaments",
                                        "achievement", "complete with hint 1", "after with hint 1"));
    EXPECT_TRUE(level.Data->IsCompleted && level.Data->IsFirstComplete && Main->IsLastLaunchedLevelCompleted());
    EXPECT_EQ(Player->CompletedLevelsCount(), 1);
    EXPECT_EQ(Player->TotalCompletedLevelsCount(), 1);
    EXPECT_EQ(level.Data->Progress(), 0);

    // The second completion still reaches goals, tournaments and listeners, but not the events or
    // the achievement, and the total stays at 1.
    EXPECT_THAT(Complete(), ElementsAre("goals: any", "tournaments", "complete with hint 0", "after with hint 0"));
    EXPECT_FALSE(level.Data->IsFirstComplete);
    EXPECT_EQ(Player->TotalCompletedLevelsCount(), 1);
}

TEST_F(LevelCompletionTest, AFeatureThatFailsKeepsNeitherTheOthersNorThePlayer) {
    ExpectLogged("a broken feature");
    LevelModel& level = Play(2, LevelType::Progression, 1);
    level.Data->SetPiecesCount(1);
    level.MatchPiece("1a");
    // Added first, so that the second listener is reached only if the exception doesn't end the
    // round of calls.
    Events->OnLevelComplete.AddCall(Main.get(), [](auto&&...) { throw std::runtime_error("a broken feature"); });
    Events->OnLevelComplete.AddCall(Main.get(), [&](auto&&...) { Told.push_back("another listener"); });
    EXPECT_THAT(Complete(), testing::Contains("another listener"));
    EXPECT_EQ(level.Data->Progress(), 0);
}

TEST_F(LevelCompletionTest, EveryTypeTellsWhoItConcerns) {
    struct Row {
        int Id;
        LevelType Type;
        int Place;
        // What is told the first time and at a repetition, without the closing notes that all
        // types share.
        Texts First, Again;
    };
    // The 7.9 seconds passed below are told as 7, and the count 2 comes from the two hints.
    const std::string events = " after 7 Hint=2";
    const Row rows[] = {
        {1, LevelType::Progression, 0, {"events: tutorial", "goals: any"}, {"goals: any"}},
        {8,
         LevelType::DC,
         -1,
         {"challenge of 04.03", "goals: any", "events: 8 of type 1" + events, "events: count"},
         {"challenge of 04.03", "goals: any"}},
        {9,
         LevelType::TodaysGoals,
         -1,
         {"goals: own after 7", "events: 9 of type 3" + events, "events: count"},
         {"goals: own after 7"}},
        {10,
         LevelType::EventCore,
         -1,
         {"event level after 7 Hint=2", "goals: any", "events: 10 of type 4" + events, "events: count"},
         {"event level after 7 Hint=2", "goals: any"}},
        {507,  // the challenge of that day
         LevelType::Extra,
         -1,
         {"goals: any", "events: 507 of type 5" + events, "events: count", "challenge of 07.03"},
         {"goals: any", "challenge of 07.03"}},
        {11, LevelType::Debug, -1, {"goals: any", "events: 11 of type 6" + events, "events: count"}, {"goals: any"}},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.Id);
        LevelModel& level = Play(row.Id, row.Type, row.Place);
        for (int i = 0; i < 2; ++i) Player->IncreaseBoosterUsageCounter(row.Id, savedata::BoosterType::Hint);
        Time->Pass(7.9);
        Texts first = row.First, again = row.Again;
        // These close the list for each type, but the achievement belongs to the first completion
        // only.
        first.insert(first.end(), {"tournaments", "achievement"});
        again.push_back("tournaments");
        EXPECT_EQ(Complete(), first);
        EXPECT_EQ(Complete(), again);
        EXPECT_TRUE(level.Data->IsCompleted);
    }
    // Of the six levels just the progression one counts as regular. Each adds one to the total,
    // though it was completed twice.
    EXPECT_EQ(Player->CompletedLevelsCount(), 1);
    EXPECT_EQ(Player->TotalCompletedLevelsCount(), 6);
}

TEST_F(LevelCompletionTest, TheEndOfTheRegularLevelsIsReportedOnce) {
    // With one level counted already, place 1 makes two and place 2 completes the three of the
    // catalogue. Repeating place 2 is no first completion, so the end isn't told again.
    Player->SetCompletedLevelsCount(1);
    auto endsAt = [&](int place) {
        Play(place + 1, LevelType::Progression, place);
        Texts told = Complete();
        return std::ranges::count(told, "dead end") == 1;
    };
    EXPECT_FALSE(endsAt(1));
    EXPECT_TRUE(endsAt(2));
    EXPECT_FALSE(endsAt(2));
}

TEST_F(LevelCompletionTest, TheLastUncompletedLevelIsRemembered) {
    LevelModel& level = Play(3, LevelType::Progression, 2);
    // Called directly, without a real match, since matching is what stores the place. Completing
    // the level then moves the stored index from 2 to 0.
    Strategies->Get(LevelType::Progression).OnPieceMatched(level, 0.5f);
    EXPECT_EQ(Player->LastPlayedLevelIndex(), 2);
    Complete();
    EXPECT_EQ(Player->LastPlayedLevelIndex(), 0);
}

TEST_F(LevelCompletionTest, WhatTypesAreCalledAndWorth) {
    struct Row {
        LevelType Type;
        const char *Mode, *Goal;
        int Stars;
        const char* Button;
    };
    const Row rows[] = {
        {LevelType::Progression, "progression", "tg_regular_lvls", 3, "win_screen_next"},
        {LevelType::DC, "daily", "tg_dc_lvls", 2, "win_screen_continue"},
        {static_cast<LevelType>(2), "progression", "tg_regular_lvls", 3, "win_screen_next"},
        {LevelType::TodaysGoals, "secret_level", "", 3, "win_screen_next"},
        {LevelType::EventCore, "event_level", "tg_liveops_lvls", 2, "win_screen_next"},
        {LevelType::Extra, "special_level", "", 3, "win_screen_next"},
        {LevelType::Debug, "debug_level", "", 0, "win_screen_next"},
    };
    for (const Row& row : rows) {
        SCOPED_TRACE(row.Mode);
        ILevelStrategy& strategy = Strategies->Get(row.Type);
        EXPECT_EQ(strategy.AnalyticsMode(), row.Mode);
        EXPECT_EQ(strategy.GetTournamentStars(), row.Stars);
        EXPECT_EQ(strategy.GetWinScreenButtonLockKey(), row.Button);
        std::string goal;
        // The value is written as that many plus signs before the id, so a value of 1 gives
        // "+tg_dc_lvls". An extra call or another value would change the text, and types without a
        // goal must leave it empty.
        strategy.HandleLevelCompletedForTdg([&](const std::string& id, int value) { goal.append(value, '+') += id; });
        EXPECT_EQ(goal, *row.Goal ? std::string("+") + row.Goal : "");
        // A strategy has to get by without a callback, too.
        strategy.HandleLevelCompletedForTdg({});
    }
}

TEST_F(LevelCompletionTest, TheCleanerLearnsWhichEventALevelBelongsTo) {
    Time->SetLocal({2026, 3, 4});
    Texts told;
    auto tell = [&](const std::string& type, const std::string& event, int level) {
        told.push_back(type + " " + event + " " + std::to_string(level));
    };
    for (LevelType type : {LevelType::Progression, LevelType::TodaysGoals, LevelType::EventCore}) {
        LevelModel& level = Play(7, type);
        Strategies->Get(type).HandleLevelStartedForCleaner(level, tell);
        // Set only after the start, so the event level has nothing to tell there and names event
        // 31 at its completion. TodaysGoals tells the local date both times, and Progression
        // nothing. The reset lets the next type start without a request.
        LiveEvents->Request = {107, 31, "7", 1};
        Strategies->Get(type).HandleLevelCompletedForCleaner(level, tell);
        LiveEvents->Request.reset();
    }
    EXPECT_THAT(told, ElementsAre("TodaysGoals 4.3.2026 7", "TodaysGoals 4.3.2026 7", "EventCore 31 7"));
}

}  // namespace
}  // namespace vellicor::levels

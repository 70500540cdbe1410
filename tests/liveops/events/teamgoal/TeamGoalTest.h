#pragma once

#include <gmock/gmock.h>

#include "liveops/events/teamgoal/TeamGoalController.h"
#include "tests/liveops/events/ChangedPackages.h"
#include "tests/support/Digger.h"

namespace vellicor::teamgoal {

// The shipped event in the whole game, on its first morning. Moves are made by decree, without the screen.
class TeamGoalTest : public testing::Test {
protected:
    using Words = events::Words;
    static constexpr uint32_t FirstMoves = 12;

    explicit TeamGoalTest(std::string scenario = "team-goal", std::string device = "phone")
        : Game({.Scenario = std::move(scenario), .Device = std::move(device), .Scale = 0.25f}) {}

    static TeamGoalController& Type() { return *TeamGoalController::Instance(); }
    static std::shared_ptr<TeamGoalEvent> Running() { return tests::Digger::RunningEvent(); }
    static TeamGoalEventDataModel& Data() { return Running()->Data(); }
    void AwaitEvent() {
        Game.Expect("the event's launch", [] { return Running() != nullptr; });
    }
    void AwaitBanner() {
        AwaitEvent();
        Running()->OnBannerShown();
    }

    // Replaces the field in play with a closed one.
    static void LayOut(uint32_t size, std::vector<TeamGoalJewelDataModel> jewels) {
        *Data().Progress = {.Id = 77, .FieldSize = size, .Jewels = std::move(jewels), .IsLevelStarted = true};
        Running()->LevelsProvider().GetActualLevelSave();
    }
    // Opens the closed cells of the field's first jewel.
    static void DigUpJewel() {
        const auto event = Running();
        const auto field = event->Data().Progress;
        for (Cell cell : field->ClosedCells(field->Jewels.at(0))) ASSERT_TRUE(event->Progress().MakePlayerMove(cell));
    }
    static size_t PlannedMoves() {
        size_t count = 0;
        for (const TeamGoalBotDataModel& bot : Data().Bots) count += bot.Moves.size();
        return count;
    }

    Words Reports(const std::string& prefix, const Words& parameters) {
        return events::TakeReportValues(Sent, "team-goal", prefix, parameters);
    }
    Words Complaints() { return events::TakeComplaints(Sent, "team-goal"); }

    tests::Tour Game;
    tests::SentEvents Sent{Game};
};

}  // namespace vellicor::teamgoal

#pragma once

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/events/postcardleaderboards/PostcardsLeaderboardsController.h"
#include "services/server/Server.h"
#include "tests/liveops/events/ReportValues.h"
#include "tests/touring/Tour.h"

namespace vellicor::postcardleaderboards {

// The whole game before the real leaderboard server, with a shipped event that has launched and got its first board.
class LeaderboardsTest : public testing::Test {
protected:
    using Words = events::Words;

    explicit LeaderboardsTest(const char* scenario = "postcard-leaderboards", TimeSpan utcOffset = {})
        : Game({.Scenario = scenario, .Scale = 0.25f, .UtcOffset = utcOffset}) {
        AwaitLaunch();
        Shipped = Launched()->Config();
        Pass(60);
        TakeResults();
    }

    static PostcardsLeaderboardsController& Type() { return *PostcardsLeaderboardsController::Instance(); }
    static std::shared_ptr<PostcardsLeaderboardsEvent> Launched() {  // the newest event that has launched, or null
        std::shared_ptr<PostcardsLeaderboardsEvent> newest;
        if (!PostcardsLeaderboardsController::Instance()) return nullptr;
        for (const auto& event : Type().Events()) newest = event->IsCanShowFullUi() ? event : newest;
        return newest;
    }
    static PostcardsLeaderboardsEventBackendController& Boards() { return Launched()->BackendController(); }

    static void AnswerWith(const services::Reply& reply) {
        services::Server::Current().Host("leaderboards").Post("/v1/*", [reply](auto&) { return reply; });
    }
    void AwaitLaunch() {
        services::Server::Current().Watch([this](const services::Request& request) {
            if (request.Service == "leaderboards" && request.Method == "POST") _requests.push_back(request);
        });
        Game.Expect("the event's launch", [] { return Launched() != nullptr; });
        Settle();
    }
    void Restart() {
        Game.KillAndRestart();
        AwaitLaunch();
    }
    void Settle() { Game.Frames(5); }
    void Pass(double seconds) {
        Game.Skip(seconds);
        Game.Seconds(1.2);
    }

    // Completes levels of the current stage by decree, and lets the answers arrive.
    void Win(int levels) {
        for (const auto event = Launched(); levels > 0; --levels) {
            events::StageProgress& progress = event->Progress();
            progress.GetStageLevelProgressDatas(progress.CurrentStageIndex());
            progress.LevelCompleted(progress.GetNextLevels(1).at(0));
        }
        Settle();
    }

    // Returns the results that have reached the server since the last call, sorted. "0: 4 done" is the first stage.
    Words TakeResults() {
        Words results;
        for (const services::Request& request : std::exchange(_requests, {})) {
            const auto result = request.Record<StageResult>();
            results.push_back(
                fmt::format("{}: {}{}", request.Path.back(), result->Levels, result->IsCompleted ? " done" : ""));
            LastRequest = request;
        }
        std::ranges::sort(results);
        return results;
    }
    // Returns the event's awards that the player has: "0" is that of the first stage, "0 100 1" the same with gold.
    Words Shelf() const {
        Words shelf;
        for (const auto& won : ProjectContext::GetInstance<awards::AwardsManager>()->DataManager().Data().EventModels) {
            const auto award =
                std::ranges::find(Shipped.Awards, won->AwardId, &events::MasterConfigEventAward::AwardId);
            if (award == Shipped.Awards.end()) continue;
            shelf.push_back(std::to_string(award->Value));
            for (const auto& [key, value] : won->AdditionalParams) shelf.back() += fmt::format(" {}", value);
        }
        return shelf;
    }
    Words Reports(const std::string& prefix, const Words& parameters) {
        return events::TakeReportValues(Sent, "postcard-leaderboards", prefix, parameters);
    }

private:
    std::vector<services::Request> _requests;  // outlives the game, whose server fills it

protected:
    tests::Tour Game;
    tests::SentEvents Sent{Game};
    events::MasterConfigEvent Shipped;
    services::Request LastRequest;
};

}  // namespace vellicor::postcardleaderboards

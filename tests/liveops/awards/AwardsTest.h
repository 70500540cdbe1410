/*
 * Runs the game against a small catalogue of test awards, so that tests can claim them and look at
 * the outcome. Begin installs the catalogue and a request watcher, runs the test's own preparation
 * and then waits for the services to start. Restart stops the game, lets the test change files
 * while nothing runs, and goes through Begin again. Shelf and TakeRequests turn the outcome into
 * plain strings: the stored awards with their states, and the requests made to the awards and
 * profile services.
 */
#pragma once

#include <gmock/gmock.h>

#include "core/data/IDataProvider.h"
#include "core/di/ProjectContext.h"
#include "core/utils/ApplicationUtils.h"
#include "desktop/Launch.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "services/AwardsService.h"
#include "services/server/Server.h"
#include "tests/support/Game.h"
#include "tests/support/SentEvents.h"

namespace vellicor::awards {

inline constexpr uint32_t MarchCup = 202603, Medal = 1000001, Bronze = 1000002, Gold = 1000003, Trophy = 2000007;
inline constexpr uint32_t FirstTrophy = 2000100;  // of a long range

// Puts a catalogue with awards of every kind in front of the shipped one. The daily challenge gets no months,
// so that only the test claims cups.
inline void ServeTestAwards() {
    services::Server::Current().Fail("daily", services::Fault::Down);
    services::AddAwardsService(services::Server::Current(), [] {
        std::vector<services::AuthoredAward> awards = {
            {.Month = 3, .Type = "dc"},
            {.Id = Medal, .Type = "liveops", .Title = {{"en", "Cats"}, {"de", "Katzen"}}, .LegacyId = "ctm_fancycats"},
            {.Id = Bronze, .Type = "liveops", .SetId = 1, .Weight = 3, .LegacyId = "lo_spring"},
            {.Id = Gold, .Type = "liveops", .SetId = 1, .Weight = 5},
            {.Id = Trophy, .Type = "tournaments"},
            {.Id = FirstTrophy, .LastId = FirstTrophy + 499, .Type = "tournaments"},
        };
        for (auto& award : awards) award.Pictures = "trophy";
        return services::AwardsCatalogue(awards);
    });
}

inline AwardsManager& Awards() {
    return *ProjectContext::GetInstance<AwardsManager>();
}

// "202603 Locked flagged" for each award of the record.
inline std::vector<std::string> Shelf() {
    std::vector<std::string> shelf;
    for (const auto& award : Awards().DataManager().Data().AllAwards()) {
        shelf.push_back(std::to_string(award->AwardId) + " " + EnumName(award->State) +
                        (award->IsSyncRequired ? " flagged" : ""));
    }
    return shelf;
}

// The whole game before the real services.
class AwardsTest : public testing::Test {
protected:
    using Fault = services::Fault;

    void SetUp() override { Begin(); }
    // The catalogue and the watcher go in before prepare runs, so a fault set there is applied on
    // top of them. All three come before the wait, so that requests sent while the services start
    // are recorded too.
    void Begin(const Action& prepare = {}) {
        ServeTestAwards();
        Server().Watch([this](const services::Request& request) {
            if (request.Service == "awards" || request.Service == "profile")
                _requests.push_back(request.Method + " " + request.Service + request.Path);
        });
        Call(prepare);
        Player.WaitUntil("the services", desktop::HaveServicesStarted);
        Settle();
    }
    void Restart(const Action& prepare = {}, const Action& whileClosed = {}) {
        Player.Stop();
        Call(whileClosed);
        // Emptied between Stop and Start, so that the next TakeRequests returns requests of the
        // new run alone.
        _requests.clear();
        Player.Start();
        Begin(prepare);
    }
    void Settle() { Player.Frames(10); }
    void Claim(uint32_t id, AwardParams params = {}) { Awards().ClaimAward({id, AwardType::Event, true, params}); }

    // Deletes the files of one record of the awards while the game is closed.
    void RestartWithout(const std::string& record, const Action& prepare = {}) {
        // The init capture asks the manager for its folder at once, while the game still runs. The
        // body runs after Stop and needs only the stored path.
        Restart(prepare, [&, folder = Awards().DataManager().CachePath()] {
            for (const auto& file : std::filesystem::directory_iterator(folder)) {
                // This compares the beginning of the name, so every file or folder whose name
                // begins with the record's goes as well.
                if (file.path().filename().string().starts_with(record)) std::filesystem::remove_all(file);
            }
        });
    }

    static services::Server& Server() { return services::Server::Current(); }
    static IDataProvider& Stored() { return *ProjectContext::GetInstance<IDataProvider>(); }
    std::vector<std::string> TakeRequests() { return std::exchange(_requests, {}); }

private:
    // Declared before Player, and therefore destroyed after it: the watcher writes here for as
    // long as the game can still send requests.
    std::vector<std::string> _requests;

protected:
    tests::GamePlayer Player{{.Scale = 0.5f}};
    tests::SentEvents Sent{Player};
};

}  // namespace vellicor::awards

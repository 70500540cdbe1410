#pragma once

#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "liveops/adapters/events/EventsAdapterApi.h"
#include "tests/liveops/events/ChangedPackages.h"
#include "tests/support/RunningWorldMap.h"
#include "tests/support/WonAwards.h"

namespace vellicor::worldmap {

// A valid balance whose points have these costs. A win earns 2 tickets, a video 1, and the packs bring 6 and 20.
inline WorldMapBalanceData SampleMap(const std::vector<uint32_t>& costs) {
    WorldMapBalanceData balance{2, 1, 6, 20};
    for (size_t i = 0; i < costs.size(); ++i) {
        balance.Points.push_back({std::to_string(1501 + i), costs[i], fmt::format("place_{}", i)});
    }
    return balance;
}

// The whole game, with the shipped world map launched.
class WorldMapTest : public testing::Test {
protected:
    using Words = events::Words;

    explicit WorldMapTest(const char* scenario = "world-map-underway") : Game({.Scenario = scenario, .Scale = 0.25f}) {
        AwaitLaunch();
        Shipped = Map().Config();
    }

    static WorldMapController& Type() { return *WorldMapController::Instance(); }
    static WorldMapEvent& Map() { return *Ref(tests::RunningWorldMap().get()); }
    static uint32_t Tickets() { return Map().Wallet().Balance(); }
    static adapters::EventsAdapterApi& Api() { return *ProjectContext::GetInstance<adapters::EventsAdapterApi>(); }

    void AwaitLaunch() {
        Game.Expect("the event's launch", [] { return tests::RunningWorldMap() != nullptr; });
    }
    void OpenMap() {
        Game.Take({"screen=gallery_screen", "wait=1", "tap=WorldMapBanner", "screen=ge_screen", "wait=1"});
    }

    // As in "xo. 7", where x is finished, o is unlocked, and 7 are the tickets.
    static std::string Standing(const WorldMapEvent& event = Map()) {
        std::string signs;
        for (const auto& point : event.Data().Points) signs += ".ox"[static_cast<int>(point.Status)];
        return fmt::format("{} {}", signs, event.Wallet().Balance());
    }
    bool HasAward() const { return tests::HasAward(Shipped.Awards[0].AwardId); }

    static storage::Bytes Packed(const WorldMapBalanceData& balance) {
        return storage::JexoSerializer::Serialize(balance);
    }
    // Configures the shipped event under a new id and with another levels package, and waits for its download.
    std::shared_ptr<WorldMapEvent> Configure(const events::PackageFiles& files) {
        Sent.Take();
        events::ConfigureChanged(Game, Type(), Shipped, ++_lastId, events::EventPackageType::Levels,
                                 events::KivOf(files));
        return Type().GetEvent(_lastId);
    }
    // The same with one balance for every player and the shipped pictures. The reports of the launch are taken.
    std::shared_ptr<WorldMapEvent> Launch(const WorldMapBalanceData& balance) {
        events::PackageFiles files = {{"catalog", Api().GetBalanceBytesFromLevelPack(122, Shipped.Id(), "catalog")}};
        for (int segment = 1; segment <= 5; ++segment) files[fmt::format("segment{}", segment)] = Packed(balance);
        const auto event = Configure(files);
        Sent.Take();
        return event;
    }

    Words Reports(const std::string& prefix, const Words& parameters) {
        return events::TakeReportValues(Sent, "world-map", prefix, parameters);
    }
    Words Complaints() { return events::TakeComplaints(Sent, "world-map"); }

    tests::Tour Game;
    tests::SentEvents Sent{Game};
    events::MasterConfigEvent Shipped;

private:
    uint32_t _lastId = 0;
};

}  // namespace vellicor::worldmap

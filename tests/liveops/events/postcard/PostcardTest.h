#pragma once

#include <fmt/format.h>
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "liveops/events/postcard/PostcardController.h"
#include "savedata/player/PlayerData.h"
#include "storage/serializer/JexoSerializer.h"
#include "tests/liveops/events/ChangedPackages.h"
#include "tests/support/WonAwards.h"

namespace vellicor::postcard {

// A valid balance whose levels are called "0-0", "0-1", …, "1-0". With a price they are bought, and a win pays 10.
inline PostcardEventBalanceData SampleBalance(std::vector<uint32_t> stageSizes, uint32_t price = 0) {
    PostcardEventBalanceData balance;
    balance.Meta.LevelsMode = price > 0 ? events::ThroughProgressMode : 0;
    balance.Payments.emplace_back().Value = 10;
    for (uint32_t stage = 0, total = 0; stage < stageSizes.size(); ++stage) {
        auto& levels = balance.Stages.emplace_back().Levels;
        for (uint32_t cell = 0; cell < stageSizes[stage]; ++cell) {
            levels.push_back({{{.LevelId = fmt::format("{}-{}", stage, cell), .Unlock = price}}});
        }
        balance.Awards.push_back({{{stage, total += stageSizes[stage]}}});
    }
    return balance;
}

// What the running game holds, on whichever device it runs.
struct PostcardsOfGame {
    static PostcardController& Type() { return *PostcardController::Instance(); }
    static std::shared_ptr<PostcardEvent> Launched() {  // the newest event that has launched, or null
        std::shared_ptr<PostcardEvent> newest;
        if (!PostcardController::Instance()) return nullptr;
        for (const auto& event : Type().Events()) newest = event->IsCanShowFullUi() ? event : newest;
        return newest;
    }
    static void AwaitLaunch(tests::Player& game) {
        game.WaitUntil(
            "the event's launch", [] { return Launched() != nullptr; }, 1200);
    }

    // As in "stage 1: x.~. 7 keys", where x is a complete cell and ~ a begun one.
    static std::string Standing(const std::shared_ptr<PostcardEvent>& event = Launched()) {
        events::StageProgress& progress = event->Progress();
        std::string cells;
        for (const events::StageLevel& level : progress.GetStageLevelProgressDatas(progress.CurrentStageIndex())) {
            cells += level->IsComplete() ? 'x' : level->LevelProgress > 0 ? '~' : '.';
        }
        return fmt::format("stage {}: {} {} keys", progress.CurrentStageIndex(), cells, event->Wallet().Balance());
    }
    static bool Buy(uint32_t cell, bool saveAndSend = true) {
        uint32_t price = 0;
        return Launched()->TryPurchaseLevel(Launched()->Progress().CurrentStageIndex(), cell, price, saveAndSend);
    }

    static std::vector<uint32_t> WonStages(const events::MasterConfigEvent& config) {
        std::vector<uint32_t> stages;
        for (const uint32_t won : tests::WonAwards()) {
            for (const auto& award : config.Awards) {
                if (award.AwardId == won) stages.push_back(award.Value);
            }
        }
        return stages;
    }
    static int HintCount() {
        return ProjectContext::GetInstance<savedata::PlayerData>()->GetBoosterCount(savedata::BoosterType::Hint);
    }
};

// The whole game, with a shipped postcard event that has launched.
class PostcardTest : public testing::Test, protected PostcardsOfGame {
protected:
    using Words = events::Words;
    using Balances = events::PackageFiles;

    explicit PostcardTest(const char* scenario = "postcard-keys", Action begin = {})
        : Game({.Scenario = scenario, .Scale = 0.25f, .Begin = std::move(begin)}) {
        AwaitLaunch(Game);
        Shipped = Launched()->Config();
    }

    static storage::Bytes Packed(const PostcardEventBalanceData& balance) {
        return storage::JexoSerializer::Serialize(balance);
    }

    // Configures the shipped event under a new id and with another levels package, and waits for its download.
    std::shared_ptr<PostcardEvent> Configure(const Balances& balances) {
        Sent.Take();
        events::ConfigureChanged(Game, Type(), Shipped, ++_lastId, events::EventPackageType::Levels,
                                 events::KivOf(balances));
        return Type().GetEvent(_lastId);
    }
    // The same with one balance for the segments that have no other. The reports of the launch are taken.
    std::shared_ptr<PostcardEvent> Launch(const PostcardEventBalanceData& balance, Balances others = {}) {
        for (const char* name : {"postcard_balance_1", "postcard_balance_2"}) others.emplace(name, Packed(balance));
        const auto event = Configure(others);
        Sent.Take();
        return event;
    }

    Words Reports(const std::string& prefix, const Words& parameters) {
        return events::TakeReportValues(Sent, "postcard", prefix, parameters);
    }

    tests::Tour Game;
    tests::SentEvents Sent{Game};
    events::MasterConfigEvent Shipped;

private:
    uint32_t _lastId = 0;
};

}  // namespace vellicor::postcard

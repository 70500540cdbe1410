#pragma once

#include <gmock/gmock.h>

#include "app/store/StoreController.h"
#include "core/di/ProjectContext.h"
#include "core/utils/ApplicationUtils.h"
#include "economy/IapEconomyWrapper.h"
#include "host/DesktopHost.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/SentEvents.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {

// The four amounts of a wallet.
struct Purse {
    int Coins = 0, Hints = 0, Skipits = 0, FocusPasses = 0;

    bool operator==(const Purse&) const = default;
    friend std::ostream& operator<<(std::ostream& out, const Purse& purse) {
        return out << purse.Coins << " coins, " << purse.Hints << " hints, " << purse.Skipits << " skipits, "
                   << purse.FocusPasses << " passes";
    }
};

// The whole game with its economy. It has run no frame yet, so a test can still change what the first start meets.
struct EconomyGame : Tour {
    using PurchaseAnswer = host::HostSettings::PurchaseAnswer;

    // `params` changes the economy's parameters: R"({"starting_coins": 0})".
    explicit EconomyGame(const char* params = "{}", const char* answers = "{}",
                         Setup setup = {.Scenario = "economy-2", .Scale = 0.25f})
        : Tour(std::move(setup)) {
        ForgetRecords("iap_economy");  // the start that has stored the scenario's progress has made a wallet too
        JsonValue& configured = GetScenario().Configuration["iap_economy"];
        configured.Patch(JsonValue::Parse(params));
        GetScenario().Answers.Patch(JsonValue::Parse(R"({"Purchases": "Bought", "Ads": {"Seconds": 0.5}})"));
        GetScenario().Answers.Patch(JsonValue::Parse(answers));
        Start();
    }

    // Stops the game, which has nothing saved of them when it starts again.
    void ForgetRecords(const std::string& beginning) {
        const std::filesystem::path saves = ApplicationUtils::SaveDirectory();
        Stop();
        for (const auto& file : std::filesystem::directory_iterator(saves)) {
            if (file.path().filename().string().starts_with(beginning)) std::filesystem::remove(file);
        }
    }

    template <class T>
    static T& Service() {
        return *ProjectContext::GetInstance<T>();
    }
    static economy::IapEconomyWrapper& Wrapper() { return Service<economy::IapEconomyWrapper>(); }
    static economy::IapEconomyController& Economy() { return *Wrapper().Controller(); }
    static economy::PurchaseItemConstructor& Items() { return *Wrapper().ItemConstructor(); }
    static host::Device& Device() { return host::DesktopHost::Running().GetDevice(); }

    static Purse Wallet() {
        using enum app::PurchaseItemCurrencyId;
        return {Economy().GetCurrency(Coin), Economy().GetCurrency(Hint), Economy().GetCurrency(Skipit),
                Economy().GetCurrency(FocusPass)};
    }
    // Begins a purchase without any window.
    static economy::PurchaseTask::Pointer Buy(economy::PurchaseItem::Pointer item) {
        return Wrapper().PurchaseHandler()->ProcessPurchase(std::move(item), app::PurchasePlacement::MainStore);
    }
    // Returns "bought", "waiting" or the error.
    static std::string Outcome(const economy::PurchaseTask::Pointer& task) {
        if (!task->Result()) return "waiting";
        return task->Result()->IsSuccess() ? "bought" : task->Result()->ErrorMessage->ToString();
    }

    // Waits until the economy has been started and has had its first frame.
    void AwaitEconomy() {
        WaitUntil("the economy", [] { return bool(ProjectContext::TryGetInstance<game::ICurrencyEvents>()); });
        Frames(2);
    }
    void AwaitShop() {
        AwaitEconomy();
        WaitUntil("the economy's bundle", [] { return Economy().IsResourcesLoaded(); });
    }
    void AwaitGallery() {
        AwaitShop();
        Take({"screen=gallery_screen", "wait=0.5"});
    }

    SentEvents Sent{*this};
};

}  // namespace vellicor::tests

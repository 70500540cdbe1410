/*
 * Checks that a paid purchase survives restarts until a handler reports it delivered. Purchases
 * are put into the controller, the game is killed and started again, and a scripted handler
 * records what it is offered while it refuses, throws or accepts. A last restart shows that
 * nothing accepted comes back.
 */
#include <gmock/gmock.h>

#include "app/store/InAppRestoreController.h"
#include "tests/app/ads/AdsGame.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::app {
namespace {

using testing::ElementsAre;

struct ScriptedRestoreHandler : Object, IInAppRestoreHandler {
    bool TryRestore(const PaidPurchase& purchase) override {
        Offers.push_back(purchase.ProductId);
        return Answer(purchase);
    }

    // Must be set before the handler is added: adding it already offers the kept purchases, and an
    // empty function throws when called.
    std::function<bool(const PaidPurchase&)> Answer;
    std::vector<std::string> Offers;
};

TEST(InAppRestoreControllerTest, APurchaseIsKeptUntilAHandlerHasDeliveredIt) {
    tests::AdsGame game("five-pictures");
    game.Service<InAppRestoreController>().KeepUnfinished({"small", "1"});
    game.Service<InAppRestoreController>().KeepUnfinished({"big", "2"});
    game.Take({"kill", "screen=gallery_screen"});
    // Fetched again, because the reference used before the kill belongs to the earlier run.
    auto& payments = game.Service<InAppRestoreController>();
    payments.KeepUnfinished({"small", "1"});  // the store repeats itself

    const auto handler = std::make_shared<ScriptedRestoreHandler>();
    ExpectLogged("no room for it");
    handler->Answer = [](const PaidPurchase& purchase) {
        if (purchase.ProductId == "big") throw std::runtime_error("no room for it");
        return false;
    };
    payments.AddHandler(handler);
    // Registering the same handler twice brings no second round of offers. The exception for big
    // doesn't keep small from being offered either, and both stay kept.
    payments.AddHandler(handler);
    EXPECT_THAT(std::exchange(handler->Offers, {}), ElementsAre("big", "small"));

    // Delivering may make a handler ask for the kept purchases again.
    handler->Answer = [&](const PaidPurchase&) {
        // This nested call comes while a purchase is still being delivered; it must neither offer
        // that one again nor recurse without end.
        payments.RetryCached(*handler);
        return true;
    };
    payments.RetryCached(*handler);
    EXPECT_THAT(handler->Offers, ElementsAre("big", "small"));
    game.Take({"kill", "screen=gallery_screen"});
    EXPECT_THAT(game.Service<InAppRestoreController>().Unfinished(), testing::IsEmpty());
}

}  // namespace
}  // namespace vellicor::app

/*
 * Checks how long callbacks hold on to the object they work on. WhileAlive lets go with the owner,
 * while Shared is itself an owner for as long as the callback exists.
 */
#include <gtest/gtest.h>

#include "engine/Object.h"

namespace vellicor::engine {

namespace {

struct Purse : Object {
    int Coins = 0;
    void Add(int coins) { Coins += coins; }
};

}  // namespace

TEST(CallbackTest, WhileAliveEndsWithItsOwnerButNotInTheMiddleOfACall) {
    auto purse = std::make_shared<Purse>();
    std::vector<int> seen;
    std::function<void(int)> method = WhileAlive(purse, &Purse::Add);
    std::function<void(int)> lambda = WhileAlive(purse.get(), [&, self = purse.get()](int more) {
        purse.reset();
        seen.push_back(self->Coins + more);
    });

    // The first call leaves 2 coins; the lambda then drops the sole outside owner, yet still reads
    // 2 + 3 = 5. The last two calls find no purse and do nothing.
    method(2);
    lambda(3);
    method(2);
    lambda(3);

    EXPECT_EQ(seen, std::vector{5});
}

TEST(CallbackTest, SharedKeepsItsObjectUntilTheCallbackIsDropped) {
    auto purse = std::make_shared<Purse>();
    Ref<Purse> watched = purse;
    Action pay = [self = Shared(purse.get())] { self->Add(1); };
    purse.reset();

    Call(pay);
    EXPECT_EQ(watched->Coins, 1);
    pay = {};
    Call(pay);
    EXPECT_FALSE(watched);
}

}  // namespace vellicor::engine

/*
 * Checks two collections that let several features take part in a level: one asks conditions
 * whether it may start, the other gathers wallet entries for the win screen. Both are tried empty,
 * with several members and after removals, since the answers depend on the order in which members
 * were added.
 */
#include <gmock/gmock.h>

#include "levels/flow/ClientEventsCoreLikeProviders.h"
#include "levels/flow/LevelStartConditionCollection.h"
#include "levels/model/LevelModel.h"
#include "tests/savedata/SaveDataTest.h"
#include "ui/cards/wallets/JexoWalletData.h"

namespace vellicor::levels {
namespace {

struct LevelFeaturesTest : savedata::SaveDataTest {
    std::shared_ptr<LevelModel> Level;
    void SetUp() override {
        SaveDataTest::SetUp();
        Level = LevelModel::CreateForSomeLevel(5, 0, LevelType::Extra, "", nullptr, false, -1);
    }
};

struct Condition : Object, ILevelStartCondition {
    bool Agrees = true;
    int Asked = 0;
    LevelFailure Reason;
    bool Match(LevelModel&, LevelFailure& mismatch) override {
        ++Asked;
        // The reason is handed over even when the condition agrees, which lets a test check that
        // the collection clears it.
        mismatch = Reason;
        return Agrees;
    }
};

TEST_F(LevelFeaturesTest, TheFirstRefusalCounts) {
    auto conditions = std::make_shared<LevelStartConditionCollection>();
    // Filled beforehand, because an empty collection must clear an old reason as well as agree.
    LevelFailure mismatch = std::make_shared<std::runtime_error>("from before");
    EXPECT_TRUE(conditions->Match(*Level, mismatch));
    EXPECT_FALSE(mismatch);

    auto first = std::make_shared<Condition>(), second = std::make_shared<Condition>();
    first->Reason = std::make_shared<std::runtime_error>("a remark");
    conditions->AddCondition(first);
    conditions->AddCondition(second);
    EXPECT_TRUE(conditions->Match(*Level, mismatch));
    EXPECT_FALSE(mismatch);
    first->Agrees = false;
    EXPECT_FALSE(conditions->Match(*Level, mismatch));
    EXPECT_EQ(mismatch, first->Reason);
    // The second condition was asked only in the pass where the first agreed; the refusal ended
    // the other pass before it.
    EXPECT_EQ(second->Asked, 1);
    conditions->Remove(first);
    // Removing a condition that is already gone has no effect.
    conditions->Remove(first);
    EXPECT_TRUE(conditions->Match(*Level, mismatch));
}

struct Wallets : Object, IEventsCoreLikeWalletProvider {
    // No value means that the feature has nothing to say, which is not the same as an empty list.
    std::optional<Entries> Own;
    std::optional<Entries> GetWinScreenEntries(LevelModelData&) override { return Own; }
};

TEST_F(LevelFeaturesTest, WalletsOfAllFeatures) {
    auto all = std::make_shared<ClientEventsCoreLikeWalletProvider>();
    auto first = std::make_shared<Wallets>(), second = std::make_shared<Wallets>();
    all->RemoveProvider(first);
    EXPECT_FALSE(all->GetWinScreenEntries(*Level->Data));
    all->AddProvider(first);
    all->AddProvider(second);
    ASSERT_TRUE(all->GetWinScreenEntries(*Level->Data));
    // Without providers there is no list at all, but providers that have nothing to say give an
    // empty one.
    EXPECT_TRUE(all->GetWinScreenEntries(*Level->Data)->empty());

    auto wallet = [] { return std::make_shared<ui::cards::JexoWalletDataPair>(); };
    second->Own = {{wallet(), wallet()}};
    EXPECT_EQ(all->GetWinScreenEntries(*Level->Data)->size(), 2);
    first->Own = {{wallet()}};
    // Entries follow the order of adding, so those of the first provider lead even though they
    // were set later.
    EXPECT_EQ(all->GetWinScreenEntries(*Level->Data)->front(), first->Own->front());
    all->RemoveProvider(first);
    EXPECT_EQ(all->GetWinScreenEntries(*Level->Data)->front(), second->Own->front());
}

}  // namespace
}  // namespace vellicor::levels

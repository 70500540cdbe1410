/*
 * Folds lists of modifiers over a start amount and compares the result, and what each step added,
 * with values worked out by hand. The second test builds a controller from two small providers and
 * checks that it joins their lists in the order given and passes on their update signal. The
 * joined list goes straight into the applier, so the order of the providers decides the amount.
 */
#include <gtest/gtest.h>

#include "engagement/modifiers/ModifiersApplier.h"

namespace vellicor::engagement {
namespace {

ModifierData Times(uint32_t factor) {
    return {JexoId(1, factor), ModifierType::Multiplication, factor};
}
ModifierData Plus(uint32_t bonus) {
    return {JexoId(2, bonus), ModifierType::Addition, bonus};
}

TEST(WalletModifiersTest, ModifiersApplyInTheirOrderAndNeverWrapAround) {
    // Each modifier works on the amount left by the one before: 10 * 2 = 20, then + 5 = 25, but 10
    // + 5 = 15, then * 2 = 30. An unknown type adds 0, a loss is recorded as 0, and 10 * 2^31
    // stops at UINT32_MAX, which leaves nothing for the next one to add.
    const struct {
        std::vector<ModifierData> Modifiers;
        uint32_t Result;
        std::vector<uint32_t> Added;
    } cases[] = {
        {{}, 10, {}},
        {{Times(2), Plus(5)}, 25, {10, 5}},
        {{Plus(5), Times(2)}, 30, {5, 15}},
        {{Times(1), {JexoId(3), ModifierType{7}, 9}}, 10, {0, 0}},
        {{Times(0), Plus(3)}, 3, {0, 3}},
        {{Times(0x80000000), Plus(1)}, UINT32_MAX, {UINT32_MAX - 10, 0}},
    };
    for (const auto& one : cases) {
        const auto result = ModifiersApplier::ApplyModifiers(10, one.Modifiers);
        EXPECT_EQ(result.StartAmount, 10u);
        EXPECT_EQ(result.ResultAmount, one.Result);
        ASSERT_EQ(result.ModifierDataList.size(), one.Added.size());
        for (size_t i = 0; i < one.Added.size(); ++i) {
            EXPECT_EQ(result.ModifierDataList[i].Amount, one.Added[i]);
            EXPECT_EQ(result.ModifierDataList[i].JexoId, one.Modifiers[i].Id);
        }
    }
}

TEST(WalletModifiersTest, TheControllerSpeaksForAllItsProviders) {
    struct Bonus : IModifierProvider, IModifierUiProvider {
        uint32_t Value;
        explicit Bonus(uint32_t value) : Value(value) {}
        std::vector<ModifierData> GetModifiers(const JexoId& module) override {
            return module == JexoId(5) ? std::vector{Plus(Value), Times(Value)} : std::vector<ModifierData>();
        }
        std::vector<ModifierBadgeDataPair> GetAllModifierBadges() override { return {{nullptr, {JexoId(Value)}}}; }
    };
    auto two = std::make_shared<Bonus>(2), three = std::make_shared<Bonus>(3);
    std::shared_ptr<ModifierController> controller(new ModifierController({two, three}, {three, two}, {}));

    // Provider two comes first: (1 + 2) * 2 = 6, then (6 + 3) * 3 = 27. The other way round the
    // result would be 28.
    EXPECT_EQ(ModifiersApplier::ApplyModifiers(1, controller->GetModifiers(JexoId(5))).ResultAmount, 27u);
    EXPECT_TRUE(controller->GetModifiers(JexoId(6)).empty());
    // The badge providers were passed as {three, two}, so index 1 belongs to two.
    EXPECT_EQ(controller->GetAllModifierBadges().at(1).Data.Id, JexoId(2));
    int updates = 0;
    controller->ModifierBadgesUpdateRequired.AddCall(controller.get(), [&] { ++updates; });
    two->ModifierBadgesUpdateRequired();
    EXPECT_EQ(updates, 1);
}

}  // namespace
}  // namespace vellicor::engagement

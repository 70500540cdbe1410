/*
 * Checks a registry that keeps shared objects by priority and answers with the highest, and a
 * service wrapper that falls back to a plain object while nothing is bound. The rule for a
 * priority already taken is a template argument, so one helper repeats the same additions under
 * each rule and the results differ by the rule alone.
 */
#include <gtest/gtest.h>

#include "app/common/OptionalService.h"
#include "app/common/PriorityRegistry.h"
#include "tests/support/Player.h"

namespace vellicor::app {
namespace {

template <TakenPriority Rule>
int AfterTakingTwice(int* refused) {
    PriorityRegistry<int, Rule> registry;
    registry.Add(1, std::make_shared<int>(10));
    registry.Add(5, std::make_shared<int>(50));
    // A refusal is counted only when Add returns false. Under the Error rule Add throws here and
    // the helper never returns.
    if (!registry.Add(5, std::make_shared<int>(51))) ++*refused;
    return *registry.Highest();
}

TEST(PriorityRegistryTest, TreatsTakenPrioritiesByItsRule) {
    int refused = 0;
    EXPECT_EQ(AfterTakingTwice<TakenPriority::Replace>(&refused), 51);
    EXPECT_EQ(refused, 0);
    EXPECT_EQ(AfterTakingTwice<TakenPriority::FirstStays>(&refused), 50);
    EXPECT_EQ(refused, 1);
    EXPECT_THROW(AfterTakingTwice<TakenPriority::Error>(&refused), std::invalid_argument);
}

TEST(PriorityRegistryTest, AnswersTheHighestThatFits) {
    PriorityRegistry<int, TakenPriority::Replace, int> registry;
    EXPECT_FALSE(registry.Highest());
    // A null object is refused and leaves no trace: 7, not 9, is the highest below.
    EXPECT_FALSE(registry.Add(9, nullptr));
    for (int priority : {3, -1, 7}) registry.Add(priority, std::make_shared<int>(priority));
    EXPECT_EQ(*registry.Highest(), 7);
    EXPECT_EQ(*registry.HighestThat([](int value) { return value < 7; }), 3);
    // When nothing fits, the answer is an empty pointer, so callers must test it before reading.
    EXPECT_FALSE(registry.HighestThat([](int value) { return value > 7; }));
    EXPECT_TRUE(registry.Remove(7));
    EXPECT_FALSE(registry.Remove(7));
    EXPECT_EQ(*registry.Highest(), 3);
}

struct Greeter : Object {
    virtual int Greet() { return 1; }
};
struct LoudGreeter : Greeter {
    int Greet() override { return 2; }
};

TEST(OptionalServiceTest, IsTheBoundOneFromTheBindingOn) {
    tests::Player player;
    EXPECT_EQ(OptionalService<Greeter>().Greet(), 1);
    auto context = std::make_shared<ContextBase>();
    context->Bind<Greeter>(std::make_shared<LoudGreeter>());
    ProjectContext::GetGlobalContext().RegisterContext(context);
    EXPECT_EQ(OptionalService<Greeter>().Greet(), 2);
}

}  // namespace
}  // namespace vellicor::app

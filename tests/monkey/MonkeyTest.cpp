/*
 * Lets a Monkey play with each of the seeds 2, 3 and 4 and takes an empty text as success.
 */
#include <gtest/gtest.h>

#include "tests/monkey/Monkey.h"

namespace vellicor::tests {
namespace {

// tools/monkey plays longer.
class MonkeyTest : public testing::TestWithParam<int> {};

TEST_P(MonkeyTest, NothingBreaksTheGame) {
    EXPECT_EQ(Monkey(static_cast<uint64_t>(GetParam())).Play(20), "");
}

INSTANTIATE_TEST_SUITE_P(Seeds, MonkeyTest, testing::Values(2, 3, 4));

}  // namespace
}  // namespace vellicor::tests

#include <gtest/gtest.h>

#include "engine/Files.h"
#include "tests/fuzz/Readers.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Mutation.h"

namespace vellicor::tests {
namespace {

// The readers' own tests say what they answer. This one keeps tools/fuzz in order, and looks into each for a moment.
TEST(ReadersTest, EveryReaderTakesItsSeedsAndSurvivesDamagedOnes) {
    AllowLogged("A Kiv package can't be read");
    AllowLogged("preferences.json is damaged");
    std::mt19937 chance(1);
    for (const Reader& reader : Readers()) {
        SCOPED_TRACE(reader.Name);
        for (const std::string& seed : reader.Seeds()) {
            EXPECT_TRUE(TryRead(reader, seed));
            for (int round = 0; round < 30; ++round) {
                TryRead(reader, TextOf(Mutated({seed.begin(), seed.end()}, chance)));
            }
        }
    }
}

}  // namespace
}  // namespace vellicor::tests

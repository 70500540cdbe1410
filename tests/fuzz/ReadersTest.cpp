#include <gtest/gtest.h>

#include "engine/Files.h"
#include "tests/fuzz/Liar.h"
#include "tests/fuzz/Readers.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Mutation.h"

namespace vellicor::tests {
namespace {

// The readers' own tests say what they answer. This one keeps tools/fuzz in order, and looks into each for a moment.
TEST(ReadersTest, EveryReaderTakesItsSeedsAndSurvivesDamagedOnes) {
    AllowLogged("");
    std::mt19937 chance(1);
    for (const Reader& reader : Readers()) {
        SCOPED_TRACE(reader.Name);
        const std::shared_ptr<void> surroundings = reader.Surroundings ? reader.Surroundings() : nullptr;
        const int rounds = surroundings ? 1 : 30;  // an application reports at length whatever is wrong
        for (const std::string& seed : reader.Seeds()) {
            EXPECT_TRUE(TryRead(reader, seed));
            for (int round = 0; round < rounds; ++round) {
                TryRead(reader, TextOf(Mutated({seed.begin(), seed.end()}, chance)));
            }
        }
    }
}

TEST(LiarTest, TheGameCopesWithWrongAnswers) {
    AllowLogged("");
    PlayAgainstLiar("a water sort event", 8);
}

}  // namespace
}  // namespace vellicor::tests

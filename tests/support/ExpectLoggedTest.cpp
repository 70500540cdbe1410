/*
 * Checks the log check from within a test: it announces, logs and throws, then takes the
 * complaints itself, which leaves none for the end of the test.
 */
#include "tests/support/ExpectLogged.h"

#include <gmock/gmock.h>

#include "engine/tween/Tween.h"
#include "tests/engine/AppTest.h"

namespace vellicor::tests {

using ExpectLoggedTest = engine::AppTest;

TEST_F(ExpectLoggedTest, ASwallowedExceptionAndAnUnmetAnnouncementAreComplainedOf) {
    ExpectLogged("disk is full");
    ExpectLogged("never happens");
    AllowLogged("may happen");
    AllowLogged("did happen");
    LogError("the disk is full again");
    LogError("it did happen");
    LogWarning("no connection");
    Tween::Call(0, [] { throw std::runtime_error("swallowed"); });
    Frame();

    // The unannounced error comes before the unmet announcement. "disk is full" matches as part of
    // a longer line, and the warning passes.
    EXPECT_THAT(TakeLogComplaints(),
                testing::ElementsAre(testing::HasSubstr("swallowed"), testing::HasSubstr("never happens")));
}

}  // namespace vellicor::tests

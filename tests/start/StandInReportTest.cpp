#include <gtest/gtest.h>

#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "tests/support/Game.h"

namespace vellicor::start {

namespace {

struct ForgottenService : Object {};

}  // namespace

TEST(StandInReportTest, TheWholeGameNeedsNoStandIn) {
    tests::GamePlayer player({.Scale = 0.25f});
    player.WaitForScreen(app::Constants::Windows::GameScreen);

    for (const ServiceType& type : app::StandIns::PossibleTypes()) {
        // ForgottenService sits in an unnamed namespace, which shows in its full name; it is left
        // unbound on purpose and must not count.
        const bool belongsToATest = type.FullName().find("anonymous") != std::string::npos;
        const bool isBound = ProjectContext::GetGlobalContext().GetInstanceOfType(type) != nullptr;
        EXPECT_TRUE(isBound || belongsToATest) << type.FullName() << " is not bound";
    }

    app::OptionalService<ForgottenService>();
    ExpectLogged("ForgottenService: bind it");
}

}  // namespace vellicor::start

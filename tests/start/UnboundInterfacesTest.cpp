#include "start/UnboundInterfaces.h"

#include <gtest/gtest.h>

#include <set>

#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "tests/support/Game.h"

namespace vellicor::start {

namespace {

struct ForgottenService : Object {};

}  // namespace

TEST(UnboundInterfacesTest, TheListNamesExactlyWhatTheWholeGameLeavesUnbound) {
    tests::GamePlayer player({.Scale = 0.25f});
    player.WaitForScreen(app::Constants::Windows::GameScreen);

    std::set<std::string> listed(UnboundInterfaces().begin(), UnboundInterfaces().end());
    for (const ServiceType& type : app::StandIns::PossibleTypes()) {
        const bool belongsToATest = type.FullName().find("anonymous") != std::string::npos;
        if (belongsToATest || ProjectContext::GetGlobalContext().GetInstanceOfType(type)) continue;
        // The set's erase returns the number removed, so 0 means the name wasn't listed.
        EXPECT_TRUE(listed.erase(type.Name())) << type.FullName() << " is neither bound nor in UnboundInterfaces.cpp";
    }
    for (const std::string& name : listed)
        ADD_FAILURE() << "Remove " << name << " from UnboundInterfaces.cpp: it is bound, or nothing asks for it";

    app::OptionalService<ForgottenService>();
    ExpectLogged("ForgottenService: bind it");
}

}  // namespace vellicor::start

/*
 * Looks up server links by name through the static ServerSettings, from before its Init to after
 * one link is destroyed.
 */
#include "net/http/ServerSettings.h"
#include "tests/engine/AppTest.h"

namespace vellicor::net {
namespace {

struct NamedLink : BaseServerLink {
    explicit NamedLink(std::string address) : Address(std::move(address)) {}
    std::string ModuleName() const override { return "Tournaments"; }
    std::string GetLink() const override { return Address; }
    int GetTimeout() const override { return 12; }
    std::optional<std::vector<int>> GetRequestDelays() const override { return std::nullopt; }
    std::string Address;
};
// Shares the name and base but is a different type, so asking for it must fail the cast.
struct OtherLink : NamedLink {};

using ServerSettingsTest = AppTest;

TEST_F(ServerSettingsTest, TheFirstLiveLinkOfExactlyThatNameIsFound) {
    // Has to come before Init, since it checks the look-up without any settings.
    EXPECT_THROW(ServerSettings::GetLink("Tournaments"), std::logic_error);
    auto first = std::make_shared<NamedLink>("first"), second = std::make_shared<NamedLink>("second");
    ServerSettings::Init(
        std::make_shared<ServerSettingsScrObj>(std::vector<std::shared_ptr<BaseServerLink>>{first, second}));

    EXPECT_EQ(ServerSettings::GetLinkObject<NamedLink>("Tournaments"), first);
    EXPECT_THROW(ServerSettings::GetLinkObject<OtherLink>("Tournaments"), std::bad_cast);
    // The name's case counts: no match gives no link and a time-out of -1.
    EXPECT_EQ(ServerSettings::GetLink("tournaments"), std::nullopt);
    EXPECT_EQ(ServerSettings::GetTimeout("tournaments"), -1);
    // The test still owns the destroyed link, yet the search passes over it to the second.
    first->Destroy();
    EXPECT_EQ(ServerSettings::GetLink("Tournaments"), "second");
}

}  // namespace
}  // namespace vellicor::net

/*
 * Queues actions while the network is away and notes each run as one character, so a single string
 * shows what ran and in which order.
 */
#include "net/http/InternetStateProvider.h"
#include "tests/net/NetTest.h"

namespace vellicor::net {
namespace {

using InternetStateProviderTest = NetTest;

TEST_F(InternetStateProviderTest, ActionsWaitForTheNetworkAndRunOnceInTheirOrder) {
    IInternetStateProvider& internet = *PersistentHost<InternetStateProvider>();
    ExpectLogged("the others still run");
    std::string done;
    auto action = [&](char name) { return [&, name] { done += name; }; };
    internet.DoWithInternetAvailable(action('0'));
    EXPECT_EQ(done, "0");

    SetOnline(false);
    Frames(1);
    IInternetStateProvider::Ticket later = 0;
    internet.DoWithInternetAvailable(action('a'));
    internet.Cancel(internet.DoWithInternetAvailable(action('x')));
    // Cancels a later action from inside the run and then throws; 'y' must stay out and 'b' must
    // still follow.
    internet.DoWithInternetAvailable([&] {
        internet.Cancel(later);
        throw std::runtime_error("the others still run");
    });
    later = internet.DoWithInternetAvailable(action('y'));
    internet.DoWithInternetAvailable(action('b'));
    Frames(2);
    EXPECT_EQ(done, "0");

    internet.OnStateChanged.AddCall(Network.get(), [&](NetworkReachability) { done += '!'; });
    SetOnline(true);
    Frames(2);
    ApplicationUtils::SetInternetReachability(NetworkReachability::ViaCarrier);
    Frames(2);
    // The listener's '!' precedes the queued actions, and the change to the carrier adds a second
    // one without running them again.
    EXPECT_EQ(done, "0!ab!");
}

}  // namespace
}  // namespace vellicor::net

/*
 * Makes servers misbehave during a tour and checks what has been downloaded. A fault goes both to
 * the running server, where it holds at once, and into the scenario, from which the next start
 * takes it.
 */
#include "core/di/ProjectContext.h"
#include "net/brolt/ResourcesProvider.h"
#include "services/server/Server.h"
#include "tests/touring/Step.h"
#include "tests/touring/Tour.h"

namespace vellicor::tests {
namespace {

void SetServerFault(Tour& tour, StepValue value) {
    const auto [service, fault] = SplitValue(value);
    services::Server::Current().SetFault(service, fault);
    // Removing the service first puts it at the end: after a and b, setting a again gives b, a. A
    // later * therefore also comes after the names set before it.
    JsonValue& servers = tour.GetScenario().Servers;
    servers.Remove(service);  // at the next start they are applied in their order
    servers[service] = fault;
}

void ExpectCached(Tour&, StepValue id) {
    // The cache is asked once, without waiting, so a download must have had its time before this
    // step.
    if (!ProjectContext::GetInstance<net::ResourcesProvider>()->IsResourceCached(std::string(id))) {
        throw std::runtime_error("it has not been downloaded");
    }
}

const Steps ServerSteps("The servers",
                        {
                            {"server=NAME:FAULT",
                             "from now on a service, or * for all, is down, slow, silent, error, garbage, cut-short, "
                             "wrong-checksum, or none of these",
                             SetServerFault},
                            {"cached=ID", "expects that this remote resource is on the device", ExpectCached},
                        });

}  // namespace
}  // namespace vellicor::tests

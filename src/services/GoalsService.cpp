/*
 * Announces the balance and a long numbered list of packages, and hands out the packages. A few
 * authored files stand behind all the numbers. The list and the download both find their file
 * through AuthoredGoalsPackage, so an announced version belongs to the very file that is served.
 * Versions are checksums computed at each request, so an edited file gets a new one without
 * further steps.
 */
#include "services/GoalsService.h"

#include <filesystem>

#include "core/data/CrcCalculator.h"
#include "core/extensions/ParseWhole.h"
#include "liveops/goals/records/TodaysGoalsContentRecords.h"
#include "services/ContentService.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

// The authored packages come round under ever new numbers. A player's place among them thus only rises, which is how
// two devices tell which of them is further. These last for a century.
constexpr int LastGoalsPackage = 9999;
constexpr int MaxGoalsPackagesInList = 100;

std::string GoalsFolder() {
    return ServedFolder() + "/goals";
}

std::string AuthoredGoalsPackage(int sequence) {
    const auto name = [](int number) { return "levels-" + std::to_string(number); };
    // Counting stops at the first gap, so the files must be numbered from 1 without one.
    int count = 1;
    while (std::filesystem::exists(GoalsFolder() + "/" + name(count + 1))) ++count;
    // With three files, number 3 is "levels-3" and number 4 is "levels-1" again. Another file
    // changes what stands behind most of the later numbers.
    return name((sequence - 1) % count + 1);
}

uint32_t VersionOfGoalsFile(const std::string& name) {
    return std::max(CrcCalculator::GetCrc(ReadWholeFile(GoalsFolder() + "/" + name)), 1u);  // 0 is refused
}

// The names in the records continue this address. "packages/7" reaches the route below, while
// "balance" has none here and is found by the content server as a file of the served folder.
std::vector<std::string> GoalsContentServers() {
    return {std::string(ContentAddress) + "/goals"};
}

int NumberInHeader(const Request& request, const char* header) {
    int number = 0;
    if (!ParseWhole(request.Headers.Get(header), number)) throw BadRequest(std::string(header) + " is no number");
    return number;
}

Reply GoalsBalance(const Request& request) {
    const goals::TodaysGoalsBackendBalanceModel balance{"balance", VersionOfGoalsFile("balance"),
                                                        GoalsContentServers()};
    return Reply::Record(balance).Tagged(request);
}

Reply GoalsPackageList(const Request& request) {
    // Numbers out of range are moved into it instead of being refused: an offset of 0 means 1, and
    // a limit of 500 means 100.
    const int first = std::clamp(NumberInHeader(request, "x-jexo-offset"), 1, LastGoalsPackage);
    const int count = std::clamp(NumberInHeader(request, "x-jexo-limit"), 1, MaxGoalsPackagesInList);
    goals::TodaysGoalsBackendContentModel list{.MaxSequence = LastGoalsPackage, .Cdn = GoalsContentServers()};
    // The list may end early: from 9990 on, it has 10 entries whatever larger limit is asked for.
    for (int sequence = first; sequence < first + count && sequence <= LastGoalsPackage; ++sequence) {
        list.Content.push_back(
            {sequence, "packages/" + std::to_string(sequence), VersionOfGoalsFile(AuthoredGoalsPackage(sequence))});
    }
    return Reply::Record(list).Tagged(request);
}

Reply GoalsPackage(const Request& request) {
    int sequence = 0;
    // The mapping to a file counts from 1, so smaller numbers must not get that far.
    if (!ParseWhole(request.Rest, sequence) || sequence < 1 || sequence > LastGoalsPackage) return Reply::NotFound();
    return Reply::File(GoalsFolder(), AuthoredGoalsPackage(sequence)).Tagged(request);
}

}  // namespace

void AddGoalsService(Server& server) {
    server.Host("goals").Get("/api/v1/tdg-balance", &GoalsBalance).Get("/api/v1/tdg-content", &GoalsPackageList);
    server.Host("content").Get("/goals/packages/*", &GoalsPackage);
}

}  // namespace vellicor::services

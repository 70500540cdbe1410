/*
 * Replies with as many different nouns as the request asks for, drawn at random. The count is
 * checked before the drawing starts, because the loop ends only when it has enough different
 * nouns: a count above the length of the list would keep it running for ever.
 */
#include "services/NamesService.h"

#include <algorithm>

#include "core/data/CrcCalculator.h"
#include "core/extensions/ParseWhole.h"
#include "engine/DateTime.h"
#include "engine/Random.h"
#include "liveops/events/teamgoal/records/TeamGoalEventBotsNames.h"
#include "services/server/Server.h"

namespace vellicor::services {

namespace {

// They are short, since five of them share one row of a phone's screen.
constexpr const char* NameNouns[] = {"Acorn",  "Amber",  "Basil",  "Berry",  "Biscuit", "Breeze", "Button", "Clover",
                                     "Cocoa",  "Comet",  "Coral",  "Daisy",  "Ember",   "Fern",   "Fig",    "Finch",
                                     "Ginger", "Hazel",  "Honey",  "Ivy",    "Kiwi",    "Lark",   "Mango",  "Maple",
                                     "Mint",   "Moss",   "Muffin", "Nutmeg", "Olive",   "Otter",  "Peach",  "Pebble",
                                     "Pepper", "Pickle", "Plum",   "Poppy",  "Robin",   "Sage",   "Waffle", "Willow"};

size_t CountOfNames(const Request& request) {
    // A missing count becomes an empty text, which is refused below.
    const std::string text = request.Query.contains("count") ? request.Query.at("count") : "";
    size_t count = 0;
    if (!ParseWhole(text, count) || count == 0 || count > std::size(NameNouns)) {
        // The 40 is the length of the list, and must change with it.
        throw BadRequest("expected a count of 1 to 40");
    }
    return count;
}

Reply GenerateNames(const Request& request) {
    const size_t count = CountOfNames(request);
    const uint64_t device = CrcCalculator::GetCrc(BytesOf(request.Headers.Get("user-agent")));
    // The checksum of the user agent fills the upper half and the time the lower one, so different
    // clients get different seeds within the same second.
    Random chance(device << 32 ^ static_cast<uint64_t>(DateTime::UtcNow().UnixSeconds()));
    teamgoal::TeamGoalEventBotsNames reply{.Success = true};
    while (reply.Content.size() < count) {
        const std::string name = NameNouns[chance.Next() % std::size(NameNouns)];
        // A noun that was drawn before is drawn again. For all 40, the last one takes about 40
        // tries.
        if (std::ranges::count(reply.Content, name) == 0) reply.Content.push_back(name);
    }
    return Reply::Record(reply);
}

}  // namespace

void AddNamesService(Server& server) {
    server.Host("liveops").Get("/api/v2/event_core/generate_name/nouns", &GenerateNames);
}

}  // namespace vellicor::services

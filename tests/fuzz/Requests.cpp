/*
 * Feeds plain-text requests to the game's servers and supplies well-formed examples to start from.
 * SampleRequests writes each example in the layout that RequestOf takes apart again: start line,
 * header lines, an empty line, the body. AnswerRequest parses such a text, lets the current server
 * respond and turns error statuses into exceptions. RunServers starts the services, so its result
 * is wanted before AnswerRequest is called.
 */
#include "tests/fuzz/Requests.h"

#include <fmt/format.h>

#include <algorithm>

#include "liveops/awards/records/AwardsMessages.h"
#include "liveops/events/core/Constants.h"
#include "liveops/events/postcardleaderboards/records/PostcardsLeaderboardsMessages.h"
#include "liveops/tournaments/records/TournamentsMessages.h"
#include "net/brolt/BroltRecords.h"
#include "services/EventsCalendar.h"
#include "services/Services.h"
#include "services/server/Listener.h"
#include "services/server/Server.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

namespace {

// Lets Reply encode the record and keeps only the body, so samples carry records in the form that
// replies use.
template <class T>
std::string BodyOf(const T& record) {
    return services::Reply::Record(record).Body;
}

// Goes forward a day at a time from now until the shipped calendar has a postcard leaderboard
// event. Nothing else ends the loop, so the calendar must have one around today or later.
uint32_t NextRace() {
    const services::EventsCalendar calendar = services::EventsCalendar::Shipped();
    for (DateTime day = DateTime::UtcNow();; day = day.AddDays(1)) {
        for (const events::MasterConfigEvent& event : calendar.EventsAround(day)) {
            if (event.Meta->EventType == events::EventTypeIds::PostcardLeaderboardsId) return event.Id();
        }
    }
}

// Takes apart what is on the wire, as far as the services see it.
services::Request RequestOf(std::string_view text) {
    // Cuts off the text before the delimiter and drops the delimiter too. If it is missing, find
    // gives npos, both minimums fall back to the size, and the whole rest is taken, leaving the
    // text empty.
    const auto takeUntil = [&text](std::string_view end) {
        const size_t length = std::min(text.find(end), text.size());
        const std::string taken(text.substr(0, length));
        text.remove_prefix(std::min(length + end.size(), text.size()));
        return taken;
    };
    // Braced initialisers are evaluated from left to right, so the method is cut off before the
    // path.
    services::Request request{.Method = takeUntil(" "), .Path = takeUntil("\n")};
    // Only a count is split from the path, and 7 is the length of "?count=". "/nouns?count=4"
    // becomes the path "/nouns" and the count "4"; the value is copied before resize cuts it away.
    if (const size_t query = request.Path.find("?count="); query != std::string::npos) {
        request.Query["count"] = request.Path.substr(query + 7);
        request.Path.resize(query);
    }
    // The name is taken in a statement of its own because the order in which arguments are
    // evaluated is not fixed. Each round shortens the text, so malformed headers end the loop as
    // well.
    while (!text.empty() && !text.starts_with('\n')) {
        std::string name = takeUntil(": ");
        request.Headers.Set(std::move(name), takeUntil("\n"));
    }
    takeUntil("\n");
    request.Body = text;
    return request;
}

}  // namespace

std::shared_ptr<void> RunServers() {
    // The pointer to void hides the type, yet still destroys the Player properly.
    return std::make_shared<Player>(Player::Setup{.Begin = &services::Start});
}

std::vector<std::string> SampleRequests() {
    // Begins with a line break because it is appended to a start line that has none at its end.
    constexpr const char* Player = "\nx-jexo-zolm: me\nx-jexo-qorv: phone";
    const struct {
        const char* Host;
        std::string Start;  // with the headers that this request needs
        std::string Body = "";
    } requests[] = {
        {"awards", "POST /api/v1/awards\naccept-language: de",
         BodyOf(awards::AwardsCatalogRequestModel{{}, {1, 2'000'000}})},
        {"awards", "POST /api/v1/migrate", BodyOf(awards::AwardsMigrationRequestModel{{"dc_2026_3"}})},
        {"profile", std::string("POST /api/v2/awards") + Player,
         BodyOf(awards::UserClaimedAwardsModel{{{2'000'000, 1'773'480'000, {}}}})},
        {"profile", std::string("GET /api/v2/awards\nx-jexo-from: 7") + Player},
        {"catalogue", "POST /api/v1/regular/7"},
        {"content", "GET /goals/packages/1"},
        {"daily", "GET /api/v1/dc-content\nx-jexo-from: 3_2026\nx-jexo-to: 5_2026"},
        {"goals", "GET /api/v1/tdg-balance"},
        {"goals", "GET /api/v1/tdg-content\nx-jexo-offset: 3\nx-jexo-limit: 4"},
        {"liveops", "GET /api/v2/event_core\nX-Jexo-Cached: 163000,7"},
        {"liveops", "GET /api/v2/event_core/generate_name/nouns?count=4"},
        {"player", std::string("POST /player/device/debug/sandbox") + Player, R"({"ab":[{"name":"a","group":"b"}]})"},
        {"player", std::string("GET /player/device/debug/sandbox") + Player},
        {"resources", "POST /api/v2/content", BodyOf(net::ResourcesRequest{{{"empty", "x"}}})},
        {"storefront", "POST /api/v1/config", R"({"ab":[{"group":"iap_economy_3"}]})"},
        {"leaderboards", fmt::format("POST /v1/phone/me/{}/0", NextRace()),
         BodyOf(postcardleaderboards::StageResult{})},
        {"tournaments", std::string("POST /2.0\nX-Jexo-State: tournament-7000") + Player,
         BodyOf(tournaments::TournamentsRequestData{2, 1, {{1'773'480'000, 70}, {1'773'480'100, 90}}, {}})},
    };
    std::vector<std::string> samples;
    for (const auto& [host, start, body] : requests) {
        samples.push_back(fmt::format("{}\nHost: {}.localhost\n\n{}", start, host, body));
    }
    return samples;
}

void AnswerRequest(std::string_view text) {
    const services::Reply reply = services::Server::Current().Respond(RequestOf(text)).Content;
    // The higher range is tested first, since a status such as 503 would pass the second test too.
    if (reply.Status >= 500) throw std::logic_error(reply.Body);
    if (reply.Status >= 400) throw std::runtime_error(reply.Body);
}

}  // namespace vellicor::tests

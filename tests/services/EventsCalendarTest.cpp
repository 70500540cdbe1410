/*
 * Checks which events a calendar of recurring slots lists at a given moment, and how the live-ops
 * service passes them to a client. SampleCalendar builds fresh input for each use, and Listed
 * shortens the resulting events to texts such as "tulip 03-09 00" for comparison. The first two
 * tests ask the calendar directly, while the last sends a web request to the test server and reads
 * the list from its reply.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "services/EventsCalendar.h"
#include "services/LiveOpsService.h"
#include "tests/net/NetTest.h"

namespace vellicor::services {
namespace {

using testing::ElementsAre;

// The Monday slot comes round every four weeks and takes its names in turn: rose on 9 February,
// tulip on 9 March, rose again on 6 April 2026.
EventsCalendar SampleCalendar() {
    const events::EventPackageList packages = {{.PackageType = events::EventPackageType::Levels, .Crc = 77}};
    return {.Slots = {{1, DayOfWeek::Monday, {"rose", "tulip"}}, {1, DayOfWeek::Thursday, {"map"}}},
            .Events = {
                {"rose", 111, 7, {{3, 8}}, packages, {{1'001'000}}}, {"tulip", 111, 7, {}, packages}, {"map", 122, 3}}};
}

// Returns each event's name and start.
std::vector<std::string> Listed(const std::vector<events::MasterConfigEvent>& events) {
    std::vector<std::string> lines;
    for (const events::MasterConfigEvent& event : events) {
        const uint32_t start = event.Meta->Condition(events::EventConditionType::DateLocal).value();
        lines.push_back(event.Meta->AnalyticsId + DateTime::FromUnixSeconds(start).Format(" MM-dd HH"));
    }
    return lines;
}

TEST(EventsCalendarTest, AnEventIsListedFromTwoDaysBeforeItsStartUntilItHasEndedEverywhere) {
    // Tulip runs for seven days from 9 March. At 11:00 UTC on the 16th it is still the 15th at
    // UTC-12, so the event stays until noon. The year 1960 lies before Unix time and 9000 beyond
    // 32-bit seconds; both must give an empty list.
    const std::pair<DateTime, std::vector<std::string>> cases[] = {
        {{2026, 3, 6, 23}, {}},
        {{2026, 3, 7}, {"tulip 03-09 00"}},
        {{2026, 3, 14}, {"tulip 03-09 00", "map 03-12 00"}},
        {{2026, 3, 16, 11}, {"tulip 03-09 00"}},
        {{2026, 3, 16, 12}, {}},
        {{2026, 4, 6}, {"rose 04-06 00"}},
        {{1960, 1, 1}, {}},
        {{9000, 1, 1}, {}},
    };
    for (const auto& [utc, expected] : cases) {
        EXPECT_EQ(Listed(SampleCalendar().EventsAround(utc)), expected) << utc.ToText();
    }
}

TEST(EventsCalendarTest, EachRunHasItsOwnIdPackagesAndAward) {
    EventsCalendar calendar = SampleCalendar();
    const events::MasterConfigEvent first = calendar.EventsAround({2026, 4, 6}).at(0);
    const events::MasterConfigEvent second = calendar.EventsAround({2026, 6, 1}).at(0);
    EXPECT_NE(first.Id(), second.Id());
    EXPECT_NE(first.Packages.at(0).PackageId, second.Packages.at(0).PackageId);
    // The runs start 56 days apart, so the award number moves on by one for each of the 8 weeks.
    EXPECT_EQ(second.Awards.at(0).AwardId, first.Awards.at(0).AwardId + 8);
    EXPECT_EQ(first.Meta->Condition(events::EventConditionType::Levels), 8u);

    ++calendar.Events[0].Packages[0].Crc;
    // The lookup by the old id must still succeed, so an id may not depend on the package's
    // checksum.
    EXPECT_NE(calendar.EventOfId(first.Id())->Packages[0].UpdatedAtUnix, first.Packages[0].UpdatedAtUnix);
}

using LiveOpsServiceTest = net::NetTest;

TEST_F(LiveOpsServiceTest, AnEventThatTheClientStillHoldsStaysInItsConfiguration) {
    AddLiveOpsService(Server(), &SampleCalendar);
    const uint32_t old = SampleCalendar().EventsAround({2026, 2, 9}).at(0).Id();
    std::string body;
    // Besides the old id, the header holds a word, an empty entry, a duplicate, an unknown id and
    // a number above 32 bits. Only the old event may be added, and only once.
    Network->Get({.Url = "http://liveops.localhost/api/v2/event_core",
                  .Headers = {{"X-Jexo-Cached", fmt::format("x,,{0},{0},{1},99999999999", old, old + 1)}},
                  .DisposeDownloadHandlerAfterSuccess = false,
                  .OnSuccess = [&](const auto& result) { body = result.DownloadHandler->Text(); }});
    Frames(2);
    EXPECT_THAT(Listed(Request{.Body = body}.Record<events::MasterConfig>()->Content),
                ElementsAre("rose 02-09 00", "tulip 03-09 00", "map 03-12 00"));
}

}  // namespace
}  // namespace vellicor::services

/*
 * Checks the log text of an event: a header with id and caller, then a line for each parameter.
 */
#include <gtest/gtest.h>

#include "platform/analytics/EventsLog.h"

namespace vellicor::platform {
namespace {

TEST(EventsLog, GivesEachParameterALine) {
    EXPECT_EQ(EventsLog::Describe("win", {{"level", 3}, {"from", "menu"}}, "Finish"),
              "SendEvent | EventId: win | Caller: Finish\nlevel: 3\nfrom: menu");
    // JSON input is also repeated whole as FullJson, so text that can't be parsed, such as "{",
    // loses only its parameter lines.
    EXPECT_EQ(EventsLog::DescribeJson("win", R"({"from":"menu"})", "Finish", true),
              "EventId: win | Caller: Finish | WithConsentParams: True\nfrom: menu\nFullJson: {\"from\":\"menu\"}");
    EXPECT_EQ(EventsLog::DescribeJson("win", "{", "Finish"), "EventId: win | Caller: Finish\nFullJson: {");
}

}  // namespace
}  // namespace vellicor::platform

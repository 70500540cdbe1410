/*
 * Sends analytics events one at a time through static calls and looks for an expected piece of
 * JSON in what reaches the native bridge. A case pairs the sending lambda with that piece; the
 * loop empties the recorded calls, sends, and takes the calls again.
 */
#include "liveops/tournaments/TournamentsAnalytics.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::tournaments {
namespace {

using TournamentsAnalyticsTest = platform::BridgeTest;

TEST_F(TournamentsAnalyticsTest, EventsHaveTheWordsThatTheirReceiversExpect) {
    using A = TournamentsAnalytics;
    using enum A::PopupType;
    // An empty string means that the event must not be sent. Steps are joined to the screen's
    // name, so tr_onboarding with step 2 becomes tr_onboarding2, and a place of -1 becomes an
    // empty place_best.
    const std::pair<Action, std::string> cases[] = {
        {[] { A::TournamentScreen("n", tr_banner, "f", false); }, ""},
        {[] { A::TournamentScreenWithStep("n", tr_screen, "f", 2, false); }, ""},
        {[] { A::TournamentScreen("n", tr_calibration, "f", true, 3); },
         R"("screen":"tr_calibration","placement":"f","mode":"maintenance","number":"3"})"},
        {[] { A::TournamentScreenWithStep("n", tr_onboarding, "f", 2, false); },
         R"("screen":"tr_onboarding2","placement":"f","mode":"active"})"},
        {[] { A::TournamentScreenActionWithStep("n", tr_event_reward, A::CloseAction::continue_, 1, false); },
         R"("action":"continue","screen":"tr_event_reward1","mode":"active"})"},
        {[] { A::TournamentLockedPopupAction("n", "f", A::CloseAction::play, false); },
         R"("type":"g_locked_popup","placement":"f","action":"play","mode":"active"})"},
        {[] { A::WidgetShow("n", 4, -1, TournamentStateAnalytics::calibraion, TournamentWidgetType::progress, 1); },
         R"("type":"progress","place_best":"","place_sum":"4","state":"calibraion","position":"1"})"},
        {[] { A::Deeplink("universal", true); }, R"({"url":"universal","result":1})"},
        {[] { A::GameHandledException("", A::ExceptionReason::no_file); },
         R"({"source":"","reason":"no_file","module":"Tournaments","version":"2.13.0"})"},
    };
    for (const auto& [send, parameters] : cases) {
        SCOPED_TRACE(parameters);
        Native->TakeCalls();
        send();
        const auto calls = Native->TakeCalls();
        ASSERT_EQ(calls.size(), parameters.empty() ? 0u : 1u);
        // A search, not a comparison, because some of the expected pieces begin in the middle of
        // the JSON object.
        if (!calls.empty()) EXPECT_NE(calls[0].find(parameters), std::string::npos) << calls[0];
    }
}

}  // namespace
}  // namespace vellicor::tournaments

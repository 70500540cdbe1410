/*
 * Tests when the help desk asks for unread answers, when it tells that it was closed and which
 * fields travel with a ticket. Begin sets up the application controller and the desk, then drains
 * the calls of the start, so AfterRequest returns just what its frame and request have caused. The
 * native side answers with ETicketsCountUpdated, and the count it brings decides whether the desk
 * goes on asking. A restart releases both objects before Start and Begin.
 */
#include "core/di/Exceptions.h"
#include "platform/ab/JexoAbController.h"
#include "platform/app/JexoAppController.h"
#include "platform/config/JexoConfig.h"
#include "platform/helpdesk/JexoZendesk.h"
#include "platform/utils/JexoUtils.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::platform {
namespace {

struct HelpDesk : BridgeTest {
    std::shared_ptr<JexoAppController> Controller;
    std::shared_ptr<JexoZendesk> Desk;
    std::vector<std::string> Events;

    void SetUp() override {
        BridgeTest::SetUp();
        Begin();
    }
    void TearDown() override {
        Controller.reset();
        Desk.reset();
        BridgeTest::TearDown();
    }
    void Begin() {
        // The answers must be there before Initialize. The quote in the user is deliberate:
        // tickets have to carry it as user1.
        Native->Answers["GetInstallDate"] = int64_t{0};
        Native->Answers["GetZolm"] = std::string("user\"1");
        Controller = std::make_shared<JexoAppController>();
        Controller->Initialize();
        Desk = std::make_shared<JexoZendesk>();
        Desk->UpdateMessagesCount.AddCall(Desk.get(), [this](int count) { Events.push_back(std::to_string(count)); });
        Desk->ZendeskClosed.AddCall(Desk.get(), [this] { Events.push_back("closed"); });
        Desk->Initialize();
        Native->TakeCalls();
    }
    Calls AfterRequest(double seconds) {
        Frame(seconds);
        Desk->RequestUnreadMessagesCount();
        return Native->TakeCalls();
    }
    static std::string Field(const std::string& key, const std::string& value) {
        return "\"" + key + "\":\"" + value + "\"";
    }
};

const Calls Asked{"CheckTickets()"};

TEST_F(HelpDesk, AsksForAnswersOnceInAnInterval) {
    EXPECT_EQ(AfterRequest(0), Asked);
    // The first question has no answer yet, so even 61 seconds later no second one is sent.
    EXPECT_EQ(AfterRequest(61), Calls{});
    Native->Send("ETicketsCountUpdated", "0");
    EXPECT_EQ(AfterRequest(0), Asked);
    // Text that isn't a number counts as 0, hence the second "0" in Events.
    Native->Send("ETicketsCountUpdated", "many");
    // 59 seconds after the last question are too few; 2 more make 61 and are enough.
    EXPECT_EQ(AfterRequest(59), Calls{});
    EXPECT_EQ(AfterRequest(2), Asked);
    Native->Send("ETicketsCountUpdated", "3");
    EXPECT_EQ(Desk->MessagesCount(), 3);
    // With unread answers known there is nothing to ask for, however much time passes. A ticket
    // sent without UI doesn't change that, but opening the help center does, and the next request
    // asks at once.
    EXPECT_EQ(AfterRequest(100), Calls{});
    EXPECT_EQ(Events, (Calls{"0", "0", "3"}));
    Desk->SendTicketWithoutUI(0, "text", {});
    EXPECT_EQ(Native->TakeCalls().size(), 1u);
    EXPECT_EQ(AfterRequest(0), Calls{});
    Desk->ShowHelpCenter(0);
    Native->TakeCalls();
    EXPECT_EQ(AfterRequest(0), Asked);
}

TEST_F(HelpDesk, StopsAskingSomeDaysAfterTheLastOpening) {
    Desk->ShowUserTickets(0);
    Controller.reset();
    Desk.reset();
    // The time of the last opening is kept over the restart. Eleven days are past the built-in
    // limit but within the 12 that the config sets below.
    Time->Pass(11 * 24 * 3600);
    Start();
    Begin();
    EXPECT_EQ(AfterRequest(0), Calls{});
    auto config = std::make_shared<JexoConfig>(true);
    config->Initialize();
    Native->Send("EConfigReceived", R"({"config":"{\"zendesk_days_after_ticket\":12}"})");
    Native->TakeCalls();
    EXPECT_EQ(AfterRequest(0), Asked);
}

TEST_F(HelpDesk, ClosesWhenTheApplicationHasTheFocusAgain) {
    EXPECT_EQ(AfterRequest(0), Asked);
    Native->Send("ETicketsCountUpdated", "0");
    Events.clear();
    // The count was asked for and answered before this, so the question after the return comes
    // from closing alone, without waiting for the interval.
    Desk->StartNewRequest(0);
    Native->TakeCalls();
    App->FocusChanged(false);
    EXPECT_EQ(Events, Calls{});
    App->FocusChanged(true);
    // Gaining the focus twice in a row closes the desk only once.
    App->FocusChanged(true);
    EXPECT_EQ(Native->TakeCalls(), Asked);
    EXPECT_EQ(Events, Calls{"closed"});
}

TEST_F(HelpDesk, TicketsCarryTheCustomFields) {
    Desk->SetCustomParameter("5", "a\nb");
    // The added key replaces the custom parameter "5" for this request alone; the ticket below has
    // "ab" again, its newline removed.
    Desk->StartNewRequestWithAdditionalKeys(0, {{"5", "other"}, {"6", "new"}});
    std::string common = "{" + Field(Desk->Fields->InstallDate, "1970-01-01T00:00:00.0000000Z") + "," +
                         Field(Desk->Fields->User, "user1") + ",";
    EXPECT_EQ(Native->TakeCalls(), Calls{"StartNewRequest(" + common + R"("5":"other","6":"new"}))"});

    // Free storage and test groups join the fields once their controllers exist. The groups are
    // listed without the names of the tests, as "a,b".
    Native->Answers["GetAvailableDiskMemoryBytes"] = int64_t{123};
    auto utils = std::make_shared<JexoUtils>();
    utils->Initialize();
    auto tests = std::make_shared<JexoAbController>();
    tests->Initialize();
    Native->Send("EABTestUpdated", R"({"x":"a","y":"b"})");
    Native->TakeCalls();
    Desk->SendTicketWithoutUI(0, "help", {});
    EXPECT_EQ(Native->TakeCalls().back(), "SendTicketWithoutUI(" + common + "\"5\":\"ab\"," +
                                              Field(Desk->Fields->AbGroups, "a,b") + "," +
                                              Field(Desk->Fields->FreeStorageBytes, "123") + "}|help)");
}

TEST_F(HelpDesk, RefusesBeforeInitialization) {
    auto early = std::make_shared<JexoZendesk>();
    // Reading the count is allowed before Initialize and gives 0, while opening the desk throws.
    EXPECT_EQ(early->MessagesCount(), 0);
    EXPECT_THROW(early->ShowHelpCenter(0), ENotInitializedException);
}

}  // namespace
}  // namespace vellicor::platform

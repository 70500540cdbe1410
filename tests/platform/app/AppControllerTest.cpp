/*
 * Drives the application controller with messages from the fake native side and checks the events,
 * dates and answers that come out; a last test covers the marking of links in a text. Begin
 * creates and initializes a controller whose events are collected as text in Events. To play a
 * second run over the same saved data, a test releases the controller, then calls Start and Begin.
 * Some messages take effect at once and others in the next Frame, so the place of Frame in a test
 * matters.
 */
#include <filesystem>

#include "core/di/Exceptions.h"
#include "core/json/JsonValue.h"
#include "core/time/ETime.h"
#include "core/utils/ApplicationUtils.h"
#include "platform/app/JexoAppController.h"
#include "platform/app/JexoTextWithLinks.h"
#include "tests/platform/BridgeTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::platform {
namespace {

struct AppController : BridgeTest {
    std::shared_ptr<JexoAppController> Controller;
    std::vector<std::string> Events;

    void TearDown() override {
        // The controller goes first, so that it doesn't outlive the bridge it works with.
        Controller.reset();
        BridgeTest::TearDown();
    }
    void Begin() {
        Controller = std::make_shared<JexoAppController>();
        auto* controller = Controller.get();
        // Subscribing comes before Initialize, so that events raised during initialization are
        // recorded too.
        controller->ConsentShown.AddCall(controller, [this] { Events.push_back("consent shown"); });
        controller->ConsentAccepted.AddCall(controller, [this](bool yes) { Events.push_back(yes ? "yes" : "no"); });
        controller->AppStateChanged.AddCall(controller, [this](JexoAppState s) { Events.push_back(EnumName(s)); });
        controller->SessionStateChanged.AddCall(controller,
                                                [this](JexoSessionState s) { Events.push_back(EnumName(s)); });
        Controller->Initialize();
    }
    // Leaves Events empty, so the next check sees only what came after this one.
    Calls TakeEvents() { return std::exchange(Events, {}); }
};

TEST_F(AppController, IsInitializedByTheFirstAnswerAboutConsent) {
    EXPECT_FALSE(JexoAppController::GetInstance());
    EXPECT_THROW(JexoAppController().Qorv(), ENotInitializedException);
    Begin();
    Calls calls = Native->TakeCalls();
    // Only the last four calls and their order are fixed here; whatever initialization calls
    // before them is left open.
    EXPECT_EQ(
        Calls(calls.end() - 4, calls.end()),
        (Calls{"ConsentInit()", "LifecycleInit()", "SubscribeOnConsentChanges()", "SubscribeOnDeleteUserData()"}));
    EXPECT_EQ(JexoAppController::GetInstance(), Controller.get());
    EXPECT_FALSE(Controller->IsInitialized());
    Native->Send("EConsent", R"({"consent":true})");
    EXPECT_TRUE(Controller->IsInitialized());
    // A message without "consent" counts as a refusal. Being the second answer, it brings "no" but
    // no further "consent shown".
    Native->Send("EConsent", "{}");
    EXPECT_EQ(TakeEvents(), (Calls{"consent shown", "yes", "no"}));
}

TEST_F(AppController, TellsOfLeavingAtOnceAndOfComingBackInTheNextFrame) {
    ExpectLogged("JsonError");
    Begin();
    Native->Send("EConsent", R"({"consent":true})");
    // Clears away what the consent has caused, so that only the state messages below are compared.
    Frame();
    TakeEvents();
    // A single foreground event comes out of all these messages. It can be given by number, as "1"
    // below, while a name in other case, an empty text, the number 2 and text that isn't JSON add
    // none.
    for (const char* state : {"Foreground", "", "2"}) {
        Native->Send("ELApplicationStateChanged", std::string(R"({"state":")") + state + "\"}");
    }
    Native->Send("ELApplicationStateChanged", "no json");
    Native->Send("ELApplicationStateChanged", R"({"state":"1"})");
    Native->Send("ELSessionStateChanged", R"({"state":"merged","id":3})");
    Native->Send("ELApplicationStateChanged", R"({"state":"background"})");
    Native->Send("ELSessionStateChanged", R"({"state":"may_stop"})");
    // The events don't follow the order of the messages: background and may_stop were sent last
    // but are told first, without a frame, because an application that is leaving may get no
    // further one.
    EXPECT_EQ(TakeEvents(), (Calls{"background", "may_stop"}));
    Frame();
    EXPECT_EQ(TakeEvents(), (Calls{"foreground", "merged"}));
}

TEST_F(AppController, KeepsTheInstallDateOfTheFirstRun) {
    // The device answers in milliseconds: 86,400,000 are one day, hence 2 January 1970.
    Native->Answers["GetInstallDate"] = int64_t{86'400'000};
    Begin();
    EXPECT_EQ(Controller->InstallDate(), DateTime(1970, 1, 2));
    Controller.reset();
    Start();
    Begin();
    EXPECT_EQ(Controller->InstallDate(), DateTime(1970, 1, 2));
    // The second run must take the date from its saved data and not ask the device again.
    for (const std::string& call : Native->TakeCalls()) EXPECT_NE(call, "GetInstallDate()");
}

TEST_F(AppController, TakesTheDateOfTheDataFolderWhenTheDeviceHasNone) {
    Native->Answers["GetInstallDate"] = int64_t{-1};
    // The folder must exist before Begin, as its date stands in when the device answers -1. It has
    // just been created, so the install date is less than a minute old.
    std::filesystem::create_directories(ApplicationUtils::PersistentDirectory());
    Begin();
    EXPECT_LT(DateTime::FromUnixSeconds(std::time(nullptr)) - Controller->InstallDate(), TimeSpan(0, 1, 0));
}

TEST_F(AppController, AnswersARemovalOfDataOnceEverySubscriberIsDone) {
    Begin();
    auto finished = [&] {
        Calls calls = Native->TakeCalls();
        return std::ranges::count(calls, "DeleteUserDataFinished()");
    };
    // With no subscriber there is nothing to wait for, so the answer goes out at once.
    Native->Send("EDeleteUserData");
    EXPECT_EQ(finished(), 1);

    std::vector<std::function<void()>> removals;
    // Each request adds two callbacks to the list: 0 and 1 belong to the first request, 2 and 3 to
    // the second.
    for (int i = 0; i < 2; ++i) {
        Controller->RemoveUserData.AddCall(Controller.get(), [&](const auto& done) { removals.push_back(done); });
    }
    Native->Send("EDeleteUserData");
    removals.at(0)();
    // The first removal stops halfway; the user asks again.
    Native->Send("EDeleteUserData");
    // Callback 0 was called for the first request and must not count for the second. If it did,
    // callback 2 would complete the pair and the answer would go out while 3 is still working.
    removals.at(2)();
    EXPECT_EQ(finished(), 0);
    removals.at(3)();
    EXPECT_EQ(finished(), 1);
}

TEST_F(AppController, ServerTimeStandsInWhenTheModuleHasIt) {
    Begin();
    EXPECT_EQ(EServerTime::UtcNow(), DateTime::UtcNow());
    EXPECT_FALSE(EServerTime::IsReliable());

    Controller.reset();
    Start();
    auto answer = [&](const char* text) { Native->Answers["GetActualDate"] = std::string(text); };
    answer(R"({"timestamp":1700000000,"isReliable":false})");
    Begin();
    // An unreliable time is still used; the flag shows only in IsReliable.
    EXPECT_EQ(EServerTime::UtcNow().UnixSeconds(), 1700000000);
    EXPECT_FALSE(EServerTime::IsReliable());
    // The new answer counts without another Initialize, so the module is asked at each reading.
    answer(R"({"timestamp":1700000000,"isReliable":true})");
    EXPECT_TRUE(EServerTime::IsReliable());
    // Each of these falls back to the time of the device and is unreliable. The last one gives
    // milliseconds, which read as seconds would lie tens of thousands of years ahead.
    for (const char* text : {R"({"timestamp":0,"isReliable":true})", "", "[]", R"({"timestamp":"soon"})",
                             R"({"timestamp":1700000000000,"isReliable":true})"}) {
        answer(text);
        EXPECT_FALSE(EServerTime::IsReliable());
        EXPECT_EQ(EServerTime::UtcNow(), DateTime::UtcNow());
    }
    int64_t told = 0;
    EServerTime::ServerTimeUpdated().AddCall(Controller.get(), [&](int64_t seconds) { told = seconds; });
    Native->Send("EDidUpdateServerDate", R"({"timestamp":5})");
    EXPECT_EQ(told, 5);
}

TEST_F(AppController, ReadsRegionAndPreferencesByTheirRules) {
    Begin();
    // Numbers without a region of their own, here 4 and -1, become Other.
    for (auto [number, region] : {std::pair(2, JexoRegion::US_CA), {4, JexoRegion::Other}, {-1, JexoRegion::Other}}) {
        Native->Answers["GetApplies"] = int32_t{number};
        EXPECT_EQ(Controller->GetRegion(), region);
    }
    // With no answer set up, the preferences count as available; it takes an explicit false to
    // hide them.
    EXPECT_TRUE(Controller->IsPrivacyPreferencesAvailable());
    Native->Answers["IsPrivacyPreferencesAvailable"] = false;
    EXPECT_FALSE(Controller->IsPrivacyPreferencesAvailable());
}

TEST(TextWithLinks, MarksTheWordsOfEachLinkOnce) {
    // The value is trimmed before the search, so " terms " finds "terms", and only its first
    // occurrence is marked. "none" isn't in the message and marks nothing, but its key stays in
    // Urls. The question mark of "more?" is plain text, not a pattern.
    auto text = FromJson<JexoTextWithLinks>(R"({"message":"Read the terms, the terms. Any more?","urls":[
        {"key":"a","value":" terms "},{"key":"b","value":"none"},{"key":"c","value":"more?"}]})");
    EXPECT_EQ(text.Message(), "Read the <a>terms</a>, the terms. Any <a>more?</a>");
    EXPECT_EQ(text.Urls(), (Calls{"a", "b", "c"}));
}

}  // namespace
}  // namespace vellicor::platform

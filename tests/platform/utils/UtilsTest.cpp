/*
 * Checks that the utility service turns its methods into the right native calls, and native
 * answers and messages into values and events. The fixture starts the service and empties the list
 * of calls, so each test sees just what it causes itself. Answers are set before the method that
 * asks for them; messages are sent after the handlers are added.
 */
#include "platform/utils/JexoStaticUtils.h"
#include "platform/utils/JexoUtils.h"
#include "tests/platform/BridgeTest.h"

namespace vellicor::platform {
namespace {

struct Utils : BridgeTest {
    std::shared_ptr<JexoUtils> Service;

    void SetUp() override {
        BridgeTest::SetUp();
        Service = std::make_shared<JexoUtils>();
        Service->Initialize();
        // Starting the service may call the native side too; those calls are not what the tests
        // compare.
        Native->TakeCalls();
    }
    void TearDown() override {
        // The service goes first, while the base fixture is still set up.
        Service.reset();
        BridgeTest::TearDown();
    }
};

TEST_F(Utils, StatusBarKeepsItsStyle) {
    Service->SetStatusBar(StatusBarStyle::Default);
    Service->ShowStatusBar();
    EXPECT_EQ(Native->TakeCalls(), Calls{"ShowStatusBar()"});
    // Dark is sent as false at once. Default sends nothing and doesn't replace it, so showing the
    // bar again sends false once more.
    Service->SetStatusBar(StatusBarStyle::Dark);
    Service->SetStatusBar(StatusBarStyle::Default);
    Service->HideStatusBar();
    EXPECT_FALSE(Service->IsStatusBarShowLastInvoke());
    Service->ShowStatusBar();
    EXPECT_EQ(Native->TakeCalls(),
              (Calls{"SetStatusBarStyle(false)", "HideStatusBar()", "ShowStatusBar()", "SetStatusBarStyle(false)"}));
}

TEST_F(Utils, CallsCarryTheirArguments) {
    Service->ShowRateDialog(0);
    // The flag asks for the name in lower case; without it the name goes out as given.
    Service->SetActiveScreenToModule("MainMenu", true);
    Service->SetActiveScreenToModule("MainMenu", false);
    Service->IsStreamMute(3);
    EXPECT_EQ(Native->TakeCalls(), (Calls{"RateDialogShow({\"show_delay_ms\":0})", "SetAppScreen(mainmenu)",
                                          "SetAppScreen(MainMenu)", "isStreamMute(3)"}));
    EXPECT_THROW(Service->GetRemoteNotificationsToken(), std::logic_error);
}

TEST_F(Utils, LanguagesHaveTwoTextForms) {
    Native->Answers["GetPreferredLanguages"] =
        std::string(R"({"Languages":[{"Code":"pt","Country":"BR"},{"Code":"zh","Country":"TW","Script":"Hant"}]})");
    EXPECT_EQ(Service->GetDevicePreferredLanguages().at(0).ToString(), "pt_BR");
    // The list form keeps the place of the script even when there is none, hence the underscore at
    // the end of pt_BR_; ToString leaves it out.
    EXPECT_EQ(Service->GetPreferredLanguages(), (Calls{"pt_BR_", "zh_TW_Hant"}));
    // The first language in the list decides, and an answer that can't be read gives an empty
    // code.
    EXPECT_EQ(Service->GetLocalizationCode(), "pt_BR_");
    Native->Answers["GetPreferredLanguages"] = std::string("nothing");
    EXPECT_EQ(Service->GetLocalizationCode(), "");
}

TEST_F(Utils, MessagesRaiseOnlyWhatTheyName) {
    std::vector<std::string> events;
    Service->RateDialogStateChanged.AddCall(Service.get(), [&](RateDialogState s) { events.push_back(EnumName(s)); });
    Service->RequestForNotificationsResult.AddCall(Service.get(),
                                                   [&](bool yes) { events.push_back(yes ? "yes" : "no"); });
    // Four messages give two events: the state "Shown" raises none, and a result for another
    // permission is passed over even when it is true.
    Native->Send("ERDialogStateChanged", R"({"state":"Shown"})");
    Native->Send("ERDialogStateChanged", R"({"state":"rated"})");
    Native->Send("EPermissionRequestResult", R"({"permission":"other","result":true})");
    Native->Send("EPermissionRequestResult", R"({"permission":"android.permission.POST_NOTIFICATIONS","result":true})");
    EXPECT_EQ(events, (Calls{"rated", "yes"}));
}

TEST_F(Utils, LaunchParametersMayBeMissing) {
    // No answer has been set yet, so the dictionary is none instead of an error.
    EXPECT_TRUE(JexoStaticUtils::GetLaunchParametersDictionary().IsNone());
    Native->Answers["GetLaunchParameters"] = std::string(R"({"screens":"a","count":2})");
    EXPECT_EQ(JexoStaticUtils::GetLaunchParametersDictionary()["count"].To<int>(), 2);
    Native->Answers["DEBUG"] = true;
    EXPECT_TRUE(JexoStaticUtils::IsDebugModuleApi());
}

}  // namespace
}  // namespace vellicor::platform

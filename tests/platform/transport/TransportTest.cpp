/*
 * Runs the static invoker and the message dispatcher against the fake native side that the fixture
 * holds in Native. What the code asks for is answered from Native->Answers, what it calls is
 * collected and drawn with TakeCalls, and Send plays a message coming from the native side. The
 * dispatcher tests register raw pointers to listeners that the test itself keeps alive.
 */
#include "tests/platform/BridgeTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::platform {
namespace {

struct Listener : Object, IJexoMessageListener {
    std::vector<std::string> Heard;
    std::function<void()> OnHearing;
    void OnNativeMessage(const std::string& message, const std::string& data) override {
        // Noted before the hook runs, so a hook that throws still leaves its message in Heard.
        Heard.push_back(message + " " + data);
        if (OnHearing) OnHearing();
    }
};
using Transport = BridgeTest;

TEST_F(Transport, FindsTheVersionInTheModulesAnswer) {
    // At most two digits, a dot and two digits count, then perhaps a dot and three more:
    // 123.45.6789 starts matching at its second digit and gives 23.45.678. An answer without a
    // version comes back whole.
    const std::pair<const char*, const char*> cases[] = {
        {"4.20.1 (build 77)", "4.20.1"},
        {"12.345", "12.34"},
        {"123.45.6789", "23.45.678"},
        {"4.20.", "4.20"},
        {"version one", "version one"},
        {"", ""},
        {"1. 2.3", "2.3"},
    };
    for (auto [answer, version] : cases) {
        Native->Answers["GetModuleVersion"] = std::string(answer);
        EXPECT_EQ(AndroidInvoker::GetModuleVersion(AndroidModule::EnginePlugin), version) << answer;
    }
}

TEST_F(Transport, RejectsModulesWithoutANativeClass) {
    // A listed module without a class and a number that is no module fail with different
    // exceptions.
    EXPECT_THROW(AndroidInvoker::CallStatic(AndroidModule::EngineUtils, "Any", "[x]"), std::out_of_range);
    EXPECT_THROW(AndroidInvoker::CallStatic(static_cast<AndroidModule>(19), "Any", "[x]"), std::invalid_argument);
    EXPECT_THROW(AndroidInvoker::CallStatic(static_cast<AndroidModule>(-1), "Any", "[x]"), std::invalid_argument);
}

TEST_F(Transport, DeliversEveryMessageToEveryListenerOnce) {
    ExpectLogged("broken listener");
    Native->Answers["GetModuleVersion"] = std::string("v4.20");
    auto first = std::make_shared<Listener>(), second = std::make_shared<Listener>();
    JexoDispatcher::RegisterListener(first.get());
    JexoDispatcher::RegisterListener(first.get());
    JexoDispatcher::RegisterListener(second.get());
    // Three registrations, one of them a repeat, ask for the version and set the handler once.
    EXPECT_EQ(Native->TakeCalls(), (Calls{"GetModuleVersion()", "SetEngineMessageHandler({\"logs\":False}|object)"}));
    EXPECT_EQ(JexoDispatcher::ModuleVersion(), "4.20");

    // A listener's failure is its own, and what it changes inside its call takes effect at once.
    auto third = std::make_shared<Listener>();
    first->OnHearing = [&] {
        JexoDispatcher::UnregisterListener(first.get());
        JexoDispatcher::RegisterListener(third.get());
        throw std::runtime_error("broken listener");
    };
    Native->Send("EConsent", "{}");
    // Sent without data, so the listeners note an empty string after the blank.
    Native->Send("Other");
    EXPECT_EQ(first->Heard, (Calls{"EConsent {}"}));
    EXPECT_EQ(second->Heard, (Calls{"EConsent {}", "Other "}));
    EXPECT_EQ(third->Heard, (Calls{"EConsent {}", "Other "}));
}

TEST_F(Transport, AnswersWithoutANativeSide) {
    AndroidInvoker::Connect(nullptr);
    // With no native side a typed call gives its type's zero.
    EXPECT_EQ(AndroidInvoker::CallStatic<int64_t>(AndroidModule::Ads, "GetLastAnrTimeInterval", "[x]"), 0);
    EXPECT_FALSE(AndroidInvoker::IsMethodAvailable(AndroidModule::Config, "GetActualDate"));
}

}  // namespace
}  // namespace vellicor::platform

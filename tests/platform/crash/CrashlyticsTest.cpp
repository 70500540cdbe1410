/*
 * Checks which log entries become crash reports, how repeats are thinned out and what the native
 * reporter is given. For the repeats, Begin installs a fake logger and puts the component into the
 * scene, and After writes to the log and returns the messages that got through. The other tests
 * call the logger's own functions, with an action in place of the native one.
 */
#include "engine/Scenes.h"
#include "platform/app/JexoAppController.h"
#include "platform/crash/JexoCrashlytics.h"
#include "tests/platform/BridgeTest.h"
#include "tests/support/ExpectLogged.h"
#include "tests/support/Fields.h"

namespace vellicor::platform {
namespace {

struct Reports : IJexoExceptionLogger {
    std::vector<std::string> Messages;
    void LogException(const std::string& message, const std::string&) override {
        // The message is recorded first, since the fake then fails in both ways a logger can: it
        // logs an error and throws. Neither may lead to another report or reach the code that
        // logs.
        Messages.push_back(message);
        LogError("a report that fails must not report itself");
        throw std::runtime_error("nor may this");
    }
};

struct Crashlytics : BridgeTest {
    std::shared_ptr<Reports> Sent = std::make_shared<Reports>();
    void Begin(int spamCount, bool errors) {
        JexoCrashlytics::SetImplementation(Sent);
        auto node = Node::Make("crash reports");
        auto* component = node->Add<JexoCrashlytics>();
        // The fields are set before the node joins the scene, so the component has these values
        // from its first moment there.
        tests::SetField(component, "spamCount", spamCount);
        tests::SetField(component, "errorAsNonFatal", errors);
        App->GetScenes().Root()->Adopt(node);
    }
    Calls After(int repeats, const std::string& trace, LogKind kind = LogKind::Exception) {
        // The messages differ while the trace stays the same, so repeats are recognized by their
        // trace.
        for (int i = 1; i <= repeats; ++i) App->GetLog().Write(kind, "e" + std::to_string(i), trace);
        return std::exchange(Sent->Messages, {});
    }
};

TEST_F(Crashlytics, ReportsRepeatsOnceMoreAsSpam) {
    AllowLogged("");
    Begin(2, false);
    // The second component must change nothing: spam is still told at the second repeat, not the
    // fifth, and plain errors stay unreported.
    Begin(5, true);
    EXPECT_EQ(After(4, "trace"), (Calls{"e1", "[spam] e2"}));
    // Traces that agree in their first 100 characters count as the same one, so the ending "b" is
    // a repeat of "a".
    std::string start(100, 'x');
    EXPECT_EQ(After(1, start + "a"), Calls{"e1"});
    EXPECT_EQ(After(1, start + "b"), Calls{"[spam] e1"});
    EXPECT_EQ(After(1, "other", LogKind::Error), Calls{});
}

TEST_F(Crashlytics, CountsToTheSpamCount) {
    AllowLogged("");
    Begin(4, true);
    // The first entry is reported and the fourth as spam; 2, 3, 5 and 6 are silent.
    EXPECT_EQ(After(6, "trace", LogKind::Error), (Calls{"e1", "[spam] e4"}));
    EXPECT_EQ(After(1, "warned", LogKind::Warning), Calls{});
}

TEST_F(Crashlytics, SplitsTheNameFromTheReason) {
    auto parts = [](const char* message) {
        auto [name, reason] = JexoExceptionLoggerAndroid::GetMessageParts(message);
        return name + "|" + reason;
    };
    // The split is at the first colon followed by a space, which keeps "game::Broken" whole.
    // Without one the name is "Exception" and the text stays untouched, spaces included.
    EXPECT_EQ(parts("NullReferenceException: Object: missing"), "NullReferenceException|Object: missing");
    EXPECT_EQ(parts("game::Broken: no level"), "game::Broken|no level");
    EXPECT_EQ(parts(" no colon "), "Exception| no colon ");
}

TEST_F(Crashlytics, HandsTheNativeReporterTextAndFrames) {
    ExpectLogged("ENotInitializedException");
    std::shared_ptr<NativeException> reported;
    Native->Actions["LogEngineException"] = [&](const NativeArgs& args) {
        reported = std::dynamic_pointer_cast<NativeException>(std::get<std::shared_ptr<NativeObject>>(args.at(0)));
    };
    JexoCrashlytics::LogException("A: b", "C.D (x)\n");
    ASSERT_TRUE(reported);
    EXPECT_EQ(reported->Text, "A : b. C.D (x)\n");
    EXPECT_EQ(reported->StackTrace, (std::vector<StackFrame>{{"C", "D", "C", 0}}));

    // What the game throws is told with the place of its throw.
    App->GetLog().Listen(JexoCrashlytics::LogExceptions);
    // Contain catches the exception and logs it, and the listener passes it on. The first frame is
    // the method that throws, not the one called here.
    Contain([] { JexoAppController().Qorv(); });
    ASSERT_FALSE(reported->StackTrace.empty());
    EXPECT_EQ(reported->StackTrace[0].Class, "platform::JexoAppController");
    EXPECT_EQ(reported->StackTrace[0].Method, "Impl");
}

}  // namespace
}  // namespace vellicor::platform

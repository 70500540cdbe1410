/*
 * Covers the switches that turn log tags on, the list of known tags, and two loggers behind one
 * interface. Switches belong to the running app and end with it. StringBuilderLog keeps its lines
 * for GetLog, while EngineLog passes them to the engine, where the fixture gathers them in logged.
 */
#include "core/log/ELog.h"
#include "core/log/IJexoLogger.h"
#include "tests/engine/AppTest.h"

namespace vellicor::core {
namespace {

enum class Tags { Alpha, Beta };

struct LogTest : AppTest {};

TEST_F(LogTest, RemembersSwitchesForTheRun) {
    ELog::SetLog("[a]", true);
    // The static question stays false even while the current log has the switch on.
    EXPECT_FALSE(ELog::IsLog("[a]"));
    EXPECT_TRUE(ELog::GetCurrent().IsLogEnabled("[a]"));
    ELog::Save();
    ELog::SetLog("[a]", false);
    // Save took a copy, so switching off afterwards changes the live switch alone.
    EXPECT_TRUE(ELog::GetCurrent().SavedSwitches().at(0).Value);
    EXPECT_FALSE(ELog::GetCurrent().IsLogEnabled("[a]"));
    EXPECT_FALSE(ELog::GetCurrent().IsLogEnabled("[never]"));
    // The old app is destroyed before the new one is made, so that two never exist at once.
    app.reset();
    app = Make({});
    EXPECT_TRUE(ELog::GetCurrent().Switches().empty());
}

TEST_F(LogTest, ListsDeclaredTagsOnce) {
    ELogAttribute attribute("b", {"a", "c"});
    EXPECT_EQ(attribute.Tags, (std::vector<std::string>{"b", "a", "c"}));
    ELog::Declare(attribute);
    ELog::Declare(ELogAttribute("c"));
    ELog::DeclareEnum<Tags>();
    std::vector<std::string> tags{"old"};
    ELog::UpdateLogTags(tags);
    // The old content is dropped, c appears once though declared twice, and the order is that of
    // the bytes: capitals, then the bracket, then small letters.
    EXPECT_EQ(tags, (std::vector<std::string>{"Alpha", "Beta", "[context]", "[server_time]", "a", "b", "c"}));
}

TEST_F(LogTest, CollectsOrWritesLines) {
    ExpectLogged("error");
    ExpectLogged("exception");
    StringBuilderLog collected;
    EngineLog written;
    for (IJexoLogger* log : std::initializer_list<IJexoLogger*>{&collected, &written}) {
        log->LogWarning("warning");
        log->LogError("error");
        log->LogAssert("assert");
        log->Log("line");
        log->LogException(std::runtime_error("exception"));
    }
    // Lines come grouped by kind, not in the order of the calls above.
    EXPECT_EQ(collected.GetLog(), "exception\nerror\nassert\nwarning\nline\n");
    EXPECT_EQ(collected.GetLog(LogKind::Assert), "assert\n");
    EXPECT_EQ(StringBuilderLog().GetLog(LogKind::Error), "");
    EXPECT_THROW(collected.GetLog(static_cast<LogKind>(9)), std::out_of_range);
    // The collector runs first and adds nothing here, so index 0 is already the warning of
    // EngineLog.
    ASSERT_EQ(logged.size(), 4u);
    EXPECT_EQ(logged[0].Kind, LogKind::Warning);
    EXPECT_EQ(logged[1].Kind, LogKind::Error);
    EXPECT_EQ(logged[3].Kind, LogKind::Exception);
}

}  // namespace
}  // namespace vellicor::core

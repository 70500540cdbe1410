/*
 * Checks which log messages the developer menu keeps, shows, copies and writes to files. The
 * fixture's tests send messages through the application's log, let a frame deliver them, and then
 * compare two views: the messages the page holds and the rows on screen after filtering. The last
 * two tests use the file writer without the page, to pin down its size limit and what its thread
 * does when stopped. Limits are changed through the menu's shared view data, so they apply to the
 * messages that follow.
 */
#include <thread>

#include "core/log/ELog.h"
#include "core/threading/BackgroundWork.h"
#include "core/utils/ApplicationUtils.h"
#include "core/utils/Clipboard.h"
#include "devtools/menu/ViewData.h"
#include "devtools/menu/pages/logs/PirkLog.h"
#include "devtools/menu/pages/logs/PirkLogView.h"
#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "tests/devtools/pages/PageTest.h"
#include "tests/support/Files.h"

namespace vellicor::devtools {
namespace {

namespace fs = std::filesystem;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;
using tests::ReadText;

struct DebugLogPage : PageTest {
    DebugLogPage() {
        Seconds(2);  // the start has stopped talking
        Page().Clear();
    }

    // Looked up at each use; at(0) throws if no such page is registered.
    static PirkLog& Page() { return *PirkController::GetItemsWithType<PirkLog>().at(0); }

    // The first letter of each text says its kind: e, w or anything else.
    void Write(const std::vector<std::string>& texts) {
        for (const std::string& text : texts) {
            const LogKind kind = text[0] == 'e'   ? LogKind::Exception
                                 : text[0] == 'w' ? LogKind::Warning
                                                  : LogKind::Info;
            // Errors have to be announced before they are written, so tests can write them freely
            // through this helper.
            if (kind == LogKind::Exception) ExpectLogged(text);
            App().GetLog().Write(kind, text, "trace of " + text);
        }
        // Messages reach the page with a frame and not at once, so the helper ends with one.
        Frame();
    }

    // What the page holds, whatever the filters hide; Rows() gives what is visible.
    static std::vector<std::string> Kept() {
        std::vector<std::string> texts;
        for (const LogMessagePtr& message : Page().GetMessages()) texts.push_back(message->Condition);
        return texts;
    }

    std::vector<std::string> Rows() {
        auto rows = App().GetScenes().FindAll<PirkLogEntry>();
        // Rows are sorted by their height on screen, because the order in which the scene finds
        // them says nothing about the order shown.
        std::ranges::sort(rows, std::greater(), [&](PirkLogEntry* row) { return Place(row->GetNode()).y; });
        std::vector<std::string> texts;
        for (PirkLogEntry* row : rows) texts.push_back(row->Message()->Condition);
        return texts;
    }

    // Compares the full text, so "a" wouldn't hit "a second net". The frames afterwards let the
    // selection show.
    void ClickRow(const std::string& text) {
        for (PirkLogEntry* row : App().GetScenes().FindAll<PirkLogEntry>()) {
            if (row->Message()->Condition == text) Tap(Place(row->GetNode()));
        }
        Frames(2);
    }

    static void SetLimit(int limit, bool appliesToErrors) {
        PirkController::ChangeViewData([=](ViewData& data) {
            data.LogsLimit = limit;
            data.IsApplyLimitToError = appliesToErrors;
        });
    }
};

TEST_F(DebugLogPage, TheLimitSparesErrorsAndTheFileGetsEverything) {
    const fs::path file = ApplicationUtils::PersistentDirectory() + "/Logs/auto_logs.txt";
    SetLimit(3, false);
    // Four messages for a limit of three: the oldest that is no error, i1, goes.
    Write({"i1", "e1", "w1", "e2"});
    EXPECT_THAT(Kept(), ElementsAre("e1", "w1", "e2"));
    // e3 pushes out w1. Then three errors fill the limit, so the new i-dropped is itself the only
    // one that can go.
    Write({"e3", "i-dropped"});
    EXPECT_THAT(Kept(), ElementsAre("e1", "e2", "e3"));
    // With nothing but errors left, the list grows past the limit to four.
    Write({"e4"});
    EXPECT_THAT(Kept(), ElementsAre("e1", "e2", "e3", "e4"));
    EXPECT_EQ(Page().GetBadges(), 4);

    // Now errors count too, so after i2 only the three newest of the five remain. Opening the page
    // has already set its badge to zero.
    SetLimit(3, true);
    OpenPage("Logs");
    EXPECT_EQ(Page().GetBadges(), 0);
    Write({"i2"});
    EXPECT_THAT(Rows(), ElementsAre("i2", "e4", "e3"));
    // The file is read after the stop, when pending lines have been written. It must hold even the
    // message that the list dropped.
    Stop();
    EXPECT_THAT(ReadText(file), testing::ContainsRegex("\n10:00:0[0-9.]{5} i-dropped\ntrace of i-dropped\n"));
}

TEST_F(DebugLogPage, ErrorsWithoutEndDoNotFillTheMemory) {
    ExpectLogged("e again");
    App().GetLog().SetQuiet(true);
    SetLimit(3, false);
    // Together with the last message this makes six errors more than the spared number. The list
    // keeps three more than that number, so the three oldest are gone and the newest is kept.
    for (int i = 0; i < PirkLogConstants::MostSparedErrors + 5; ++i)
        App().GetLog().Write(LogKind::Exception, "e again");
    Write({"e last"});
    EXPECT_EQ(Kept().size(), 3 + PirkLogConstants::MostSparedErrors);
    EXPECT_EQ(Kept().back(), "e last");
}

TEST_F(DebugLogPage, CapturesEveryThreadButOnlyWhileTheMenuIsOnAndNeverItself) {
    // The subscriber logs on every new message. If the page captured that echo, each message would
    // cause another without end.
    Page().NewMessage.AddCall(&Page(), [](const LogMessagePtr&) { LogInfo("an echo"); });
    // Joining before the next write fixes the order of the two messages.
    std::thread([] { LogInfo("from afar"); }).join();
    Write({"from here"});
    Frame();
    EXPECT_THAT(Kept(), ElementsAre("from afar", "from here"));

    // Logged but not yet delivered by a frame when the menu goes off, so it must be discarded
    // along with what was already kept.
    LogInfo("on its way");
    PirkController::SetActive(false);
    Write({"unheard"});
    EXPECT_THAT(Kept(), ElementsAre());
}

TEST_F(DebugLogPage, FiltersSelectsCopiesAndSaves) {
    OpenPage("Logs");
    EXPECT_FALSE(IsEnabled("Copy"));
    Write({"a NETwork", "w Timeout", "e other"});
    EXPECT_THAT(Rows(), ElementsAre("e other", "w Timeout", "a NETwork"));
    Click("Filters/Order");
    Click("Filters/Search");
    // Only blanks between the separators, so there is no term and nothing is filtered. The rows
    // are reversed because the order button was clicked before.
    Fill("SearchField", " | ");
    EXPECT_THAT(Rows(), ElementsAre("a NETwork", "w Timeout", "e other"));
    // Terms are alternatives, trimmed and matched without regard to case: "net" finds "NETwork".
    // The empty term after the last bar must not match everything, or "a miss" would show.
    Fill("SearchField", "net| timeout |");
    Write({"a miss", "a second net"});
    Click("Filters/Warning");
    EXPECT_THAT(Rows(), ElementsAre("a NETwork", "a second net"));

    Click("Copy");
    EXPECT_THAT(Clipboard::Get(),
                testing::MatchesRegex("[0-9:.]{12} a NETwork\ntrace of a NETwork\n[0-9:.]{12} a second net\n.*"));
    // With a row selected, Save writes that message alone, while Copy above took all visible rows.
    ClickRow("a second net");
    EXPECT_TRUE(Shows("a second net\ntrace of a second net"));
    Click("Save");
    BackgroundWork::WaitUntilIdle();
    std::vector<std::string> saved;
    for (const fs::path& file : fs::directory_iterator(ApplicationUtils::PersistentDirectory() + "/Logs")) {
        // Cuts the twelve characters of the time and the blank after it, leaving text and trace.
        if (file.filename().string().starts_with("log_2026.03.14-10.00.")) saved.push_back(ReadText(file).substr(13));
    }
    EXPECT_THAT(saved, ElementsAre("a second net\ntrace of a second net"));

    // The selection goes with its message.
    SetLimit(5, true);
    // Five new messages fill the limit of five and push out the selected one, so its trace closes.
    // No row is left because the search still applies.
    Write({"1", "2", "3", "4", "5"});
    EXPECT_FALSE(Shows("Trace"));
    EXPECT_THAT(Rows(), ElementsAre());

    // The types and the order are remembered, and the search is not.
    OpenPage("General");
    Write({"w hidden"});
    OpenPage("Logs");
    // Of the five kept, the warning is hidden by the remembered filter; the digits are back
    // because the search was forgotten.
    EXPECT_THAT(Rows(), ElementsAre("2", "3", "4", "5"));
    Click("Clear");
    EXPECT_THAT(Kept(), ElementsAre());
    Write({"a"});
    Click("Share");
    Frame();
    // Opening the address is itself logged, so the percent-encoded mail can be read from the last
    // message.
    EXPECT_THAT(Kept().back(), testing::ContainsRegex("^Opens mailto:qa@example.com.subject=.*%20a%0Atrace%20of%20a$"));
}

TEST_F(DebugLogPage, SettingsTakeEffectOnApply) {
    OpenPage("Logs");
    Click("Actions/Settings");
    // "-5" is raised to 1. "many" is no number and brings back 3000, the limit in force, not the 1
    // shown before it. The 20 is only typed: the limit stays 3000 until Apply.
    for (const auto& [typed, shown] : {std::pair{"-5", "1"}, {"many", "3000"}, {"20", "20"}}) {
        Fill("Logs Limit", typed);
        EXPECT_EQ(Control<TextInput>("Logs Limit")->GetText(), shown);
    }
    Click("Select All");
    EXPECT_TRUE(Shows("Deselect All"));
    EXPECT_EQ(PirkController::LogsLimit(), 3000);
    Click("Apply");
    EXPECT_EQ(PirkController::LogsLimit(), 20);
    EXPECT_THAT(ELog::GetCurrent().SavedSwitches(), testing::Contains(testing::Field(&ELog::LogPair::Value, true)));

    // The writer's thread starts with a message, so one is needed before its state can be checked.
    Write({"starts the thread"});
    ASSERT_TRUE(Page().LogFileWriter.IsLogThreadRunSynced());
    Click("Actions/Settings");
    Click("Logging");
    EXPECT_FALSE(Shows("Log to File"));
    Click("Apply");
    Write({"starts none"});
    EXPECT_FALSE(Page().LogFileWriter.IsLogThreadRunSynced());
}

TEST(DebugLogFile, RotatesWhenALineWouldPassTheLimit) {
    const tests::Player player;
    const fs::path folder = player.DataFolder() / "Logs";
    // Each line gets its own writer, which is destroyed at once. The line is in the file by then,
    // although the interval of an hour is far from over.
    auto write = [&](const std::string& line) { PirkLogFileWriter(folder).AutoSave(line, 1h); };
    // First pass: limit - 4 plus "fit" gives limit - 1, and "no" would make limit + 1, so the file
    // rotates. The second pass begins with the one byte left by the resize, so "fit" reaches the
    // limit exactly and is still accepted.
    for (const char filling : {'a', 'b'}) {
        write(std::string(PirkLogFileWriter::AutoLogSizeLimit - 4, filling));
        write("fit");
        EXPECT_EQ(fs::file_size(folder / "auto_logs.txt"), PirkLogFileWriter::AutoLogSizeLimit - (filling == 'a'));
        write("no");
        EXPECT_EQ(ReadText(folder / "auto_logs.txt"), "no");
        // Index 1 and not 0, since in the second pass the first byte is left over from "no". The
        // second pass also shows that an earlier old file is replaced.
        EXPECT_EQ(ReadText(folder / "auto_logs_old.txt").at(1), filling);
        fs::resize_file(folder / "auto_logs.txt", 1);
    }
}

TEST(DebugLogFile, AStoppedWritersLinesAreWrittenOnceByTheNextThread) {
    const tests::Player player;
    const fs::path file = player.DataFolder() / "Logs/auto_logs.txt";
    PirkLogFileWriter writer(file.parent_path());
    writer.AutoSave("first ", 1h);
    // Stopping doesn't write the waiting line; it stays with the writer for the next thread.
    writer.StopAutoLogThread();
    EXPECT_FALSE(fs::exists(file));

    writer.AutoSave("second", 1ms);
    const auto deadline = std::chrono::steady_clock::now() + 30s;
    // The file can exist before it has content, hence the check for empty. The deadline lets a
    // broken writer fail the test instead of hanging it.
    while ((!fs::exists(file) || fs::is_empty(file)) && std::chrono::steady_clock::now() < deadline)
        std::this_thread::yield();
    writer.StopAutoLogThread();
    EXPECT_EQ(ReadText(file), "first second");
}

}  // namespace
}  // namespace vellicor::devtools

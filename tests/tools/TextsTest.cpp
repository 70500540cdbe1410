/*
 * Runs the tool that packs the translations, first on small files with one mistake at a time, then
 * on the texts that the game ships. Texts, templates and the list of languages are checked against
 * each other, so a case may fail through a template although its texts are fine. The tool's words
 * are compared in full, and silence is expected on success.
 */
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "tests/support/TemporaryFolder.h"
#include "tests/tools/RunTool.h"

namespace vellicor::tools {
namespace {

namespace fs = std::filesystem;

struct TextsTool : testing::Test {
    const tests::TemporaryFolder Folder;
    // The running test program lies one folder below the build folder.
    const fs::path Build = fs::canonical("/proc/self/exe").parent_path().parent_path();
    std::string Said;

    bool Pack(const fs::path& in, const std::string& arguments) {
        return tests::RunTool("texts/vellicor_texts", in, "'" + (Folder / "out.bundle").string() + "' " + arguments, Said);
    }
};

TEST_F(TextsTool, ChecksFeaturesAndTemplatesAgainstEnglish) {
    const struct {
        // Shown is the key that the template asks for. Unless a case sets it, it is "ok", which
        // common.json always has.
        std::string Shop, Said;
        bool Packs;
        const char* Shown = "ok";
    } cases[] = {
        {R"({"a": {"en": "{0} of {1}", "de": "{1}: {0:N0}"}})", "", true, "a"},
        {R"({"a": {"en": "x"}})", "texts/shop.json:1: 'a' has no text in the language 'de'\n", false},
        {"{\n\"a\": {\"de\": \"y\"}}", "texts/shop.json:2: 'a' has no English text\n", false},
        {"{\"a\": {\"en\": \"x\",\n\"dr\": \"y\"}}", "texts/shop.json:2: the game has no language 'dr'\n", false},
        {"{\"a\": {\"en\": \"{0}\",\n\"de\": \"y\"}}",
         "texts/shop.json:2: 'a' has other placeholders than in English\n", false},
        {"{\"a\": {\"en\": \"x\",\n\"de\": 5}}", "texts/shop.json:2: expected a text\n", false},
        {R"({"ok": {"en": "x", "de": "y"}})", "texts/shop.json:1: 'ok' is in texts/common.json already\n", false},
        {"{}", "templates/ui/window.xml:4: there is no text 'b'\n", false, "b"},
    };
    fs::create_directories(Folder / "texts");
    fs::create_directories(Folder / "templates/ui");
    std::ofstream(Folder / "languages.xml") << R"(<item languageCode="en"/><item languageCode="de"/>)";
    std::ofstream(Folder / "texts/common.json") << R"({"ok": {"en": "OK", "de": "Gut"}})";
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Shop);
        std::ofstream(Folder / "templates/ui/window.xml")
            << "<Node>\n<Paint key=\"paper\"/>\n<LocalizedTmpTextFieldV2 style=\"Title\"\n key=\"" << c.Shown
            << "\"/></Node>";
        std::ofstream(Folder / "texts/shop.json") << c.Shop;
        EXPECT_EQ(Pack(Folder.Path(), "texts templates languages.xml"), c.Packs);
        EXPECT_EQ(Said, c.Said);
    }
}

TEST_F(TextsTool, EveryShippedTextIsTranslated) {
    // The sources are read from the project, but the bundle goes to the temporary folder.
    EXPECT_TRUE(Pack(Build / "../../assets", "texts templates settings/texts/Languages.xml"));
    EXPECT_EQ(Said, "");
}

}  // namespace
}  // namespace vellicor::tools

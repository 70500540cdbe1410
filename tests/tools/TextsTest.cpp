#include <gtest/gtest.h>

#include <array>
#include <cstdio>
#include <filesystem>
#include <fstream>

namespace vellicor::tools {
namespace {

namespace fs = std::filesystem;

TEST(TextsTool, ChecksLanguagesAndTemplatesAgainstEnglish) {
    const struct {
        std::string English, German, Said;
        bool Fails;
        const char* Shown = "a";
    } cases[] = {
        {R"({"a": "{0} of {1}", "b": "x"})", R"({"b": "y", "a": "{1}: {0:N0}"})", "", false},
        {R"({"a": "x", "b": "x"})", R"({"b": "y"})", "texts/de.json: shown in English: a\n", false},
        {R"({"a": "x"})", "{\n\"a\": \"y\",\n\"c\": \"z\"}", "texts/de.json:3: English has no key 'c'\n", true},
        {R"({"a": "{0}"})", "{\n\"a\": \"y\"}", "texts/de.json:2: 'a' has other placeholders than in English\n", true},
        {R"({"a": "x"})", "{\n\"a\": 5}", "texts/de.json:2: expected a text\n", true},
        {R"({"a": "x"})", "{}", "templates/ui/window.xml:4: there is no text 'b'\n", true, "b"},
    };
    fs::path folder = testing::TempDir() + "texts-" + std::to_string(getpid());
    fs::path tool = fs::canonical("/proc/self/exe").parent_path() / "../tools/texts/vellicor_texts";
    fs::create_directories(folder / "texts");
    fs::create_directories(folder / "templates/ui");
    auto hasText = [&](const char* key) {
        std::ofstream(folder / "templates/ui/window.xml")
            << "<Node>\n<Paint key=\"paper\"/>\n<LocalizedTmpTextFieldV2 style=\"Title\"\n key=\"" << key
            << "\"/></Node>";
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.German);
        hasText(c.Shown);
        std::ofstream(folder / "texts/en.json") << c.English;
        std::ofstream(folder / "texts/de.json") << c.German;
        std::FILE* out =
            popen(("cd " + folder.string() + " && " + tool.string() + " out.bundle texts templates 2>&1").c_str(), "r");
        std::string said;
        std::array<char, 512> part;
        while (std::fgets(part.data(), part.size(), out)) said += part.data();
        EXPECT_EQ(pclose(out) != 0, c.Fails);
        EXPECT_EQ(said, c.Said);
    }
    fs::remove_all(folder);
}

}  // namespace
}  // namespace vellicor::tools

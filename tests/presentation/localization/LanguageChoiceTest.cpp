/*
 * Checks which language file is picked for the device's languages or for a code set by hand, and
 * what happens to files that can't be used. A test fills Files, calls Begin to build a new
 * provider and controller over them, and then compares the controller's actual code and the
 * reports that reached Native. The last test needs no controller: it writes the binary form of a
 * file and parses it back.
 */
#include "presentation/localization/LocalizationTextFileUtils.h"
#include "tests/presentation/localization/Languages.h"

namespace vellicor::presentation {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Choice = LanguagesTest;

TEST_F(Choice, TakesTheClosestFileOfTheDearestLanguage) {
    // The parts are language, country and script. An empty country keeps the script in third
    // place, so hant has the code "zhhant" and ptbr has "ptbr".
    const LocalizationLanguage en{"en"}, es{"es"}, ptpt{"pt", "pt"}, ptbr{"pt", "br"}, hans{"zh", "", "hans"},
        hant{"zh", "", "hant"};
    const struct {
        const char* What;
        std::vector<std::vector<LocalizationLanguage>> Files;
        std::vector<LocalizationLanguage> Device;
        std::string Chosen;  // its main code
    } cases[] = {
        {"the country decides", {{ptpt}, {ptbr}, {en}}, {{"pt", "BR"}, {"en"}}, "ptbr"},
        {"the script decides", {{hans}, {hant}}, {{"zh", "TW", "Hant"}}, "zhhant"},
        {"any variant rather than none", {{en}, {hans}}, {{"zh", "TW", "Hant"}}, "zhhans"},
        {"the plain language rather than another country", {{ptpt}, {{"pt"}}, {en}}, {{"pt", "BR"}}, "pt"},
        {"of equal files the last", {{es, en}, {{"es"}, ptbr}, {{"fr"}}}, {{"es", "MX"}}, "es"},
        {"the next language when there is no file", {{en}, {es}}, {{"ja"}, {"es"}}, "es"},
        {"the default language when nothing fits", {{en}, {es}}, {{"ja"}}, "en"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.What);
        Files.clear();
        for (const auto& languages : c.Files) {
            // Size and emptiness are read before the push, so the first file gets the text "0" and
            // is the default one. The case "when nothing fits" relies on this: Japanese has no
            // file, and English, the first, is chosen.
            Files.push_back(File(languages, {{"place", std::to_string(Files.size())}}, false, Files.empty()));
        }
        Begin(c.Device);
        EXPECT_EQ(Controller->GetActual(), c.Chosen);
    }
    // Both list Spanish first; the later one counts.
    Files = {File({es}, {{"place", "first"}}, false, true), File({es, ptbr}, {{"place", "second"}})};
    Begin({es});
    // GetActual would be "es" for either file, so the tie can be seen only in a text that differs
    // between them.
    EXPECT_EQ(Controller->GetValueByKey("place"), "second");
    EXPECT_THAT(Native->TakeReports(), IsEmpty());
}

TEST_F(Choice, ALanguageWithoutFontsIsPassedOverAndReported) {
    Files = {File({{"en"}}, {}, false, true), File({{"th"}}, {}), File({{"fr"}}, {})};
    // The device prefers Thai and has a file for it, but Begin leaves "th" out of the font entry.
    // The choice moves on to French, the device's next language, and not to the default English.
    Begin({{"th"}, {"fr"}}, "th");
    EXPECT_EQ(Controller->GetActual(), "fr");
    std::vector<std::string> reports = Native->TakeReports();
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_THAT(reports[0], HasSubstr("\"invalid_value\""));
    EXPECT_THAT(reports[0], HasSubstr("HasFontForCode th - false. Need to fix settings"));
}

TEST_F(Choice, ACodeIsUnderstoodInEveryForm) {
    const struct {
        std::vector<std::string> Files;
        std::string Wanted, Set;
        size_t Reports;
    } cases[] = {
        {{"fr", "en", "enus"}, "EN_us", "enus", 0},
        {{"fr", "en"}, "en-US", "en", 0},
        {{"fr", "zhhant"}, "zh", "zhhant", 0},
        {{"fr", "en"}, "ja", "fr", 1},  // the default, and no font for a code that nobody has
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.Wanted);
        Files.clear();
        for (const std::string& code : c.Files) Files.push_back(File({{code}}, {}, false, Files.empty()));
        // The device starts in German, which no case expects, so a wanted code that was ignored
        // would show up as "de". It comes last because the first file is the default.
        Files.push_back(File({{"de"}}, {}));
        Begin({{"de"}});
        Provider->SetActualLocalization(c.Wanted);
        EXPECT_EQ(Controller->GetActual(), c.Set);
        EXPECT_EQ(Native->TakeReports().size(), c.Reports);
    }
}

TEST_F(Choice, AFileThatCantBeReadIsReportedAndPassedOver) {
    struct Broken : ITextFileProvider {
        std::string GetTextFileString() const override {
            // The text is well-formed JSON, but the key "a" occurs twice, and that alone makes the
            // file unreadable.
            return R"({"LocalizationList": [{"Key": "a", "Value": "1"}, {"Key": "a", "Value": "2"}]})";
        }
    };
    LocalizationTextTmpFile german({{"de"}}, "de", "texts/de.bytes", false, false);
    Files = {File({{"en"}}, {{"a", "1"}}, false, true),
             std::make_shared<SimpleLocalizationTextFile>(&german, std::make_shared<Broken>())};
    Begin({{"de"}});
    // German is the device's one language, so after its file fails nothing but the default is
    // left.
    EXPECT_EQ(Controller->GetActual(), "en");
    std::vector<std::string> reports = Native->TakeReports();
    ASSERT_EQ(reports.size(), 1u);
    for (const char* part : {"\"parse_error\"", "\"source\":\"de\"", "\"object\":\"SimpleLocalizationTextFile\""}) {
        EXPECT_THAT(reports[0], HasSubstr(part));
    }
}

TEST_F(Choice, BinaryFilesHoldTheirTextsInOneContainer) {
    LocalizationData data;
    data.LocalizationList = {{"ok", "OK"}, {"none", ""}};
    storage::Bytes bytes;
    ASSERT_TRUE(LocalizationDataSerializer().TrySerialize(data, bytes));
    EXPECT_EQ(bytes[0], 1);       // the container's version
    EXPECT_EQ(bytes[1 + 8], 11);  // the length of both classes' descriptions
    std::string error;
    auto read = LocalizationTextFileUtils::TryParse(storage::ByteView(bytes), true, false, error);
    ASSERT_TRUE(read) << error;
    EXPECT_TRUE(read->IsArabic);
    EXPECT_EQ(read->LocalizationDictionary.at("ok"), "OK");
    // A text that is empty is still an entry: at would throw if the key had been dropped.
    EXPECT_EQ(read->LocalizationDictionary.at("none"), "");

    // Everything after the first byte stays as it was written, so the version alone makes the
    // parser refuse the container.
    bytes[0] = 2;
    EXPECT_FALSE(LocalizationTextFileUtils::TryParse(storage::ByteView(bytes), true, false, error));
    EXPECT_EQ(error, "Can't deserialize bytes with jexo serializer");
    std::string other;
    // The serializer takes the types it knows and refuses others by returning false, with the
    // type's name in the message.
    EXPECT_FALSE(LocalizationDataSerializer().TrySerialize(SeparatorInfo(), bytes, &other));
    EXPECT_EQ(other, "Type 'SeparatorInfo' is not supported by 'LocalizationDataSerializer' facade");
}

}  // namespace
}  // namespace vellicor::presentation

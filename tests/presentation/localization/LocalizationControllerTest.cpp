/*
 * Tests the controller once a language is running: where it looks for a text, how added providers
 * come and go, when listeners hear of a switch and how numbers are written. SetUp starts in
 * English with German and Arabic at hand. Added makes a further provider in the controller's
 * current language, but it takes part only after TryAddAdditionalProvider accepts it.
 */
#include "presentation/localization/CultureNumberFormatter.h"
#include "presentation/localization/LocalizationListener.h"
#include "tests/presentation/localization/Languages.h"

namespace vellicor::presentation {
namespace {

using testing::ElementsAre;

struct Localization : LanguagesTest {
    void SetUp() override {
        LanguagesTest::SetUp();
        Files = {File({{"en"}}, {{"ok", "OK"}}, false, true), File({{"de"}}, {{"ok", "Gut"}}),
                 File({{"ar"}}, {{"ok", "حسنا"}}, true)};
        Begin({{"en"}});
    }
    std::shared_ptr<AdditionalLocalizationTextFileProvider> Added(const std::string& group, const std::string& name,
                                                                  int priority, const Texts& texts) {
        // The German file has its own text for "own", so a test can see whether an added provider
        // followed a switch of language.
        std::vector<std::shared_ptr<ILocalizationTextFile>> files = {File({{"en"}}, texts, false, true),
                                                                     File({{"de"}}, {{"own", "deutsch"}})};
        auto provider = std::make_shared<AdditionalLocalizationTextFileProvider>(
            group, name, std::make_shared<SimpleLocalizationFiles>(false, false, files), priority);
        provider->Initialize(Controller->GetActual());
        return provider;
    }
};

TEST_F(Localization, AsksTheShippedTextsFirstAndThenTheAddedOnes) {
    // The text "never" must not appear for "ok", because the shipped "OK" is found first. For
    // "own" the larger number wins: priority 10 gives "high" before priority 5 gives "low".
    ASSERT_TRUE(Controller->TryAddAdditionalProvider(Added("event", "low", 5, {{"own", "low"}, {"ok", "never"}})));
    ASSERT_TRUE(Controller->TryAddAdditionalProvider(Added("other", "high", 10, {{"own", "high"}})));
    // Without a group, false keeps the search to the shipped texts. With a group, false keeps it
    // to that group and true lets the shipped texts answer after it. So "ok" in "other" is empty
    // with false and "OK" with true, while an unknown group never leads to the texts of other
    // groups.
    const struct {
        std::string Found, Expected;
    } cases[] = {
        {Controller->GetValueByKey("ok"), "OK"},
        {Controller->GetValueByKey("own"), "high"},
        {Controller->GetValueByKey("own", false), ""},
        {Controller->GetValueByKey("own", "event", false), "low"},
        {Controller->GetValueByKey("ok", "other", false), ""},
        {Controller->GetValueByKey("ok", "other", true), "OK"},
        {Controller->GetValueByKey("own", "nobody", true), ""},
        {Controller->GetValueByKey("missing"), ""},
    };
    for (const auto& c : cases) EXPECT_EQ(c.Found, c.Expected);
}

TEST_F(Localization, EachNameExistsOnceInAGroup) {
    EXPECT_TRUE(Controller->TryAddAdditionalProvider(Added("event", "a", 1, {{"own", "first"}})));
    // The name is taken, so the higher priority 9 doesn't replace the provider that is there.
    EXPECT_FALSE(Controller->TryAddAdditionalProvider(Added("event", "a", 9, {{"own", "second"}})));
    EXPECT_TRUE(Controller->TryAddAdditionalProvider(Added("event", "b", 0, {{"own", "third"}})));
    EXPECT_FALSE(Controller->TryAddAdditionalProvider(nullptr));
    EXPECT_EQ(Controller->GetValueByKey("own"), "first");
    EXPECT_TRUE(Controller->TryRemoveProvider("event", "a"));
    EXPECT_FALSE(Controller->TryRemoveProvider("event", "a"));
    EXPECT_EQ(Controller->GetValueByKey("own"), "third");
    EXPECT_TRUE(Controller->HasProvider("event"));
    // Without a name the whole group goes, here the remaining "b".
    EXPECT_TRUE(Controller->TryRemoveProvider("event"));
    EXPECT_FALSE(Controller->HasProvider("event"));
    EXPECT_EQ(Controller->GetValueByKey("own"), "");
}

TEST_F(Localization, ASwitchIsToldOnceWhenAllHaveChanged) {
    Cultures->CulturesInfo = {{{"de"}, {{SeparatorType::NumberGroupSeparator, "."}}}};
    Controller->TryAddAdditionalProvider(Added("event", "a", 1, {{"own", "english"}}));
    LocalizationListener listener;
    std::vector<std::string> told;
    listener.LocalizationChanged.AddCall(&listener, [&](const std::string& code) {
        told.push_back(code + " " + Controller->GetValueByKey("own") + " " +
                       Controller->NumberFormatter()->FormatNumber(1234, "N0"));
    });
    // Setting the current language, an empty code or German a second time tells nobody, which
    // leaves one call out of four.
    for (const char* code : {"en", "", "de", "de"}) Controller->SetLanguage(code);
    // The call already sees the German text of the added provider and the German separator, so
    // both have changed before listeners are told.
    EXPECT_THAT(told, ElementsAre("de deutsch 1.234"));
    EXPECT_EQ(listener.GetDefaultLanguageCode(), "en");
    Controller->SetLanguage("ar");
    EXPECT_TRUE(listener.IsArabic());

    // This controller is never initialized, yet it answers after SetLanguage. The provider stood
    // at Arabic, so "Gut" shows that the switch went through.
    LocalizationController early(Provider);
    early.SetLanguage("de");
    EXPECT_EQ(early.GetValueByKey("ok"), "Gut");
}

TEST_F(Localization, NumbersHaveTheLanguagesSeparators) {
    // The first entry that applies and has such a separator answers.
    Cultures->CulturesInfo = {{{"de"}, {{SeparatorType::NumberDecimalSeparator, ","}}},
                              {{"fr", "de"}, {{SeparatorType::NumberGroupSeparator, " "}}}};
    // The reference is taken in English and kept, so the same formatter has to follow the switch
    // to German.
    CultureNumberFormatter& numbers = *Controller->NumberFormatter();
    EXPECT_EQ(numbers.FormatNumber(1234567, "N0"), "1,234,567");
    Controller->SetLanguage("de");
    // The first German entry has no group separator, so the space comes from the second, while the
    // decimal comma comes from the first.
    EXPECT_EQ(numbers.FormatNumber(1234567, "N0"), "1 234 567");
    // The minus sign is not counted as a digit, or a separator would follow it.
    EXPECT_EQ(numbers.FormatNumber(int64_t{-999}, "N0"), "-999");
    EXPECT_EQ(numbers.FormatNumber(int64_t{-1000}, "N1"), "-1 000,0");
    EXPECT_EQ(numbers.FormatNumber(2.5, "N1"), "2,5");
    // A half is rounded away from zero and not to the even 2.
    EXPECT_EQ(numbers.FormatNumber(2.5, "N0"), "3");
    // The float nearest to 0.35 lies slightly below it, so rounding its exact value would give
    // 0,3.
    EXPECT_EQ(numbers.FormatNumber(0.35f, "N1"), "0,4");
    // What rounds to zero loses its minus sign.
    EXPECT_EQ(numbers.FormatNumber(-0.01, "N1"), "0,0");
    EXPECT_THROW(numbers.FormatNumber(1, "C2"), std::invalid_argument);
}

}  // namespace
}  // namespace vellicor::presentation

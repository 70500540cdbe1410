
/*
 * Writes typed values through a provider and looks at them from two sides: as plain text in the
 * application's preferences, and as typed values read back. The provider finds the preferences of
 * whichever application is running, so one test can replace the application and go on using the
 * same provider. Reading parses the text for the type asked for, and tells malformed text from
 * numbers that do not fit.
 */
#include <filesystem>
#include <limits>

#include "core/data/PrefsDataProvider.h"
#include "core/json/LibraryJsonProvider.h"
#include "engine/Preferences.h"
#include "tests/engine/AppTest.h"
#include "tests/support/TemporaryFolder.h"

namespace vellicor::core {
namespace {

enum class Size { Small = 1, Large = 2 };

struct PrefsDataProviderTest : AppTest {
    PrefsDataProvider provider{std::make_shared<LibraryJsonProvider>()};
    std::string Stored(const char* key) { return app->GetPreferences().Text(key).value_or("(none)"); }
};

TEST_F(PrefsDataProviderTest, StoresSimpleValuesAsPlainText) {
    provider.SetValue("flag", true);
    provider.SetValue("number", -5);
    provider.SetValue("char", 'x');
    provider.SetValue("text", "a b");
    provider.SetValue("enum", Size::Large);
    provider.SetValue("list", std::vector<int>{1, 2});
    provider.SetValue("float", 0.1f);
    // The largest uint64_t does not fit a signed 64-bit number, and a double would round it, so
    // reading it back exactly rules out a detour through either.
    provider.SetValue("huge", std::numeric_limits<uint64_t>::max());
    EXPECT_EQ(Stored("flag") + Stored("number") + Stored("char") + Stored("text"), "True-5xa b");
    EXPECT_EQ(Stored("enum") + Stored("list"), "2[1,2]");
    EXPECT_EQ(provider.GetValue<int64_t>("number"), -5);
    EXPECT_EQ(provider.GetValue<std::string>("number"), "-5");
    EXPECT_EQ(provider.GetValue<Size>("enum"), Size::Large);
    EXPECT_EQ(provider.GetValue<std::vector<int>>("list"), (std::vector<int>{1, 2}));
    EXPECT_EQ(provider.GetValue<float>("float"), 0.1f);
    EXPECT_EQ(provider.GetValue<uint64_t>("huge"), std::numeric_limits<uint64_t>::max());
}

TEST_F(PrefsDataProviderTest, AnswersTheDefaultForAnAbsentOrEmptyText) {
    provider.SetValue<std::string>("empty", "");
    // An empty text reads as the default although HasKey still answers true for it.
    EXPECT_EQ(provider.GetValue("empty", 7), 7);
    EXPECT_EQ(provider.GetValue("absent", 7), 7);
    EXPECT_TRUE(provider.HasKey("empty"));
    EXPECT_FALSE(provider.HasKey("absent"));
    provider.Delete("absent");
    // This entry is written past the provider, which shows that DeleteAll clears entries the
    // provider did not set.
    app->GetPreferences().Set("of another", std::string("x"));
    provider.DeleteAll();
    EXPECT_FALSE(provider.HasKey("of another"));
}

TEST_F(PrefsDataProviderTest, ValuesReachTheDiskWhileTheGameRuns) {
    const tests::TemporaryFolder folder;
    app.reset();
    app = Make({.DataFolder = folder.Path()});
    provider.SetValue("volume", 3);
    // A second Preferences object on the same folder sees what has been saved, not what the
    // running application holds in memory.
    auto stored = [&] { return engine::Preferences(folder.Path()).Text("volume").value_or("(none)"); };
    Frame();
    EXPECT_EQ(stored(), "(none)");
    Frame(6);
    EXPECT_EQ(stored(), "3");
}

TEST_F(PrefsDataProviderTest, RefusesTextsOfAnotherType) {
    // The second parameter only selects T; its value is not used.
    auto read = [&]<class T>(const char* text, T) -> std::string {
        provider.SetValue("key", text);
        try {
            provider.GetValue<T>("key");
            return "read";
        } catch (const std::invalid_argument&) {
            return "malformed";
        } catch (const std::out_of_range&) {
            return "out of range";
        }
    };
    EXPECT_EQ(read(" false ", true), "read");
    EXPECT_EQ(read("TRUE", true), "read");
    EXPECT_EQ(read("1", true), "malformed");
    EXPECT_EQ(read(" +12 ", 0), "read");
    EXPECT_EQ(read("+-12", 0), "malformed");
    EXPECT_EQ(read("12a", 0), "malformed");
    // The text is a proper number but exceeds the int maximum of 2147483647, so it counts as out
    // of range, not malformed.
    EXPECT_EQ(read("3000000000", 0), "out of range");
    EXPECT_EQ(read("256", uint8_t()), "out of range");
    EXPECT_EQ(read("-1", uint32_t()), "out of range");
    // Minus zero is still zero and fits an unsigned type, while -1 is well formed but too small.
    EXPECT_EQ(read("-0", uint32_t()), "read");
    EXPECT_EQ(read("-x", uint32_t()), "malformed");
    EXPECT_EQ(read("ab", 'c'), "malformed");
    // The failed read has left the stored text as it was.
    EXPECT_EQ(Stored("key"), "ab");
    EXPECT_THROW(PrefsDataProvider(nullptr), std::invalid_argument);
}

}  // namespace
}  // namespace vellicor::core

/*
 * Checks how values travel from a producer to the menu through PirkDispatcher, and how numbers,
 * dates, locales and addresses are read or shown as text. Offer attaches a producer for "key" that
 * reads and writes the fixture's source, and Watch adds a consumer of the same key that notes its
 * reports. The tests call them in either order, because a value may be written or watched before a
 * producer exists.
 */
#include "devtools/menu/PirkMonitors.h"
#include "devtools/menu/PirkUiExtensions.h"
#include "devtools/menu/PirkUtils.h"
#include "devtools/menu/views/PirkViewOptions.h"
#include "devtools/menu/widgets/PirkLocaleUiAdapter.h"
#include "devtools/native_pages/PirkFromWrapper.h"
#include "tests/engine/AppTest.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::devtools {
namespace {

struct PirkValuesTest : AppTest {
    int source = 1;
    PirkValueList values;
    std::vector<int> reported;

    std::shared_ptr<PirkExternalData<int>> Offer() {
        // The comma stores the value and gives true, but only for a positive one; otherwise source
        // stays untouched and the setter refuses.
        const auto acceptPositive = [this](const int& value) { return value > 0 && (source = value, true); };
        auto data = std::make_shared<PirkExternalDataUpdatable<int>>(
            "key", [this] { return source; }, nullptr, acceptPositive);
        data->AttachToDispatcher();
        return data;
    }
    PirkExternalValue<int>* Watch() {
        return PirkUiExtensions::AddValue<int>(values, "key", -1,
                                               [this](int value, bool) { reported.push_back(value); });
    }
};

TEST_F(PirkValuesTest, ReportsOnlyChangesUnlessForced) {
    Offer();
    PirkExternalValue<int>* value = Watch();
    value->Update();
    value->Update();
    source = 2;
    value->Update();
    value->ForceValueChanged();
    EXPECT_EQ(reported, (std::vector{1, 2, 2}));

    // Clearing the list must also end the watcher's reports, so the update to 3 adds nothing.
    values.clear();
    source = 3;
    PirkDispatcher::Update("key");
    EXPECT_EQ(reported.size(), 3u);
}

TEST_F(PirkValuesTest, KeepsAWrittenValueUntilASetterAcceptsIt) {
    Watch();
    PirkDispatcher::SetDataWhenAvailable("key", 5);
    // The later write replaces the waiting 5, so the new producer receives just 7.
    PirkDispatcher::SetDataWhenAvailable("key", 7);
    Offer();
    EXPECT_EQ(reported, std::vector{7});

    source = 1;
    Offer();
    PirkDispatcher::SetDataWhenAvailable("key", -3);
    EXPECT_EQ(source, 1);
}

TEST_F(PirkValuesTest, IsUndefinedWithoutAProducerOfItsType) {
    const auto first = Offer();
    Offer();
    PirkExternalValue<std::string> text("key", "none");
    EXPECT_EQ(text.GetValue(), "none");
    EXPECT_FALSE(text.IsOriginal());

    PirkExternalValue<int>* number = Watch();
    EXPECT_EQ(number->GetValue(), 1);
    EXPECT_TRUE(number->IsOriginal());
    first->DetachFromDispatcher();  // removes its successor too
    EXPECT_EQ(number->GetValue(), -1);
}

TEST_F(PirkValuesTest, AValueThatCannotBeReadHoldsUpNoOther) {
    struct Unreadable : PirkValueBase<int> {
        int GetValue() override { throw std::runtime_error("no such sensor"); }
    };
    std::make_shared<Unreadable>()->Attach(values);
    Offer();
    Watch();
    ExpectLogged("no such sensor");
    // The unreadable value was attached first, so its exception must be logged without ending the
    // loop.
    ForEachValue(values, &IPirkValueUpdatable::Update);
    EXPECT_EQ(reported, std::vector{1});

    const auto missing = []() -> std::any { throw std::runtime_error("not on this device"); };
    ExpectLogged("not on this device");
    std::make_shared<PirkFromWrapper>("missing")->SetGetter(missing);
    EXPECT_EQ(PirkExternalValue<std::string>("missing", "none").GetValue(), "none");
}

TEST_F(PirkValuesTest, FrameRateSurvivesAPausedGame) {
    PirkFpsCounter counter;
    for (int frame = 0; frame < 3; ++frame) {
        // The counter needs three frames before it gives a rate: 1 / 0.02 = 50. The frames of
        // length 0 that follow must neither divide by zero nor change that.
        EXPECT_EQ(counter.GetValue(), 0);
        counter.OnNewFrame(0.02f);
    }
    for (int frame = 0; frame < 6; ++frame) counter.OnNewFrame(0);
    EXPECT_FLOAT_EQ(counter.GetValue(), 50);
}

TEST_F(PirkValuesTest, FormatsDatesAndLocales) {
    EXPECT_EQ(PirkUtils::DateTimeToString({2024, 3, 5, 7, 8, 9}), "2024.03.05 07:08:09");
    EXPECT_EQ(PirkUiExtensions::ResolutionToUI({-1, 720}, true, nullptr), "W:-, H:720");
    PirkLocaleUiAdapter locale;
    EXPECT_FALSE(locale.IsOriginal());
    locale.SetCurrentLocale("pt_br");
    EXPECT_EQ(locale.ToString(), "pt-BR");
    EXPECT_TRUE(locale.IsOriginal());
    locale.SetAppLocale("DE");
    EXPECT_EQ(locale.ToString(), "de");
    EXPECT_FALSE(locale.IsOriginal());
}

TEST(PirkTextsTest, SortsNumbersByTheirValue) {
    // Digits compare as numbers, so 9 precedes 10 and item2 precedes item10. The long number does
    // not fit a signed 64-bit integer, and here it is expected before x2.
    const std::vector<std::string> sorted{"a9b", "a10a", "item", "item2", "item10", "x100000000000000000000", "x2"};
    std::vector<std::string> texts(sorted.rbegin(), sorted.rend());
    PirkUiExtensions::SortReadable(texts);
    EXPECT_EQ(texts, sorted);
}

TEST(PirkTextsTest, ChecksMailAddressesInLinearTime) {
    for (const char* address : {"a@b.cd", "a.b-c_1@x-y.co.uk"}) EXPECT_TRUE(PirkViewOptions::IsEmailAddress(address));
    for (const char* text : {"", "a@b", "a@b.c", "a@b.cdef", "a..b@c.de", ".a@b.cd", "a-@b.cd", "a@b@c.de", "a@.cd",
                             "a@b.c-d", "a b@c.de", "a.bc@de"}) {
        EXPECT_FALSE(PirkViewOptions::IsEmailAddress(text)) << text;
    }
    // A matcher that backtracks over the long run of letters could take far too long or run out of
    // stack before it gave up at the exclamation mark.
    EXPECT_FALSE(PirkViewOptions::IsEmailAddress(std::string(100000, 'a') + "!@b.cd"));
}

}  // namespace
}  // namespace vellicor::devtools

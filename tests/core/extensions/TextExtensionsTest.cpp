/*
 * Checks that UTF-8 decoding, encoding and case mapping give exact results beyond ASCII.
 */
#include <gtest/gtest.h>

#include "core/extensions/TextExtensions.h"

namespace vellicor::core {
namespace {

TEST(TextExtensions, ReadsUtf8AndReplacesWhatIsNone) {
    EXPECT_EQ(DecodeUtf8("a\xC3\xA9\xE2\x82\xAC\xF0\x9F\x98\x80"), U"a\u00E9\u20AC\U0001F600");
    // C0 and AF are replaced one by one, but the surrogate ED A0 80 and the cut-off E2 82 each
    // become a single U+FFFD.
    EXPECT_EQ(DecodeUtf8("\xC0\xAF|\xED\xA0\x80|\xF5|\xE2\x82"), U"\uFFFD\uFFFD|\uFFFD|\uFFFD|\uFFFD");
    std::u32string all = U"\u007F\u0080\u07FF\u0800\uFFFF\U00010000\U0010FFFF";
    EXPECT_EQ(DecodeUtf8(EncodeUtf8(all)), all);
}

TEST(TextExtensions, ChangesCaseInEveryAlphabet) {
    EXPECT_EQ(ToLowerInvariant("GRÜN ЖУК ÎI"), "grün жук îi");
    EXPECT_EQ(ToUpperInvariant("grün жук i"), "GRÜN ЖУК I");
}

}  // namespace
}  // namespace vellicor::core

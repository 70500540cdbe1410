/*
 * Fills masks with numbered places from a list of values and compares the whole text. The second
 * test covers the failing side: the strict call yields nothing, the lenient one leaves the bad
 * place as it stands and logs the mask.
 */
#include "core/extensions/TextMask.h"

#include <gtest/gtest.h>

#include "tests/engine/AppTest.h"

namespace vellicor::core {

using TextMaskTest = engine::AppTest;

TEST_F(TextMaskTest, FillsEveryKindOfPlace) {
    const std::pair<const char*, const char*> cases[] = {
        {"", ""},
        {"{1} × {0}, {1}", "gems × 7, gems"},
        {"{0:00}:{0:d3}:{1:00}", "07:007:gems"},
        {"{2} {2:N0} {2:00000000}", "-1234567 -1,234,567 -01234567"},
        {"{3} {3:F0} {3:0.00} {0:F1} {5}", "2.5 3 2.50 7.0 0.1"},
        {"#{6:X2}{0:X2}{6:x}", "#FF07ff"},
        {"[{0,3}][{0,-3}][{0, 4:00}]", "[  7][7  ][  07]"},
        {"{4:yyyy-MM-dd} {4:HH:mm}", "2026-03-04 09:05"},
        {"{{{0}}} {{0}}", "{7} {0}"},
    };
    for (auto [mask, filled] : cases)
        EXPECT_EQ(FillMask(mask, 7, std::string("gems"), -1234567, 2.5, DateTime(2026, 3, 4, 9, 5), 0.1f, 255u), filled);
    EXPECT_EQ(FillMask("{0}{1}", "{1}", "!"), "{1}!") << "a value is never read as a mask";
}

TEST_F(TextMaskTest, ABadPlaceIsReportedAndStaysWhileTheOthersAreFilled) {
    // Only one value is passed, so {1} is bad for want of a second.
    for (std::string bad : {"{1}", "{-1}", "{", "}", "{}", "{name}", "{0:Q}", "{0:0.0.0}", "{0,999999}", "{0:D999999}"}) {
        EXPECT_EQ(TryFillMask(bad + " {0}", 5), std::nullopt) << bad;
        EXPECT_EQ(FillMask(bad + " {0}", 5), bad + " 5");
        ExpectLogged("\"" + bad + " {0}\"");
    }
}

}  // namespace vellicor::core

/*
 * Checks a dictionary stored without a container, read from and appended to the middle of a byte
 * sequence.
 */
#include <gtest/gtest.h>

#include "storage/serializer/BareDictionary.h"

namespace vellicor::storage {
namespace {

TEST(BareDictionary, IsReadAtAnOffset) {
    using Map = std::map<uint32_t, uint32_t>;
    // After one foreign byte come the count in two bytes and then four for each key and value, low
    // byte first: 1 + 2 + 2 * 8 = 19, and 0, 1, 0, 0 is 256.
    const Bytes two = {0xFF, 2, 0, 1, 0, 0, 0, 7, 0, 0, 0, 0, 1, 0, 0, 9, 0, 0, 0};
    const struct {
        const char* What;
        Bytes Stored;
        std::optional<Map> Expected;
        size_t End;
    } cases[] = {
        {"two entries", two, Map{{1, 7}, {256, 9}}, 19},
        {"no entry", {0xFF, 0, 0, 5}, Map{}, 3},
        {"cut short", Bytes(two.begin(), two.end() - 1), std::nullopt, 15},
        {"a repeated key", {0xFF, 2, 0, 1, 0, 0, 0, 7, 0, 0, 0, 1, 0, 0, 0, 9, 0, 0, 0}, std::nullopt, 19},
        {"an offset past the end", {}, std::nullopt, 1},
    };
    for (const auto& [what, stored, expected, end] : cases) {
        SCOPED_TRACE(what);
        // The entry put in beforehand must vanish in each case, even when reading fails.
        Map map{{5, 5}};
        size_t offset = 1;
        std::string error;
        EXPECT_EQ(TryDeserializeDictionary(stored, offset, map, &error), expected.has_value());
        EXPECT_EQ(map, expected.value_or(Map()));
        // On failure the offset stays where reading stopped: cut short, it is 15, before the
        // incomplete value.
        EXPECT_EQ(offset, end);
        EXPECT_EQ(error.empty(), expected.has_value());
    }
    Bytes written = {0xFF};
    SerializeDictionary(written, Map{{1, 7}, {256, 9}});
    EXPECT_EQ(written, two);
}

}  // namespace
}  // namespace vellicor::storage

/*
 * Computes the hashes by which the records know texts and days.
 */
#include "liveops/awards/achievements/AchievementsRecords.h"

#include "engine/text/Utf8.h"

namespace vellicor::awards {

// Two sums take the UTF-16 units of the text in turn.
int32_t StringHash(std::string_view text) {
    uint32_t sums[] = {5381, 5381};
    size_t count = 0;
    auto add = [&](uint32_t unit) {
        uint32_t& sum = sums[count++ % 2];
        sum = sum * 33 ^ unit;
    };
    // A zero character ends the text.
    for (char32_t character : DecodeUtf8(text.substr(0, text.find('\0')))) {
        if (character < 0x10000) {
            add(character);
        } else {
            // A character beyond 16 bits counts as two units: 0x1F600 adds 0xD83D and then 0xDE00.
            add(0xD800 + ((character - 0x10000) >> 10));
            add(0xDC00 + (character & 0x3FF));
        }
    }
    return static_cast<int32_t>(sums[0] + sums[1] * 1566083941u);
}

int32_t DayHash(const DateTime& time) {
    // Cutting off the time of day gives every moment of a date the same hash.
    const auto ticks = static_cast<uint64_t>(time.Date().Ticks());
    return static_cast<int32_t>(ticks ^ ticks >> 32);
}

}  // namespace vellicor::awards

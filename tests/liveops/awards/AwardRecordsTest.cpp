/*
 * Pins the serialized form of the award records and the results of the hash and time helpers. A
 * record is turned into hexadecimal text and compared with fixed text, so a change to its layout
 * fails here before it can meet data written in the old one.
 */
#include <gmock/gmock.h>

#include "liveops/awards/AwardTime.h"
#include "liveops/awards/achievements/AchievementsRecords.h"
#include "liveops/awards/records/AwardsMessages.h"
#include "tests/support/StoredForm.h"

namespace vellicor::awards {
namespace {

using tests::HexOf;

TEST(AwardRecordsTest, HaveTheBytesThatServersAndOldFilesHave) {
    EXPECT_EQ(HexOf(AwardsSyncData{{{5, 300}}, {}}),
              "010b000100130000000a001d00000010000000"
              "020201d3cdcf02d3cdcf020100050000002c010000000000000000");
    EXPECT_EQ(HexOf(AwardsCatalogRequestModel{{"g1"}, {7}}),
              "01010001001300000008001b0000000c000000"
              "010201d1d002d1cd01010002006731010007000000");
    EXPECT_EQ(HexOf(UserClaimedAwardsModel{{{7, 300, {}}}}),
              "0104000100130000000f002200000010000000"
              "070101d10b0b0301cd02cf03d3cbcd070100070000002c010000000000000000");
    EXPECT_EQ(HexOf(AchievementsData()), "01010001001300000009001c00000004000000010201d3d0d502d2cc0100000000");
    EXPECT_EQ(HexOf(ClockData{90.5f, DayHash(DateTime(2026, 12, 18, 17))}),
              "01020001001300000006001900000008000000020201d502cc020000b542991c29d3");

    // Two digits stand for a byte, so this record has 111 bytes. The larger records are checked by
    // fragments that must appear unbroken, not by their whole text.
    EXPECT_EQ(HexOf(AwardsDataModel()).size(), 2 * 111u);
    EXPECT_THAT(HexOf(AwardsDataModel()), testing::HasSubstr("010b01d002cc03c804c805c806c807cc08d21409d2150ac80bd3cd17"
                                                             "140801cd02cc03cc04cf05c806c807cc08cc"
                                                             "150701cd02cc03cc04cf05c806c807d3cbcd170201cd02cd"));
    EXPECT_THAT(HexOf(AwardsCatalogResponseModel()),
                testing::HasSubstr("030201d1d002d104040401d002d1cd03c90405050601cd02cd03ca04d005d3d0d006d3d0d0"));
    EXPECT_THAT(HexOf(UserAwardsResponseModel()), testing::HasSubstr("060201d10902ce090401cd02d003cf04d3cbcd"));
}

TEST(AwardRecordsTest, HashesAndTimesAreStable) {
    // Fixed numbers, because a hash that differed between runs or platforms could not be matched
    // with a stored one.
    EXPECT_EQ(StringHash(""), 371857150);
    EXPECT_EQ(StringHash("abc"), 1099313834);
    // 86400 seconds are one day and lead to 2 January 1970. A count too large for a date falls
    // back to 1 January 1970.
    EXPECT_EQ(ToDateTimeFromUnix(86400), DateTime(1970, 1, 2));
    EXPECT_EQ(ToDateTimeFromUnix(UINT64_MAX), DateTime(1970, 1, 1));
}

}  // namespace
}  // namespace vellicor::awards

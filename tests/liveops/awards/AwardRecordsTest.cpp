#include <fmt/format.h>
#include <gmock/gmock.h>

#include "liveops/awards/AwardTime.h"
#include "liveops/awards/achievements/AchievementsRecords.h"
#include "liveops/awards/records/AwardsMessages.h"

namespace vellicor::awards {
namespace {

template <class Record>
std::string HexOf(const Record& record) {
    std::string hex;
    for (uint8_t byte : storage::JexoSerializer::Serialize(record)) hex += fmt::format("{:02X}", byte);
    return hex;
}

TEST(AwardRecordsTest, HaveTheBytesThatServersAndOldFilesHave) {
    EXPECT_EQ(HexOf(AwardsSyncData{{{5, 300}}, {}}),
              "010B000100130000000A001D00000010000000"
              "020201D3CDCF02D3CDCF020100050000002C010000000000000000");
    EXPECT_EQ(HexOf(AwardsCatalogRequestModel{{"g1"}, {7}}),
              "01010001001300000008001B0000000C000000"
              "010201D1D002D1CD01010002006731010007000000");
    EXPECT_EQ(HexOf(UserClaimedAwardsModel{{{7, 300, {}}}}),
              "0104000100130000000F002200000010000000"
              "070101D10B0B0301CD02CF03D3CBCD070100070000002C010000000000000000");
    EXPECT_EQ(HexOf(AchievementsData()), "01010001001300000009001C00000004000000010201D3D0D502D2CC0100000000");
    EXPECT_EQ(HexOf(ClockData{90.5f, DayHash(DateTime(2026, 12, 18, 17))}),
              "01020001001300000006001900000008000000020201D502CC020000B542991C29D3");

    EXPECT_EQ(HexOf(AwardsDataModel()).size(), 2 * 111u);
    EXPECT_THAT(HexOf(AwardsDataModel()), testing::HasSubstr("010B01D002CC03C804C805C806C807CC08D21409D2150AC80BD3CD17"
                                                             "140801CD02CC03CC04CF05C806C807CC08CC"
                                                             "150701CD02CC03CC04CF05C806C807D3CBCD170201CD02CD"));
    EXPECT_THAT(HexOf(AwardsCatalogResponseModel()),
                testing::HasSubstr("030201D1D002D104040401D002D1CD03C90405050601CD02CD03CA04D005D3D0D006D3D0D0"));
    EXPECT_THAT(HexOf(UserAwardsResponseModel()), testing::HasSubstr("060201D10902CE090401CD02D003CF04D3CBCD"));
}

TEST(AwardRecordsTest, HashesAndTimesAreStable) {
    EXPECT_EQ(StringHash(""), 371857150);
    EXPECT_EQ(StringHash("abc"), 1099313834);
    EXPECT_EQ(ToDateTimeFromUnix(86400), DateTime(1970, 1, 2));
    EXPECT_EQ(ToDateTimeFromUnix(UINT64_MAX), DateTime(1970, 1, 1));
}

}  // namespace
}  // namespace vellicor::awards

/*
 * Pins the bytes of the daily challenge records, so that a change of field order, type or default
 * shows up as a failed comparison. The records go through DailyChallengeSerializer alone, without
 * starting the game. One test also checks how a month in the old format treats its key and its
 * days.
 */
#include <gmock/gmock.h>

#include "liveops/daily/data/DailyChallengeRecords.h"
#include "liveops/daily/data/DailyChallengeSerializer.h"
#include "liveops/daily/data/LegacyRecords.h"

namespace vellicor::daily {
namespace {

// A failed serialization is reported but does not stop the test, so the caller still compares
// whatever bytes were written.
template <class Record>
storage::Bytes ContainerOf(const Record& record) {
    storage::Bytes bytes;
    EXPECT_TRUE(DailyChallengeSerializer().TrySerialize(record, bytes));
    return bytes;
}

// The payload type, and then everything after the header.
template <class Record>
storage::Bytes WithoutHeader(const Record& record) {
    storage::Bytes bytes = ContainerOf(record);
    // The later bytes go first, because removing byte 0 would shift the range from 2 to 18 by one.
    // What was byte 1 stays in front of the payload. The container must have at least 19 bytes.
    bytes.erase(bytes.begin() + 2, bytes.begin() + 19);
    bytes.erase(bytes.begin());
    return bytes;
}

TEST(DailyRecordsTest, AnEmptyProgressHasTheBytesThatOtherDevicesRead) {
    storage::Bytes expected = {0x01, 0x01, 0x00, 0x01, 0x00, 0x13, 0x00, 0x00, 0x00, 0x1D, 0x00, 0x30, 0x00,
                               0x00, 0x00, 0x0F, 0x00, 0x00, 0x00, 0x02, 0x07, 0x01, 0xCD, 0x02, 0xCD, 0x03,
                               0xC8, 0x04, 0xD3, 0xCD, 0x03, 0x05, 0xD0, 0x06, 0xC8, 0x07, 0xC8, 0x03, 0x04,
                               0x01, 0xCD, 0x02, 0xC8, 0x03, 0xC8, 0x04, 0xD1, 0xD5, 0x02};
    // The list gives 49 bytes, and resize adds 15 zeros for the values of an empty progress.
    expected.resize(64);
    EXPECT_EQ(ContainerOf(DailyChallengeModuleDataModel()), expected);
}

TEST(DailyRecordsTest, AMonthOfTheOldFormatKnowsItsDateAndOnlyItsOwnDays) {
    DailyChallengeMonthData month{.Key = "2_2021", .Days = std::vector<float>(28)};
    // Days count from 1. In a month of 28 days, writing day 0 or 29 changes nothing, and reading
    // them gives -1 instead of a progress.
    for (int day : {0, 28, 29}) month.SetDay(day, 1);
    EXPECT_EQ((std::vector{month.GetDay(0), month.GetDay(1), month.GetDay(28), month.GetDay(29)}),
              (std::vector<float>{-1, 0, 1, -1}));
    EXPECT_EQ(month.GetDateFromKey(), DateTime(2021, 2, 1));
}

// The fields of the filled record all have different values, so two that change places cannot go
// unnoticed.
TEST(DailyRecordsTest, TheCatalogueAndTheIndexKeepTheirLayout) {
    // clang-format off
    EXPECT_THAT(WithoutHeader(DailyChallengeBackendResponseModel{{{1, 2, 3, 4}}, {{5, "u", 6, 7}}, {"c"}, true}),
                testing::ElementsAre(100,
                                     101, 4, 1, 209, 102, 2, 209, 103, 3, 209, 208, 4, 200,
                                     102, 4, 1, 205, 2, 205, 3, 205, 4, 205,
                                     103, 4, 1, 205, 2, 208, 3, 205, 4, 205,
                                     101,
                                     1, 0, 1, 0, 0, 0, 2, 0, 0, 0, 3, 0, 0, 0, 4, 0, 0, 0,
                                     1, 0, 5, 0, 0, 0, 1, 0, 'u', 6, 0, 0, 0, 7, 0, 0, 0,
                                     1, 0, 1, 0, 'c',
                                     1));
    EXPECT_THAT(WithoutHeader(DailyChallengeCacheManagerDataModel()),
                testing::ElementsAre(6,
                                     7, 3, 1, 211, 205, 103, 3, 211, 205, 102, 4, 211, 205, 102,
                                     103, 4, 1, 205, 2, 208, 3, 205, 4, 205,
                                     102, 4, 1, 205, 2, 205, 3, 205, 4, 205,
                                     7, 0, 0, 0, 0, 0, 0));
    // clang-format on
    storage::Bytes stored = WithoutHeader(DailyChallengeBackendDataModel());
    // Only the first nine bytes are compared, and the values after them are left out.
    stored.resize(9);
    EXPECT_THAT(stored, testing::ElementsAre(4, 5, 3, 1, 101, 2, 205, 3, 208));
}

}  // namespace
}  // namespace vellicor::daily

/*
 * Pins the stored bytes of the sync records and checks how they are read back. Two tests compare
 * serializer output with literal bytes, one sends data of critical sizes through the serializer
 * and back, and the last two give LegacyRemoteProfile streams built with NrbfStream and
 * LegacyProfile, first a good one and then broken ones.
 */
#include <gmock/gmock.h>

#include "savedata/sync/LegacyRemoteProfile.h"
#include "savedata/sync/SyncRecords.h"
#include "tests/storage/legacy/NrbfStream.h"
#include "tests/support/Mutation.h"

namespace vellicor::savedata {
namespace {

using storage::Bytes;
using storage::JexoSerializer;
using testing::ElementsAre;

TEST(SyncRecords, TheBookkeepingHasItsStoredForm) {
    const Bytes stored = {0x01, 0x03, 0x00, 0x01, 0x00, 0x13, 0x00, 0x00, 0x00, 0x12, 0x00, 0x25, 0x00, 0x00, 0x00,
                          0x14, 0x00, 0x00, 0x00, 0x03, 0x04, 0x01, 0xD3, 0xD0, 0xD0, 0x02, 0xC9, 0x03, 0xD0, 0x04,
                          0x04, 0x04, 0x02, 0x01, 0xD0, 0x02, 0xCE, 0x03, 0x00, 0x00, 0x01, 0x05, 0x00, 0x32, 0x2E,
                          0x31, 0x2E, 0x30, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00, 0x00};
    EXPECT_EQ(JexoSerializer::Serialize(LocalData{.SyncCloudPermissionStateByte = 1, .Version = "2.1.0"}), stored);
}

TEST(SyncRecords, StagedDataDescribesItsThreeClasses) {
    const Bytes container = JexoSerializer::Serialize(SyncWaitData());
    const Bytes descriptions = {1, 1,   1, 210, 5,   5, 3,   1, 201, 2, 208, 3, 2,   2,   6,
                                1, 208, 2, 209, 201, 3, 202, 4, 208, 5, 206, 6, 209, 209, 201};
    // The comparison covers bytes 19 to 48 of the container, so a change before or after that
    // range does not fail here.
    EXPECT_EQ(Bytes(container.begin() + 19, container.begin() + 49), descriptions);
}

TEST(SyncRecords, LongDataTravelsInChunks) {
    // The first 65535 bytes stay out of DataChunks, and what is left is cut into pieces of at most
    // 65535. For 200000 bytes 134465 are left: 65535 + 65535 + 3395.
    const std::pair<size_t, std::vector<size_t>> cases[] = {
        {0, {}}, {65535, {}}, {65536, {1}}, {2 * 65535, {65535}}, {200000, {65535, 65535, 3395}}};
    for (const auto& [size, chunks] : cases) {
        Bytes data(size);
        // A chunk's length is no multiple of 251, so chunks that are swapped or shifted change the
        // data and fail the comparison.
        for (size_t i = 0; i < size; ++i) data[i] = static_cast<uint8_t>(i % 251);
        RemoteProfileData sent;
        sent.SetDataBytes(data);
        const auto received = JexoSerializer::Deserialize<RemoteProfileData>(JexoSerializer::Serialize(sent));
        std::vector<size_t> sizes;
        for (const Bytes& chunk : received->DataChunks) sizes.push_back(chunk.size());
        EXPECT_EQ(sizes, chunks) << size;
        EXPECT_TRUE(received->GetDataBytes() == data) << size;
    }
}

TEST(SyncRecords, TheLegacyProfileIsRead) {
    const auto profile = LegacyRemoteProfile::TryRead(tests::LegacyProfile("a", Bytes{1, 2}, "b", Bytes{}));
    ASSERT_TRUE(profile);
    EXPECT_EQ(profile->AppVersion, "2.9.0");
    EXPECT_EQ(profile->SyncDate, 5000);
    EXPECT_THAT(profile->Items,
                ElementsAre(testing::FieldsAre("a", Bytes{1, 2}, 1), testing::FieldsAre("b", Bytes{}, 1)));
}

TEST(SyncRecords, HostileLegacyProfilesAreRefused) {
    using tests::NrbfStream;
    NrbfStream deep;
    // Each record announces one element and the next record takes that place, which nests 99,999
    // deep. A reader that recursed without a limit could run out of stack.
    for (int id = 1; id < 100'000; ++id) deep.Raw({16}).Put(id).Put(1);
    const std::pair<const char*, Bytes> cases[] = {
        {"another class", NrbfStream().Raw({4}).Put(1).Text("Process").Put(0).Raw({11}).Bytes},
        {"no root", NrbfStream().Raw({11}).Bytes},
        {"billions of nulls", NrbfStream().Raw({16}).Put(1).Put(INT32_MAX).Raw({14}).Put(INT32_MAX).Raw({11}).Bytes},
        {"endless nesting", deep.Bytes},
    };
    for (const auto& [what, bytes] : cases) EXPECT_FALSE(LegacyRemoteProfile::TryRead(bytes)) << what;

    const Bytes good = tests::LegacyProfile("a", Bytes{1, 2}, "b", Bytes{3});
    std::mt19937 chance(1);
    const tests::LargestAllocation largest;
    // A mutated stream may still be readable, so the result is ignored. What counts is that no
    // damaged length leads to an allocation of 4 MiB or more, and the fixed seed repeats the same
    // 3000 streams.
    for (int i = 0; i < 3000; ++i) LegacyRemoteProfile::TryRead(tests::Mutated(good, chance));
    EXPECT_LT(largest.Bytes(), 4u << 20);
}

}  // namespace
}  // namespace vellicor::savedata

#include <gtest/gtest.h>
#include <zlib.h>

#include <cstring>

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleFile.h"
#include "tests/support/Mutation.h"

namespace vellicor::engine {
namespace {

// A server can send any bytes with checksums that fit, so the index is sealed again after the damage.
TEST(MutatedBundleTest, AnIndexWithARightChecksumStillCannotHarmTheReader) {
    constexpr size_t ChecksumAt = 8, IndexSizeAt = 12, IndexAt = 16;
    BundleWriter writer;
    writer.Add("File", "packed", "a", std::string(400, 'a'));
    writer.Add("File", "plain", "b", "as it is", false);
    const std::string whole = writer.Finish();

    std::mt19937 chance(1);
    tests::LargestAllocation largest;
    int read = 0, refused = 0;
    for (int round = 0; round < 2000; ++round) {
        std::vector<uint8_t> bytes = tests::Mutated({whole.begin(), whole.end()}, chance);
        if (bytes.size() >= IndexAt) {
            uint32_t indexSize = 0;
            std::memcpy(&indexSize, &bytes[IndexSizeAt], 4);
            uLong checksum = crc32_z(0, bytes.data() + IndexAt, std::min<size_t>(indexSize, bytes.size() - IndexAt));
            std::memcpy(&bytes[ChecksumAt], &checksum, 4);
        }
        try {
            std::shared_ptr<const BundleFile> file = BundleFile::Read({bytes.begin(), bytes.end()}, "mutated");
            for (size_t i = 0; i < file->Entries().size(); ++i) file->Bytes(static_cast<int>(i));
            ++read;
        } catch (const AssetError&) {
            ++refused;
        }
    }
    EXPECT_GT(read, 50);
    EXPECT_GT(refused, 50);
    EXPECT_LT(largest.Bytes(), 100'000u);
}

}  // namespace
}  // namespace vellicor::engine

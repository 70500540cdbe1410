/*
 * Damages a small bundle 2000 times, seals every damaged copy again and reads it with all its
 * entries, so that the damage gets past the checksums to the code behind them. Each round has to
 * end in a complete read or in an AssetError; another exception would leave the loop and fail the
 * test.
 */
#include <gtest/gtest.h>

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleFile.h"
#include "tests/engine/assets/SealedBundle.h"
#include "tests/support/Mutation.h"

namespace vellicor::engine {
namespace {

// A server can send any bytes with checksums that fit, so the bundle is sealed again after the damage.
TEST(MutatedBundleTest, AnIndexWithARightChecksumStillCannotHarmTheReader) {
    BundleWriter writer;
    writer.Add("File", "packed", "a", std::string(400, 'a'));
    writer.Add("File", "plain", "b", "as it is", false);
    const std::string whole = writer.Finish();

    // The fixed seed makes each run damage the same bytes, so a failure can be repeated.
    std::mt19937 chance(1);
    tests::LargestAllocation largest;
    int read = 0, refused = 0;
    for (int round = 0; round < 2000; ++round) {
        const std::vector<uint8_t> bytes = tests::Mutated({whole.begin(), whole.end()}, chance);
        try {
            std::shared_ptr<const BundleFile> file =
                BundleFile::Read(tests::Sealed({bytes.begin(), bytes.end()}), "mutated");
            for (size_t i = 0; i < file->Entries().size(); ++i) file->Bytes(static_cast<int>(i));
            ++read;
        } catch (const AssetError&) {
            ++refused;
        }
    }
    // Both ways out must be taken often, or one of them would hardly be tested.
    EXPECT_GT(read, 50);
    EXPECT_GT(refused, 50);
    EXPECT_LT(largest.Bytes(), 100'000u);
}

}  // namespace
}  // namespace vellicor::engine

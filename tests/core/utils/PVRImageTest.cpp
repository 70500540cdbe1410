/*
 * Checks how PVR files are read and turned into textures, with files built in memory. The builder
 * can write sizes into the header that its bytes do not bear out, which the tests of broken files
 * rely on. Reading the header, taking out the data and loading the texture are separate steps, and
 * a bad file may be refused at any of them.
 */
#include <cstring>

#include "core/extensions/ImageExtensions.h"
#include "core/utils/PVRImage.h"
#include "engine/drawing/Texture.h"
#include "tests/engine/AppTest.h"

namespace vellicor::core {
namespace {

struct PVRImageTest : AppTest {
    // A file of one ETC1 block, unless told otherwise.
    static std::vector<uint8_t> File(PVRPixelFormat format = PVRPixelFormat::ETC1, uint32_t side = 4,
                                     uint32_t metaDataSize = 3, size_t dataSize = 8) {
        std::vector<uint8_t> file;
        auto add = [&](auto number) {
            // Appends the number's bytes as they lie in memory, so the file has the byte order of
            // the machine that runs the test.
            file.resize(file.size() + sizeof number);
            std::memcpy(file.data() + file.size() - sizeof number, &number, sizeof number);
        };
        add(PVRImage::HeaderVersion);
        add(0u);
        add(static_cast<uint64_t>(format));
        // These nine fields end the header: 4 + 4 + 8 + 36 = 52 bytes. Three bytes of metadata
        // follow whatever metaDataSize claims.
        for (uint32_t field : {0u, 0u, side, side, 1u, 1u, 1u, 1u, metaDataSize}) add(field);
        file.insert(file.end(), {'m', 'e', 't'});
        file.resize(file.size() + dataSize);
        return file;
    }
};

TEST_F(PVRImageTest, ReadsItsHeaderAndData) {
    std::vector<uint8_t> file = File();
    PVRImage image(file);
    EXPECT_TRUE(image.IsValid());
    EXPECT_TRUE(image.EndianMatch());
    EXPECT_TRUE(image.IsLinear());
    EXPECT_EQ(image.GetMetaData()[2], 't');
    EXPECT_EQ(image.GetTextureData().size(), 8u);
    // Turning round the version's four bytes imitates a file from a machine of the other byte
    // order. It stays valid, but is reported as not matching.
    std::reverse(file.begin(), file.begin() + 4);
    EXPECT_TRUE(PVRImage(file).IsValid());
    EXPECT_FALSE(PVRImage(file).EndianMatch());
}

TEST_F(PVRImageTest, BecomesATexture) {
    std::shared_ptr<Texture> texture = PvrTextureExt::LoadIntoTexture(PVRImage(File()));
    EXPECT_EQ(texture->Size(), Vec2(4, 4));
    // 8 by 8 pixels at 4 bits each take 32 bytes.
    EXPECT_TRUE(PvrTextureExt::LoadIntoTexture(PVRImage(File(PVRPixelFormat::PVRTC_4bpp_RGB, 8, 3, 32))));
    auto* image = Root()->AddChild("image")->Add<Image>();
    image->SetSprite(Sprite::Make(texture));
    DestroySprite(image);
    // The second call finds no sprite left and must do nothing.
    DestroySprite(image);
    EXPECT_TRUE(texture->IsDestroyed());
    EXPECT_FALSE(image->GetSprite());
}

TEST_F(PVRImageTest, BelievesNoSizeWithoutItsBytes) {
    // One byte less than a header.
    EXPECT_THROW(PVRImage(std::vector<uint8_t>(51)), std::runtime_error);
    // Eleven bytes follow the header, 3 of metadata and 8 of data, so a claim of 12 reaches one
    // past the end.
    EXPECT_THROW(PVRImage(File(PVRPixelFormat::ETC1, 4, 12)).GetTextureData(), std::runtime_error);
    EXPECT_THROW(PVRImage(File(PVRPixelFormat::ETC1, 4, UINT32_MAX)).GetMetaData(), std::runtime_error);
    // One byte too few, then a side of 5, which needs four blocks or 32 bytes, then no pixels at
    // all. The last two sides are so large that a size worked out in 32 bits would wrap: 65536
    // times 65536 gives 0.
    for (const auto& file :
         {File(PVRPixelFormat::ETC1, 4, 3, 7), File(PVRPixelFormat::ETC1, 5), File(PVRPixelFormat::ETC1, 0),
          File(PVRPixelFormat::ETC1, UINT32_MAX), File(PVRPixelFormat::ETC1, 65536)}) {
        EXPECT_ANY_THROW(PvrTextureExt::LoadIntoTexture(PVRImage(file)));
    }
    // Formats with a name are reported by it, numbers beyond the known ones, from 51 on, as the
    // bare number.
    for (const auto& [format, name] : {std::pair{14, "BC6"}, {50, "ASTC_6x6x6"}, {51, "51"}, {1000, "1000"}}) {
        const PVRImage image(File(static_cast<PVRPixelFormat>(format)));
        EXPECT_FALSE(PvrTextureExt::IsValidTextureFormat(image));
        try {
            PvrTextureExt::LoadIntoTexture(image);
            FAIL();
        } catch (const std::runtime_error& error) {
            EXPECT_EQ(error.what(), std::string("Unsupported PixelFormat! ") + name);
        }
    }
}

}  // namespace
}  // namespace vellicor::core

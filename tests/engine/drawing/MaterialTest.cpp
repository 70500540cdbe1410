/*
 * Checks shaders, materials and textures by drawing them and reading the picture back. Sprites
 * from AddSprite get a material by shader name, Shot draws the scene, and problems met on the way
 * collect in the errors list, which a test expects to be empty unless it provokes one. Positions
 * are in world units of 20 pixels around the middle at (150, 100), so a sprite at -3 is looked for
 * in column 90.
 */
#include <algorithm>

#include "engine/drawing/Image.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/ShaderSource.h"
#include "tests/engine/drawing/DrawingScene.h"
#include "tests/support/ExpectLogged.h"

namespace vellicor::engine {
namespace {

using MaterialTest = DrawingScene;

TEST_F(MaterialTest, EveryShaderDrawsItsPicture) {
    constexpr Color grey{0.5f, 0.5f, 0.5f, 1};
    // On grey a shader that darkens and one that brightens both leave a trace; on white,
    // brightening could not be seen.
    camera->SetBackground(grey);
    for (const auto* sources : {&BasicShaders(), &BoardShaders(), &EffectShaders()}) {
        for (const ShaderSource& source : *sources) {
            SpriteRenderer* sprite = AddSprite(OneColor(Red, 100, 100), {0, 0});
            sprite->SetSharedMaterial(Material::Make(source.Names.front()));
            tests::Picture picture = Shot();
            EXPECT_TRUE(errors.empty()) << errors.front();
            bool opens = std::string(source.Names.front()).starts_with("Board/LineReveal");  // starts unseen
            // Shaders that write line marks need not change a colour, so for them a run without
            // errors is enough.
            if (source.Marks != LineMarks::Write && !opens) {
                // A corner of the picture, which the sprite of 100 by 100 in the middle does not
                // reach, serves as the empty colour.
                const auto& empty = picture.Pixels.front();
                EXPECT_TRUE(std::ranges::any_of(picture.Pixels, [&](const auto& pixel) { return pixel != empty; }))
                    << source.Names.front();
            }
            sprite->GetNode()->DestroyNow();
        }
    }
}

TEST_F(MaterialTest, IsSharedUntilAnOwnOneIsAskedFor) {
    // The endings in brackets and the trailing space must not keep the shader from being found.
    auto shared = Material::Make("Board/Border (Instance)(Clone) ");
    SpriteRenderer* one = AddSprite(OneColor(Red, 40, 40), {-3, 0});
    SpriteRenderer* other = AddSprite(OneColor(Red, 40, 40), {3, 0});
    one->SetSharedMaterial(shared);
    other->SetSharedMaterial(shared);
    EXPECT_EQ(shared->GetFloat("_Alpha"), 1);  // the shader's own
    EXPECT_TRUE(shared->Has("_Alpha"));
    EXPECT_FALSE(shared->Has("_Contrast"));

    // Asking for an own material gives this sprite a copy, so the other one stays red. From then
    // on its SharedMaterial returns that copy too.
    one->OwnMaterial()->SetFloat("_Alpha", 0);
    tests::Picture picture = Shot();
    EXPECT_TRUE(Shows(picture, 90, 100, White));
    EXPECT_TRUE(Shows(picture, 210, 100, Red));
    EXPECT_EQ(one->OwnMaterial(), one->SharedMaterial());

    Properties own;
    // Own properties win over the material for the names they set. _Alpha is not among them, so a
    // later change to the shared material still reaches this sprite.
    own.SetColor("_Color", {0, 0, 0, 1});
    other->SetOwnProperties(own);
    EXPECT_TRUE(Shows(Shot(), 210, 100, Black));
    shared->SetFloat("_Alpha", 0);
    EXPECT_TRUE(Shows(Shot(), 210, 100, White));
    EXPECT_TRUE(errors.empty());
}

TEST_F(MaterialTest, AnUnknownShaderIsReportedAndReplaced) {
    ExpectLogged("there is no shader");
    SpriteRenderer* sprite = AddSprite(OneColor(Red, 40, 40), {0, 0});
    sprite->SetSharedMaterial(Material::Make("No/Such"));
    EXPECT_TRUE(Shows(Shot(), 150, 100, Red));
    // Must stop here on a mismatch, because the next line reads the first entry.
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_NE(errors[0].find("No/Such"), std::string::npos);
    EXPECT_EQ(Shader::Find("No/Such"), nullptr);
}

TEST_F(MaterialTest, LinesKeepOffPiecesOfTheirOwnStage) {
    auto add = [&](const char* shader, float reference, Vec2 place, Color color, int width) {
        SpriteRenderer* sprite = AddSprite(OneColor(color, width, 20), place);
        sprite->SetSharedMaterial(Material::Make(shader));
        // Each call made a material of its own, so setting the reference here does not change the
        // other sprites.
        sprite->SharedMaterial()->SetFloat("_LinesStencilRef", reference);
        return sprite;
    };
    // Two placed pieces, of stages 2 and 3; then the lines of both stages over them.
    add("Board/LinesStencilMask", 33, {-3, 0}, Red, 40);
    // Stage 3 gives 3 * 16 + 1 = 49 for a piece and 3 * 16 = 48 for its lines; stage 2 likewise
    // gives 33 and 32.
    add("Board/LinesStencilMask", 49, {3, 0}, Red, 40);
    // 20 pixels high times 0.3 is 6, centred 6 above the middle, so blue fills rows 91 to 97 and
    // crosses both pieces.
    add("Board/LinesStencil", 32, {0, 0.3f}, Blue, 200)->GetNode()->SetScale({1, 0.3f, 1});
    add("Board/LinesStencil", 48, {0, -0.3f}, Green, 200)->GetNode()->SetScale({1, 0.3f, 1});
    tests::Picture picture = Shot();
    EXPECT_TRUE(Shows(picture, 150, 94, Blue));
    EXPECT_TRUE(Shows(picture, 90, 94, White));
    EXPECT_TRUE(Shows(picture, 210, 94, Blue));
    EXPECT_TRUE(Shows(picture, 90, 106, Green));
    EXPECT_TRUE(Shows(picture, 210, 106, White));
}

TEST_F(MaterialTest, TexturesKeepTheirPixels) {
    std::vector<uint8_t> pixels = {255, 0, 0, 255, 0, 255, 0, 128, 0, 0, 255, 255, 9, 9, 9, 0};
    auto texture = Texture::FromPixels(2, 2, pixels);
    EXPECT_FALSE(texture->IsReadable());
    texture->KeepReadable();
    EXPECT_EQ(Color32(texture->PixelAt(0, 0)), Color32(Red));
    EXPECT_EQ(Color32(texture->PixelAt(1, 0)), Color32(0, 255, 0, 128));
    EXPECT_EQ(Color32(texture->PixelAt(0, 1)), Color32(Blue));
    EXPECT_EQ(texture->PixelAt(1, 1).a, 0);
    // Beyond the right edge a clear pixel comes back; wrapping round would have given the opaque
    // red.
    EXPECT_EQ(texture->PixelAt(2, 0).a, 0);

    auto mist = Texture::FromData(2, 1, TextureFormat::Alpha8, std::vector<uint8_t>{0, 100});
    mist->KeepReadable();
    EXPECT_EQ(Color32(mist->PixelAt(1, 0)), Color32(255, 255, 255, 100));
    // Halfway between the two pixels, so the alphas 0 and 100 mix to 50.
    EXPECT_NEAR(mist->SampleAt({0.5f, 0.5f}).a, 50 / 255.0f, 0.001f);

    EXPECT_THROW(Texture::FromPixels(2, 3, pixels), std::invalid_argument);
    // 8 by 8 pixels are four blocks of 8 bytes, so 32 are needed and 16 are given.
    EXPECT_THROW(Texture::FromData(8, 8, TextureFormat::Etc2Rgb, pixels), std::invalid_argument);
    // One block of a single grey.
    std::vector<uint8_t> etc = {0x88, 0x88, 0x88, 0, 0, 0, 0, 0};
    SpriteRenderer* sprite = AddSprite(Sprite::Make(Texture::FromData(4, 4, TextureFormat::Etc2Rgb, etc)), {0, 0});
    tests::Picture picture = Shot();
    EXPECT_NEAR(picture.At(150, 100).r, 0x8A, 3);
    // A texture may go while it is shown.
    sprite->GetSprite()->DestroyWithTexture();
    EXPECT_TRUE(Shows(Shot(), 150, 100, White));
    EXPECT_TRUE(errors.empty());
}

}  // namespace
}  // namespace vellicor::engine

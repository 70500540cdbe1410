/*
 * Builds textures, sprites and fonts from packed bytes. Sprites and fonts name other assets and
 * fetch them through `data.Others` while they load, whereas a texture reads its head and leaves
 * its pixels to a function. InstallDrawing hands the three loaders to Assets, each under the type
 * that it makes.
 */
#include "engine/drawing/AssetLoaders.h"

#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/Packed.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/Mask.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/RawImage.h"
#include "engine/drawing/RectangleMask.h"
#include "engine/drawing/RoundedCorners.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/drawing/TwoColorGradient.h"
#include "engine/text/Font.h"
#include "engine/text/InlineSprites.h"
#include "engine/text/Text.h"

namespace vellicor::engine {

namespace {

std::shared_ptr<Texture> LoadTexture(const AssetData& data) {
    const PackedTexture head = PackedTexture::ReadHead(data.Bytes, data.Size);
    // The function holds its own copy of `AllBytes`, as `data` is only borrowed for this call. The
    // pixels are unpacked when it is called.
    auto unpack = [allBytes = data.AllBytes] { return PackedTexture::Read(allBytes()).Pixels; };
    return Texture::FromSource(head.Width, head.Height, std::move(unpack), head.Mipmaps);
}

std::shared_ptr<Sprite> LoadSprite(const AssetData& data) {
    // The packed sprite holds only its texture's name. The picture itself comes from
    // `data.Others`.
    PackedSprite packed = PackedSprite::Read(data.Bytes);
    return Sprite::MakeTrimmed(data.Others.Get<Texture>(packed.Texture), packed.Frame, packed.Offset, packed.Size,
                               packed.Pivot, packed.PixelsPerUnit, packed.Border);
}

std::shared_ptr<Font> LoadFont(const AssetData& data) {
    PackedFont packed = PackedFont::Read(data.Bytes);
    auto* file = reinterpret_cast<const uint8_t*>(packed.File.data());
    std::shared_ptr<Font> font = Font::FromBytes(data.Name, {file, packed.File.size()});
    // A font that can't be made ends the load with an error that names its place, before any
    // fallback is fetched.
    if (!font) throw AssetError(data.Place + ": the font " + data.Name + " can't be read");
    std::vector<std::shared_ptr<Font>> fallbacks;
    for (const std::string& name : packed.Fallbacks) fallbacks.push_back(data.Others.Get<Font>(name));
    font->SetFallbacks(std::move(fallbacks));
    return font;
}

}  // namespace

void InstallDrawing(Assets& assets) {
    // LoadTexture reads no more than the head from `data.Bytes`, so its size is given along with
    // the loader.
    assets.AddLoader<Texture>(&LoadTexture, PackedTexture::HeadBytes);
    assets.AddLoader<Sprite>(&LoadSprite);
    assets.AddLoader<Font>(&LoadFont);
    assets.Registry()
        .Add<Camera, Canvas, CanvasGroup, Image, LineRenderer, Mask, Particles, RawImage, RectangleMask, RoundedCorners,
             SpriteMask, SpriteRenderer, Text, TwoColorGradient, ParticleForceField, Material, InlineSprites>();
}

}  // namespace vellicor::engine

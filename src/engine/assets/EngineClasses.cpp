#include "engine/assets/EngineClasses.h"

#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "engine/assets/Packed.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Image.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/drawing/Mask.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/RawImage.h"
#include "engine/drawing/RectangleMask.h"
#include "engine/drawing/SpriteMask.h"
#include "engine/drawing/SpriteRenderer.h"
#include "engine/text/Font.h"
#include "engine/text/InlineSprites.h"
#include "engine/text/Text.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/GridLayout.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/LineLayout.h"

namespace vellicor::engine {

namespace {

std::shared_ptr<Texture> LoadTexture(const AssetData& data) {
    PackedTexture packed = PackedTexture::Read(data.Bytes);
    return Texture::FromPixels(packed.Width, packed.Height, packed.Pixels, true, packed.Mipmaps);
}

std::shared_ptr<Sprite> LoadSprite(const AssetData& data) {
    PackedSprite packed = PackedSprite::Read(data.Bytes);
    return Sprite::MakeTrimmed(data.Others.Get<Texture>(packed.Texture), packed.Frame, packed.Offset, packed.Size,
                               packed.Pivot, packed.PixelsPerUnit, packed.Border);
}

std::shared_ptr<Font> LoadFont(const AssetData& data) {
    PackedFont packed = PackedFont::Read(data.Bytes);
    const auto* bytes = reinterpret_cast<const uint8_t*>(packed.File.data());
    std::shared_ptr<Font> font = Font::FromBytes(data.Name, {bytes, packed.File.size()});
    if (!font) return nullptr;
    std::vector<std::shared_ptr<Font>> fallbacks;
    for (const std::string& name : packed.Fallbacks) fallbacks.push_back(data.Others.Get<Font>(name));
    font->SetFallbacks(std::move(fallbacks));
    return font;
}

}  // namespace

void InstallEngineClasses(Assets& assets) {
    assets.AddLoader<Texture>(&LoadTexture);
    assets.AddLoader<Sprite>(&LoadSprite);
    assets.AddLoader<Font>(&LoadFont);
    assets.Registry().Add<Material>();
    assets.Registry().Add<Camera, Canvas, CanvasGroup, Image, LineRenderer, Mask, Particles, RawImage, RectangleMask,
                          SpriteMask, SpriteRenderer, Text>();
    assets.Registry().Add<AspectFitter, ContentFitter, GridLayout, HorizontalLayout, LayoutElement, VerticalLayout>();
}

}  // namespace vellicor::engine

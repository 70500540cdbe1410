#include "engine/text/Text.h"

#include "engine/Application.h"
#include "engine/drawing/Renderer.h"
#include "engine/text/Font.h"
#include "engine/text/InlineSprites.h"

namespace vellicor::engine {

void Text::SetText(std::string text) {
    if (text == _text) return;
    _text = std::move(text);
    TextHasChanged();
}

void Text::SetFont(std::shared_ptr<Font> font) {
    if (font == _font) return;
    _font = std::move(font);
    TextHasChanged();
}

void Text::SetSprites(std::shared_ptr<InlineSprites> sprites) {
    _sprites = std::move(sprites);
    TextHasChanged();
}

float Text::FontSize() const {
    return _size;
}

void Text::SetFontSize(float size) {
    Change(_size, size);
}

void Text::SetAutoSize(bool autoSize) {
    Change(_autoSize, autoSize);
}

void Text::TextHasChanged() {
    _layoutDirty = true;
    MarkGeometryDirty();
    MarkLayoutDirty();
}

float Text::PreferredWidth() const {
    return 0;
}
float Text::PreferredHeight() const {
    return 0;
}
Vec2 Text::PreferredSizeWithin(float width, float height) const {
    return {};
}
Vec2 Text::PreferredSizeOf(std::string_view text, float width) const {
    return {};
}

const TextLayout& Text::Layout() const {
    return _layout;
}

const std::shared_ptr<Material>& Text::MaterialInUse() const {
    return SharedMaterial() ? SharedMaterial() : App().GetRenderer().TextMaterial();
}

LayoutSize Text::GetLayoutSize(Axis axis) const {
    return {0, axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight(), -1};
}

void Text::OnResized() {
    _layoutDirty = true;
    Graphic::OnResized();
}

void Text::BuildGeometry(Mesh& mesh) {}

std::shared_ptr<Texture> Text::MainTexture() const {
    return nullptr;
}

}  // namespace vellicor::engine

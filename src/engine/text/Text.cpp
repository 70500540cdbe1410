/*
 * Keeps a text's settings and turns them, on demand, into measures, a layout and a mesh. A change
 * only clears two flags. The next question shapes the text again through Composer(), and Layout()
 * composes it again for the rectangle less its margins. The const methods do this work too, so the
 * composer, the layout and the flags are mutable. Measuring shares the composer with the layout
 * but leaves the placed glyphs alone, so a cached layout can still be drawn.
 */
#include "engine/text/Text.h"

#include "engine/Application.h"
#include "engine/drawing/Renderer.h"
#include "engine/text/Font.h"
#include "engine/text/InlineSprites.h"
#include "engine/text/TextComposer.h"
#include "engine/text/TextMesh.h"

namespace vellicor::engine {

Text::Text() = default;
Text::~Text() = default;

// ---- Changes ----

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
    return _autoSize ? Layout().FontSize : _size;
}

void Text::SetFontSize(float size) {
    Change(_size, size);
}

void Text::SetAutoSize(bool autoSize) {
    if (autoSize == _autoSize) return;
    // The fitted size has to be read while _autoSize is still on, since both FontSize and the
    // composer's style depend on that flag.
    if (!autoSize) _size = Layout().FontSize;
    _autoSize = autoSize;
    TextHasChanged();
}

void Text::TextHasChanged() {
    // The composer gets its style only in Shape, so even a new alignment or spacing has to clear
    // _shaped, not just _laidOut.
    _shaped = _laidOut = false;
    MarkGeometryDirty();
    MarkLayoutDirty();
}

void Text::OnEnabled() {
    _shaped = _laidOut = false;
    Graphic::OnEnabled();
}

// ---- Measures ----

TextStyle Text::Style() const {
    TextStyle style;
    style.Typeface = _font;
    style.Sprites = _sprites;
    style.Size = _size;
    style.Bold = _bold;
    style.Italic = _italic;
    style.AutoSize = _autoSize;
    style.MinSize = _minSize;
    style.MaxSize = _maxSize;
    style.Horizontal = _horizontal;
    style.Vertical = _vertical;
    style.Overflow = _overflow;
    style.Wraps = _wraps;
    style.RichText = _richText;
    style.RightToLeft = _rightToLeft;
    style.CharacterSpacing = _characterSpacing;
    style.WordSpacing = _wordSpacing;
    style.LineSpacing = _lineSpacing;
    style.ParagraphSpacing = _paragraphSpacing;
    style.MaxVisibleLines = _maxVisibleLines;
    style.MaxVisibleCharacters = _maxVisibleCharacters;
    return style;
}

TextComposer& Text::Composer() const {
    if (!_composer) _composer = std::make_unique<TextComposer>();
    if (!_shaped) {
        _shaped = true;
        _composer->Shape(_text, Style());
    }
    return *_composer;
}

float Text::PreferredWidth() const {
    // A width of 0 stands for no wrapping. With auto-size, the largest size is what the text asks
    // for.
    Vec2 size = Composer().Measure(0, _autoSize ? _maxSize : _size);
    return size.x + _margins.x + _margins.z;
}

float Text::PreferredHeight() const {
    Rectangle* rectangle = GetRectangle();
    return PreferredSizeWithin(rectangle ? rectangle->Size().x : 0).y;
}

Vec2 Text::PreferredSizeWithin(float width, float height) const {
    Vec2 margins{_margins.x + _margins.z, _margins.y + _margins.w};
    // Margins wider than the width must not give 0, which would switch wrapping off: width 10 with
    // margins of 6 and 6 gives 1.
    float room = width > 0 ? std::max(1.0f, width - margins.x) : 0;
    float size = _size;
    if (_autoSize) size = height > 0 ? Composer().FitSize({room, height - margins.y}) : _maxSize;
    return Composer().Measure(room, size) + margins;
}

Vec2 Text::PreferredSizeOf(std::string_view text, float width) const {
    // A composer of its own keeps the shaped units and placed glyphs of this text as they are.
    TextComposer other;
    other.Shape(text, Style());
    Vec2 margins{_margins.x + _margins.z, _margins.y + _margins.w};
    float room = width > 0 ? std::max(1.0f, width - margins.x) : 0;
    return other.Measure(room, _autoSize ? _maxSize : _size) + margins;
}

LayoutSize Text::GetLayoutSize(Axis axis) const {
    return {0, axis == Axis::Horizontal ? PreferredWidth() : PreferredHeight(), -1};
}

const TextLayout& Text::Layout() const {
    Area area = LocalArea();
    area = {area.x + _margins.x, area.y + _margins.y, std::max(0.0f, area.width - _margins.x - _margins.z),
            std::max(0.0f, area.height - _margins.y - _margins.w)};
    // The rectangle may have changed since, also while the text is inactive.
    if (_laidOut && area == _laidOutArea) return _layout;
    Composer().Compose(area, _layout);
    _laidOutArea = area;
    _laidOut = true;
    return _layout;
}

// ---- Drawing ----

const std::shared_ptr<Material>& Text::MaterialInUse() const {
    if (SharedMaterial() && !SharedMaterial()->IsDestroyed()) return SharedMaterial();
    if (_font && _font->GetMaterial()) return _font->GetMaterial();
    return App().GetRenderer().TextMaterial();
}

void Text::BuildGeometry(Mesh& mesh) {
    if (!_font || _font->IsDestroyed()) return;
    // This comes before _composer is used: it creates the composer if necessary and brings the
    // placed glyphs up to date.
    Layout();
    AddText(mesh, *_composer, _layout, GetColor());
    if (!TextChanged.Empty()) TextChanged(this);
}

}  // namespace vellicor::engine

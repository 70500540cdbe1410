/*
 * Keeps the chosen colour as hue, saturation, value and opacity, and redraws the controls from
 * these four numbers. A press or drag on an area arrives as fractions, changes its part of the
 * state, and then runs Refresh and Notify. Typed digits take the same way through SetCurrentColor,
 * which refreshes without notifying, so a caller can set a colour without hearing it back.
 * Textures are painted in code, and the area for saturation and value is painted again only when
 * the hue changes.
 */
#include "devtools/menu/widgets/PirkColorPicker.h"

#include <fmt/format.h>

#include "engine/ui/Places.h"

namespace vellicor::devtools {

namespace {

constexpr int SvResolution = 32, HueResolution = 128;

// Each channel follows the same curve around the colour circle, shifted by its own offset. For hue
// 0 with full saturation and value, the sectors 5, 3 and 1 give 1, 0 and 0, which is red; for hue
// 1/3 they are 1, 5 and 3, which gives green.
Color ColorOfHsv(float hue, float saturation, float value) {
    const auto channel = [&](float shift) {
        const float sector = std::fmod(shift + hue * 6, 6.0f);
        return value * (1 - saturation * Clamp01(std::min(sector, 4 - sector)));
    };
    return {channel(5), channel(3), channel(1), 1};
}

// Returns hue, saturation and value, each from 0 to 1.
Vec3 HsvOfColor(Color color) {
    const auto [low, high] = std::minmax({color.r, color.g, color.b});
    const float range = high - low;
    // A grey has no hue, and going on would divide by zero. Black leaves here too, so high is
    // above zero in the last division.
    if (range <= 0) return {0, 0, high};
    // The strongest channel picks the third of the circle, and the difference of the other two
    // gives the place within it. Red 1, green 0, blue 0.5 gives -0.5, which wraps to 5.5 and
    // becomes a hue of about 0.92.
    const float sector = high == color.r   ? (color.g - color.b) / range
                         : high == color.g ? (color.b - color.r) / range + 2
                                           : (color.r - color.g) / range + 4;
    return {(sector < 0 ? sector + 6 : sector) / 6, range / high, high};
}

// `colorAt` gets fractions from 0 at the first pixel to 1 at the last.
std::shared_ptr<Texture> PaintTexture(int width, int height, const std::function<Color(float x, float y)>& colorAt) {
    // A texture one pixel high, such as that of a bar, would otherwise divide by zero.
    const auto fraction = [](int pixel, int count) { return count > 1 ? pixel / static_cast<float>(count - 1) : 0; };
    std::vector<uint8_t> pixels;
    for (int y = 0; y < height; ++y) {
        for (int x = 0; x < width; ++x) {
            const engine::Color32 color = colorAt(fraction(x, width), fraction(y, height));
            pixels.insert(pixels.end(), {color.r, color.g, color.b, color.a});
        }
    }
    return Texture::FromPixels(width, height, pixels);
}

std::shared_ptr<Texture> PaintChecker() {
    // The fractions of a texture of two pixels are exactly 0 and 1, so x equals y on one diagonal,
    // which becomes grey, and the other stays white.
    auto checker = PaintTexture(2, 2, [](float x, float y) { return x == y ? Color{0.78f, 0.78f, 0.78f, 1} : White; });
    // Point filtering keeps the edges of the squares sharp, and repeating lets the two by two
    // pixels tile a larger area.
    checker->SetFilter(TextureFilter::Point);
    checker->SetWrap(TextureWrap::Repeat);
    return checker;
}

// Equal anchors place the cursor at a point, as in the square area. Anchors from 0 to 1 in height
// stretch it across a bar.
void PlaceCursor(const RawImage& area, Vec2 min, Vec2 max) {
    area.GetNode()->Child(0)->GetRectangle()->SetAnchors(min, max);
}

char32_t FilterHexDigit(const std::string&, int place, char32_t typed) {
    // The range is tested first because std::isxdigit is defined only for values of an unsigned
    // char and EOF.
    const bool isDigit = typed < 128 && std::isxdigit(static_cast<int>(typed));
    // Returning 0 rejects the character. A # is accepted only as the first one.
    return isDigit || (typed == U'#' && place == 0) ? typed : 0;
}

}  // namespace

void PirkDragArea::OnDrag(PointerEvent& event) {
    const Area area = GetRectangle()->Local();
    // A rectangle without a size would make the division below meaningless.
    if (area.width <= 0 || area.height <= 0) return;
    const Vec2 place = (PixelToLocal(event.Position, *GetRectangle(), event.Eye.Get()) - area.Min()) / area.Size();
    // A drag may leave the rectangle, so the place is held at the nearest edge.
    OnNormalized({Clamp01(place.x), Clamp01(place.y)});
}

void PirkColorPicker::Initialize(const std::string& label, Color initial, std::function<void(Color)> onColorChanged) {
    _onColorChanged = std::move(onColorChanged);
    _label->SetText(label);
    _label->GetNode()->SetActive(!label.empty());
    _hueBar->SetTexture(PaintTexture(HueResolution, 1, [](float x, float) { return ColorOfHsv(x, 1, 1); }));
    _checker->SetTexture(PaintChecker());

    Listen(*_svArea, [this](Vec2 place) { _saturation = place.x, _value = place.y; });
    Listen(*_hueBar, [this](Vec2 place) { _hue = place.x; });
    Listen(*_alphaBar, [this](Vec2 place) { _alpha = place.x; });
    _hexField->SetInsideLabel("HEX:");
    _hexField->SetFilter(FilterHexDigit);
    _hexField->Ended.Add(this, &PirkColorPicker::OnHexEdited);
    // Comes last, as it refreshes the controls prepared above. The callback is not called for the
    // initial colour.
    SetCurrentColor(initial);
}

Color PirkColorPicker::CurrentColor() const {
    return ColorOfHsv(_hue, _saturation, _value).WithAlpha(_alpha);
}

void PirkColorPicker::SetCurrentColor(Color color) {
    // A grey comes back with hue 0, so a colour set from outside can move the hue cursor. Dragging
    // writes the fields directly instead, so the hue survives when the saturation is dragged to 0.
    const Vec3 hsv = HsvOfColor(color);
    _hue = hsv.x;
    _saturation = hsv.y;
    _value = hsv.z;
    _alpha = color.a;
    Refresh();
}

void PirkColorPicker::Listen(RawImage& area, std::function<void(Vec2)> take) {
    // The state changes first, so that both the redrawn controls and the callback see the new
    // colour.
    area.Get<PirkDragArea>()->OnNormalized.AddCall(this, [this, take](Vec2 place) {
        take(place);
        Refresh();
        Notify();
    });
}

void PirkColorPicker::OnHexEdited(std::string text) {
    if (text.starts_with('#')) text.erase(0, 1);
    // Longer text is cut to eight digits and shorter text is filled with zeros at the end, so 12
    // becomes 12000000.
    text.resize(8, '0');
    Color typed;
    if (!TextForm<Color>::Parse('#' + text, typed)) return;
    SetCurrentColor(typed);
    Notify();
}

void PirkColorPicker::Refresh() {
    const Color color = CurrentColor();
    // Stores the new hue and compares the old one in one step. _paintedHue starts at -1, outside
    // the range of hues, so the first refresh always paints the area.
    if (std::exchange(_paintedHue, _hue) != _hue) {
        const auto colorAt = [this](float x, float y) { return ColorOfHsv(_hue, x, y); };
        _svArea->SetTexture(PaintTexture(SvResolution, SvResolution, colorAt));
    }
    _alphaBar->SetColor(color.WithAlpha(1));
    // The bar's texture is a white ramp of opacity, painted once. The tint set above gives it the
    // current colour, so it needs no new painting when the colour changes.
    if (!_alphaBar->GetTexture()) {
        _alphaBar->SetTexture(PaintTexture(SvResolution, 1, [](float x, float) { return White.WithAlpha(x); }));
    }

    PlaceCursor(*_svArea, {_saturation, _value}, {_saturation, _value});
    PlaceCursor(*_hueBar, {_hue, 0}, {_hue, 1});
    PlaceCursor(*_alphaBar, {_alpha, 0}, {_alpha, 1});
    _swatch->SetColor(color);
    const engine::Color32 bytes = color;
    _hexField->SetText(fmt::format("#{:02X}{:02X}{:02X}{:02X}", bytes.r, bytes.g, bytes.b, bytes.a));
}

void PirkColorPicker::Notify() {
    if (_onColorChanged) _onColorChanged(CurrentColor());
}

}  // namespace vellicor::devtools

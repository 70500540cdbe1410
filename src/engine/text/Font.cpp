/*
 * Wraps an opened face as an asset: loading turns the face's exceptions into a logged null, and
 * questions about characters and measures are passed on to it. Once the font is destroyed the face
 * is gone, and the answers are "no" and zeros.
 */
#include "engine/text/Font.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/drawing/Material.h"
#include "engine/text/FontFace.h"

namespace vellicor::engine {

std::shared_ptr<Font> Font::FromBytes(std::string_view name, std::span<const uint8_t> bytes, float weight) {
    try {
        auto font = std::make_shared<Font>();
        font->SetName(std::string(name));
        font->_face = std::make_shared<FontFace>(bytes, weight);
        return font;
    } catch (const std::exception& error) {
        LogError("font " + std::string(name) + ": " + error.what());
        return nullptr;
    }
}

Font::~Font() = default;

// Clearing the fallbacks also parts fonts that name each other and would keep each other alive.
void Font::OnDestroyed() {
    _face.reset();
    _fallbacks.clear();
    _material.reset();
    App().MarkChanged();
}

bool Font::HasCharacter(char32_t code) const {
    return _face && _face->Has(code);
}

const FontMetrics& Font::Metrics() const {
    static const FontMetrics none;
    return _face ? _face->Metrics() : none;
}

int Font::AtlasPadding() const {
    return FontFace::Padding;
}

int Font::PointSize() const {
    return FontFace::PointSize;
}

}  // namespace vellicor::engine

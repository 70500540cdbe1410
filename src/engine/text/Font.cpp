#include "engine/text/Font.h"

#include "engine/drawing/Material.h"

namespace vellicor::engine {

class FontFace {};

std::shared_ptr<Font> Font::FromBytes(std::string_view name, std::span<const uint8_t> bytes, float weight) {
    return nullptr;
}
Font::~Font() = default;
bool Font::HasCharacter(char32_t code) const {
    return false;
}
const FontMetrics& Font::Metrics() const {
    static const FontMetrics none;
    return none;
}
std::shared_ptr<Texture> Font::AtlasTexture() const {
    return nullptr;
}
int Font::AtlasPadding() const {
    return 8;
}
int Font::PointSize() const {
    return 48;
}
void Font::OnDestroyed() {}

}  // namespace vellicor::engine

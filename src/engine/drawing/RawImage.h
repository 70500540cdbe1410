#pragma once

#include "engine/drawing/Graphic.h"
#include "engine/drawing/Texture.h"

namespace vellicor::engine {

// A whole texture, or a rectangle of it, in the interface: what a camera drew, videos, downloaded pictures.
class RawImage : public Graphic {
public:
    static void Describe(auto& fields) {
        fields.template Class<RawImage, Graphic>();
        fields("texture", &RawImage::_texture);
        fields("uv", &RawImage::_uv);
    }

    const std::shared_ptr<Texture>& GetTexture() const { return _texture; }
    void SetTexture(std::shared_ptr<Texture> texture);
    // Fractions of the texture; beyond 0..1 it is clamped or repeated as the texture says.
    Area TextureArea() const { return {_uv.x, _uv.y, _uv.z, _uv.w}; }
    void SetNativeSize();

protected:
    void BuildGeometry(Mesh& mesh) override;
    Texture* MainTexture() const override;

private:
    std::shared_ptr<Texture> _texture;
    Vec4 _uv{0, 0, 1, 1};  // x, y, width, height
};

}  // namespace vellicor::engine

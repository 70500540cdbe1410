/*
 * Holds the points and the look of a line that is drawn as a strip. Each setter stores its values
 * and marks the geometry dirty, and BuildGeometry makes the mesh from the fields afterwards. The
 * loop flag and the texture have no setter and are filled in through Describe.
 */
#pragma once

#include "engine/drawing/Drawable.h"

namespace vellicor::engine {

// A line through points, with a width and a colour for each end.
class LineRenderer : public SortedDrawable {
public:
    static void Describe(auto& fields) {
        fields.template Class<LineRenderer, SortedDrawable>();
        fields("points", &LineRenderer::_points);
        fields("startWidth", &LineRenderer::_startWidth);
        fields("endWidth", &LineRenderer::_endWidth);
        fields("startColor", &LineRenderer::_startColor);
        fields("endColor", &LineRenderer::_endColor);
        fields("capVertices", &LineRenderer::_capVertices);
        fields("loop", &LineRenderer::_loop);
        fields("worldSpace", &LineRenderer::_worldSpace);
        fields("texture", &LineRenderer::_texture);
    }

    const std::vector<Vec3>& Points() const { return _points; }
    void SetPoints(std::vector<Vec3> points);
    // The point must exist already; this never lengthens the line.
    void SetPoint(int index, Vec3 point);
    void SetWidth(float start, float end);
    const Color& StartColor() const { return _startColor; }
    const Color& EndColor() const { return _endColor; }
    void SetColor(const Color& start, const Color& end);
    // Rounds both ends with so many vertices each; a line without length is then a dot.
    void SetCapVertices(int count);
    bool IsInWorldSpace() const override { return _worldSpace; }
    void SetInWorldSpace(bool world);

protected:
    void BuildGeometry(Mesh& mesh) override;
    Texture* MainTexture() const override;

private:
    std::vector<Vec3> _points;
    // Full widths, half to each side; between the ends they change evenly with the length.
    float _startWidth = 0.1f, _endWidth = 0.1f;
    Color _startColor, _endColor;
    // Zero leaves the ends flat; more than 90 counts as 90.
    int _capVertices = 0;
    // Joins the last point to the first if there are at least three; a loop gets no caps.
    bool _loop = false;
    bool _worldSpace = true;
    std::shared_ptr<Texture> _texture;
};

}  // namespace vellicor::engine

/*
 * Swaps a graphic's mesh for an even grid whose vertices take their colour from the gradient by
 * height.
 */
#include "screens/win/parts/AdvancedUIGradient.h"

#include "engine/Rectangle.h"

namespace vellicor::screens {

void AdvancedUIGradient::SetGradient(ColorGradient gradient) {
    _gradient = std::move(gradient);
    SetDirty();
}

void AdvancedUIGradient::ChangeMesh(Mesh& mesh) {
    // All corners show the same point of the graphic's texture.
    const Vec2 uv = mesh.Vertices.empty() ? Vec2{} : Vec2{mesh.Vertices[0].uv0.x, mesh.Vertices[0].uv0.y};
    // The texture point had to be read before this. With a size below 1 the mesh stays empty,
    // which also keeps share from dividing by zero.
    mesh.Clear();
    if (_xSize < 1 || _ySize < 1) return;
    const Area area = GetRectangle()->Local();
    auto share = [](int step, int steps) { return static_cast<float>(step) / static_cast<float>(steps); };
    for (int row = 0; row <= _ySize; ++row) {
        const float up = share(row, _ySize);
        for (int column = 0; column <= _xSize; ++column) {
            const Vec3 place{area.x + area.width * share(column, _xSize), area.y + area.height * up, 0};
            const int corner = mesh.AddVertex(place, _gradient.At(up), uv);
            // The last row and column only close the cells before them.
            if (row == _ySize || column == _xSize) continue;
            // The vertex above lies _xSize + 1 further on and is added with the next row. With
            // _xSize 2, corner 0 gives the triangles 0, 3, 1 and 1, 3, 4.
            mesh.AddTriangle(corner, corner + _xSize + 1, corner + 1);
            mesh.AddTriangle(corner + 1, corner + _xSize + 1, corner + _xSize + 2);
        }
    }
}

}  // namespace vellicor::screens

/*
 * Appends a sprite's quads and triangles to a mesh, mapping pixels of the whole picture to places.
 * Sliced and tiled drawing split the place with EachOfNine, which takes its columns and rows from
 * CutsAlong, and hand the cells on to AddPiece, directly or through AddTiles. AddPiece clips each
 * piece to what the texture holds. AddFan works apart from these and adds its vertices itself.
 * Each vertex also gets its position in the whole picture in uv0.z and uv0.w.
 */
#include "engine/drawing/SpriteMesh.h"

#include <numbers>

namespace vellicor::engine {

// Mesh and sprite are held by reference and have to outlive this object.
SpriteMesh::SpriteMesh(Mesh& mesh, const Sprite& sprite, Color32 colour)
    : _mesh(mesh), _sprite(sprite), _colour(colour), _size(sprite.PixelSize()) {}

void SpriteMesh::AddPiece(Area place, Area source) {
    if (source.width <= 0 || source.height <= 0) return;
    Area frame = _sprite.Frame();
    Area kept = {_sprite.Offset().x, _sprite.Offset().y, frame.width, frame.height};
    Vec2 low{std::max(source.x, kept.x), std::max(source.y, kept.y)};
    Vec2 high{std::min(source.MaxX(), kept.MaxX()), std::min(source.MaxY(), kept.MaxY())};
    // The piece lies wholly in margins that were cut off.
    if (low.x >= high.x || low.y >= high.y) return;
    Vec2 scale{place.width / source.width, place.height / source.height};
    Vec2 texture = _sprite.GetTexture()->Size();
    // The place shrinks along with the source. If 10 pixels were cut off at the left, source 0 to
    // 50 shown over 0 to 100 has scale 2 and is drawn from 20 to 100.
    Area drawn = Area::Of(place.Min() + (low - source.Min()) * scale, place.Min() + (high - source.Min()) * scale);
    Vec2 shift = frame.Min() - kept.Min();
    size_t first = _mesh.Vertices.size();
    _mesh.AddQuad(drawn, Area::Of((low + shift) / texture, (high + shift) / texture), _colour);
    Vec2 from = low / _size, to = high / _size;
    // Relies on AddQuad adding its corners in this order: low left, high left, high right, low
    // right.
    const Vec2 whole[] = {from, {from.x, to.y}, to, {to.x, from.y}};
    for (size_t i = 0; i < 4; ++i) {
        _mesh.Vertices[first + i].uv0.z = whole[i].x;
        _mesh.Vertices[first + i].uv0.w = whole[i].y;
    }
}

SpriteMesh::Cuts SpriteMesh::CutsAlong(float placeStart, float placeSize, float sourceSize, float low, float high,
                                       float perUnit) const {
    float lowSize = low / perUnit, highSize = high / perUnit;
    float length = std::abs(placeSize);
    // Borders of 20 and 10 in a place of 15 shrink by half to 10 and 5, which leaves no middle.
    // The source cuts stay, so the border is squeezed and not cropped.
    if (lowSize + highSize > length) {
        float shrink = length / (lowSize + highSize);
        lowSize *= shrink;
        highSize *= shrink;
    }
    // A negative size runs backwards: from 0 by -100, the same borders cut at -20 and -90.
    float sign = placeSize < 0 ? -1.0f : 1.0f;
    return {{placeStart, placeStart + sign * lowSize, placeStart + placeSize - sign * highSize, placeStart + placeSize},
            {0, low, sourceSize - high, sourceSize}};
}

// The border's four corners and edges, and the middle if it is wanted.
template <class Put>
void SpriteMesh::EachOfNine(Area place, float pixelsPerUnit, bool center, Put put) {
    Vec4 border = _sprite.Border();
    // The border is left, bottom, right, top, so x and z cut the columns, y and w the rows.
    Cuts x = CutsAlong(place.x, place.width, _size.x, border.x, border.z, pixelsPerUnit);
    Cuts y = CutsAlong(place.y, place.height, _size.y, border.y, border.w, pixelsPerUnit);
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            if (row == 1 && column == 1 && !center) continue;
            Area cell = Area::Of({x.Place[column], y.Place[row]}, {x.Place[column + 1], y.Place[row + 1]});
            // Empty cells must not reach AddTiled, which divides by the cell's width or height.
            if (cell.width == 0 || cell.height == 0) continue;
            put(cell, Area::Of({x.Source[column], y.Source[row]}, {x.Source[column + 1], y.Source[row + 1]}), row,
                column);
        }
    }
}

void SpriteMesh::AddSliced(Area place, float pixelsPerUnit, bool center) {
    EachOfNine(place, pixelsPerUnit, center, [this](Area cell, Area source, int, int) { AddPiece(cell, source); });
}

void SpriteMesh::AddTiles(Area place, Area source, float pixelsPerUnit) {
    constexpr float mostTiles = 4096;
    if (source.width <= 0 || source.height <= 0 || place.width <= 0 || place.height <= 0) return;
    Vec2 tile = source.Size() / pixelsPerUnit;
    // Tiles of 0.1 over 10 by 10 would be 10000 quads; one stretched piece takes their place.
    if (place.width / tile.x * (place.height / tile.y) > mostTiles) {
        AddPiece(place, source);  // far too small to be seen as tiles
        return;
    }
    for (float y = 0; y < place.height; y += tile.y) {
        float height = std::min(tile.y, place.height - y);
        for (float x = 0; x < place.width; x += tile.x) {
            float width = std::min(tile.x, place.width - x);
            // The last tile is cut and not squeezed: tiles of 10 over 25 are 10, 10 and 5 wide,
            // and the last shows half of its source.
            AddPiece({place.x + x, place.y + y, width, height},
                     {source.x, source.y, width * pixelsPerUnit, height * pixelsPerUnit});
        }
    }
}

void SpriteMesh::AddTiled(Area place, float pixelsPerUnit, bool center) {
    EachOfNine(place, pixelsPerUnit, center, [&](Area cell, Area source, int row, int column) {
        if (row != 1 && column != 1) return AddPiece(cell, source);
        // Edges repeat along themselves and keep their thickness.
        float perUnit = pixelsPerUnit;
        // Fits one tile exactly across the edge, even where CutsAlong shrank the border: 20 pixels
        // in a cell 10 high give 2 pixels per unit. The tile's length shrinks equally, which keeps
        // its proportions.
        if (row != 1) perUnit = source.height / cell.height;
        if (column != 1) perUnit = source.width / cell.width;
        AddTiles(cell, source, perUnit);
    });
}

namespace {

// How far a ray from inside the unit square runs until its edge.
float ToEdge(Vec2 from, Vec2 direction) {
    float distance = 1e9f;
    // Each test gives the distance to one side, and the nearest counts. Directions almost parallel
    // to a side skip it, as the division would blow up.
    if (direction.x > 1e-6f) distance = std::min(distance, (1 - from.x) / direction.x);
    if (direction.x < -1e-6f) distance = std::min(distance, -from.x / direction.x);
    if (direction.y > 1e-6f) distance = std::min(distance, (1 - from.y) / direction.y);
    if (direction.y < -1e-6f) distance = std::min(distance, -from.y / direction.y);
    return distance;
}

}  // namespace

void SpriteMesh::AddFan(Area place, Vec2 center, float from, float by) {
    constexpr float degree = std::numbers::pi_v<float> / 180;
    // Angles are those of the stretched picture: halfway between two sides is its corner.
    Vec2 reach{std::max(center.x, 1 - center.x), std::max(center.y, 1 - center.y)};
    std::vector<float> angles{from};
    float sign = by < 0 ? -1.0f : 1.0f;
    for (float corner = 45 - 720; corner < 720; corner += 90) {
        // Corners strictly within the sweep need a vertex of their own, or a triangle would cut
        // them off. From 90 by -360 these are 45, -45, -135 and -225. The small margin avoids
        // slivers next to the ends.
        if ((corner - from) * sign > 0.001f && (from + by - corner) * sign > 0.001f) angles.push_back(corner);
    }
    // In the order of the sweep, so `from` stays first and the end can be appended after it.
    std::ranges::sort(angles, [&](float a, float b) { return a * sign < b * sign; });
    angles.push_back(from + by);

    Area frame = _sprite.FrameInTexture();
    Vec2 size = _size;
    Vec2 offset = _sprite.Offset() / size, kept = _sprite.Frame().Size() / size;
    auto add = [&](Vec2 point) {
        // The picture's margins were cut off, so the fan is drawn over what is left.
        Vec2 inFrame = (point - offset) / kept;
        // Points in the margins move to the frame's edge, so that nothing beside the frame is read
        // from the texture.
        inFrame = {Clamp01(inFrame.x), Clamp01(inFrame.y)};
        Vec2 in = offset + inFrame * kept;
        int vertex = _mesh.AddVertex(place.Min() + in * place.Size(), _colour, frame.Min() + inFrame * frame.Size());
        _mesh.Vertices.back().uv0.z = in.x;
        _mesh.Vertices.back().uv0.w = in.y;
        return vertex;
    };
    int middle = add(center);
    int last = -1;
    for (float angle : angles) {
        Vec2 direction = Vec2{std::cos(angle * degree), std::sin(angle * degree)} * reach;
        int next = add(center + direction * ToEdge(center, direction));
        // The first angle has no predecessor and only starts the fan.
        if (last >= 0) _mesh.AddTriangle(middle, last, next);
        last = next;
    }
}

}  // namespace vellicor::engine

#pragma once

#include "engine/drawing/Mesh.h"
#include "engine/drawing/Sprite.h"

// How sprites become triangles, for the world and the interface alike.
namespace vellicor::engine {

// Draws parts of a sprite's whole picture into places; what the texture doesn't hold of it stays empty.
class SpriteMesh {
public:
    SpriteMesh(Mesh& mesh, const Sprite& sprite, Color32 colour);

    void AddSimple(Area place) { AddPiece(place, {0, 0, _size.x, _size.y}); }
    // Border sizes are the sprite's divided by `pixelsPerUnit`; they shrink together when the place is too small.
    void AddSliced(Area place, float pixelsPerUnit, bool center = true);
    void AddTiled(Area place, float pixelsPerUnit, bool center = true);
    // `source` in pixels of the whole picture.
    void AddPiece(Area place, Area source);
    // A filling around a point of the place, given as a fraction of it: from one angle on, by another.
    void AddFan(Area place, Vec2 center, float from, float by);

private:
    struct Cuts {
        float Place[4];
        float Source[4];
    };
    Cuts CutsAlong(float placeStart, float placeSize, float sourceSize, float low, float high, float perUnit) const;
    template <class Put>
    void EachOfNine(Area place, float pixelsPerUnit, bool center, Put put);
    void AddTiles(Area place, Area source, float pixelsPerUnit);

    Mesh& _mesh;
    const Sprite& _sprite;
    Color32 _colour;
    Vec2 _size;
};

}  // namespace vellicor::engine

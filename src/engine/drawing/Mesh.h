#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Math.h"

namespace vellicor::engine {

class Material;
class Texture;

// A colour as it is drawn: 8 bits each.
struct Color32 {
    uint8_t r = 255, g = 255, b = 255, a = 255;
    constexpr Color32() = default;
    constexpr Color32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    Color32(const Color& color);
    operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    constexpr bool operator==(const Color32&) const = default;
};

struct MeshVertex {
    Vec3 Position;
    Color32 Colour;
    Vec4 uv0;  // x and y: place in the main texture
    Vec4 uv1, uv2, uv3;
};

// Some of a mesh's triangles that show another texture than the rest.
struct MeshPart {
    uint32_t FirstIndex = 0;  // in Mesh::Triangles; a part ends where the next one begins
    std::shared_ptr<Texture> Picture;
    std::shared_ptr<Material> DrawnWith;  // null means the drawable's own material
};

// The geometry of a drawable: vertices, and triangles as indices into them.
struct Mesh {
    std::vector<MeshVertex> Vertices;
    std::vector<uint32_t> Triangles;
    std::vector<MeshPart> Parts;  // if it is empty, all triangles use the drawable's own texture

    void Clear() {
        Vertices.clear();
        Triangles.clear();
        Parts.clear();
    }
    int AddVertex(Vec3 position, Color32 colour, Vec2 uv = {}) {
        Vertices.push_back({position, colour, {uv.x, uv.y, 0, 0}, {}, {}, {}});
        return static_cast<int>(Vertices.size()) - 1;
    }
    void AddTriangle(int a, int b, int c) {
        for (int corner : {a, b, c}) Triangles.push_back(static_cast<uint32_t>(corner));
    }
    void AddQuad(Area place, Area uv, Color32 colour);
};

// A mesh as it is kept for drawing.
struct DrawnMesh {
    struct Vertex {
        Vec3 Position;
        Color32 Colour;
        Vec4 uv0;
    };
    struct MoreCoordinates {
        Vec4 uv1, uv2, uv3;
    };

    std::vector<Vertex> Vertices;
    std::vector<MoreCoordinates> More;  // one for each vertex, or empty
    std::vector<uint32_t> Triangles;
    std::vector<MeshPart> Parts;
    Area Bounds;

    void Take(const Mesh& mesh);
};

// A component beside a graphic that changes or replaces its mesh whenever it is built: gradients, outlines, bends.
class IMeshHook {
public:
    virtual ~IMeshHook() = default;
    virtual void ChangeMesh(Mesh& mesh) = 0;
};

}  // namespace vellicor::engine

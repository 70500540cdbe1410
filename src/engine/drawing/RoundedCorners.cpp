/*
 * Replaces a rectangle's mesh with a fan inside the rounded outline and rings of triangles around
 * it that fade to clear. ChangeMesh copies the rectangle's corner values into Corners, clears the
 * mesh and blends the copies for each new vertex. The setters and both switches only mark the
 * Drawable's geometry dirty. ChangeMesh also notes the magnification in _drawnFor, and
 * OnLateUpdate asks for new geometry once the current one has moved too far from it.
 */
#include "engine/drawing/RoundedCorners.h"

#include <numbers>

#include "engine/Application.h"
#include "engine/Node.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/Drawable.h"

namespace vellicor::engine {

void RoundedCorners::SetRadius(float radius) {
    // Negative values become 0; the upper limit depends on the rectangle, so ChangeMesh applies
    // it.
    _radius = std::max(0.0f, radius);
    OnEnabled();
}

void RoundedCorners::SetSoftness(float softness) {
    _softness = std::max(0.0f, softness);
    OnEnabled();
}

void RoundedCorners::OnEnabled() {
    if (auto* drawable = GetNode() ? Get<Drawable>() : nullptr) drawable->MarkGeometryDirty();
}

void RoundedCorners::OnDisabled() {
    OnEnabled();
}

// Grows with the pixels that the node covers.
float RoundedCorners::Magnification() const {
    return GetNode()->World().Scale().y * static_cast<float>(App().Device().Height);
}

// What was small when it was drawn would have blurred edges when it is large.
void RoundedCorners::OnLateUpdate() {
    constexpr float unseen = 1.25f;
    float now = Magnification();
    // Drawn for 1000, it is marked again above 1250 or below 800, so small changes of scale don't
    // rebuild the mesh.
    if (now > _drawnFor * unseen || now * unseen < _drawnFor) OnEnabled();
}

// Of the screen, in the node's units.
float RoundedCorners::PixelSize() const {
    Canvas* canvas = GetNode()->GetInParents<Canvas>();
    Vec2 pixels = canvas ? canvas->PixelSize() : Vec2{};
    float scale = GetNode()->World().Scale().y;
    if (!canvas || pixels.y <= 0 || scale <= 0) return 1;
    Camera* camera = canvas->GetCamera();
    // A view 10 high over 1000 pixels makes a pixel 0.01 in the world; at scale 0.01 that is 1
    // unit of the node.
    return (camera ? camera->ViewSize().y / pixels.y : 1) / scale;
}

namespace {

// What a rectangle's four corners say, between them.
struct Corners {
    Area Place;
    MeshVertex LowLeft, LowRight, HighLeft, HighRight;

    explicit Corners(const Mesh& mesh) {
        Vec2 min = mesh.Vertices.front().Position.XY(), max = min;
        for (const MeshVertex& vertex : mesh.Vertices) {
            min = {std::min(min.x, vertex.Position.x), std::min(min.y, vertex.Position.y)};
            max = {std::max(max.x, vertex.Position.x), std::max(max.y, vertex.Position.y)};
        }
        Place = Area::Of(min, max);
        LowLeft = Nearest(mesh, min);
        HighRight = Nearest(mesh, max);
        LowRight = Nearest(mesh, {max.x, min.y});
        HighLeft = Nearest(mesh, {min.x, max.y});
    }

    static const MeshVertex& Nearest(const Mesh& mesh, Vec2 corner) {
        return *std::ranges::min_element(mesh.Vertices, {}, [&](const MeshVertex& vertex) {
            return (vertex.Position.XY() - corner).LengthSquared();
        });
    }

    MeshVertex At(Vec2 point, float alpha) const {
        // Clamped, so points outside the rectangle, as on the outer half of a soft edge, take the
        // values at its border. An empty side would divide by 0 and counts as its low end.
        float x = Place.width > 0 ? Clamp01((point.x - Place.x) / Place.width) : 0;
        float y = Place.height > 0 ? Clamp01((point.y - Place.y) / Place.height) : 0;
        auto mix = [&](auto MeshVertex::* of) {
            auto between = [&](float a, float b, float c, float d) { return Lerp(Lerp(a, b, x), Lerp(c, d, x), y); };
            Vec4 a = LowLeft.*of, b = LowRight.*of, c = HighLeft.*of, d = HighRight.*of;
            return Vec4{between(a.x, b.x, c.x, d.x), between(a.y, b.y, c.y, d.y), between(a.z, b.z, c.z, d.z),
                        between(a.w, b.w, c.w, d.w)};
        };
        Color color = Lerp(Lerp(Color(LowLeft.Colour), Color(LowRight.Colour), x),
                           Lerp(Color(HighLeft.Colour), Color(HighRight.Colour), x), y);
        color.a *= alpha;
        return {{point.x, point.y, LowLeft.Position.z},
                color,
                mix(&MeshVertex::uv0),
                mix(&MeshVertex::uv1),
                mix(&MeshVertex::uv2),
                mix(&MeshVertex::uv3)};
    }
};

}  // namespace

// Rings of the same outline, from the middle outwards, with an opacity each.
void RoundedCorners::ChangeMesh(Mesh& mesh) {
    // Noted before the early return, or OnLateUpdate would keep marking a mesh that is left as it
    // is.
    _drawnFor = Magnification();
    if (mesh.Vertices.size() < 4) return;
    // Has to copy the corners before the vertices are cleared.
    Corners from(mesh);
    mesh.Vertices.clear();
    mesh.Triangles.clear();
    Vec2 half = from.Place.Size() / 2, center = from.Place.Center();
    float shorter = std::min(half.x, half.y);
    const float pixel = PixelSize();
    // Half the fade, which is at least a pixel wide and centred on the outline.
    float edge = std::max(_softness, pixel) / 2;
    float radius = std::min(_radius, shorter);

    struct Ring {
        float Out, Alpha;
    };
    // A soft edge follows the curve of a blur, a sharp one needs no steps.
    std::vector<Ring> rings;
    if (_softness > 0) {
        constexpr float pixelsPerStep = 10;
        const int steps = std::clamp(static_cast<int>(_softness / pixel / pixelsPerStep), 3, 6);
        for (int i = 0; i <= steps; ++i) {
            float t = static_cast<float>(i) / steps;
            rings.push_back({Lerp(-edge, edge, t), 1 - t * t * (3 - 2 * t)});
        }
    } else {
        rings = {{-edge, 1}, {edge, 0}};
    }

    // The outline strays from a true arc by a quarter of the finest detail that shows; a blur hides more than a pixel.
    constexpr int fewest = 3, most = 16;
    const float detail = std::max(pixel, _softness / 3);
    // A chord strays from its arc by about R * angle² / 8. With a right angle in n steps and a
    // quarter of `detail` allowed, n is about 1.1 * sqrt(R / detail). Radius 16, no softness and a
    // pixel of 1 give sqrt(16.5) * 1.1 = 4.5, so 4 steps.
    int steps = std::clamp(static_cast<int>(std::sqrt((radius + edge) / detail) * 1.1f), fewest, most);
    int count = 4 * (steps + 1);
    mesh.Vertices.push_back(from.At(center, 1));
    for (size_t r = 0; r < rings.size(); ++r) {
        float out = std::max(rings[r].Out, -shorter);
        float bend = std::max(0.0f, radius + out);
        // From the center to where the corner's arc is centred. With half sides 50 and 30 and
        // radius 10, a ring 5 outside bends by 15 around (40, 20); one 15 inside has no bend left
        // and is a plain rectangle through (35, 15).
        Vec2 straight = {std::max(0.0f, half.x + out - bend), std::max(0.0f, half.y + out - bend)};
        for (int i = 0; i < count; ++i) {
            int corner = i / (steps + 1);
            // Each corner has points at both its ends. With 4 steps, points 4 and 5 both lie at 90
            // degrees but belong to different corners, and the line between them is the straight
            // side.
            float degrees =
                90 * (static_cast<float>(corner) + static_cast<float>(i % (steps + 1)) / static_cast<float>(steps));
            float angle = degrees * std::numbers::pi_v<float> / 180;
            Vec2 side{corner == 0 || corner == 3 ? 1.0f : -1.0f, corner < 2 ? 1.0f : -1.0f};
            Vec2 point = center + straight * side + Vec2{std::cos(angle), std::sin(angle)} * bend;
            mesh.Vertices.push_back(from.At(point, rings[r].Alpha));
        }
        int first = 1 + static_cast<int>(r) * count;
        for (int i = 0; i < count; ++i) {
            int next = (i + 1) % count;
            if (r == 0) {
                mesh.AddTriangle(0, first + i, first + next);
            } else {
                // Rings have equal counts, so the same index one ring further in is `count` less.
                // With 20 points, the second ring starts at 21 and its first two triangles are 1,
                // 21, 22 and 1, 22, 2.
                mesh.AddTriangle(first - count + i, first + i, first + next);
                mesh.AddTriangle(first - count + i, first + next, first - count + next);
            }
        }
    }
}

}  // namespace vellicor::engine

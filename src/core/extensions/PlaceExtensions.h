#pragma once

#include <cmath>

#include "engine/Math.h"
#include "engine/Node.h"

// Single coordinates of nodes and points, and boxes seen from the front.
namespace vellicor::core {

// ---- Nodes; positions are the world's, scales the node's own ----

inline void SetPositionX(Node* node, float x) {
    node->SetWorldPosition({x, node->WorldPosition().y, node->WorldPosition().z});
}
inline void SetPositionY(Node* node, float y) {
    node->SetWorldPosition({node->WorldPosition().x, y, node->WorldPosition().z});
}
inline void SetPositionZ(Node* node, float z) {
    node->SetWorldPosition({node->WorldPosition().x, node->WorldPosition().y, z});
}
inline void AddPositionX(Node* node, float x) {
    node->SetWorldPosition(node->WorldPosition() + Vec3(x, 0, 0));
}
inline void AddPositionY(Node* node, float y) {
    node->SetWorldPosition(node->WorldPosition() + Vec3(0, y, 0));
}
inline void AddPositionZ(Node* node, float z) {
    node->SetWorldPosition(node->WorldPosition() + Vec3(0, 0, z));
}
inline void SetScaleX(Node* node, float x) {
    node->SetScale({x, node->Scale().y, node->Scale().z});
}
inline void SetScaleY(Node* node, float y) {
    node->SetScale({node->Scale().x, y, node->Scale().z});
}
inline void SetScaleZ(Node* node, float z) {
    node->SetScale({node->Scale().x, node->Scale().y, z});
}
inline void FlipX(Node* node) {
    SetScaleX(node, -node->Scale().x);
}
inline void FlipY(Node* node) {
    SetScaleY(node, -node->Scale().y);
}
inline void FlipZ(Node* node) {
    SetScaleZ(node, -node->Scale().z);
}

// ---- Points; each difference must be below epsilon ----

inline constexpr float Epsilon = 0.00001f;
inline bool EqualsX(Vec3 a, Vec3 b, float epsilon = Epsilon) {
    return std::abs(a.x - b.x) < epsilon;
}
inline bool EqualsY(Vec3 a, Vec3 b, float epsilon = Epsilon) {
    return std::abs(a.y - b.y) < epsilon;
}
inline bool EqualsZ(Vec3 a, Vec3 b, float epsilon = Epsilon) {
    return std::abs(a.z - b.z) < epsilon;
}
inline bool EqualsXY(Vec3 a, Vec3 b, float epsilon = Epsilon) {
    return EqualsX(a, b, epsilon) && EqualsY(a, b, epsilon);
}
inline bool EqualsXYZ(Vec3 a, Vec3 b, float epsilon = Epsilon) {
    return EqualsXY(a, b, epsilon) && EqualsZ(a, b, epsilon);
}

// ---- Boxes; depth doesn't count, and edges belong to them ----

struct Bounds {
    Vec3 Center, Extents;
    Vec3 Min() const { return Center - Extents; }
    Vec3 Max() const { return Center + Extents; }
};

bool ContainsXY(const Bounds& bounds, Vec3 point);
// Whether they overlap or touch, the second one moved.
bool IntersectsXY(const Bounds& bounds1, const Bounds& bounds2, Vec3 addPosition = {});
// How far a box that moves by `addPosition` along an axis may go until it stands just before the one in its way; none
// when it wouldn't reach it.
Vec3 AllowableDistanceXY(const Bounds& bounds1, const Bounds& bounds2, Vec3 addPosition, Vec2 direction);

}  // namespace vellicor::core

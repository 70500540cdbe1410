/*
 * Finds boxes by a point in the world. Enabled colliders enter themselves in a list shared through
 * the application, and leave it when disabled. A search tests that whole list, then borrows the
 * renderer's drawing order to sort what it found.
 */
#include "engine/input/BoxCollider.h"

#include <algorithm>

#include "engine/Application.h"
#include "engine/Node.h"
#include "engine/drawing/DrawingList.h"
#include "engine/drawing/Renderer.h"
#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::engine {

namespace {
struct ActiveColliders {
    std::vector<BoxCollider*> All;
};
}  // namespace

void BoxCollider::OnCreated() {
    // A zero size means that none was given. The sprite then sets the offset too, replacing one
    // that was given alone.
    if (_size == Vec2{}) TakeSpriteBounds();
}

void BoxCollider::TakeSpriteBounds() {
    const auto* sprite = Get<SpriteRenderer>();
    if (!sprite) return;
    Area bounds = sprite->LocalBounds();
    _offset = bounds.Center();
    _size = bounds.Size();
}

void BoxCollider::OnEnabled() {
    App().Shared<ActiveColliders>().All.push_back(this);
}

void BoxCollider::OnDisabled() {
    std::erase(App().Shared<ActiveColliders>().All, this);
}

bool BoxCollider::ContainsWorld(Vec2 point) const {
    const Node* node = GetNode();
    // The point gets the node's own z, so that depth plays no part in the test.
    return node->World().HasArea() &&
           Bounds().Contains(node->ToLocal({point.x, point.y, node->WorldPosition().z}).XY());
}

std::vector<BoxCollider*> BoxCollider::AllAt(Vec2 point) {
    std::vector<BoxCollider*> hits;
    for (BoxCollider* collider : App().Shared<ActiveColliders>().All) {
        if (!collider->IsDestroyed() && collider->ContainsWorld(point)) hits.push_back(collider);
    }
    if (hits.size() < 2) return hits;

    // Those that nothing is drawn for come last.
    std::vector<BoxCollider*> ordered;
    const auto& drawn = App().GetRenderer().InOrder().Items;
    // Walks from the item drawn last, which is on top. Each match leaves the hits, so a node with
    // several items does not bring the same collider twice.
    for (auto item = drawn.rbegin(); item != drawn.rend() && !hits.empty(); ++item) {
        auto found = std::ranges::find(hits, item->What->GetNode(), &BoxCollider::GetNode);
        if (found == hits.end()) continue;
        ordered.push_back(*found);
        hits.erase(found);
    }
    ordered.insert(ordered.end(), hits.begin(), hits.end());
    return ordered;
}

BoxCollider* BoxCollider::FirstAt(Vec2 point) {
    std::vector<BoxCollider*> hits = AllAt(point);
    return hits.empty() ? nullptr : hits[0];
}

}  // namespace vellicor::engine

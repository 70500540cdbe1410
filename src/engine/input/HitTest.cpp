/*
 * Finds the graphics under a point of the screen by walking the renderer's drawing list from its
 * end, where the topmost items are. Each candidate must contain the point, accept touches and not
 * be cut off by a clip or mask. The two public functions share this walk and differ only in when
 * they stop it.
 */
#include "engine/input/HitTest.h"

#include "engine/Application.h"
#include "engine/drawing/Canvas.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/DrawingList.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/Mask.h"
#include "engine/drawing/RectangleMask.h"
#include "engine/drawing/Renderer.h"
#include "engine/input/PointerEvent.h"

namespace vellicor::engine {

namespace {

// Whether the graphic's own shape is at a point of the world.
bool IsAt(const Graphic& graphic, Vec3 world, Vec4 padding) {
    if (!graphic.GetRectangle()) return false;
    Vec2 point = graphic.GetNode()->ToLocal({world.x, world.y, graphic.GetNode()->World().origin.z}).XY();
    Area area = graphic.GetRectangle()->Local();
    // Positive padding shrinks the area and negative padding enlarges it: a left edge at 0 with a
    // padding of 10 moves to 10, with -10 to -10.
    area = Area::Of(area.Min() + Vec2{padding.x, padding.y}, area.Max() - Vec2{padding.z, padding.w});
    return area.Contains(point) && graphic.GetNode()->World().HasArea() && graphic.IsHitAt(point);
}

bool IsCutOff(const DrawingList& list, const DrawingList::Item& item, Vec3 world) {
    // Clips and masks are nested through parent indices, and a negative index ends the chain. One
    // failing level is enough to hide the point.
    for (int clip = item.Clip; clip >= 0; clip = list.Clips[clip].Parent) {
        if (!list.Clips[clip].What->ContainsWorld(world)) return true;
    }
    for (int mask = item.Mask; mask >= 0; mask = list.Masks[mask].Parent) {
        const DrawingList::StencilMask& cut = list.Masks[mask];
        // A normal mask cuts off a point outside its shape, where false equals false; an inverted
        // one cuts off a point inside, where true equals true. A mask without a shape cuts
        // nothing.
        if (cut.Shape && IsAt(*cut.Shape, world, {}) == cut.What->IsInverted()) return true;
    }
    return false;
}

bool TakesTouches(const Graphic& graphic) {
    if (graphic.IsDestroyed() || !graphic.IsActive() || !graphic.IsRaycastTarget()) return false;
    const Canvas* canvas = graphic.GetCanvas();
    return canvas && canvas->Raycasts() && CanvasGroup::IsHitByTouches(graphic.GetNode());
}

// Hands out hits from the top until one is enough.
template <class Found>
void Search(Vec2 pixel, Found found) {
    const DrawingList& list = App().GetRenderer().InOrder();
    const Canvas* root = nullptr;
    PointerEvent seen;
    Vec3 world;
    for (size_t i = list.Items.size(); i-- > 0;) {
        const DrawingList::Item& item = list.Items[i];
        if (!item.Root) continue;
        auto* graphic = dynamic_cast<Graphic*>(item.What);
        if (!graphic) continue;
        // The world point depends on the root canvas's camera, so it is worked out again only when
        // the root changes.
        if (item.Root != root) {
            root = item.Root;
            seen.Eye = root->GetCamera();
            world = seen.ToWorld(pixel);
        }
        if (!IsAt(*graphic, world, graphic->RaycastPadding()) || !TakesTouches(*graphic)) continue;
        if (!IsCutOff(list, item, world) && found(Hit{graphic, seen.Eye.Get()})) return;
    }
}

}  // namespace

std::vector<Hit> FindHits(Vec2 pixel) {
    std::vector<Hit> hits;
    Search(pixel, [&](const Hit& hit) {
        hits.push_back(hit);
        return false;
    });
    return hits;
}

// What stays null if nothing is hit.
Hit FindTopHit(Vec2 pixel) {
    Hit top;
    Search(pixel, [&](const Hit& hit) {
        top = hit;
        return true;
    });
    return top;
}

}  // namespace vellicor::engine

/*
 * Supplies what steps are built with: waypoints, rest poses, and the materials and animators that
 * they may change. Where no fill or rest pose is given, the context falls back to the step's own
 * rows and the node's current position. The two runtime classes remember what they have copied or
 * posed, so that it can be given back later.
 */
#include "ui/controls/tween/JexoTweenStepContext.h"

#include "engine/Rectangle.h"

namespace vellicor::ui {

JexoTweenWaypoints JexoTweenStepContext::WaypointsFor(const JexoTweenStep& step) const {
    if (!PathFills || !step.HasPathKey()) return step.PathPoints;
    auto filled = PathFills->find(step.PathKey);
    if (filled == PathFills->end()) return step.PathPoints;
    return JexoTweenPathFill::Merge(step.PathPoints, filled->second, step.PathType);
}

JexoTweenRestPose JexoTweenStepContext::RestOf(const Node& node) const {
    if (std::optional<JexoTweenRestPose> known = RestPose ? RestPose->TryGet(node) : std::nullopt) return *known;
    return {node.Position(), node.GetRectangle() ? node.GetRectangle()->AnchoredPosition() : Vec2()};
}

std::shared_ptr<Material> JexoTweenRuntimeMaterials::MaterialFor(const JexoTweenTrack& lane) {
    auto* drawable = dynamic_cast<Drawable*>(lane.ResolveTarget());
    if (!drawable) return nullptr;
    if (lane.TargetKind() == JexoTweenTargetKind::RendererMaterial) {
        return lane.MaterialIndex == 0 ? drawable->OwnMaterial() : nullptr;
    }
    if (lane.TargetKind() != JexoTweenTargetKind::GraphicMaterial) return nullptr;
    // Lanes that change different properties of one graphic must share a copy, since a second one
    // would replace the first on the graphic.
    for (const Clone& clone : _clones) {
        if (clone.Graphic == drawable) return clone.Instance;
    }
    std::shared_ptr<Material> instance = drawable->MaterialInUse()->Copy();
    instance->SetName(instance->Name() + " (JexoTween Instance)");
    _clones.push_back({drawable, drawable->SharedMaterial(), instance});
    drawable->SetSharedMaterial(instance);
    return instance;
}

void JexoTweenRuntimeMaterials::Destroy() {
    for (const Clone& clone : std::exchange(_clones, {})) {
        // A graphic that has been given another material since then keeps it.
        bool usesCopy = clone.Graphic && clone.Graphic->SharedMaterial() == clone.Instance;
        if (usesCopy) clone.Graphic->SetSharedMaterial(clone.Original);
    }
}

void JexoTweenRuntimeClips::Pose(Animator& animator, const std::shared_ptr<AnimationClip>& clip, float time) {
    if (std::ranges::none_of(_bound, [&](const Ref<Animator>& bound) { return bound == &animator; })) {
        _bound.push_back(&animator);
    }
    animator.Pose(clip, time);
}

void JexoTweenRuntimeClips::Release(Animator& animator) {
    // An animator that was never posed through this object, or is already released, is left alone.
    if (std::erase_if(_bound, [&](const Ref<Animator>& bound) { return bound == &animator; })) animator.Release();
}

void JexoTweenRuntimeClips::ReleaseAll() {
    for (const Ref<Animator>& animator : std::exchange(_bound, {})) {
        if (animator) animator->Release();
    }
}

}  // namespace vellicor::ui

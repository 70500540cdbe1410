#pragma once

#include <map>

#include "engine/animation/Animator.h"
#include "engine/drawing/Drawable.h"
#include "ui/controls/tween/JexoTweenPaths.h"

namespace vellicor::ui {

class IJexoTweenMaterialSource {
public:
    virtual ~IJexoTweenMaterialSource() = default;
    // The material that a lane may change; null if there is none.
    virtual std::shared_ptr<Material> MaterialFor(const JexoTweenTrack& lane) = 0;
};

class IJexoTweenClipSampler {
public:
    virtual ~IJexoTweenClipSampler() = default;
    virtual void Pose(Animator& animator, const std::shared_ptr<AnimationClip>& clip, float time) = 0;
    virtual void Release(Animator& animator) = 0;
};

// Where a node stands when nothing moves it.
struct JexoTweenRestPose {
    Vec3 Local;
    Vec2 Anchored;
};

// For previews, in which nodes may be anywhere along their way.
class IJexoTweenRestPoseSource {
public:
    virtual ~IJexoTweenRestPoseSource() = default;
    virtual std::optional<JexoTweenRestPose> TryGet(const Node& node) const = 0;
};

// What steps are built with. Everything may be null.
struct JexoTweenStepContext {
    IJexoTweenMaterialSource* Materials = nullptr;
    std::shared_ptr<IJexoTweenClipSampler> Clips{};  // the tweens keep it
    const IJexoTweenRestPoseSource* RestPose = nullptr;
    const std::map<std::string, JexoTweenFilledRows>* PathFills = nullptr;

    // The step's own rows, merged with what code has filled in under its key.
    JexoTweenWaypoints WaypointsFor(const JexoTweenStep& step) const;
    JexoTweenRestPose RestOf(const Node& node) const;
};

// Gives each graphic a copy of its material, so that a lane never changes what others share.
class JexoTweenRuntimeMaterials : public IJexoTweenMaterialSource {
public:
    std::shared_ptr<Material> MaterialFor(const JexoTweenTrack& lane) override;
    // Graphics that still use their copy get their own material back.
    void Destroy();

private:
    struct Clone {
        Ref<Drawable> Graphic;
        std::shared_ptr<Material> Original, Instance;
    };
    std::vector<Clone> _clones;
};

class JexoTweenRuntimeClips : public IJexoTweenClipSampler {
public:
    void Pose(Animator& animator, const std::shared_ptr<AnimationClip>& clip, float time) override;
    void Release(Animator& animator) override;
    void ReleaseAll();

private:
    std::vector<Ref<Animator>> _bound;
};

}  // namespace vellicor::ui

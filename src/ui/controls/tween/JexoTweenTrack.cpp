/*
 * Fits authored tween data to what its action supports. Steps and lanes look up their action in
 * JexoTweenStepKinds and drop the loops, relative values or target kind that it rules out, without
 * changing the stored fields, so callers should ask these methods rather than read the fields. The
 * tree functions walk nested groups and identify a track by its address. The failure functions
 * hold the switch between throwing an error and logging it.
 */
#include "ui/controls/tween/JexoTweenTrack.h"

#include "engine/Application.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/SpriteRenderer.h"
#include "ui/controls/Curves.h"
#include "ui/controls/tween/JexoTweenSequence.h"
#include "ui/controls/tween/JexoTweenStepKinds.h"

namespace vellicor::ui {

// ---- Steps ----

int JexoTweenStep::Loops(JexoTweenStepAction action) const {
    return JexoTweenStepKinds::For(action).SupportsLoops ? std::max(LoopCount, 1) : 1;
}

LoopKind JexoTweenStep::LoopTypeOf(JexoTweenStepAction action) const {
    // Incremental looping turns into Restart for clips alone; other actions keep the authored
    // type, even those that Loops holds to a single run.
    bool isAllowed = action != JexoTweenStepAction::PlayClip || LoopType != LoopKind::Incremental;
    return isAllowed ? LoopType : LoopKind::Restart;
}

bool JexoTweenStep::IsRelative(JexoTweenStepAction action) const {
    return Relative && JexoTweenStepKinds::For(action).SupportsRelative;
}

bool JexoTweenStep::IsMarker(JexoTweenStepAction action) const {
    // SetActive is a marker whatever its duration. An action with a fixed duration isn't one even
    // at Duration 0, since its length comes from elsewhere.
    return action == JexoTweenStepAction::SetActive ||
           (!JexoTweenStepKinds::For(action).HasFixedDuration && Duration <= 0);
}

Curve JexoTweenStep::BuildEaseCurve() const {
    constexpr float MinCurveX = 0.0001f, MaxCurveX = 0.9999f;
    if (CurveMode == JexoTweenCurveMode::AnimationCurve) {
        return AnimationCurve.Keys().size() < 2 ? EaseInOutCurve(0, 0, 1, 1) : AnimationCurve;
    }
    if (CurveX1 == 0 && CurveY1 == 0 && CurveX2 == 0 && CurveY2 == 0) return Curves::Default();
    // Only the x values are clamped, to keep them strictly between 0 and 1; y may leave that
    // range, so a curve can overshoot. Four zeros never get here, as they mean the default curve.
    return CreateCurve(std::clamp(CurveX1, MinCurveX, MaxCurveX), CurveY1, std::clamp(CurveX2, MinCurveX, MaxCurveX),
                       CurveY2);
}

void JexoTweenStep::ApplyEase(Tween& tween) const {
    Ease == engine::Ease::Curve ? tween.SetEase(BuildEaseCurve()) : tween.SetEase(Ease);
}

void JexoTweenStep::ApplyLoops(JexoTweenStepAction action, Tween& tween) const {
    if (Loops(action) > 1) tween.SetLoops(Loops(action), LoopTypeOf(action));
}

// ---- Tracks ----

JexoTweenTargetKind JexoTweenTrack::TargetKind() const {
    const std::vector<JexoTweenTargetKind>& allowed = JexoTweenStepKinds::For(Action).Kinds;
    if (std::ranges::count(allowed, AuthoredTargetKind)) return AuthoredTargetKind;
    return allowed.empty() ? JexoTweenTargetKind::None : allowed.front();
}

Object* JexoTweenTrack::ResolveTarget() const {
    using enum JexoTweenTargetKind;
    switch (TargetKind()) {
        case Transform:
        case SceneObject:
            return Target.Get();
        case RectTransform:
            // Rectangle is only a check here: the node itself is returned, while the component
            // kinds below return the component.
            return TargetAs<Rectangle>() ? Target.Get() : nullptr;
        case Graphic:
        case GraphicMaterial:
            return TargetAs<engine::Graphic>();
        case CanvasGroup:
            return TargetAs<engine::CanvasGroup>();
        case SpriteRenderer:
            return TargetAs<engine::SpriteRenderer>();
        case RendererMaterial:
            return TargetAs<SortedDrawable>();
        case Sequence:
            return TargetAs<JexoTweenSequence>();
        case Animator:
            return TargetAs<engine::Animator>();
        default:
            return nullptr;
    }
}

bool JexoTweenTrack::TravelsPath(const JexoTweenStep& step) const {
    return Action == JexoTweenStepAction::Move && TargetKind() == JexoTweenTargetKind::Transform &&
           step.Route == JexoTweenRoute::Path;
}

std::vector<const JexoTweenTrack*> JexoTweenTrackTree::Lanes(const JexoTweenTracks& tracks) {
    std::vector<const JexoTweenTrack*> lanes;
    for (const JexoTweenTrack& track : tracks) {
        if (track.Kind == JexoTweenTrackKind::Group) {
            std::ranges::copy(Lanes(track.Children), std::back_inserter(lanes));
        } else {
            // Points into the caller's tree, so the result is valid only until those lists change
            // or go away.
            lanes.push_back(&track);
        }
    }
    return lanes;
}

const JexoTweenTrack* JexoTweenTrackTree::Parent(const JexoTweenTracks& tracks, const JexoTweenTrack& track) {
    for (const JexoTweenTrack& group : tracks) {
        // For a track two groups deep, the outer group sees depth 2 and the search goes on in its
        // children, where the inner group sees depth 1 and is returned. A track at the top gives 0
        // for every group and so null.
        int depth = Depth(group.Children, track);
        if (depth > 0) return depth == 1 ? &group : Parent(group.Children, track);
    }
    return nullptr;
}

int JexoTweenTrackTree::Depth(const JexoTweenTracks& tracks, const JexoTweenTrack& track) {
    for (const JexoTweenTrack& candidate : tracks) {
        if (&candidate == &track) return 1;
        if (int below = Depth(candidate.Children, track)) return below + 1;
    }
    return 0;
}

// ---- Failures ----

bool& JexoTweenFail::Throws() {
    struct Switch {
        bool IsOn = false;
    };
    return App().Shared<Switch>().IsOn;
}

void JexoTweenFail::Log(const std::exception& error) {
    LogError(error.what());
}

}  // namespace vellicor::ui

/*
 * Builds a sequence from the steps of a named animation. The steps are appended in turn, each
 * scaling alongside its own move or rest, and the toggles are then inserted at their own times.
 * Marker positions are read while the sequence is built, except for the first start point, which
 * is read when the sequence begins. Times pass through Seconds(), so the data may count in frames.
 */
#include "liveops/events/watersort/screen/WaterSortTweenSequence.h"

#include "engine/Log.h"

namespace vellicor::watersort {

namespace {

std::shared_ptr<Tween> Eased(const std::shared_ptr<Tween>& tween, Ease ease, const Curve& curve) {
    return curve.Empty() ? tween->SetEase(ease) : tween->SetEase(curve);
}

// Returns the position at which the target stands on the marker.
Vec3 PlaceOf(const Node& marker, const Node& target) {
    // The moves run in the local space of the target's parent, so the marker may sit under another
    // parent.
    return target.Parent() ? target.Parent()->ToLocal(marker.WorldPosition()) : marker.WorldPosition();
}

}  // namespace

std::shared_ptr<Sequence> WaterSortTweenSequence::PlaySequenceByName(std::string_view name) {
    auto sequence = Sequence::Make()->SetLink(this)->SetId(GetNode());
    auto animation = std::ranges::find(Animations, name, &TweenAnimation::AnimationName);
    if (animation == Animations.end()) {
        LogWarning("Animation '" + std::string(name) + "' not found!");
        return sequence;
    }
    // Runs when the sequence gets here rather than now, so one that is built ahead doesn't disturb
    // the clip in play. The lambda keeps its own copy of the animation.
    sequence->AppendCallback(this, [this, begun = *animation] { Begin(begun); });
    for (const WaterSortTweenStep& step : animation->Steps) AppendStep(*sequence, step);
    for (const ToggleEvent& toggle : ToggleEvents) {
        if (!toggle.TargetObject) continue;
        sequence->InsertCallback(Seconds(toggle.Time), toggle.TargetObject,
                                 [toggle] { toggle.TargetObject->SetActive(toggle.Enable); });
    }
    return sequence;
}

void WaterSortTweenSequence::Begin(const TweenAnimation& animation) {
    if (Figure) Figure->SetAnimation(animation.AnimationName, animation.LoopAnimation);
    // Only the first step's start point places the target. The later steps set off from wherever
    // the one before has left it.
    if (animation.Steps.empty() || !animation.Steps.front().StartPoint) return;
    const WaterSortTweenStep& first = animation.Steps.front();
    TargetOf(first)->SetWorldPosition(first.StartPoint->WorldPosition());
    if (first.UseScale) TargetOf(first)->SetScale(first.StartScale);
}

void WaterSortTweenSequence::AppendStep(Sequence& sequence, const WaterSortTweenStep& step) {
    // A step that lacks a marker is left out whole, with its duration and its scaling. A rest
    // needs only its start point.
    if (!step.StartPoint || (!step.IsPauseStep && !step.EndPoint)) return;
    const Ref<Node> target = TargetOf(step);
    // Taken before anything is appended, so that the scaling starts with the step. If the sequence
    // is 2 seconds long, a move of 1 with a pause of 0.5 ends at 3.5, while the scaling runs from
    // 2 to 3.
    const float start = sequence.Duration(), seconds = Seconds(step.Duration);
    if (step.IsPauseStep) {
        sequence.AppendInterval(seconds);
    } else {
        std::vector<Vec3> points;
        for (const auto& point : step.ControlPoints) {
            if (point) points.push_back(PlaceOf(*point, *target));
        }
        points.push_back(PlaceOf(*step.EndPoint, *target));
        auto move = points.size() > 1 ? Tween::PathTo(target, points, seconds, Tween::PathKind::CatmullRom)
                                      : Tween::MoveTo(target, points.back(), seconds);
        sequence.Append(Eased(move, step.EaseType, step.CustomEasingCurve))->AppendInterval(Seconds(step.PauseTime));
    }
    if (!step.UseScale) return;
    auto scale = Tween::Value(step.StartScale, step.EndScale, seconds, [target](Vec3 to) { target->SetScale(to); });
    sequence.Insert(start, Eased(scale, step.ScaleEaseType, step.ScaleEasingCurve));
}

Node* WaterSortTweenSequence::TargetOf(const WaterSortTweenStep& step) const {
    return step.TargetObject ? step.TargetObject.Get() : GetNode();
}

float WaterSortTweenSequence::Seconds(float time) const {
    // At 30 frames per second, 45 frames are 1.5 seconds. A rate below 1 counts as 1, which avoids
    // a division by zero.
    return GlobalTimeMode == TimeMode::Frames ? time / static_cast<float>(std::max(GlobalFrameRate, 1)) : time;
}

}  // namespace vellicor::watersort

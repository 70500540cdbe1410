#pragma once

#include "engine/animation/SkeletonGraphic.h"
#include "engine/tween/Sequence.h"

namespace vellicor::watersort {

// One leg of a journey between marker nodes, or a rest at one.
struct WaterSortTweenStep {
    bool IsPauseStep = false;
    Ref<Node> StartPoint, EndPoint;
    Ref<Node> TargetObject;                // the sequence's own node by default
    std::vector<Ref<Node>> ControlPoints;  // with any, the move is a curve through them
    bool UseScale = false;
    Vec3 StartScale{1, 1, 1}, EndScale{1, 1, 1};
    float Duration = 0;
    float PauseTime = 0;  // after a move
    Ease EaseType = Ease::Linear, ScaleEaseType = Ease::Linear;
    Curve CustomEasingCurve, ScaleEasingCurve;  // each replaces its ease if it has keys

    static void Describe(auto& fields) {
        using Self = WaterSortTweenStep;
        fields.template Class<Self>();
        fields("isPause", &Self::IsPauseStep);
        fields("from", &Self::StartPoint);
        fields("to", &Self::EndPoint);
        fields("target", &Self::TargetObject);
        fields("via", &Self::ControlPoints);
        fields("useScale", &Self::UseScale);
        fields("startScale", &Self::StartScale);
        fields("endScale", &Self::EndScale);
        fields("duration", &Self::Duration);
        fields("pause", &Self::PauseTime);
        fields("ease", &Self::EaseType);
        fields("scaleEase", &Self::ScaleEaseType);
        fields("curve", &Self::CustomEasingCurve);
        fields("scaleCurve", &Self::ScaleEasingCurve);
    }
};

// Named journeys of a node, each of which also starts the figure's clip of the same name. The watering can moves by it.
class WaterSortTweenSequence : public Component {
public:
    enum class TimeMode { Seconds, Frames };

    struct TweenAnimation {
        std::string AnimationName;
        bool LoopAnimation = false;  // the figure's clip
        std::vector<WaterSortTweenStep> Steps;

        static void Describe(auto& fields) {
            fields.template Class<TweenAnimation>();
            fields("name", &TweenAnimation::AnimationName);
            fields("loop", &TweenAnimation::LoopAnimation);
            fields("steps", &TweenAnimation::Steps);
        }
    };
    // Switches a node on or off at some time of every animation.
    struct ToggleEvent {
        Ref<Node> TargetObject;
        bool Enable = true;
        float Time = 0;

        static void Describe(auto& fields) {
            fields.template Class<ToggleEvent>();
            fields("target", &ToggleEvent::TargetObject);
            fields("enable", &ToggleEvent::Enable);
            fields("time", &ToggleEvent::Time);
        }
    };

    static void Describe(auto& fields) {
        using Self = WaterSortTweenSequence;
        fields.template Class<Self, Component>();
        fields("figure", &Self::Figure);
        fields("animations", &Self::Animations);
        fields("timeMode", &Self::GlobalTimeMode);
        fields("frameRate", &Self::GlobalFrameRate);
        fields("toggles", &Self::ToggleEvents);
    }

    Ref<SkeletonGraphic> Figure;  // optional
    std::vector<TweenAnimation> Animations;
    TimeMode GlobalTimeMode = TimeMode::Seconds;  // of all durations and times
    int GlobalFrameRate = 30;
    std::vector<ToggleEvent> ToggleEvents;

    // Nothing moves until the sequence plays, so several can be built ahead and put one after another. An unknown name
    // logs a warning and gives an empty sequence.
    std::shared_ptr<Sequence> PlaySequenceByName(std::string_view name);

private:
    void Begin(const TweenAnimation& animation);
    void AppendStep(Sequence& sequence, const WaterSortTweenStep& step);
    Node* TargetOf(const WaterSortTweenStep& step) const;
    float Seconds(float time) const;
};

}  // namespace vellicor::watersort

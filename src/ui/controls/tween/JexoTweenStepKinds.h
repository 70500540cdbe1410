#pragma once

#include "ui/controls/tween/JexoTweenStepContext.h"

namespace vellicor::ui {

// What an action can do, and how a step of it becomes a tween.
struct JexoTweenStepKind {
    using Builder = std::shared_ptr<Tween> (*)(const JexoTweenTrack&, const JexoTweenStep&,
                                               const JexoTweenStepContext&);

    JexoTweenStepAction Action;
    const char* Property;                    // of its lane key
    std::vector<JexoTweenTargetKind> Kinds;  // the default first
    Builder Build = nullptr;
    bool SupportsRelative = false, SupportsLoops = true, SupportsEase = true;
    bool HasFixedDuration = false;  // the length doesn't come from the step's duration
};

// The property that a lane animates; two lanes with the same one would fight.
struct JexoTweenLaneKey {
    const Object* Target = nullptr;  // null for a placeholder, which goes by its key
    std::string Property;
    int Index = 0;

    // Null for lanes that own nothing: waits, lists of nodes, lanes without a target.
    static std::optional<JexoTweenLaneKey> Of(const JexoTweenTrack& lane);
    bool operator==(const JexoTweenLaneKey&) const = default;
};

// Something that a step changes, so that a preview can record and restore it.
struct JexoTweenTargetRef {
    Ref<Object> Target;
    std::string PropertyName{};  // empty: all of it
    std::shared_ptr<AnimationClip> Clip{};
};

struct JexoTweenStepKinds {
    static const std::vector<JexoTweenStepKind>& All();               // in the order of the actions
    static const JexoTweenStepKind& For(JexoTweenStepAction action);  // an unknown action moves

    // One issue for each lane. Cycles are found later, while the lengths are worked out.
    static std::vector<JexoTweenLaneIssue> LaneIssues(const std::vector<const JexoTweenTrack*>& lanes);
    static JexoTweenStepIssue StepIssue(const JexoTweenTrack& lane, const JexoTweenStep& step);

    // With the step's ease and loops. Null for waits, nested sequences and whatever has an issue.
    static std::shared_ptr<Tween> CreateTween(const JexoTweenTrack& lane, const JexoTweenStep& step,
                                              const JexoTweenStepContext& context);
    static std::vector<JexoTweenTargetRef> CollectTargets(const JexoTweenTrack& lane, const JexoTweenStep& step);
};

}  // namespace vellicor::ui

#pragma once

#include "engine/tween/Sequence.h"
#include "ui/controls/tween/JexoTweenStepContext.h"
#include "ui/controls/tween/TweenTimeline.h"

namespace vellicor::ui {

struct TweenWalkContext;

// The result of laying a sequence out.
struct JexoTweenLayout {
    std::vector<const JexoTweenTrack*> Lanes;
    std::vector<JexoTweenLaneIssue> LaneIssues;
    std::vector<TweenTimelineLane> Inputs;
    std::vector<JexoTweenStepIssue> StepIssues;  // lane after lane, like the timeline's slots
    TweenTimeline Timeline;

    // The step's index among all steps; null if there is no such step.
    std::optional<size_t> FlatIndexOf(const JexoTweenTrack& lane, size_t index) const;
};

// An animation that a template describes instead of code, and into which code may fill tweens, other sequences and
// paths by key:
//
//     <JexoTweenSequence playOnEnable="true">
//         <tracks>
//             <item action="Scale" target="#Icon">
//                 <steps><item vector3Value="1.2" duration="0.2"/><item vector3Value="1" ease="OutBack"/></steps>
//             </item>
//             <item action="SequenceWithPlaceholder" key="coins" mode="Append"><steps><item/></steps></item>
//         </tracks>
//     </JexoTweenSequence>
class JexoTweenSequence : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoTweenSequence, Component>();
        fields("key", &JexoTweenSequence::Key);
        fields("playOnEnable", &JexoTweenSequence::PlayOnEnable);
        fields("ignoreTimeScale", &JexoTweenSequence::IgnoreTimeScale);
        fields("loop", &JexoTweenSequence::Loop);
        fields("loops", &JexoTweenSequence::Loops);
        fields("loopType", &JexoTweenSequence::LoopType);
        fields("tracks", &JexoTweenSequence::Tracks);
    }

    std::string Key;  // of the placeholder that this sequence is meant for
    bool PlayOnEnable = false;
    // A sequence inside another one takes its time and loops from there instead.
    bool IgnoreTimeScale = false;
    bool Loop = false;
    int Loops = -1;
    LoopKind LoopType = LoopKind::Restart;
    JexoTweenTracks Tracks;

    // Builds the animation anew. It stays at its end until it is stopped, replaced or its node is deactivated.
    std::shared_ptr<Sequence> Play(Action onComplete = {});
    void Stop() { SafeKill(std::exchange(_sequence, nullptr)); }
    void Complete();
    void Rewind();
    bool IsPlaying() const { return _sequence && _sequence->IsPlaying(); }

    // For previews: builds with the caller's sources and doesn't remember the result.
    std::shared_ptr<Sequence> BuildSequence(JexoTweenStepContext sources = {});

    // Without the loops of the whole and without running fills. An empty placeholder counts with its step's duration,
    // or as nothing.
    float CalculateLength(bool useExpectedLengths = true);
    const JexoTweenLayout& LastLayout() const { return _layout; }

    // Fills last as long as the component; a factory runs once for each step of each build.
    void FillPlaceholder(const std::string& key, std::function<std::shared_ptr<Tween>()> factory);
    void FillPlaceholder(const std::string& key, JexoTweenSequence* child);
    void FillPlaceholder(JexoTweenSequence* child);  // under its own key
    void FillPath(const std::string& key, JexoTweenFilledRows waypoints);

    void OnEnabled() override;
    void OnDestroyed() override;

private:
    using Fill = std::function<std::shared_ptr<Tween>(TweenWalkContext&)>;

    void AddFill(const std::string& key, Fill fill);
    std::shared_ptr<Tween> TryFill(TweenWalkContext& walk, const JexoTweenTrack& lane, const JexoTweenStep& step);

    JexoTweenLayout LayOut(TweenWalkContext& walk);
    TweenTimelineInput InputOf(TweenWalkContext& walk, const JexoTweenTrack& lane, JexoTweenLaneIssue issue,
                               const JexoTweenStep& step);

    std::shared_ptr<Sequence> Build(TweenWalkContext& walk);
    std::shared_ptr<Tween> BuildFilled(TweenWalkContext& walk);
    std::shared_ptr<Tween> BuildStep(TweenWalkContext& walk, const JexoTweenTrack& lane, size_t laneIndex,
                                     size_t stepIndex);

    std::map<std::string, Fill> _fills;
    std::map<std::string, JexoTweenFilledRows> _pathFills;
    JexoTweenLayout _layout;
    std::shared_ptr<Sequence> _sequence;
    JexoTweenRuntimeMaterials _runtimeMaterials;
    bool _isBuilding = false;
};

}  // namespace vellicor::ui

/*
 * Turns a component's lanes and steps into one playable Sequence. A build first lays out the
 * lanes, which runs the fills and gives each step a time slot, and then makes the tweens and
 * inserts them at those slots. Steps, issues and slots are matched by one flat index that counts
 * through the lanes in order. Nested sequences and filled children share the walk context of the
 * build, which is how a cycle among them is noticed. CalculateLength stops after the layout and
 * runs no fills.
 */
#include "ui/controls/tween/JexoTweenSequence.h"

#include <fmt/format.h>

#include "engine/Log.h"
#include "ui/controls/tween/JexoTweenStepKinds.h"

namespace vellicor::ui {

// One calculation or build, with the sequences nested in it. Each has its own, so a fill may play other sequences.
struct TweenWalkContext {
    bool RunsFills = false, UsesExpectedLengths = false;
    JexoTweenStepContext Sources{};
    std::vector<const JexoTweenSequence*> Ancestors{};
    std::map<const JexoTweenStep*, std::shared_ptr<Tween>> FilledTweens{};  // null where a factory has failed

    // Fills of steps that were never placed would otherwise play by themselves.
    ~TweenWalkContext() {
        // BuildStep takes out each tween that it hands on, so those left here belong to steps that
        // Build passed over.
        for (const auto& [step, tween] : FilledTweens) SafeKill(tween);
    }
    bool IsOnPath(const JexoTweenSequence* sequence) const { return std::ranges::count(Ancestors, sequence) > 0; }
};

// Adds up the step counts of the lanes before this one, as they were at the layout. With lanes of
// 2 and 3 steps, index 1 of the second lane gives 2 + 1 = 3. A lane that isn't in the layout, or
// an index past its steps, gives null.
std::optional<size_t> JexoTweenLayout::FlatIndexOf(const JexoTweenTrack& lane, size_t index) const {
    size_t first = 0;
    for (size_t i = 0; i < Lanes.size(); first += Inputs[i++].Steps.size()) {
        if (Lanes[i] == &lane && index < Inputs[i].Steps.size()) return first + index;
    }
    return std::nullopt;
}

// ---- Playing ----

void JexoTweenSequence::OnEnabled() {
    if (PlayOnEnable) Play();
}

void JexoTweenSequence::OnDestroyed() {
    Stop();
    _runtimeMaterials.Destroy();
}

std::shared_ptr<Sequence> JexoTweenSequence::Play(Action onComplete) {
    Stop();
    // Each run has its own clips, held by its kill callback, so ending an old run releases only
    // the animators that it has posed itself.
    auto clips = std::make_shared<JexoTweenRuntimeClips>();
    _sequence = BuildSequence({.Clips = clips});
    return _sequence->OnKill([clips] { clips->ReleaseAll(); })->OnComplete(std::move(onComplete));
}

void JexoTweenSequence::Complete() {
    if (_sequence) _sequence->Complete();
}

void JexoTweenSequence::Rewind() {
    if (_sequence) _sequence->Rewind();
}

// ---- Fills ----

void JexoTweenSequence::AddFill(const std::string& key, Fill fill) {
    auto carriesKey = [&](const JexoTweenTrack* lane) { return lane->HasKey() && lane->Key == key; };
    if (std::ranges::none_of(JexoTweenTrackTree::Lanes(Tracks), carriesKey)) {
        return JexoTweenFail::Raise(std::invalid_argument(fmt::format(
            "No Lane of '{}' carries the Key '{}', so nothing would ever play this Fill.", GetNode()->Name(), key)));
    }
    _fills[key] = std::move(fill);
}

void JexoTweenSequence::FillPlaceholder(const std::string& key, std::function<std::shared_ptr<Tween>()> factory) {
    if (!factory) return JexoTweenFail::Raise(std::invalid_argument("FillPlaceholder: factory is null"));
    AddFill(key, [factory = std::move(factory)](TweenWalkContext&) { return factory(); });
}

void JexoTweenSequence::FillPlaceholder(const std::string& key, JexoTweenSequence* child) {
    if (!child) return JexoTweenFail::Raise(std::invalid_argument("FillPlaceholder: child is null"));
    // The child is held as a Ref and tested at each build; if it is gone, the fill gives null,
    // which TryFill reports. It is built into the caller's walk, so that BuildFilled sees the
    // sequences around it.
    AddFill(key, [child = Ref(child)](TweenWalkContext& walk) { return child ? child->BuildFilled(walk) : nullptr; });
}

void JexoTweenSequence::FillPlaceholder(JexoTweenSequence* child) {
    if (child && child->Key.empty()) {
        return JexoTweenFail::Raise(std::invalid_argument(fmt::format(
            "'{}' carries no Key of its own, so name one: FillPlaceholder(key, child).", child->GetNode()->Name())));
    }
    FillPlaceholder(child ? child->Key : "", child);
}

// The waypoints are stored only if each travelling step with this key accepts them, so one
// unsuitable step keeps the earlier fill for all. An empty list is never stored, because
// Validate's result is as long as that list.
void JexoTweenSequence::FillPath(const std::string& key, JexoTweenFilledRows waypoints) {
    bool hasMatch = false, suitsAll = true;
    for (const JexoTweenTrack* lane : JexoTweenTrackTree::Lanes(Tracks)) {
        for (const JexoTweenStep& step : lane->Steps) {
            if (!lane->TravelsPath(step) || step.PathKey != key) continue;
            hasMatch = true;
            suitsAll &= !JexoTweenPathFill::Validate(step.PathPoints, waypoints, step.PathType).empty();
        }
    }
    if (!hasMatch) {
        return JexoTweenFail::Raise(std::invalid_argument(
            fmt::format("No Path Step of '{}' carries the Key '{}', so nothing would ever travel these waypoints. A "
                        "Placeholder with the same Key is not a match.",
                        GetNode()->Name(), key)));
    }
    if (suitsAll) _pathFills[key] = std::move(waypoints);
}

std::shared_ptr<Tween> JexoTweenSequence::TryFill(TweenWalkContext& walk, const JexoTweenTrack& lane,
                                                  const JexoTweenStep& step) {
    if (!walk.RunsFills || !step.Enabled || !lane.HasKey() || !_fills.contains(lane.Key)) return nullptr;
    // A nested sequence is laid out for its parent's length and again when it is built itself. The
    // stored result keeps the factory from running twice, and a stored null keeps its failure from
    // being reported twice.
    if (auto known = walk.FilledTweens.find(&step); known != walk.FilledTweens.end()) return known->second;

    Fill fill = _fills[lane.Key];  // a copy, since the factory may replace itself
    std::shared_ptr<Tween> tween = walk.FilledTweens[&step] = fill(walk);
    if (!tween) {
        JexoTweenFail::Raise(std::logic_error(fmt::format(
            "The Fill registered on '{}' for the Key '{}' returned no tween. A recipe must always make one.",
            GetNode()->Name(), lane.Key)));
        return nullptr;
    }
    // An endless tween has no length that could be laid out, so it is cut to one loop. The step's
    // loops go only to a tween that doesn't loop itself: a fill with 3 loops keeps its 3.
    if (tween->Loops() < 1) tween->SetLoops(1);
    if (tween->Loops() == 1) step.ApplyLoops(lane.Action, *tween);
    return tween;
}

// ---- Laying out ----

float JexoTweenSequence::CalculateLength(bool useExpectedLengths) {
    TweenWalkContext walk{.UsesExpectedLengths = useExpectedLengths};
    return LayOut(walk).Timeline.Length;
}

JexoTweenLayout JexoTweenSequence::LayOut(TweenWalkContext& walk) {
    JexoTweenLayout layout;
    layout.Lanes = JexoTweenTrackTree::Lanes(Tracks);
    layout.LaneIssues = JexoTweenStepKinds::LaneIssues(layout.Lanes);
    // Kept on the list during the loop so that nested layouts can see this sequence. If A holds B
    // and B holds A, laying out A reaches B, whose lane finds A here and becomes a Cycle of length
    // 0 instead of recursing without end.
    walk.Ancestors.push_back(this);
    for (size_t i = 0; i < layout.Lanes.size(); ++i) {
        const JexoTweenTrack& lane = *layout.Lanes[i];
        JexoTweenLaneIssue& issue = layout.LaneIssues[i];
        bool holdsItself = lane.IsNested() && walk.IsOnPath(lane.TargetAs<JexoTweenSequence>());
        if (issue == JexoTweenLaneIssue::None && holdsItself) issue = JexoTweenLaneIssue::Cycle;

        bool isSkipped = issue != JexoTweenLaneIssue::None || !lane.Enabled;
        layout.Inputs.push_back({lane.Mode, {}, lane.InsertTime, lane.Action == JexoTweenStepAction::Wait, isSkipped});
        // Disabled steps and skipped lanes are recorded as well, because Build counts through
        // every step and would read another step's slot if one were left out.
        for (const JexoTweenStep& step : lane.Steps) {
            layout.StepIssues.push_back(JexoTweenStepKinds::StepIssue(lane, step));
            layout.Inputs.back().Steps.push_back(InputOf(walk, lane, issue, step));
        }
    }
    walk.Ancestors.pop_back();
    layout.Timeline = TweenTimeline::Calculate(layout.Inputs);
    return _layout = layout;
}

TweenTimelineInput JexoTweenSequence::InputOf(TweenWalkContext& walk, const JexoTweenTrack& lane,
                                              JexoTweenLaneIssue issue, const JexoTweenStep& step) {
    TweenTimelineInput input{step.Enabled, step.Delay, step.Duration, step.Loops(lane.Action)};
    if (std::shared_ptr<Tween> filled = TryFill(walk, lane, step)) {
        input.Duration = filled->Duration();
        input.Loops = 1;
    } else if (step.IsMarker(lane.Action)) {
        input.Duration = 0;
    } else if (lane.Action == JexoTweenStepAction::PlayClip) {
        input.Duration = step.ClipLength();
    } else if (lane.IsEmptyPlaceholder()) {
        input.Duration = walk.UsesExpectedLengths ? step.Duration : 0;
    } else if (lane.IsNested()) {
        bool isSound = issue == JexoTweenLaneIssue::None;
        input.Duration = isSound ? lane.TargetAs<JexoTweenSequence>()->LayOut(walk).Timeline.Length : 0;
    }
    return input;
}

// ---- Building ----

std::shared_ptr<Sequence> JexoTweenSequence::BuildSequence(JexoTweenStepContext sources) {
    // This is thrown before the guard below exists, so a refused inner call doesn't clear the flag
    // of the outer build.
    if (_isBuilding) throw std::logic_error("'" + GetNode()->Name() + "' is played by one of its own fills");
    struct Building {
        bool& Flag;
        ~Building() { Flag = false; }
    } building{_isBuilding = true};

    TweenWalkContext walk{.RunsFills = true, .Sources = std::move(sources)};
    std::shared_ptr<Sequence> sequence = Build(walk);
    // Nested sequences go through Build and get none of these settings. Without automatic killing,
    // the sequence is still there for Rewind after it has ended.
    sequence->SetLinkUntilDisabled(GetNode())->SetId(GetNode())->SetAutoKill(false)->SetUnscaled(IgnoreTimeScale);
    return Loop ? sequence->SetLoops(Loops, LoopType) : sequence;
}

std::shared_ptr<Tween> JexoTweenSequence::BuildFilled(TweenWalkContext& walk) {
    // The cycle check in LayOut looks at lane targets only, so a child that code has filled in is
    // checked here.
    if (!walk.IsOnPath(this)) return Build(walk);
    JexoTweenFail::Raise(std::logic_error(fmt::format(
        "Filling '{}' here closes a cycle: it is already on its way down this build, so it would hold itself.",
        GetNode()->Name())));
    return nullptr;
}

std::shared_ptr<Sequence> JexoTweenSequence::Build(TweenWalkContext& walk) {
    const JexoTweenLayout layout = LayOut(walk);
    std::shared_ptr<Sequence> sequence = Sequence::Make();
    // LayOut has taken this sequence off the list again, but children lay themselves out anew
    // while they are built and must still find it there.
    walk.Ancestors.push_back(this);
    size_t flat = 0;
    for (size_t i = 0; i < layout.Lanes.size(); ++i) {
        const JexoTweenTrack& lane = *layout.Lanes[i];
        for (size_t j = 0; j < lane.Steps.size(); ++j, ++flat) {
            const TweenTimelineSlot& slot = layout.Timeline.Slots[flat];
            if (!slot.Placed || layout.StepIssues[flat] != JexoTweenStepIssue::None) continue;
            std::shared_ptr<Tween> tween = BuildStep(walk, lane, i, j);
            if (!tween) continue;
            // A marker takes no time in the layout, but its tween does, so the tween is moved
            // earlier to end at the slot's start: due at 2 s and lasting 0.1 s, it goes in at 1.9
            // s.
            sequence->Insert(slot.StartTime - (lane.Steps[j].IsMarker(lane.Action) ? tween->Duration() : 0), tween);
        }
    }
    walk.Ancestors.pop_back();
    // Waits and skipped steps at the end count too.
    return sequence->InsertCallback(layout.Timeline.Length, TweenCall());
}

std::shared_ptr<Tween> JexoTweenSequence::BuildStep(TweenWalkContext& walk, const JexoTweenTrack& lane,
                                                    size_t laneIndex, size_t stepIndex) {
    const JexoTweenStep& step = lane.Steps[stepIndex];
    // Extracting hands the tween over, so the walk's destructor doesn't kill it. A null from a
    // failed factory falls through to the checks below.
    if (auto filled = walk.FilledTweens.extract(&step); filled && filled.mapped()) return filled.mapped();
    if (lane.IsEmptyPlaceholder()) {
        LogWarning(fmt::format(
            "JexoTweenSequence '{}': Lane {} is a Placeholder with the Key '{}' and nothing was Filled into it, so it "
            "plays nothing. The Rig always says this, because nothing can be Filled at edit time.",
            GetNode()->Name(), laneIndex, lane.Key));
        return nullptr;
    }
    if (lane.IsNested()) {
        std::shared_ptr<Tween> nested = lane.TargetAs<JexoTweenSequence>()->Build(walk);
        step.ApplyEase(*nested);
        step.ApplyLoops(lane.Action, *nested);
        return nested;
    }

    // A copy, so that a nested sequence doesn't find this one's materials in the walk. It has to
    // keep its copies in its own store, which its own OnDestroyed empties.
    JexoTweenStepContext context = walk.Sources;
    context.PathFills = &_pathFills;
    if (!context.Materials) context.Materials = &_runtimeMaterials;
    if (step.HasPathKey() && lane.TravelsPath(step) &&
        JexoTweenPathFill::Issue(context.WaypointsFor(step), step.PathType) != JexoTweenStepIssue::None) {
        LogWarning(fmt::format(
            "JexoTweenSequence '{}': Step {} of Lane {} travels a path with the Key '{}' whose waypoints are not ready "
            "to travel — nothing was Filled into it, or what was Filled has lost an object since — so it plays nothing "
            "and keeps its Duration. The editor preview always says this for a Key nothing was Filled into, because "
            "nothing can be Filled at edit time.",
            GetNode()->Name(), stepIndex, laneIndex, step.PathKey));
        return nullptr;
    }
    return JexoTweenStepKinds::CreateTween(lane, step, context);
}

}  // namespace vellicor::ui

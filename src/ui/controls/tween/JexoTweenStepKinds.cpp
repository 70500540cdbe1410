/*
 * Maps each action to the tween that carries it out, and finds the reasons why a lane or step
 * can't play. CreateTween looks up the action's row in the table, checks the lane and step, calls
 * the row's builder and then applies the settings that the row supports. LaneIssues also compares
 * the lanes with each other, by a key made of the target and the property that a lane changes.
 * Waits and sequence lanes have no builder, so CreateTween gives null for them.
 */
#include "ui/controls/tween/JexoTweenStepKinds.h"

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/SpriteRenderer.h"
#include "ui/controls/tween/JexoTweenSequence.h"

namespace vellicor::ui {

namespace {

using Lane = const JexoTweenTrack&;
using LaneStep = const JexoTweenStep&;
using StepContext = const JexoTweenStepContext&;

constexpr const char* DefaultColorProperty = "_Color";

bool IsMaterialLane(Lane lane) {
    JexoTweenTargetKind kind = lane.TargetKind();
    return kind == JexoTweenTargetKind::RendererMaterial || kind == JexoTweenTargetKind::GraphicMaterial;
}

// Only a renderer lane uses its stored index. For other lanes it counts as 0, so a leftover value
// neither raises an issue nor makes two equal lanes look different.
int MaterialIndexOf(Lane lane) {
    return lane.TargetKind() == JexoTweenTargetKind::RendererMaterial ? lane.MaterialIndex : 0;
}

std::string MaterialPropertyOf(Lane lane) {
    return lane.MaterialProperty.empty() ? DefaultColorProperty : lane.MaterialProperty;
}

std::vector<Ref<Node>> SwitchedNodes(Lane lane) {
    std::vector<Ref<Node>> nodes = lane.Targets;
    if (lane.TargetKind() == JexoTweenTargetKind::SceneObject) nodes = {lane.Target};
    // Callers use the nodes without a test of their own, so empty entries have to go here.
    std::erase_if(nodes, [](const Ref<Node>& node) { return !node; });
    return nodes;
}

// ---- Builders ----

Tween::Pointer BuildMove(Lane lane, LaneStep step, StepContext context) {
    if (lane.TravelsPath(step)) {
        // The cast carries the bare number over, so both enums must give the same number to the
        // same kind of path. A resolution of 0 or less becomes 1.
        Tween::PathOptions options{static_cast<Tween::PathKind>(step.PathType), step.ClosesPath(),
                                   std::max(step.PathResolution, 1)};
        return Tween::PathTo(lane.Target, JexoTweenPathChain::PointsOf(lane, step, context), step.BuildDuration(),
                             options);
    }
    return lane.TargetKind() == JexoTweenTargetKind::Transform
               ? Tween::MoveTo(lane.Target, step.Vector3Value, step.BuildDuration())
               : Tween::AnchoredTo(lane.Target, step.Vector2Value, step.BuildDuration());
}

Tween::Pointer BuildRotate(Lane lane, LaneStep step, StepContext) {
    return Tween::RotateTo(lane.Target, step.Vector3Value, step.BuildDuration());
}

Tween::Pointer BuildScale(Lane lane, LaneStep step, StepContext) {
    return Tween::ScaleTo(lane.Target, step.Vector3Value, step.BuildDuration());
}

Tween::Pointer BuildSizeDelta(Lane lane, LaneStep step, StepContext) {
    return Tween::SizeTo(lane.Target, step.Vector2Value, step.BuildDuration());
}

Tween::Pointer BuildFade(Lane lane, LaneStep step, StepContext) {
    return Tween::FadeTo(lane.TargetAs<CanvasGroup>(), step.FloatValue, step.BuildDuration());
}

// Value is a pointer to the step's member that holds the goal, so one body serves colours, floats
// and vectors. Without a material source, or if the source has no material for the lane, there is
// no tween.
template <auto Value>
Tween::Pointer BuildMaterial(Lane lane, LaneStep step, StepContext context) {
    std::shared_ptr<Material> material = context.Materials ? context.Materials->MaterialFor(lane) : nullptr;
    return material ? Tween::MaterialTo(material, MaterialPropertyOf(lane), step.*Value, step.BuildDuration())
                    : nullptr;
}

Tween::Pointer BuildColor(Lane lane, LaneStep step, StepContext context) {
    if (IsMaterialLane(lane)) return BuildMaterial<&JexoTweenStep::ColorValue>(lane, step, context);
    return lane.TargetKind() == JexoTweenTargetKind::SpriteRenderer
               ? Tween::ColorTo(lane.TargetAs<SpriteRenderer>(), step.ColorValue, step.BuildDuration())
               : Tween::ColorTo(lane.TargetAs<Graphic>(), step.ColorValue, step.BuildDuration());
}

// A tween rather than a call, so that rewinding gives each node the state back that it had at the build.
Tween::Pointer BuildSetActive(Lane lane, LaneStep step, StepContext) {
    std::vector<std::pair<Ref<Node>, bool>> rest;
    for (const Ref<Node>& node : SwitchedNodes(lane)) rest.emplace_back(node, node->ActiveSelf());
    // The value runs from 0 to 1. Up to and including 0.5 each node has its old state, above that
    // the new one, so playing backwards switches it back at the same place. Nodes may be destroyed
    // before the tween runs, hence the test inside.
    return Tween::Value(0, 1, JexoTweenStep::MarkerTweenDuration, [rest, state = step.SetActiveState](float value) {
        for (const auto& [node, wasActive] : rest) {
            if (node) node->SetActive(value > 0.5f ? state : wasActive);
        }
    });
}

Tween::Pointer BuildPlayClip(Lane lane, LaneStep step, StepContext context) {
    float length = step.ClipLength();
    if (length <= 0) return nullptr;
    auto pose = [clips = context.Clips, animator = Ref(lane.TargetAs<Animator>()), clip = step.Clip](float time) {
        if (clips && animator) clips->Pose(*animator, clip, time);
    };
    // The value runs from 0 to the length in just that many seconds, so with linear ease it is the
    // time within the clip: 0.5 s into a clip of 2 s, it is 0.5. Another ease would distort the
    // clip's speed, which is why the table row turns ease off and CreateTween leaves this one in
    // place.
    return Tween::Value(0, length, length, pose)->SetEase(Ease::Linear);
}

// ---- Issues ----

JexoTweenLaneIssue MaterialIssue(Lane lane, const Drawable& drawable) {
    if (MaterialIndexOf(lane) != 0) return JexoTweenLaneIssue::MaterialIndexOutOfRange;
    // The fallback name counts only for Color lanes. A MaterialFloat lane without a property name
    // gets MissingMaterialProperty, even if the material has the default colour property.
    bool isNamed = !lane.MaterialProperty.empty() || lane.Action == JexoTweenStepAction::Color;
    const std::shared_ptr<Material>& material = drawable.MaterialInUse();
    bool exists = isNamed && material && material->Has(std::string_view(MaterialPropertyOf(lane)));
    return exists ? JexoTweenLaneIssue::None : JexoTweenLaneIssue::MissingMaterialProperty;
}

JexoTweenLaneIssue OwnIssue(Lane lane) {
    using enum JexoTweenLaneIssue;
    // These lanes may lack a target, so they have to pass before the test for a missing one.
    if (lane.Action == JexoTweenStepAction::Wait || lane.IsEmptyPlaceholder()) return None;
    if (lane.Action == JexoTweenStepAction::SetActive) return SwitchedNodes(lane).empty() ? MissingTarget : None;
    Object* target = lane.ResolveTarget();
    if (!target) return MissingTarget;
    if (IsMaterialLane(lane)) return MaterialIssue(lane, *static_cast<Drawable*>(target));
    if (!lane.IsNested()) return None;
    return JexoTweenTrackTree::Lanes(static_cast<JexoTweenSequence*>(target)->Tracks).empty() ? EmptyChild : None;
}

}  // namespace

const std::vector<JexoTweenStepKind>& JexoTweenStepKinds::All() {
    using enum JexoTweenStepAction;
    using enum JexoTweenTargetKind;
    // clang-format off
    static const std::vector<JexoTweenStepKind> table = {
        {.Action = Move, .Property = "position", .Kinds = {RectTransform, Transform}, .Build = BuildMove,
         .SupportsRelative = true},
        {.Action = Rotate, .Property = "rotation", .Kinds = {Transform}, .Build = BuildRotate, .SupportsRelative = true},
        {Scale, "scale", {Transform}, BuildScale},
        {SizeDelta, "size", {RectTransform}, BuildSizeDelta},
        {Fade, "alpha", {CanvasGroup}, BuildFade},
        {Color, "color", {Graphic, SpriteRenderer, RendererMaterial, GraphicMaterial}, BuildColor},
        {.Action = Wait, .Property = "", .Kinds = {}, .SupportsLoops = false, .SupportsEase = false},
        {.Action = SetActive, .Property = "active", .Kinds = {SceneObject, SceneObjectList}, .Build = BuildSetActive,
         .SupportsLoops = false, .SupportsEase = false, .HasFixedDuration = true},
        {MaterialFloat, "", {RendererMaterial, GraphicMaterial}, BuildMaterial<&JexoTweenStep::FloatValue>},
        {MaterialVector, "", {RendererMaterial, GraphicMaterial}, BuildMaterial<&JexoTweenStep::Vector4Value>},
        {.Action = SequenceWithPlaceholder, .Property = "child", .Kinds = {Sequence}, .HasFixedDuration = true},
        {.Action = PlayClip, .Property = "motion", .Kinds = {Animator}, .Build = BuildPlayClip, .SupportsEase = false,
         .HasFixedDuration = true},
    };
    // clang-format on
    return table;
}

const JexoTweenStepKind& JexoTweenStepKinds::For(JexoTweenStepAction action) {
    auto found = std::ranges::find(All(), action, &JexoTweenStepKind::Action);
    // An action without a row is treated like the first row, so Move has to stay at the front of
    // the table.
    return found == All().end() ? All().front() : *found;
}

// Lanes with equal keys would change the same thing. Two Scale lanes on one node share the
// property "scale", while a Scale and a Rotate lane differ. A material lane without a name is
// equal to one that names the default property. Empty placeholders have no target and are compared
// by their Key.
std::optional<JexoTweenLaneKey> JexoTweenLaneKey::Of(const JexoTweenTrack& lane) {
    if (lane.IsEmptyPlaceholder()) return JexoTweenLaneKey{nullptr, lane.Key};
    const Object* target = lane.ResolveTarget();
    if (!target) return std::nullopt;
    if (IsMaterialLane(lane)) return JexoTweenLaneKey{target, MaterialPropertyOf(lane), MaterialIndexOf(lane)};
    return JexoTweenLaneKey{target, JexoTweenStepKinds::For(lane.Action).Property};
}

std::vector<JexoTweenLaneIssue> JexoTweenStepKinds::LaneIssues(const std::vector<const JexoTweenTrack*>& lanes) {
    std::vector<std::optional<JexoTweenLaneKey>> keys;
    for (const JexoTweenTrack* lane : lanes) keys.push_back(JexoTweenLaneKey::Of(*lane));

    std::vector<JexoTweenLaneIssue> issues;
    for (size_t i = 0; i < lanes.size(); ++i) {
        JexoTweenLaneIssue issue = OwnIssue(*lanes[i]);
        // Every lane of a matching group is marked, not just the later ones: Scale, Scale and
        // Rotate on one node give two duplicates and one None. Disabled lanes take part too. Lanes
        // without a key must be left out, because two empty optionals compare as equal.
        bool isDuplicate = issue == JexoTweenLaneIssue::None && keys[i] && std::ranges::count(keys, keys[i]) > 1;
        issues.push_back(isDuplicate ? JexoTweenLaneIssue::DuplicateProperty : issue);
    }
    return issues;
}

JexoTweenStepIssue JexoTweenStepKinds::StepIssue(const JexoTweenTrack& lane, const JexoTweenStep& step) {
    if (lane.Action == JexoTweenStepAction::PlayClip && !step.Clip) return JexoTweenStepIssue::MissingClip;
    // The rows of a keyed path come from code, and are checked when it is built.
    if (!lane.TravelsPath(step) || step.HasPathKey()) return JexoTweenStepIssue::None;
    return JexoTweenPathFill::Issue(step.PathPoints, step.PathType);
}

std::shared_ptr<Tween> JexoTweenStepKinds::CreateTween(const JexoTweenTrack& lane, const JexoTweenStep& step,
                                                       const JexoTweenStepContext& context) {
    const JexoTweenStepKind& kind = For(lane.Action);
    // Checks only what the lane and step show by themselves. Duplicates and cycles depend on other
    // lanes and sequences, so the caller has to sort them out through the layout before.
    bool hasIssue = OwnIssue(lane) != JexoTweenLaneIssue::None || StepIssue(lane, step) != JexoTweenStepIssue::None;
    std::shared_ptr<Tween> tween = kind.Build && !hasIssue ? kind.Build(lane, step, context) : nullptr;
    if (!tween) return nullptr;
    if (step.IsRelative(lane.Action) && !JexoTweenPathChain::IgnoresRelative(lane, step, context)) tween->SetRelative();
    if (kind.SupportsEase) step.ApplyEase(*tween);
    step.ApplyLoops(lane.Action, *tween);
    return tween;
}

std::vector<JexoTweenTargetRef> JexoTweenStepKinds::CollectTargets(const JexoTweenTrack& lane,
                                                                   const JexoTweenStep& step) {
    std::vector<JexoTweenTargetRef> targets;
    Object* target = lane.ResolveTarget();
    if (lane.Action == JexoTweenStepAction::SetActive) {
        for (const Ref<Node>& node : SwitchedNodes(lane)) targets.push_back({node, "active"});
    } else if (lane.Action == JexoTweenStepAction::PlayClip) {
        if (target && step.Clip) targets.push_back({target, "", step.Clip});
    } else if (target && !lane.IsNested()) {
        // A nested sequence adds nothing, as its own lanes name what they change.
        targets.push_back({target, IsMaterialLane(lane) ? "material" : ""});
    }
    return targets;
}

}  // namespace vellicor::ui

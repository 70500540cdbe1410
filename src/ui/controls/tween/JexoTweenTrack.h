#pragma once

#include "engine/TextForms.h"
#include "engine/animation/AnimationClip.h"
#include "engine/tween/Tween.h"

// What a template says of a JexoTweenSequence: a tree of tracks, whose leaves, the lanes, each take one property of one
// target through a list of steps.
namespace vellicor::ui {

enum class JexoTweenTrackKind { Lane = 0, Group = 1 };
enum class JexoTweenMode { Append = 0, Join = 1, Insert = 2 };  // how a lane finds its start

enum class JexoTweenStepAction {
    Move = 0,
    Rotate = 1,
    Scale = 2,
    SizeDelta = 3,
    Fade = 4,
    Color = 5,
    Wait = 7,
    SetActive = 8,
    MaterialFloat = 9,
    MaterialVector = 10,
    SequenceWithPlaceholder = 11,
    PlayClip = 12,
};

// Which part of the target node a lane animates.
enum class JexoTweenTargetKind {
    None = 0,
    RectTransform = 1,  // the rectangle's anchored position or size
    Transform = 2,      // the node's own position, rotation or scale
    Graphic = 3,
    CanvasGroup = 4,
    SpriteRenderer = 5,
    RendererMaterial = 6,  // of a sprite, a line or particles
    GraphicMaterial = 7,
    SceneObject = 8,
    SceneObjectList = 9,
    Sequence = 10,
    Animator = 11,
};

enum class JexoTweenCurveMode { Bezier = 0, AnimationCurve = 1 };
enum class JexoTweenRoute { Straight = 0, Path = 1 };
enum class JexoTweenWaypointMode { Point = 0, Object = 1 };
enum class JexoTweenPathType { Linear = 0, CatmullRom = 1, CubicBezier = 2 };

// A lane or step with an issue keeps its time and plays nothing.
enum class JexoTweenLaneIssue {
    None = 0,
    MissingTarget = 1,
    DuplicateProperty = 2,
    MissingMaterialProperty = 3,
    MaterialIndexOutOfRange = 4,
    EmptyChild = 5,
    Cycle = 6,
};
enum class JexoTweenStepIssue {
    None = 0,
    NotEnoughWaypoints = 1,
    MissingWaypointObject = 2,
    MissingClip = 3,
    WaypointsNotInThrees = 5,
    ControlPointIsObject = 6,
};

// A row of a path: an offset, or the place of a node.
struct JexoTweenWaypoint {
    static void Describe(auto& fields) {
        fields.template Class<JexoTweenWaypoint>();
        fields("mode", &JexoTweenWaypoint::Mode);
        fields("position", &JexoTweenWaypoint::Position);
        fields("reference", &JexoTweenWaypoint::Reference);
    }

    JexoTweenWaypointMode Mode = JexoTweenWaypointMode::Point;
    Vec3 Position;
    Ref<Node> Reference;

    static JexoTweenWaypoint Point(Vec3 position) { return {JexoTweenWaypointMode::Point, position, {}}; }
    static JexoTweenWaypoint Object(Node* reference) { return {JexoTweenWaypointMode::Object, {}, reference}; }
    bool IsObject() const { return Mode == JexoTweenWaypointMode::Object; }
};

using JexoTweenWaypoints = std::vector<JexoTweenWaypoint>;

struct JexoTweenTrack;

struct JexoTweenStep {
    static constexpr int WaypointsPerSegment = 3;
    static constexpr float MarkerTweenDuration = 0.0001f;

    static void Describe(auto& fields) {
        fields.template Class<JexoTweenStep>();
        fields("enabled", &JexoTweenStep::Enabled);
        fields("delay", &JexoTweenStep::Delay);
        fields("duration", &JexoTweenStep::Duration);
        fields("ease", &JexoTweenStep::Ease);
        fields("curveX1", &JexoTweenStep::CurveX1);
        fields("curveY1", &JexoTweenStep::CurveY1);
        fields("curveX2", &JexoTweenStep::CurveX2);
        fields("curveY2", &JexoTweenStep::CurveY2);
        fields("curveMode", &JexoTweenStep::CurveMode);
        fields("animationCurve", &JexoTweenStep::AnimationCurve);
        fields("loops", &JexoTweenStep::LoopCount);
        fields("loopType", &JexoTweenStep::LoopType);
        fields("setActiveState", &JexoTweenStep::SetActiveState);
        fields("vector2Value", &JexoTweenStep::Vector2Value);
        fields("vector3Value", &JexoTweenStep::Vector3Value);
        fields("floatValue", &JexoTweenStep::FloatValue);
        fields("colorValue", &JexoTweenStep::ColorValue);
        fields("vector4Value", &JexoTweenStep::Vector4Value);
        fields("relative", &JexoTweenStep::Relative);
        fields("route", &JexoTweenStep::Route);
        fields("pathPoints", &JexoTweenStep::PathPoints);
        fields("pathType", &JexoTweenStep::PathType);
        fields("closedPath", &JexoTweenStep::ClosedPath);
        fields("pathResolution", &JexoTweenStep::PathResolution);
        fields("pathKey", &JexoTweenStep::PathKey);
        fields("clip", &JexoTweenStep::Clip);
    }

    bool Enabled = true;  // a disabled step keeps its time
    float Delay = 0, Duration = 0.3f;
    engine::Ease Ease = engine::Ease::InOutSine;  // Curve: one of the two below
    float CurveX1 = 0.25f, CurveY1 = 0.1f, CurveX2 = 0.25f, CurveY2 = 1;
    JexoTweenCurveMode CurveMode = JexoTweenCurveMode::Bezier;
    Curve AnimationCurve;  // with fewer than two keys it eases in and out
    int LoopCount = 1;
    LoopKind LoopType = LoopKind::Restart;

    // The lane's action picks its value.
    bool SetActiveState = true;
    Vec2 Vector2Value;  // anchored position, size
    Vec3 Vector3Value{1, 1, 1};
    float FloatValue = 0;
    Color ColorValue;
    Vec4 Vector4Value;
    bool Relative = false;

    JexoTweenRoute Route = JexoTweenRoute::Straight;
    JexoTweenWaypoints PathPoints;
    JexoTweenPathType PathType = JexoTweenPathType::Linear;
    bool ClosedPath = false;
    int PathResolution = 10;
    std::string PathKey;  // under which code fills the path
    std::shared_ptr<AnimationClip> Clip;

    float BuildDuration() const { return std::max(Duration, MarkerTweenDuration); }
    float ClipLength() const { return Clip ? std::max(Clip->Length(), 0.f) : 0; }
    bool ClosesPath() const { return ClosedPath && PathType != JexoTweenPathType::CubicBezier; }
    bool HasPathKey() const { return Route == JexoTweenRoute::Path && !PathKey.empty(); }

    // As far as the action allows them.
    int Loops(JexoTweenStepAction action) const;
    LoopKind LoopTypeOf(JexoTweenStepAction action) const;
    bool IsRelative(JexoTweenStepAction action) const;
    // A marker takes no time: its tween ends where its slot begins.
    bool IsMarker(JexoTweenStepAction action) const;
    // What the offsets of its path count from while the target stands where it is now, for drawing the path.
    Vec3 PathOrigin(const JexoTweenTrack& lane) const;

    Curve BuildEaseCurve() const;
    void ApplyEase(Tween& tween) const;
    void ApplyLoops(JexoTweenStepAction action, Tween& tween) const;
};

struct JexoTweenTrack {
    static void Describe(auto& fields) {
        fields.template Class<JexoTweenTrack>();
        fields("kind", &JexoTweenTrack::Kind);
        fields("name", &JexoTweenTrack::Name);
        fields("children", &JexoTweenTrack::Children);
        fields("action", &JexoTweenTrack::Action);
        fields("targetKind", &JexoTweenTrack::AuthoredTargetKind);
        fields("target", &JexoTweenTrack::Target);
        fields("targets", &JexoTweenTrack::Targets);
        fields("key", &JexoTweenTrack::Key);
        fields("materialProperty", &JexoTweenTrack::MaterialProperty);
        fields("materialIndex", &JexoTweenTrack::MaterialIndex);
        fields("mode", &JexoTweenTrack::Mode);
        fields("insertTime", &JexoTweenTrack::InsertTime);
        fields("enabled", &JexoTweenTrack::Enabled);
        fields("steps", &JexoTweenTrack::Steps);
    }

    JexoTweenTrackKind Kind = JexoTweenTrackKind::Lane;
    std::string Name;
    std::vector<JexoTweenTrack> Children;  // of a group
    JexoTweenStepAction Action = JexoTweenStepAction::Move;
    JexoTweenTargetKind AuthoredTargetKind = JexoTweenTargetKind::None;
    Ref<Node> Target;
    std::vector<Ref<Node>> Targets;  // of a SceneObjectList lane
    std::string Key;                 // under which code fills a placeholder
    std::string MaterialProperty;
    int MaterialIndex = 0;  // a drawable has one material, so anything else is out of range
    JexoTweenMode Mode = JexoTweenMode::Insert;
    float InsertTime = 0;
    bool Enabled = true;
    std::vector<JexoTweenStep> Steps;

    // The authored kind if the action allows it, else the action's default.
    JexoTweenTargetKind TargetKind() const;
    // The component that the target kind names, or the node itself; null if it is missing.
    engine::Object* ResolveTarget() const;
    template <class T>
    T* TargetAs() const {
        return Target ? Target->Get<T>() : nullptr;
    }

    bool IsNested() const { return Action == JexoTweenStepAction::SequenceWithPlaceholder; }
    bool HasKey() const { return IsNested() && !Key.empty(); }
    bool IsEmptyPlaceholder() const { return HasKey() && !ResolveTarget(); }
    bool TravelsPath(const JexoTweenStep& step) const;
};

using JexoTweenTracks = std::vector<JexoTweenTrack>;

struct JexoTweenTrackTree {
    // Depth first, in the order of the lists.
    static std::vector<const JexoTweenTrack*> Lanes(const JexoTweenTracks& tracks);
    // Null for a track at the top, or outside the tree.
    static const JexoTweenTrack* Parent(const JexoTweenTracks& tracks, const JexoTweenTrack& track);
    // 1 at the top, 0 outside the tree.
    static int Depth(const JexoTweenTracks& tracks, const JexoTweenTrack& track);
};

// How the sequencer reports a mistake: it logs it and goes on without the step, unless Throws is set.
struct JexoTweenFail {
    static bool& Throws();

    template <class Error>
    static void Raise(const Error& error) {
        if (Throws()) throw error;
        Log(error);
    }

private:
    static void Log(const std::exception& error);
};

}  // namespace vellicor::ui

/*
 * Checks the waypoints of a tween's path and works out the places they stand for. Merge and
 * Validate combine the authored rows with rows given by code and refuse a bad list by raising an
 * error and returning an empty one, while Issue makes the same checks and only names the first
 * problem. To find where a step begins, StartOf goes through the enabled steps before it,
 * beginning at the rest pose, and PointsOf builds on that to turn rows into points. Cubic paths
 * come in threes throughout: a point followed by its two Control points.
 */
#include "ui/controls/tween/JexoTweenPaths.h"

#include <fmt/format.h>

#include "engine/Rectangle.h"
#include "ui/controls/tween/JexoTweenStepContext.h"

namespace vellicor::ui {

namespace {

constexpr int SegmentRows = JexoTweenStep::WaypointsPerSegment;

// Doubles as the length of a segment: with 1 for the other paths, any count is whole and no row
// counts as a Control point.
size_t MinPathWaypoints(JexoTweenPathType type) {
    return type == JexoTweenPathType::CubicBezier ? SegmentRows : 1;
}

bool FormsWholeSegments(size_t count, JexoTweenPathType type) {
    // A count of 0 passes as well, so an empty list has to be caught by a size check.
    return count % MinPathWaypoints(type) == 0;
}

std::optional<size_t> FirstControlPointRowNamingAnObject(const JexoTweenWaypoints& rows, JexoTweenPathType type) {
    for (size_t i = 0; i < rows.size(); ++i) {
        // An index that is a multiple of three is a segment's point, so rows 1, 2, 4 and 5 of a
        // cubic path are Control points.
        if (!FormsWholeSegments(i, type) && rows[i].IsObject()) return i;
    }
    return std::nullopt;
}

std::optional<size_t> FirstRowNamingNothing(const JexoTweenWaypoints& rows) {
    for (size_t i = 0; i < rows.size(); ++i) {
        if (rows[i].IsObject() && !rows[i].Reference) return i;
    }
    return std::nullopt;
}

JexoTweenWaypoints RefusePath(const std::string& why) {
    JexoTweenFail::Raise(std::invalid_argument(why));
    // The empty list is the sign of refusal. Coming from Merge, it passes Validate's remaining
    // checks without a second error.
    return {};
}

// What a step's offsets count from.
Vec3 OriginOf(const JexoTweenTrack& lane, bool relative, Vec3 start, const JexoTweenRestPose& rest) {
    if (relative) return start;
    // A rectangle's values are anchored, while places here are local. With a rest pose at local x
    // 150 and anchored x 50 the origin is 100, so a value of 70 means local 170.
    return lane.TargetKind() == JexoTweenTargetKind::Transform ? Vec3() : rest.Local - Vec3(rest.Anchored);
}

Vec3 PlaceOfRow(const JexoTweenTrack& lane, const JexoTweenWaypoint& row, Vec3 origin) {
    if (!row.IsObject()) return origin + row.Position;
    // An object has a place of its own, so the origin is left out and its world position is
    // brought into the space of the target's parent.
    Vec3 world = row.Reference ? row.Reference->WorldPosition() : Vec3();
    Node* parent = lane.Target->Parent();
    return parent ? parent->ToLocal(world) : world;
}

// Where one pass of a step ends.
Vec3 ReachedBy(const JexoTweenTrack& lane, const JexoTweenStep& step, const JexoTweenStepContext& context, Vec3 start,
               const JexoTweenRestPose& rest) {
    Vec3 origin = OriginOf(lane, step.IsRelative(lane.Action), start, rest);
    if (!lane.TravelsPath(step)) {
        return origin + (lane.TargetKind() == JexoTweenTargetKind::Transform ? step.Vector3Value : step.Vector2Value);
    }
    JexoTweenWaypoints rows = context.WaypointsFor(step);
    // A closed path comes back to where it began, and one with a problem counts as not moving. The
    // check also guards the index below, since ArrivalRow gives -1 when there is no whole segment.
    if (step.ClosesPath() || JexoTweenPathFill::Issue(rows, step.PathType) != JexoTweenStepIssue::None) return start;
    return PlaceOfRow(lane, rows[JexoTweenPathChain::ArrivalRow(static_cast<int>(rows.size()), step.PathType)], origin);
}

Vec3 AfterLoops(Vec3 start, Vec3 reached, LoopKind loopType, int loops) {
    // Two yoyo passes end at the start, three at the far end. Incremental hands the loop count to
    // Lerp as the factor: from 0 to 10 with 3 loops means 30, which relies on Lerp going on beyond
    // 1.
    if (loopType == LoopKind::Yoyo) return loops % 2 == 0 ? start : reached;
    return loopType == LoopKind::Incremental ? Lerp(start, reached, static_cast<float>(loops)) : reached;
}

}  // namespace

JexoTweenWaypoints JexoTweenPathFill::Merge(const JexoTweenWaypoints& authored, const JexoTweenFilledRows& code,
                                            JexoTweenPathType type) {
    if (code.size() < MinPathWaypoints(type)) {
        return RefusePath(
            fmt::format("A {} path needs at least {} waypoint(s), and the list handed to FillPath holds {}. The merged "
                        "list is as long as the code list, so a short one cannot be topped up from the prefab.",
                        EnumName(type), MinPathWaypoints(type), code.size()));
    }
    JexoTweenWaypoints merged;
    // The code's list sets the length: authored rows P, Q, R with code rows A, nothing, C give A,
    // Q, C, and further authored rows are dropped.
    for (size_t i = 0; i < code.size(); ++i) {
        if (!code[i] && i >= authored.size()) {
            return RefusePath(
                fmt::format("FillPath left waypoint {} to the prefab, but the Path Step has only {} row(s) of its own, "
                            "so there is nothing to take there.",
                            i, authored.size()));
        }
        merged.push_back(code[i] ? *code[i] : authored[i]);
    }
    return merged;
}

JexoTweenWaypoints JexoTweenPathFill::Validate(const JexoTweenWaypoints& authored, const JexoTweenFilledRows& code,
                                               JexoTweenPathType type) {
    JexoTweenWaypoints merged = Merge(authored, code, type);
    if (!FormsWholeSegments(merged.size(), type)) {
        return RefusePath(
            fmt::format("A {} path is read in Segments of {} waypoints — the point, the Control point out, the Control "
                        "point in — and the merged list holds {}, which leaves rows over. The tween engine builds such "
                        "a path, logs nothing and moves the object nowhere.",
                        EnumName(type), SegmentRows, merged.size()));
    }
    if (std::optional<size_t> row = FirstControlPointRowNamingAnObject(merged, type)) {
        return RefusePath(
            fmt::format("Waypoint {} of the merged path is a Control point and names an object. A Control point bends "
                        "the curve near a point rather than being one, so it is a number and never a place.",
                        *row));
    }
    if (std::optional<size_t> row = FirstRowNamingNothing(merged)) {
        return RefusePath(
            fmt::format("Waypoint {} of the merged path names no object. A Key means code fills the gaps, so a gap "
                        "left open would move the target through 0,0,0 with no word said.",
                        *row));
    }
    return merged;
}

JexoTweenStepIssue JexoTweenPathFill::Issue(const JexoTweenWaypoints& waypoints, JexoTweenPathType type) {
    // Has to come first, since an empty list would pass all the checks below.
    if (waypoints.size() < MinPathWaypoints(type)) return JexoTweenStepIssue::NotEnoughWaypoints;
    if (!FormsWholeSegments(waypoints.size(), type)) return JexoTweenStepIssue::WaypointsNotInThrees;
    if (FirstControlPointRowNamingAnObject(waypoints, type)) return JexoTweenStepIssue::ControlPointIsObject;
    return FirstRowNamingNothing(waypoints) ? JexoTweenStepIssue::MissingWaypointObject : JexoTweenStepIssue::None;
}

int JexoTweenPathChain::TetherRow(int row, int count, JexoTweenPathType type) {
    // Rows left over after the last whole segment get no tether: of 7 rows only 0 to 5 are in
    // segments.
    bool isInSegment = type == JexoTweenPathType::CubicBezier && row >= 0 && row < count / SegmentRows * SegmentRows;
    if (!isInSegment || row % SegmentRows == 0) return NoTether;
    int ownPoint = row - row % SegmentRows;
    // The second Control point goes with its own segment's point, row 5 with row 3. The first goes
    // with the point before, row 4 with row 0, and row 1 with the start of the path.
    if (row % SegmentRows == 2) return ownPoint;
    return ownPoint == 0 ? TetherToStart : ownPoint - SegmentRows;
}

int JexoTweenPathChain::ArrivalRow(int count, JexoTweenPathType type) {
    // The last segment's point, not its last row: 6 rows give (2 - 1) * 3 = 3. With 2 rows this is
    // -3, which is then raised to -1 for none.
    int last = type == JexoTweenPathType::CubicBezier ? (count / SegmentRows - 1) * SegmentRows : count - 1;
    return std::max(last, -1);
}

Vec3 JexoTweenPathChain::StartOf(const JexoTweenTrack& lane, const JexoTweenStep& step,
                                 const JexoTweenStepContext& context) {
    if (!lane.ResolveTarget()) return {};
    JexoTweenRestPose rest = context.RestOf(*lane.Target);
    Vec3 start = rest.Local;
    for (const JexoTweenStep& earlier : lane.Steps) {
        // Compares addresses, so the step has to be the very element of lane.Steps; a copy would
        // never match, and all the enabled steps would be counted.
        if (&earlier == &step) break;
        if (!earlier.Enabled) continue;
        Vec3 reached = ReachedBy(lane, earlier, context, start, rest);
        start = AfterLoops(start, reached, earlier.LoopTypeOf(lane.Action), earlier.Loops(lane.Action));
    }
    return start;
}

// Measures from the target's present position, where OriginOf uses the rest pose and a computed
// start. Gives zero without a target, or without a rectangle when the target's kind isn't
// Transform.
Vec3 JexoTweenStep::PathOrigin(const JexoTweenTrack& lane) const {
    const Node* target = lane.Target.Get();
    const Rectangle* rectangle = target ? target->GetRectangle() : nullptr;
    const bool isTransform = lane.TargetKind() == JexoTweenTargetKind::Transform;
    if (!target || (!isTransform && !rectangle)) return {};
    if (IsRelative(lane.Action)) return target->Position();
    return isTransform ? Vec3() : target->Position() - Vec3(rectangle->AnchoredPosition());
}

// One row that names an object is enough, because such a row gives a place and not an offset.
bool JexoTweenPathChain::IgnoresRelative(const JexoTweenTrack& lane, const JexoTweenStep& step,
                                         const JexoTweenStepContext& context) {
    return lane.TravelsPath(step) && std::ranges::any_of(context.WaypointsFor(step), &JexoTweenWaypoint::IsObject);
}

std::vector<Vec3> JexoTweenPathChain::PointsOf(const JexoTweenTrack& lane, const JexoTweenStep& step,
                                               const JexoTweenStepContext& context) {
    JexoTweenWaypoints rows = context.WaypointsFor(step);
    bool isRelative = step.IsRelative(lane.Action);
    // A relative path of numbers alone stays a list of offsets, so it counts from zero. Once a row
    // names an object, the points become places and the real start is added to the numeric ones.
    Vec3 start = isRelative && !IgnoresRelative(lane, step, context) ? Vec3() : StartOf(lane, step, context);
    Vec3 origin = isRelative ? start : Vec3();

    std::vector<Vec3> points;
    for (const JexoTweenWaypoint& row : rows) {
        int tether = TetherRow(static_cast<int>(points.size()), static_cast<int>(rows.size()), step.PathType);
        // A Control point's numbers count from its tether, which is an earlier row and so already
        // in the list. With row 0 at x 10, an offset of -2 in row 2 gives 8.
        Vec3 anchor = tether == NoTether ? origin : tether == TetherToStart ? start : points[tether];
        points.push_back(PlaceOfRow(lane, row, anchor));
    }
    return points;
}

}  // namespace vellicor::ui

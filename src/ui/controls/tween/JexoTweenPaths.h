#pragma once

#include "ui/controls/tween/JexoTweenTrack.h"

// A cubic path comes in segments of three rows: its end, the control point out of the point before, and the control
// point into its end. Control points are offsets from the point that they belong to. In other paths every row is a
// point. All places are in the space of the target's parent.
namespace vellicor::ui {

struct JexoTweenStepContext;

// Waypoints from code; a null row stands for the template's row with the same index.
using JexoTweenFilledRows = std::vector<std::optional<JexoTweenWaypoint>>;

struct JexoTweenPathFill {
    // These two report what is wrong and then return no rows. The result is as long as the list from code.
    static JexoTweenWaypoints Merge(const JexoTweenWaypoints& authored, const JexoTweenFilledRows& code,
                                    JexoTweenPathType type);
    static JexoTweenWaypoints Validate(const JexoTweenWaypoints& authored, const JexoTweenFilledRows& code,
                                       JexoTweenPathType type);

    static JexoTweenStepIssue Issue(const JexoTweenWaypoints& waypoints, JexoTweenPathType type);
};

// A relative path begins where the lane's earlier steps leave the target, so these replay them from the rest pose.
struct JexoTweenPathChain {
    static constexpr int TetherToStart = -1, NoTether = -2;

    // The row whose place a control point counts from.
    static int TetherRow(int row, int count, JexoTweenPathType type);
    // The row at which the path ends; -1 without one.
    static int ArrivalRow(int count, JexoTweenPathType type);

    static Vec3 StartOf(const JexoTweenTrack& lane, const JexoTweenStep& step, const JexoTweenStepContext& context);
    // The points for the step's tween. They are offsets if the step is relative and names no node, else places.
    static std::vector<Vec3> PointsOf(const JexoTweenTrack& lane, const JexoTweenStep& step,
                                      const JexoTweenStepContext& context);
    // A path through nodes is built from places, even if it is marked as relative.
    static bool IgnoresRelative(const JexoTweenTrack& lane, const JexoTweenStep& step,
                                const JexoTweenStepContext& context);
};

}  // namespace vellicor::ui

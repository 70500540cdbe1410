/*
 * Pulls a node in late update towards the weighted average of its sources plus an offset, and
 * writes only the chosen axes. ConstrainedPosition computes the goal both for that and for
 * ActivateAndPreserveOffset.
 */
#include "screens/common/SelectivePositionConstraint.h"

namespace vellicor::screens {

void SelectivePositionConstraint::ActivateAndPreserveOffset() {
    // At full weight, a node at 5 with its sources at 3 and an old offset of 1 has its goal at 4;
    // the offset becomes 1 + 5 - 4 = 2, which puts the goal at 5.
    if (!Sources.empty()) TranslationOffset = TranslationOffset + GetNode()->WorldPosition() - ConstrainedPosition();
    IsConstraintActive = true;
}

void SelectivePositionConstraint::ActivateWithZeroOffset() {
    TranslationOffset = {};
    IsConstraintActive = true;
}

void SelectivePositionConstraint::OnStarted() {
    if (Sources.empty()) ResetToOriginalPosition();
}

void SelectivePositionConstraint::OnLateUpdate() {
    if (!IsConstraintActive || Sources.empty()) return;
    const Vec3 now = GetNode()->WorldPosition(), wanted = ConstrainedPosition();
    const Vec3 next{ConstrainX ? wanted.x : now.x, ConstrainY ? wanted.y : now.y, ConstrainZ ? wanted.z : now.z};
    // Rounding must not move it, or the screen would never be still.
    const bool isThere = Approximately(next.x, now.x) && Approximately(next.y, now.y) && Approximately(next.z, now.z);
    if (!isThere) GetNode()->SetWorldPosition(next);
}

Vec3 SelectivePositionConstraint::ConstrainedPosition() const {
    Vec3 sum;
    float weights = 0;
    for (const auto& [source, weight] : Sources) {
        if (!source || weight <= 0) continue;
        sum = sum + source->WorldPosition() * weight;
        weights += weight;
    }
    // Sources at 0 and 10 with weights 1 and 3 give 7.5. If no source counts, the division is
    // avoided and the original position takes over.
    const Vec3 target = weights > 0 ? sum * (1 / weights) : _originalPosition + TranslationAtRest;
    const Vec3 now = GetNode()->WorldPosition();
    return now + (target + TranslationOffset - now) * Clamp01(Weight);
}

}  // namespace vellicor::screens

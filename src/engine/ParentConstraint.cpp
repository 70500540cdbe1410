/*
 * Each late update, places the node at the mean of its live sources' positions, each shifted by
 * its own offset, and turns it with the first live source.
 */
#include "engine/ParentConstraint.h"

namespace vellicor::engine {

void ParentConstraint::OnLateUpdate() {
    Vec3 sum;
    int count = 0;
    for (size_t i = 0; i < Sources.size(); ++i) {
        if (!Sources[i]) continue;
        Quat turn = Sources[i]->WorldRotation();
        Vec3 offset = i < TranslationOffsets.size() ? TranslationOffsets[i] : Vec3();
        sum = sum + Sources[i]->WorldPosition() + turn * offset;
        // Empty sources don't count, so the rotation comes from the first one that is left.
        if (count++ == 0) GetNode()->SetWorldRotation(turn * Quat::FromEuler(RotationOffset));
    }
    Vec3 place = count ? sum / static_cast<float>(count) : Vec3();
    if (count && !Approximately(GetNode()->WorldPosition(), place)) GetNode()->SetWorldPosition(place);
}

}  // namespace vellicor::engine

#pragma once

#include "engine/Node.h"
#include "engine/TextForms.h"

namespace vellicor::engine {

// Makes its node move and rotate with other nodes as if it were their child, wherever it is in the tree. The node keeps
// its own scale. With several sources it takes the average position.
class ParentConstraint : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ParentConstraint, Component>();
        fields("sources", &ParentConstraint::Sources);
        fields("translationOffsets", &ParentConstraint::TranslationOffsets);
        fields("rotationOffset", &ParentConstraint::RotationOffset);
    }

    std::vector<Ref<Node>> Sources;
    std::vector<Vec3> TranslationOffsets;  // one for each source, rotated with it; a missing one is zero
    Vec3 RotationOffset;                   // in degrees, relative to the first source

    void OnLateUpdate() override;
};

}  // namespace vellicor::engine

#pragma once

#include "engine/Node.h"
#include "engine/TextForms.h"

namespace vellicor::engine {

// Holds its node to others as if it hung on them, wherever it stands in the tree: it moves and turns along, but keeps
// its own size. With several sources it stands in the middle of where each would have it.
class ParentConstraint : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<ParentConstraint, Component>();
        fields("sources", &ParentConstraint::Sources);
        fields("translationOffsets", &ParentConstraint::TranslationOffsets);
        fields("rotationOffset", &ParentConstraint::RotationOffset);
    }

    std::vector<Ref<Node>> Sources;
    std::vector<Vec3> TranslationOffsets;  // one each, from the source, turned with it; none is 0
    Vec3 RotationOffset;                   // degrees, against the first source

    void OnLateUpdate() override;
};

}  // namespace vellicor::engine

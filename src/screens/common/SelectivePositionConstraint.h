#pragma once

#include <vector>

#include "engine/Node.h"

namespace vellicor::screens {

struct AxisConstraintSource {
    static void Describe(auto& fields) {
        fields.template Class<AxisConstraintSource>();
        fields("source", &AxisConstraintSource::Source);
        fields("weight", &AxisConstraintSource::Weight);
    }

    Ref<Node> Source;
    float Weight = 1;
};

// Makes its node follow the weighted average position of other nodes, on the chosen axes. Positions are the world's.
class SelectivePositionConstraint : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SelectivePositionConstraint, Component>();
        fields("constrainX", &SelectivePositionConstraint::ConstrainX);
        fields("constrainY", &SelectivePositionConstraint::ConstrainY);
        fields("constrainZ", &SelectivePositionConstraint::ConstrainZ);
        fields("sources", &SelectivePositionConstraint::Sources);
        fields("isActive", &SelectivePositionConstraint::IsConstraintActive);
        fields("weight", &SelectivePositionConstraint::Weight);
        fields("translationOffset", &SelectivePositionConstraint::TranslationOffset);
        fields("translationAtRest", &SelectivePositionConstraint::TranslationAtRest);
    }

    bool ConstrainX = true, ConstrainY = true, ConstrainZ = true;
    std::vector<AxisConstraintSource> Sources;
    bool IsConstraintActive = true;
    float Weight = 1;        // the share of the way that it goes in a frame, from 0 to 1
    Vec3 TranslationOffset;  // from the sources' average
    Vec3 TranslationAtRest;  // from the original position, while the sources carry no weight

    // Takes the present position for the original one.
    void ResetToOriginalPosition() { _originalPosition = GetNode()->WorldPosition(); }
    void ActivateAndPreserveOffset();  // the node does not jump
    void ActivateWithZeroOffset();

    void OnCreated() override { ResetToOriginalPosition(); }
    void OnStarted() override;
    void OnLateUpdate() override;

private:
    Vec3 ConstrainedPosition() const;

    Vec3 _originalPosition;
};

}  // namespace vellicor::screens

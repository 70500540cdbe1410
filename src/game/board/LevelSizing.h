#pragma once

#include <vector>

#include "engine/Node.h"

namespace vellicor::engine {
class ParentConstraint;
class Particles;
}  // namespace vellicor::engine

namespace vellicor::game {

// A picture is as large as its background.
struct LevelSizeCalculator {
    // In units of the world, while the level isn't scaled yet. The origin always counts as inside.
    static Vec2 Compute(const std::vector<Ref<Node>>& backgroundObjects);
    // The same, but a level without a background is as large as what it holds. Never 0.
    static Vec2 ComputeOfLevel(const std::vector<Ref<Node>>& backgroundObjects, const Node& level);
};

// Puts a level at its height and finds the camera that would show it whole between the bar above and the deck.
class CalculateSizeCommand {
public:
    CalculateSizeCommand() = default;
    explicit CalculateSizeCommand(Ref<Node> levelRoot) : _transform(levelRoot) {}
    float Execute(Vec2 levelSize);  // the camera's size; 0 while there is no screen

private:
    Ref<Node> _transform;
};

// Fits particles of a level to the size at which the board shows it; each system once.
class ParticlesSizeFixer : public Object {
public:
    void Fix(const std::vector<Particles*>& systems, float sizeMultiplier);

private:
    std::vector<Ref<Particles>> _fixedSystems;
};

// Keeps what is tied to other things of a level at its place in the picture while the picture is scaled.
class LevelResizeCorrector {
public:
    LevelResizeCorrector(Node* levelParent, Vec3 initialScale);
    void Correct();

private:
    struct ConstraintData {
        Ref<ParentConstraint> Constraint;
        std::vector<Vec3> StartTranslationOffsets;
    };
    std::vector<ConstraintData> _constraints;
    Ref<Node> _levelParent;
    Vec3 _initialScale;
};

// How the board moves while the finished picture is shown.
struct BoardMoveInstruction {
    float MoveDistance = 0;
    float MoveDistanceLocal = 0;
    float FreeFromScale = 0;
    float Scale = 1;

    static BoardMoveInstruction Identity() { return {}; }
    bool operator==(const BoardMoveInstruction&) const = default;
};

}  // namespace vellicor::game

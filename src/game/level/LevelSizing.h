#pragma once

#include <vector>

#include "engine/Node.h"

namespace vellicor::engine {
class ParentConstraint;
class ParticleSystem;
}  // namespace vellicor::engine

namespace vellicor::game {

// A picture is as large as its background.
struct LevelSizeCalculator {
    // In units of the world, while the level isn't scaled yet. The origin always counts as inside.
    static Vec2 Compute(const std::vector<Ref<Node>>& backgroundObjects);
};

// Puts a level at its height and finds the camera that would show it whole between the bar above and the deck.
class CalculateSizeCommand {
public:
    CalculateSizeCommand() = default;
    explicit CalculateSizeCommand(Ref<Node> levelRoot) : _transform(levelRoot) {}
    float Execute(Vec2 levelSize);  // the camera's size

private:
    Ref<Node> _transform;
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

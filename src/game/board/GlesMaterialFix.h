#pragma once

#include <set>

#include "engine/Node.h"

namespace vellicor::game {

// Sees to it that a level's content is drawn with the application's own shaders. Materials find them by their names;
// what the application doesn't have is drawn in the default way and reported, once a level and run.
class GlesMaterialFix : public Object {
public:
    void UpdateShadersForLevel(Node& levelRoot, int levelId);

private:
    void Report(int levelId, const std::string& problem);

    std::set<int> _reportedLevels;
};

}  // namespace vellicor::game

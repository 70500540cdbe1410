#pragma once

#include <string>

#include "tools/clips/Motion.h"

namespace vellicor::tools {

// Draws one drawing in each frame of the motion, and has vpxenc encode the frames as a WebM file. Throws Mistake.
void Film(const Motion& motion, const std::string& drawingPath, const std::string& clipPath);

}  // namespace vellicor::tools

#pragma once

#include "screens/main/list/LevelsScroll.h"

namespace vellicor::screens {

// Celebrates a level that has just been won for the first time: its picture flies into the gallery, and the next level
// lights up. It does so once for each win, however often the list is reloaded.
struct PlayPreviewAnimationCommand {
    static void Execute(const LevelsScroll& levelsScroll, Rectangle& animationParent);
};

}  // namespace vellicor::screens

#pragma once

namespace vellicor::game {

// The hint buttons of the game screen.
enum class HintButtonPlacement { Primary = 0, Stage2 = 1 };

}  // namespace vellicor::game

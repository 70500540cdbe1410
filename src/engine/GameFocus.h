#pragma once

namespace vellicor::engine {

// Decides whether the game has the focus: its window has it, and no page of the device lies over the game, such as an
// advert. Change this one, which is App().Shared<GameFocus>(); the next frame tells whoever listens to FocusChanged.
struct GameFocus {
    bool IsWindowInFront = true;
    int PagesOverGame = 0;

    bool HasFocus() const { return IsWindowInFront && PagesOverGame == 0; }
};

}  // namespace vellicor::engine

#pragma once

#include "desktop/Scenario.h"
#include "tests/support/Player.h"

namespace vellicor::tests {

// For Player::Setup::Begin: starts the whole game, as it starts on the desktop.
void BeginGame();

// A player of the whole game, as it is shipped or in a scenario. The scenario's date holds unless the setup names one.
//
//     GamePlayer player({.Scenario = "five-pictures", .Device = "tablet"});
class GamePlayer : public Player {
public:
    explicit GamePlayer(Setup setup = {});

    desktop::Scenario& GetScenario() { return *_scenario; }  // a change holds from the next start

    // Closes the game and opens it on the player's other device, where it is new at first. Both share the cloud.
    void SwitchDevice();

    void WaitForScreen(const std::string& screenId, int frames = 1200);
    void TapOnceStill(std::string_view pathOrText);  // when it is there and has stopped moving

private:
    GamePlayer(const Setup& setup, std::shared_ptr<desktop::Scenario> scenario);

    std::shared_ptr<desktop::Scenario> _scenario;
};

}  // namespace vellicor::tests

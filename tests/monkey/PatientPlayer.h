#pragma once

#include <functional>
#include <map>
#include <string>

#include "tests/support/Game.h"

namespace vellicor::tests {

// Somebody who doesn't know the way but takes his time: he presses the back key and whatever buttons he sees, on
// each screen those first that he has tried least.
class PatientPlayer {
public:
    explicit PatientPlayer(GamePlayer& player) : _player(player) {}

    void GoToGallery();      // from wherever the game is; throws if there seems to be no way
    void PlayNextPicture();  // from the gallery, and back to it; throws if that is impossible

    // Some screens answer by putting the game into the background, from where the player takes it back.
    void PressBack();

private:
    void TryUntil(const std::string& where, const std::function<bool()>& isThere,
                  const std::function<std::string()>& doWhatIsKnown);
    std::string TrySomething();
    std::string PlayOn();

    GamePlayer& _player;
    std::map<std::string, std::map<std::string, int>> _tried;  // how often, by screen and button
};

}  // namespace vellicor::tests

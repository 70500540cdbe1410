#pragma once

#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <vector>

#include "tests/support/Player.h"

namespace vellicor::engine {
class AudioSource;
}

namespace vellicor::tests {

// Finds places that change from one frame to the next but stand still before and after. That is usually a flaw, since
// everything that moves or fades takes several frames.
class JumpFinder {
public:
    // Describes the jump of two pictures ago, in fractions from the upper left corner; empty when there was none.
    std::string Find(const Picture& picture);

private:
    std::vector<std::vector<Vec3>> _frames;  // the last ones, reduced
};

// Saves a picture every so many frames, numbered by the frame, and lists in film.txt how much each one changed of the
// screen and which sounds began when.
class Film {
public:
    Film(Player& player, const std::filesystem::path& folder, int every);

    void Frame();
    void Note(const std::string& words);

private:
    void List(int frame, const std::string& words);
    void ListSounds();

    Player& _player;
    std::filesystem::path _folder;
    int _every, _frame = 0;
    std::ofstream _list;
    Picture _last;
    JumpFinder _jumps;
    std::map<AudioSource*, float> _positions;  // below 0 while a source is silent
};

}  // namespace vellicor::tests

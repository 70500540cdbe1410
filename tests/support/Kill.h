#pragma once

#include <filesystem>
#include <functional>

namespace vellicor::tests {

class Player;

// Copies what a kill would leave at this moment: files that go while they are copied have gone.
void CopyAsFound(const std::filesystem::path& from, const std::filesystem::path& to);

// Runs the action and starts the game again with what was on the disk after the main thread's `saves`th save in it. If
// the action saves less often, the game just goes on and this returns false.
bool KillAfterSaves(Player& player, int saves, const std::function<void()>& action);

// Kills the game after the first save of the action, then after the second, and so on until the action has run to its
// end. Each round begins from what is stored now, with a start and `prepare`, and ends with another start and `check`.
void KillAfterEachSave(Player& player, const std::function<void()>& prepare, const std::function<void()>& action,
                       const std::function<void()>& check);

// From now on every save fails with this error, ENOSPC say, until this is called with 0. The next few may still
// succeed, which leaves on the disk what a kill after them would leave.
void FailSaves(int error, int successes = 0);

}  // namespace vellicor::tests

#pragma once

#include <functional>

namespace vellicor::start {

// Deletes everything that the game has stored: the preferences, and all files of its own folder. Links are deleted, not
// followed. What can't be deleted is reported, and the answer is then false.
bool WipeAllData();

// The player asks for it in the device's settings. A request that comes before the player's data and the cloud exist
// waits for them. The callback only runs if everything could be deleted.
void RemoveUserData(const std::function<void()>& onRemoved);

}  // namespace vellicor::start

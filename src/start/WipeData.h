#pragma once

namespace vellicor::start {

// Deletes everything that the game has stored: the preferences, and all files of its own folder. Links are deleted, not
// followed. What can't be deleted is reported, and the answer is then false.
bool WipeAllData();

}  // namespace vellicor::start

#pragma once

namespace vellicor::services {

// Reads every asset of every bundle that the content server hands out, as the game would after a download, and logs
// what is wrong with its file and line. It is for the check of the game's content.
void CheckServedBundles();

}  // namespace vellicor::services

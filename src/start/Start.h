#pragma once

namespace vellicor::start {

// Puts the game on stage of the running application, which the desktop is connected to already. A scene's content is
// the template "scenes/<its name>".
void Start();

}  // namespace vellicor::start

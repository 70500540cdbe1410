#pragma once

namespace vellicor::services {

// Puts every service of the game on the server of the running application. Call it before the game starts.
void Start();

}  // namespace vellicor::services

#pragma once

namespace vellicor::platform {

// Application updates that the device downloads while the game runs.
class InAppUpdate {
public:
    static bool IsUpdateReadyToInstall();
    static bool TryToInstallUpdate();  // whether the installation started
};

}  // namespace vellicor::platform

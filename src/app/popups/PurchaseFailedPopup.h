#pragma once

#include <optional>

namespace vellicor::ui {
class IWindowsManager;
}

namespace vellicor::app {

// Tells the player that a purchase in the device's store was cancelled, or that it failed with or without a network.
void OpenPurchaseFailedPopup(ui::IWindowsManager& windowsManager, std::optional<int> storeErrorCode, int sortingOrder);

}  // namespace vellicor::app

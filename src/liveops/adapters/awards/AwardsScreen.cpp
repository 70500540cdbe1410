/*
 * Recognises, opens and closes the awards window by its class, so that callers of the interface
 * need not know that class.
 */
#include "liveops/adapters/awards/AwardsScreen.h"

#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/ui/AwardsScreenVc.h"

namespace vellicor::adapters {

// With no window on top the cast gives null as well, and the answer is false.
bool AwardsScreen::IsOnTop(const ui::IWindowsManager& windows) {
    return dynamic_cast<awards::AwardsScreenVc*>(windows.GetTop()) != nullptr;
}

bool AwardsScreen::Open(ui::IWindowsManager& windows, ui::IWindowsManager::Transition transition) {
    return windows.Open<awards::AwardsScreenVc>(awards::AwardsScreenData{}, std::move(transition), true) != nullptr;
}

void AwardsScreen::Close(ui::IWindowsManager& windows) {
    windows.Close<awards::AwardsScreenVc>(true);
}

// Whoever unpacks the result must ask for exactly AwardsWindowContentData.
std::any AwardsScreen::ContentData(ui::ToastController* toast) {
    return awards::AwardsWindowContentData{.Manager = _manager, .ToastController = toast};
}

}  // namespace vellicor::adapters

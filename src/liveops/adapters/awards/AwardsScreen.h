#pragma once

#include "app/navigation/IAwardsScreen.h"

namespace vellicor::awards {
class AwardsManager;
}

namespace vellicor::adapters {

// Gives the game's navigation and its profile tab the screens of the awards.
class AwardsScreen : public app::IAwardsScreen {
public:
    explicit AwardsScreen(Ref<awards::AwardsManager> manager) : _manager(std::move(manager)) {}

    bool IsOnTop(const ui::IWindowsManager& windows) override;
    bool Open(ui::IWindowsManager& windows, ui::IWindowsManager::Transition transition) override;
    void Close(ui::IWindowsManager& windows) override;
    std::any ContentData(ui::ToastController* toast) override;

private:
    Ref<awards::AwardsManager> _manager;
};

}  // namespace vellicor::adapters

#pragma once

#include "ui/windows/templates/TabBarController.h"

namespace vellicor::screens {

// The tab bar of a menu screen (the template "main/TabBar"), with the buttons that the game's features ask for.
class TabBar : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TabBar, Component>();
        fields("tabBarController", &TabBar::_tabBarController);
    }

    void Show(ui::TabBarButtonType activeButton);
    void UpdateButtons();  // also marks the screen's own tab again
    void Subscribe(std::function<void(ui::TabBarButtonType)> onTabBar, Action onPlaySound) {
        _tabBarController->Subscribe(std::move(onTabBar), std::move(onPlaySound));
    }
    void Unsubscribe() { _tabBarController->Unsubscribe(); }

private:
    Ref<ui::TabBarController> _tabBarController;
    ui::TabBarButtonType _activeButton = ui::TabBarButtonType::Empty;
};

}  // namespace vellicor::screens

#pragma once

#include "ui/windows/templates/TabBarButton.h"

namespace vellicor::ui {

// The row of tabs at the bottom of the menus (the template "ui/tabs/bar"). It marks the active tab and reports clicks;
// what a click does is up to its screen, which calls SetButtons and Show when it appears, and Subscribe when it takes
// input.
class TabBarController : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TabBarController, Component>();
        fields("contentParent", &TabBarController::_contentParent);
        fields("buttonsParent", &TabBarController::_buttonsParent);
        fields("buttonsTemplatesPhone", &TabBarController::_buttonsTemplatesPhone);
        fields("buttonsTemplatesTablet", &TabBarController::_buttonsTemplatesTablet);
        fields("heightPhones", &TabBarController::_heightPhones);
        fields("heightTablets", &TabBarController::_heightTablets);
        fields("tabletMaxButtonWidth", &TabBarController::_tabletMaxButtonWidth);
    }

    // Buttons are made anew only when their number changes. Throws for a type that has no template.
    void SetButtons(const std::vector<TabBarButtonType>& buttons, TabBarButtonType activeButton);
    const std::vector<Ref<TabBarButton>>& Buttons() const { return _buttons; }

    // `onClick` hears of every click, `onPlaySound` of those that change the tab.
    void Subscribe(std::function<void(TabBarButtonType)> onClick, Action onPlaySound);
    void Unsubscribe();
    void Show();
    void Hide();
    float GetPreferredHeight() const;

    void OnButtonClick(TabBarButtonType type);
    void UpdateLayout();
    void OnResized() override { UpdateLayout(); }

private:
    // Returns the names of those that have no template.
    std::string CreateButtons(const std::vector<TabBarButtonType>& buttons);
    void SetActiveButton(TabBarButtonType type);
    void Listen();
    void StopListening();
    void SelectMinimumFontSize();

    Ref<Rectangle> _contentParent, _buttonsParent;
    std::vector<Ref<TabBarButton>> _buttonsTemplatesPhone, _buttonsTemplatesTablet;
    float _heightPhones = 56, _heightTablets = 50;
    float _tabletMaxButtonWidth = 200;

    std::vector<Ref<TabBarButton>> _buttons;
    Ref<TabBarButton> _actualButton;
    std::function<void(TabBarButtonType)> _onClick;
    Action _onPlaySound;
    bool _isSubscribed = false;
};

}  // namespace vellicor::ui

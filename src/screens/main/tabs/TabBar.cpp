/*
 * Shows a menu screen's tab bar; the active tab is stored first, because each update of the
 * buttons passes it on again.
 */
#include "screens/main/tabs/TabBar.h"

#include "app/navigation/TabBarButtonsAggregator.h"
#include "core/di/ProjectContext.h"

namespace vellicor::screens {

void TabBar::Show(ui::TabBarButtonType activeButton) {
    _activeButton = activeButton;
    UpdateButtons();
    _tabBarController->Show();
}

void TabBar::UpdateButtons() {
    _tabBarController->SetButtons(ProjectContext::GetInstance<app::TabBarButtonsAggregator>()->GetButtons(),
                                  _activeButton);
}

}  // namespace vellicor::screens

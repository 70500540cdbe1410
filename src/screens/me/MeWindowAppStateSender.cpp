/*
 * Connects the shared window with the game's services. Init must come first, since both opening
 * the window and listing its rows go through the stored factory. OpenMeWindow passes this object
 * along in the settings, and through that interface the window can then ask for its rows and
 * report clicks. A change in whether the tickets row is needed leads to an update request.
 */
#include "screens/me/MeWindowAppStateSender.h"

#include "app/common/OptionalService.h"
#include "app/device/StatusBarWrapper.h"
#include "app/navigation/TabBarButtonsAggregator.h"
#include "app/sound/ISoundManager.h"
#include "savedata/player/PlayerData.h"
#include "screens/main/tabs/TabBarClickCommand.h"
#include "screens/me/MeSettingsFactoryScriptable.h"
#include "ui/windows/core/WindowsManager.h"
#include "ui/windows/templates/InstallWindowTemplates.h"
#include "ui/windows/templates/MeWindowController.h"

namespace vellicor::screens {

// The tickets row takes its visibility from the same player data, so its change event is tied
// straight to the update request.
void MeWindowAppStateSender::Init(Ref<MeSettingsFactoryScriptable> factory) {
    _factory = factory;
    ProjectContext::GetInstance<savedata::PlayerData>()->OnIsNeedShowMyTicketsChanged.Add(
        this, &MeWindowAppStateSender::RequestUpdateInvoke);
}

ui::IWindowController* MeWindowAppStateSender::OpenMeWindow() {
    ui::MeWindowSettings settings{
        .AppStateSender = this,
        .TabBarTemplate = ProjectContext::GetInstance<ui::WindowTemplates>()->TabBar,
        .ToastTemplate = _factory->ToastTemplate(),
        .TabBarButtons = ProjectContext::GetInstance<app::TabBarButtonsAggregator>()->GetButtons(),
        .ShouldReopenContent = true,
    };
    ProjectContext::GetInstance<app::StatusBarWrapper>()->Set(platform::StatusBarStyle::Dark);
    return ProjectContext::GetInstance<ui::WindowsManager>()->Open<ui::MeWindowController>(std::move(settings), false);
}

ui::MeWindowElementsSettings MeWindowAppStateSender::GetElementsSettings(ui::MeWindowController& controller) {
    ui::MeWindowElementsSettings rows;
    for (const auto& row : _factory->Create(controller)) {
        // The first row marked as default wins; later ones are still listed, but don't replace it.
        if (row->IsDefaultOnTablet && !rows.DefaultElement) rows.DefaultElement = row;
        rows.ElementsList.push_back(row);
    }
    return rows;
}

void MeWindowAppStateSender::OnTabBarClick(ui::TabBarButtonType type) {
    Ref<ui::WindowsManager> windows = ProjectContext::GetInstance<ui::WindowsManager>();
    // A click counts only while this window is on top; with another window above it, nothing
    // happens.
    if (!dynamic_cast<ui::MeWindowController*>(windows->GetTop())) return;
    const TabBarClickCommand command(ProjectContext::GetInstance<app::ScreenManager>(), app::GalleryScreenType::Me);
    // Nothing is left to do if the command succeeded or if the player pressed the tab that is open
    // already. Otherwise the bar is drawn again with Me selected.
    if (command.Execute(type) || type == ui::TabBarButtonType::Me) return;
    // The bar has marked the tab already, but its screen did not open.
    windows->GetView<ui::MeWindowView>()->ShowTabBar(
        ProjectContext::GetInstance<app::TabBarButtonsAggregator>()->GetButtons(), ui::TabBarButtonType::Me);
}

void MeWindowAppStateSender::OnClickSound() {
    app::OptionalService<app::ISoundManager>().PlayButtonClick();
}

}  // namespace vellicor::screens

#pragma once

#include "app/navigation/ScreenManager.h"
#include "ui/windows/templates/TabBarButtonType.h"

namespace vellicor::screens {

// Leads from a menu screen to the one whose tab was pressed.
class TabBarClickCommand {
public:
    // `onRepeatedClick` answers a click on the screen's own tab, and may be empty.
    TabBarClickCommand(Ref<app::ScreenManager> manager, app::GalleryScreenType screenType, Action onRepeatedClick = {});

    // Returns true if the click leads to another screen.
    bool Execute(ui::TabBarButtonType button) const;

private:
    static bool OpenDc(const std::string& sourceScreenId);
    static bool OpenMe(const std::string& sourceScreenId);

    Ref<app::ScreenManager> _manager;
    ui::TabBarButtonType _activeButton;
    Action _onRepeatedClick;
};

}  // namespace vellicor::screens

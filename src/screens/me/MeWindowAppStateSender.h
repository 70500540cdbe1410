#pragma once

#include "app/navigation/IProfileScreen.h"
#include "ui/windows/templates/MeWindowSettings.h"

namespace vellicor::ui {
class IWindowController;
}  // namespace vellicor::ui

namespace vellicor::screens {

class MeSettingsFactoryScriptable;

// The game's side of the shared "me" window: it opens the window, lists its rows and answers its tab bar.
class MeWindowAppStateSender : public Object, public ui::IMeWindowAppStateSender {
public:
    void Init(Ref<MeSettingsFactoryScriptable> factory);

    ui::IWindowController* OpenMeWindow();  // returns null if the scene has no such window
    void RequestUpdateInvoke() { RequestUpdate(); }

    ui::MeWindowElementsSettings GetElementsSettings(ui::MeWindowController& controller) override;
    void OnTabBarClick(ui::TabBarButtonType type) override;
    void OnClickSound() override;
    void OnBack() override {}

private:
    Ref<MeSettingsFactoryScriptable> _factory;
};

// The profile tab as a service.
class UiElementsWrapper : public app::IProfileScreen {
public:
    const std::shared_ptr<MeWindowAppStateSender> AppStateSender = std::make_shared<MeWindowAppStateSender>();

    void Init(Ref<MeSettingsFactoryScriptable> factory) { AppStateSender->Init(factory); }
    bool Open() override { return AppStateSender->OpenMeWindow() != nullptr; }
};

}  // namespace vellicor::screens

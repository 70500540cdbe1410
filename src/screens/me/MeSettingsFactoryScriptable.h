#pragma once

#include "screens/me/MeSettings.h"

namespace vellicor::platform {
class IJexoAppController;
class IJexoZendesk;
}  // namespace vellicor::platform
namespace vellicor::savedata {
class PlayerData;
}  // namespace vellicor::savedata

namespace vellicor::screens {

// Gives the authored rows of the profile tab their actions, their pages and their availability.
class MeSettingsFactoryScriptable : public Object {
public:
    using Row = std::shared_ptr<MeWindowElementSettingsExtended>;

    MeSettingsFactoryScriptable(std::shared_ptr<MeSettingsScriptable> settings,
                                std::shared_ptr<MeTemplateSettings> templates, std::shared_ptr<Template> toastTemplate,
                                Ref<platform::IJexoZendesk> helpDesk, Ref<platform::IJexoAppController> appController,
                                Ref<savedata::PlayerData> playerData);

    const std::shared_ptr<Template>& ToastTemplate() const { return _toastTemplate; }

    // Returns the same objects each time. Throws std::out_of_range for a type of row that the game doesn't have.
    std::vector<Row> Create(ui::MeWindowController& controller);
    // Gives the window's tab bar other buttons, and has it check its rows again.
    void UpdateMe(const std::vector<ui::TabBarButtonType>& buttons, ui::TabBarButtonType selected);

private:
    void FillSettings(MeSettingsScriptableElement& element, size_t index, ui::MeWindowController& controller);

    std::shared_ptr<MeSettingsScriptable> _settings;
    std::shared_ptr<MeTemplateSettings> _templates;
    std::shared_ptr<Template> _toastTemplate;
    Ref<platform::IJexoZendesk> _helpDesk;
    Ref<platform::IJexoAppController> _appController;
    Ref<savedata::PlayerData> _playerData;
};

}  // namespace vellicor::screens

/*
 * Wires the profile tab into the game in three steps. The classes are registered with the assets,
 * the screen's wrapper is bound while still without a factory, and StartMe then builds the factory
 * and gives it to the wrapper. StartMe therefore needs both other steps done, and the services it
 * fetches already bound.
 */
#include "screens/me/InstallMe.h"

#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "platform/app/IJexoAppController.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "savedata/player/PlayerData.h"
#include "screens/me/AboutForMeWindow.h"
#include "screens/me/AwardsForMeWindow.h"
#include "screens/me/MeRows.h"
#include "screens/me/MeSettingsFactoryScriptable.h"
#include "screens/me/MeWindowAppStateSender.h"
#include "screens/me/SettingsForMeWindow.h"
#include "ui/windows/templates/InstallWindowTemplates.h"

namespace vellicor::screens {

void InstallMeClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<MeSettingsScriptable, MeSettingsPlatformScriptable, MeTemplateSettings, MakerLinks>();
    registry.Add<SettingsForMeWindow, AboutForMeWindow, AwardsForMeWindow>();
    registry.Add<PrivacyPreferencesMeWindowControlDefaultButton, ZendeskLabelViewController>();
}

void InstallMe(ContextBase& context) {
    // Bound under its own type too, which is how StartMe finds it again.
    context.BindWithImplementation<app::IProfileScreen>(std::make_shared<UiElementsWrapper>());
}

void StartMe(ContextBase& context) {
    Assets& assets = App().GetAssets();
    auto factory = std::make_shared<MeSettingsFactoryScriptable>(
        assets.Get<MeSettingsPlatformScriptable>("me/Platforms")->Current(), assets.Get<MeTemplateSettings>("me/Pages"),
        context.GetInstance<ui::WindowTemplates>()->Toast, context.GetInstance<platform::IJexoZendesk>(),
        context.GetInstance<platform::IJexoAppController>(), context.GetInstance<savedata::PlayerData>());
    context.Bind<MeSettingsFactoryScriptable>(factory);
    // The wrapper gets a bare pointer and doesn't share ownership through it; the factory must be
    // kept alive elsewhere, as the local pointer ends here.
    context.GetInstance<UiElementsWrapper>()->Init(factory.get());
}

}  // namespace vellicor::screens

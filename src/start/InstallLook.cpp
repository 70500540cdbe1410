/*
 * Sets up the game's languages, fonts and themes in two stages. The Install functions create the
 * objects and bind them; the Start functions fetch them again and initialise them with services
 * that other steps have bound, such as the resources provider, the help desk and the data
 * provider. Each Start must therefore follow its own Install and those steps.
 */
#include "start/InstallLook.h"

#include "core/data/IDataProvider.h"
#include "core/di/ContextBase.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "net/brolt/ResourcesProvider.h"
#include "platform/helpdesk/IJexoZendesk.h"
#include "platform/utils/IJexoUtils.h"
#include "presentation/InstallPresentation.h"
#include "presentation/localization/LanguageDetector.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationListener.h"
#include "presentation/localization/LocalizationTextFileProvider.h"
#include "presentation/localization/TmpFontFile.h"
#include "presentation/localization/TmpFontsController.h"
#include "presentation/themes/ThemeManager.h"
#include "presentation/themes/ThemeSettings.h"

namespace vellicor::start {

using namespace platform;
using namespace presentation;

void InstallTexts(ContextBase& context) {
    // The controller, listener and fonts are made together as one set and then bound separately,
    // so each can be asked for alone.
    auto services =
        LocalizationServices::Make(std::make_shared<LanguageDetector>(context.GetInstance<IJexoUtils>().Get()));
    context.Bind<LocalizationController>(services.Controller);
    context.Bind<ILocalizationListener>(services.Listener);
    context.Bind<TmpFontsController>(services.Fonts);
}

void StartTexts(ContextBase& context) {
    Ref<LocalizationController> texts = context.GetInstance<LocalizationController>();
    // The provider is initialised ahead of the controller that it belongs to.
    texts->Provider()->Initialize();
    texts->Initialize();
    context.GetInstance<TmpFontsController>()->Initialize(
        {context.GetInstance<net::ResourcesProvider>(),
         App().GetAssets().Get<DynamicMaterials>(ShippedSettings::FontMaterials)});
    auto tellHelpDesk = [texts, desk = context.GetInstance<IJexoZendesk>()] {
        desk->SetCustomParameter(desk->Fields->GameplayLanguage, texts->GetActual());
    };
    texts->OnLanguageChange.AddCall(texts.Get(), tellHelpDesk);
    // The subscription reports only later changes, so the language in use at the start is sent
    // once by hand.
    tellHelpDesk();
}

void InstallThemes(ContextBase& context) {
    context.Bind<ThemeManager>(std::make_shared<ThemeManager>());
}

void StartThemes(ContextBase& context) {
    context.GetInstance<ThemeManager>()->Init(App().GetAssets().Get<ThemesCatalog>(ShippedSettings::Themes),
                                              context.GetInstance<IDataProvider>().Get());
    // Comes after Init, which gives the manager its catalogue and data provider.
    ThemeManager::SetThemeStatic(0);
}

}  // namespace vellicor::start

/*
 * Puts up the host, the classes and a project context with texts, fonts, themes and UI, so that
 * shipped templates can be shown without the game. BeginPresentation has to come first, because
 * AddWindows asks its context for the localization listener. BindWindows then adds a window
 * manager to the same context, for those who look it up there.
 */
#include "tests/support/Presentation.h"

#include "core/di/ProjectContext.h"
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "host/DesktopHost.h"
#include "presentation/InstallPresentation.h"
#include "presentation/localization/LanguageDetector.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationListener.h"
#include "presentation/localization/TmpFontsController.h"
#include "presentation/themes/ThemeManager.h"
#include "presentation/themes/ThemeSettings.h"
#include "start/StartOrder.h"
#include "tests/support/Screen.h"
#include "ui/InstallUi.h"
#include "ui/windows/core/BackButtonListener.h"
#include "ui/windows/core/CanvasScalerUtil.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::tests {

using namespace presentation;

namespace {

struct GivenLanguage : ILanguageDetector {
    std::string Code;
    explicit GivenLanguage(std::string code) : Code(std::move(code)) {}
    std::vector<std::string> GetLocalizationCodes() override { return {Code}; }
    std::vector<LocalizationLanguage> GetLanguages() override {
        // "pt-BR" gives "pt" and "BR". Without a dash the first part is the whole code, and the
        // second needs the check: npos + 1 wraps to 0, which would repeat the code as its own
        // region.
        size_t dash = Code.find('-');
        return {{Code.substr(0, dash), dash == std::string::npos ? "" : Code.substr(dash + 1)}};
    }
};

// Add constructs the component without arguments, so the language reaches it through the
// application's shared Language, which must be set before InitContainer runs.
class PresentationContext : public core::ProjectContext {
public:
    struct Language {
        std::string Code;
    };

    static void Describe(auto& fields) { fields.template Class<PresentationContext, ProjectContext>(); }

    void BindService(ui::WindowsManager* manager) { InternalContext->Bind<ui::WindowsManager>(manager); }
    void InitContainer() override {
        auto texts = LocalizationServices::Make(std::make_shared<GivenLanguage>(App().Shared<Language>().Code));
        // Done before the three parts are bound, so nobody can get them from the container
        // unprepared.
        texts.Initialize();
        Bind<LocalizationController>(texts.Controller);
        Bind<ILocalizationListener>(texts.Listener);
        Bind<TmpFontsController>(texts.Fonts);
        auto themes = std::make_shared<ThemeManager>();
        Bind<ThemeManager>(themes);
        themes->Init(App().GetAssets().Get<ThemesCatalog>(ShippedSettings::Themes), nullptr);
        // Needs the catalog that Init has just handed over, so it can't move up.
        ThemeManager::SetThemeStatic(0);
        // Comes last, when texts, fonts and themes can already be found in the container.
        ui::InstallUi(*InternalContext);
    }
};

}  // namespace

void BeginPresentation(const std::string& language) {
    host::DesktopHost::Start();
    start::InstallClasses();
    // Has to be stored before the context is added, as InitContainer reads it from there.
    App().Shared<PresentationContext::Language>().Code = language;
    App().GetScenes().Root()->AddChild("Presentation")->Add<PresentationContext>();
}

ui::WindowsManager* AddWindows(const std::string& settings) {
    Node* canvas = AddScreen("Windows");
    canvas->Add<ui::CanvasScalerUtil>();
    canvas->Add<ui::DefaultBackButtonListener>();
    auto* manager = canvas->Add<ui::WindowsManager>();
    manager->Initialize(App().GetAssets().Get<ui::UiSceneSettingsBase>(settings),
                        core::ProjectContext::GetInstance<ILocalizationListener>().Get());
    return manager;
}

// The context must be on stage already. Until this call a manager from AddWindows works on its
// canvas, but the context doesn't know it.
void BindWindows(ui::WindowsManager* manager) {
    auto* context = App().GetScenes().Find<PresentationContext>();
    context->BindService(manager);
}

}  // namespace vellicor::tests

/*
 * Makes the presentation layer known to the asset system and builds the localization services from
 * shipped settings. InstallPresentationClasses registers the component and setting types and adds
 * checks that compare authored text keys with the shipped English texts. Make then loads the
 * settings by name and wires provider, controller, listener and fonts together, and Initialize
 * starts them in a separate step. The types must be registered before Make asks for assets of
 * those types.
 */
#include "presentation/InstallPresentation.h"

#include "engine/Application.h"
#include "engine/Files.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "presentation/haptics/AndroidVibrationSettings.h"
#include "presentation/localization/ArabicFixers.h"
#include "presentation/localization/CultureInfoConfig.h"
#include "presentation/localization/LanguageDetector.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationListener.h"
#include "presentation/localization/LocalizationTextFileProvider.h"
#include "presentation/localization/LocalizationTextFileUtils.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "presentation/localization/LocalizedTmpFont.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "presentation/localization/TmpFontFile.h"
#include "presentation/localization/TmpFontsController.h"
#include "presentation/localization/marlo/MarloDataProviders.h"
#include "presentation/sound/SoundModels.h"
#include "presentation/themes/ThemeSettings.h"
#include "presentation/themes/ThemedColor.h"
#include "presentation/themes/ThemedLists.h"

namespace vellicor::presentation {

namespace {

// The keys of the shipped texts, for the check of authored ones; none where no texts are packed.
struct ShippedKeys {
    std::shared_ptr<LocalizationData> Texts;

    // Reads and parses the file in the constructor, so the work is done when the shared object is
    // made and not for each key checked.
    ShippedKeys() {
        constexpr const char* path = "texts/en.bytes";
        if (!App().GetAssets().HasFile(path)) return;
        std::string bytes = App().GetAssets().File(path), error;
        // The error text isn't passed on: texts that fail to parse are treated like absent ones,
        // and CheckKey then accepts any key.
        Texts = LocalizationTextFileUtils::TryParse(BytesOf(bytes), false, false, error);
    }
};

// Authored components without a key get theirs from code.
std::string CheckKey(const std::string& key) {
    // The first check creates the shared keys, and later ones use the same dictionary.
    const auto& texts = App().Shared<ShippedKeys>().Texts;
    // An empty result means no complaint. It is given for a component without a key, when there
    // are no texts to compare with, and for a key that exists; a key "menu_play" missing from the
    // dictionary gives a message that names it.
    if (key.empty() || !texts || texts->LocalizationDictionary.contains(key)) return {};
    return "assets/texts has no text '" + key + "'";
}

}  // namespace

void InstallPresentationClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<LocalizedTmpFont, LocalizedRectTransform, TmpArabicFixer, TransformArabicFixer>();
    // These two field types offer the key through a method, while LocalizedTextField below has it
    // as a plain member; hence the separate lambdas.
    registry.AddCheck<LocalizedTmpTextField>([](const auto& field) { return CheckKey(field.Key()); });
    registry.AddCheck<LocalizedTmpTextFieldV2>([](const auto& field) { return CheckKey(field.Key()); });
    registry.AddCheck<LocalizedTextField>([](const auto& field) { return CheckKey(field.Key); });
    registry
        .Add<LocalizationTextFiles, LocalizationTmpFiles, CultureInfoConfig, TmpFontFile, TmpFontsControllerSettings>();
    registry.Add<DynamicMaterials, MarloFakeKiv>();
    registry.Add<ThemedColorCommon, ThemedSpriteCommon, ThemedColorList, ThemedSpriteList, ThemedStateList,
                 ThemedComponentStateList, ThemedColorPropertyList>();
    registry.Add<ThemesCatalog, ThemeSettings, ThemeStringKeysSetting, AndroidVibrationSettings,
                 SoundEngineSettingsScriptable>();
}

// Only builds and connects. The detector is moved into the provider, and nothing is started until
// Initialize is called on the result.
LocalizationServices LocalizationServices::Make(std::shared_ptr<ILanguageDetector> languageDetector) {
    Assets& assets = App().GetAssets();
    auto files = assets.Get<LocalizationTmpFiles>(ShippedSettings::Languages);
    auto fonts = assets.Get<TmpFontsControllerSettings>(ShippedSettings::Fonts);
    LocalizationServices services;
    services.Provider = std::make_shared<LocalizationTextFileProvider>(
        std::move(languageDetector), files, assets.Get<CultureInfoConfig>(ShippedSettings::Numbers),
        std::make_shared<LocalizationSettingsChecker>(files, fonts));
    services.Controller = std::make_shared<LocalizationController>(services.Provider);
    // Listener and font controller get a plain pointer, which doesn't keep the controller alive.
    // The struct destroys its members in reverse order, so its controller goes after both; whoever
    // copies out a listener or the fonts must keep the controller as well.
    services.Listener = std::make_shared<LocalizationListener>(services.Controller.get());
    services.Fonts = std::make_shared<TmpFontsController>(services.Controller.get(), fonts);
    return services;
}

// Follows the dependencies: the controller is built on the provider and the fonts on the
// controller, so each finds the one below it started. It can be const because it changes the
// services, not the pointers to them.
void LocalizationServices::Initialize() const {
    Provider->Initialize();
    Controller->Initialize();
    Fonts->Initialize();
}

}  // namespace vellicor::presentation

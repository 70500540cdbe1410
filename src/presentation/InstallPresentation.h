#pragma once

#include <memory>

namespace vellicor::presentation {

class ILanguageDetector;
class LocalizationController;
class LocalizationListener;
class LocalizationTextFileProvider;
class TmpFontsController;

// The shipped settings, by the names of their assets.
struct ShippedSettings {
    static constexpr const char* Languages = "texts/Languages";             // LocalizationTmpFiles
    static constexpr const char* Numbers = "texts/Numbers";                 // CultureInfoConfig
    static constexpr const char* Fonts = "fonts/Fonts";                     // TmpFontsControllerSettings
    static constexpr const char* FontMaterials = "fonts/DynamicMaterials";  // DynamicMaterials
    static constexpr const char* Themes = "themes/Catalog";                 // ThemesCatalog
    static constexpr const char* Sounds = "sounds/Game";                    // SoundEngineSettingsScriptable
};

// Tells the assets about the components and settings of this layer.
void InstallPresentationClasses();

// The services of the shipped languages. They belong together, and are made before they start, so that others may bind
// them first.
struct LocalizationServices {
    std::shared_ptr<LocalizationTextFileProvider> Provider;
    std::shared_ptr<LocalizationController> Controller;
    std::shared_ptr<LocalizationListener> Listener;
    std::shared_ptr<TmpFontsController> Fonts;

    static LocalizationServices Make(std::shared_ptr<ILanguageDetector> languageDetector);
    void Initialize() const;
};

}  // namespace vellicor::presentation

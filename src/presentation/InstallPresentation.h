#pragma once

namespace vellicor::presentation {

// The shipped settings, by the names of their assets and files.
struct ShippedSettings {
    static constexpr const char* Languages = "texts/Languages";  // LocalizationTmpFiles
    static constexpr const char* Numbers = "texts/Numbers";      // CultureInfoConfig
    static constexpr const char* Fonts = "fonts/Fonts";          // TmpFontsControllerSettings
    static constexpr const char* Themes = "themes/Catalog";      // ThemesCatalog
    static constexpr const char* Sounds = "sounds/game.json";    // SoundEngineSettingsScriptable
};

// Tells the assets about the components and settings of this layer.
void InstallPresentationClasses();

}  // namespace vellicor::presentation

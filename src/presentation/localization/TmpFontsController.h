#pragma once

#include <string>

#include "presentation/localization/TmpFontsControllerBase.h"

namespace vellicor::presentation {

class LocalizationControllerBase;
class TmpFontFile;
class TmpFontsControllerSettings;
struct TmpFontFileMeta;

// Finds the font file of a language.
class TmpFontsProvider {
public:
    explicit TmpFontsProvider(std::shared_ptr<TmpFontsControllerSettings> settings) : _settings(std::move(settings)) {}

    // Whether the first file that lists one of the languages lists both.
    bool IsSameFonts(const std::string& code1, const std::string& code2) const;
    std::shared_ptr<TmpFontFileMeta> SelectFontFileMeta(const std::string& code) const;  // none for unlisted ones
    std::shared_ptr<TmpFontFile> GetFontFile(const TmpFontFileMeta& meta) const;

private:
    std::shared_ptr<TmpFontsControllerSettings> _settings;
};

// Keeps the fonts of the current language, and tells when another one brings others.
class TmpFontsController : public TmpFontsControllerBase {
public:
    TmpFontsController(LocalizationControllerBase* localization, std::shared_ptr<TmpFontsControllerSettings> settings);

    void Initialize();  // after the localization controller
    std::shared_ptr<ITmpFont> GetFont(ProjectFontStyle style) const override;

private:
    void OnLanguageChanged();

    Ref<LocalizationControllerBase> _localization;
    TmpFontsProvider _fontsProvider;
    std::shared_ptr<TmpFontFile> _currentFontFile;
    std::string _currentCode;
};

}  // namespace vellicor::presentation

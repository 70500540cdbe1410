#pragma once

#include <string>

#include "presentation/localization/TmpFontsControllerBase.h"
#include "presentation/localization/TmpFontsProviderExternal.h"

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
    std::shared_ptr<TmpFontFileMeta> SelectFontFileMeta(const std::string& code) const;  // null for unlisted ones
    // The downloaded file if there is a usable one, else the shipped one. A missing download is started.
    std::shared_ptr<TmpFontFile> GetFontFile(const std::shared_ptr<TmpFontFileMeta>& meta);
    void UnloadFont(const std::shared_ptr<TmpFontFileMeta>& meta) { _providerExternal->UnloadFont(meta); }

    void Initialize(TmpFontsControllerSetup setup) {
        _providerExternal = std::make_shared<TmpFontsProviderExternal>(std::move(setup));
    }
    auto& FontsUpdated() { return _providerExternal->FontDownloaded; }  // with the description whose bundle has arrived

private:
    std::shared_ptr<TmpFontsControllerSettings> _settings;
    std::shared_ptr<TmpFontsProviderExternal> _providerExternal;
};

// Keeps the fonts of the current language, and tells when another one brings others.
class TmpFontsController : public TmpFontsControllerBase {
public:
    TmpFontsController(LocalizationControllerBase* localization, std::shared_ptr<TmpFontsControllerSettings> settings);

    void Initialize(TmpFontsControllerSetup setup = {});  // after the localization controller
    std::shared_ptr<ITmpFont> GetFont(ProjectFontStyle style) const override;

private:
    void OnLanguageChanged();
    void OnFontUpdated(const std::shared_ptr<TmpFontFileMeta>& meta);

    Ref<LocalizationControllerBase> _localization;
    TmpFontsProvider _fontsProvider;
    std::shared_ptr<TmpFontFile> _currentFontFile;
    std::shared_ptr<TmpFontFileMeta> _currentFontFileMeta;
    std::string _currentCode;
};

}  // namespace vellicor::presentation

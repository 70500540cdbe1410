#pragma once

#include "presentation/localization/TmpFontFile.h"

namespace vellicor::engine {
class Bundle;
}  // namespace vellicor::engine
namespace vellicor::net {
class ResourcesProvider;
}  // namespace vellicor::net
namespace vellicor::presentation {
class LocalizationControllerBase;
}  // namespace vellicor::presentation

namespace vellicor::engagement::rate_us {

struct RateUsTmpFontFileMeta {
    static void Describe(auto& fields) {
        fields.template Class<RateUsTmpFontFileMeta>();
        fields("languages", &RateUsTmpFontFileMeta::Languages);
        fields("broltLink", &RateUsTmpFontFileMeta::BroltLink);
    }

    std::vector<std::string> Languages;
    std::string BroltLink;  // without the prefix that names the bundles' format

    std::string ResourceId() const { return "u6_" + BroltLink; }
};

// Which remote bundle holds the fonts of which languages.
class RateUsFontsSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<RateUsFontsSettings, Asset>();
        fields("fonts", &RateUsFontsSettings::Fonts);
    }

    std::vector<RateUsTmpFontFileMeta> Fonts;

    const RateUsTmpFontFileMeta* Find(const std::string& languageCode) const;  // may return null
};

// The fonts of the module's current language. It downloads them when the language is chosen, and has none until then.
class RateUsFontsController : public presentation::TmpFontsControllerBase {
public:
    RateUsFontsController(Ref<presentation::LocalizationControllerBase> localization,
                          std::shared_ptr<RateUsFontsSettings> settings, Ref<net::ResourcesProvider> resources);

    void Initialize();
    bool IsFontReady() const { return _currentFontFile != nullptr; }
    std::shared_ptr<presentation::ITmpFont> GetFont(presentation::ProjectFontStyle style) const override;

private:
    void OnLanguageChange();
    void FetchCurrentFont();
    void Download(const RateUsTmpFontFileMeta* meta);
    void Load(const std::string& resourceId);
    void UnloadFont();

    Ref<presentation::LocalizationControllerBase> _localization;
    std::shared_ptr<RateUsFontsSettings> _settings;
    Ref<net::ResourcesProvider> _resources;
    const RateUsTmpFontFileMeta* _currentFontFileMeta = nullptr;  // in _settings
    std::shared_ptr<presentation::TmpFontFile> _currentFontFile;
    std::shared_ptr<Bundle> _bundle;
};

}  // namespace vellicor::engagement::rate_us

/*
 * Downloads the module's text bundle, builds a localization controller from it and decides whether
 * windows use it or the host's. OnDownloaded leads to BuildModuleLocalization, which picks a
 * language and then starts the fonts for it. Until SelectLocalizationController finds both a
 * matching language and a ready font, the host's pair serves. Labels copy the selected pair in
 * SetLocalization, so the selection has to come before it.
 */
#include "engagement/rate_us/RateUsLocalization.h"

#include <algorithm>

#include "engagement/rate_us/RateUsAnalytics.h"
#include "engagement/rate_us/RateUsData.h"
#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "net/brolt/ResourcesProvider.h"
#include "presentation/localization/LanguageCodes.h"
#include "presentation/localization/LanguageDetector.h"
#include "presentation/localization/LocalizationTextFileProvider.h"

namespace vellicor::engagement::rate_us {

namespace {

// Reads a language's text out of the bundle when asked, not in advance. Its share in the bundle
// keeps the bundle alive for as long as the text may be requested.
class TextInBundle : public presentation::ITextFileProvider {
public:
    TextInBundle(std::shared_ptr<Bundle> bundle, std::string path)
        : _bundle(std::move(bundle)), _path(std::move(path)) {}

    std::string GetTextFileString() const override { return _bundle->File(_path); }

private:
    std::shared_ptr<Bundle> _bundle;
    std::string _path;
};

// Differs from the game's provider in that it chooses by codes, and takes a language before its font is there.
class RateUsLocalizationTextFileProvider : public presentation::LocalizationTextFileProvider {
public:
    RateUsLocalizationTextFileProvider(const RateUsLocalizationFacade::Services& services,
                                       std::shared_ptr<presentation::ILocalizationFiles> files)
        : LocalizationTextFileProvider(services.LanguageDetector, std::move(files), services.Cultures, nullptr),
          _detector(services.LanguageDetector) {}

    // Takes effect once; further calls return at the flag.
    void Initialize() override {
        if (std::exchange(_isInitialized, true)) return;
        ConfigureDefaultCode();
        ParseLanguageCodes(_detector->GetLocalizationCodes());
    }

protected:
    // Accepts a language without asking for its font. SelectLocalizationController makes up for
    // this by checking IsFontReady before it uses the module's texts.
    bool HasFontForCode(const std::string&) override { return true; }

private:
    std::shared_ptr<presentation::ILanguageDetector> _detector;
};

}  // namespace

RateUsLocalizationFacade::RateUsLocalizationFacade(Services services, std::shared_ptr<RateUsDataWrapper> record)
    : _services(std::move(services)), _record(std::move(record)) {}

void RateUsLocalizationFacade::Initialize() {
    constexpr int NoTimeOut = 0;
    // The success handler touches this object, so it is bound to its lifetime. The failure handler
    // captures nothing and needs no such guard.
    _services.Resources->GetResourceAsBytesArray(
        ResourceId,
        {.OnSuccess = WhileAlive(this, &RateUsLocalizationFacade::OnDownloaded),
         .OnFailed = [] { RateUsAnalytics::SendLocalizationDownloadFailedEvent(ResourceId); }},
        NoTimeOut);
}

void RateUsLocalizationFacade::OnDownloaded(const storage::Bytes& bytes) {
    std::shared_ptr<Bundle> bundle;
    std::shared_ptr<RateUsLocalizationConfig> config;
    try {
        bundle = App().GetAssets().OpenBytes(std::string(bytes.begin(), bytes.end()), ResourceId);
        config = bundle->First<RateUsLocalizationConfig>();
    } catch (const AssetError&) {
        // A bundle that can't be opened and one without a config end the same way: the resource is
        // invalidated, the failure is reported, and the host's texts stay in use.
        config = nullptr;
    }
    if (config) return BuildModuleLocalization(*config, bundle);
    _services.Resources->InvalidateResource(ResourceId);
    RateUsAnalytics::SendLocalizationReadFailedEvent(ResourceId);
}

void RateUsLocalizationFacade::BuildModuleLocalization(const RateUsLocalizationConfig& config,
                                                       const std::shared_ptr<Bundle>& bundle) {
    std::vector<std::shared_ptr<presentation::ILocalizationTextFile>> files;
    for (const auto& file : config.FilesList) {
        // For the file code "fr" the path is "languages/fr.json".
        auto text = std::make_shared<TextInBundle>(bundle, "languages/" + file->FileCode() + ".json");
        files.push_back(std::make_shared<presentation::SimpleLocalizationTextFile>(file.get(), text));
    }
    auto provider = std::make_shared<RateUsLocalizationTextFileProvider>(
        _services, std::make_shared<presentation::SimpleLocalizationFiles>(config.UseHindu(), config.UseHijriCalendar(),
                                                                           std::move(files)));
    provider->Initialize();
    _moduleTexts = std::make_shared<presentation::LocalizationControllerBase>(provider);
    _moduleTexts->Initialize();
    // The language is chosen before the fonts controller starts, because its Initialize fetches
    // the font of whatever language is current. In the other order it could begin with a font that
    // isn't wanted.
    ChooseModuleLanguage();
    _moduleFonts =
        std::make_shared<RateUsFontsController>(_moduleTexts.get(), _services.FontsSettings, _services.Resources);
    _moduleFonts->Initialize();
}

// The code is stored even if the bundle hasn't arrived; BuildModuleLocalization then picks it up
// through ChooseModuleLanguage. An empty code removes the preference. The current controllers are
// not selected anew here.
void RateUsLocalizationFacade::SetPreferredLanguage(const std::string& code) {
    _record->Data()->PreferredLanguageCode = code;
    _record->Write();
    if (_moduleTexts) ChooseModuleLanguage();
}

// Tries the player's preferred code first, then the detector's codes in their order. With "de"
// preferred and "fr", "en" detected, it takes "fr" if the module has no German. If nothing
// matches, the module's texts keep their language, but the flag makes the selection fall back to
// the host.
void RateUsLocalizationFacade::ChooseModuleLanguage() {
    std::vector<std::string> codes = _services.LanguageDetector->GetLocalizationCodes();
    codes.insert(codes.begin(), _record->Data()->PreferredLanguageCode);
    auto chosen = std::ranges::find_if(codes, [this](const std::string& code) { return HasLocalization(code); });
    _moduleHasSuchLanguage = chosen != codes.end();
    if (_moduleHasSuchLanguage) _moduleTexts->SetLanguage(*chosen);
}

bool RateUsLocalizationFacade::HasLocalization(const std::string& code) const {
    // No preference is stored as an empty code, which must not match, so that the search goes on
    // to the detected codes.
    if (code.empty()) return false;
    std::vector<std::string> parts;
    const std::string whole = presentation::LanguageCodes::Format(code, parts);
    // A regional code is also accepted on the strength of its first part: if that part is "pt",
    // texts for "pt" are enough when the whole code has none.
    return _moduleTexts->IsExist(whole) || (!parts.empty() && _moduleTexts->IsExist(parts.front()));
}

void RateUsLocalizationFacade::SelectLocalizationController() {
    // Texts and fonts are switched together, so the module's texts never go with the host's fonts.
    // A font that becomes ready later counts from the next call.
    if (_moduleHasSuchLanguage && _moduleFonts && _moduleFonts->IsFontReady()) {
        _currentController = _moduleTexts.get();
        _currentFontsController = _moduleFonts.get();
    } else {
        _currentController = _services.HostTexts;
        _currentFontsController = _services.HostFonts;
    }
    LocalizationListener->SetLocalizationController(_currentController);
}

// Copies the facade's current pair, so a later selection reaches this label only through another
// call. The controllers are set before the font and text are refreshed.
void RateUsLocalizedTmpTextField::SetLocalization(const RateUsLocalizationFacade& facade) {
    _localizationController = facade.CurrentController();
    _fontsController = facade.CurrentFontsController();
    FindElements();
    UpdateFonts();
    UpdateTextValue();
}

}  // namespace vellicor::engagement::rate_us

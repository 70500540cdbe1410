#pragma once

#include "core/localization/ILocalizationListener.h"
#include "engagement/rate_us/RateUsFonts.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/LocalizationTextFiles.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "storage/Bytes.h"

namespace vellicor::presentation {
class CultureInfoConfig;
class ILanguageDetector;
}  // namespace vellicor::presentation

namespace vellicor::engagement::rate_us {

class RateUsDataWrapper;

// The module's languages, in its remote bundle. The texts of a language lie there too, in languages/CODE.json.
class RateUsLocalizationConfig : public presentation::LocalizationFilesAsset<presentation::LocalizationTextFile> {
public:
    static void Describe(auto& fields) {
        fields.template Class<RateUsLocalizationConfig, Asset>();
        fields("files", &RateUsLocalizationConfig::FilesList);
        fields("useHindu", &RateUsLocalizationConfig::_useHindu);
        fields("useHijriCalendar", &RateUsLocalizationConfig::_useHijriCalendar);
    }
};

// Tells the module's windows the language of whichever texts they show, so that they are mirrored for Arabic.
class RateUsLocalizationListener : public Object, public ILocalizationListener {
public:
    void SetLocalizationController(Ref<presentation::LocalizationControllerBase> controller) { _texts = controller; }

    std::string GetLanguageCode() const override { return _texts ? _texts->GetActual() : ""; }
    std::string GetDefaultLanguageCode() const override { return _texts ? _texts->GetDefault() : ""; }
    bool IsArabic() const override { return _texts && _texts->IsArabic(); }

private:
    Ref<presentation::LocalizationControllerBase> _texts;
};

// The module downloads texts and fonts of its own, in more languages than the game may have. Its windows show these
// when they have the player's language and its font has arrived, and the game's otherwise.
class RateUsLocalizationFacade : public Object {
public:
    static constexpr const char* ResourceId = "rate_us_loc";

    struct Services {
        Ref<net::ResourcesProvider> Resources;
        std::shared_ptr<presentation::ILanguageDetector> LanguageDetector;
        Ref<presentation::LocalizationControllerBase> HostTexts;
        Ref<presentation::TmpFontsControllerBase> HostFonts;
        std::shared_ptr<presentation::CultureInfoConfig> Cultures;
        std::shared_ptr<RateUsFontsSettings> FontsSettings;
    };

    RateUsLocalizationFacade(Services services, std::shared_ptr<RateUsDataWrapper> record);

    void Initialize();                    // starts the download
    void SelectLocalizationController();  // call it before a window opens
    void SetPreferredLanguage(const std::string& code);
    void ResetPreferredLanguage() { SetPreferredLanguage({}); }

    const std::shared_ptr<RateUsLocalizationListener> LocalizationListener =
        std::make_shared<RateUsLocalizationListener>();
    // These are null until the first selection.
    Ref<presentation::LocalizationControllerBase> CurrentController() const { return _currentController; }
    Ref<presentation::TmpFontsControllerBase> CurrentFontsController() const { return _currentFontsController; }

private:
    void OnDownloaded(const storage::Bytes& bytes);
    void BuildModuleLocalization(const RateUsLocalizationConfig& config, const std::shared_ptr<Bundle>& bundle);
    void ChooseModuleLanguage();
    bool HasLocalization(const std::string& code) const;

    Services _services;
    std::shared_ptr<RateUsDataWrapper> _record;
    std::shared_ptr<presentation::LocalizationControllerBase> _moduleTexts;  // null until the bundle has arrived
    std::shared_ptr<RateUsFontsController> _moduleFonts;
    bool _moduleHasSuchLanguage = false;
    Ref<presentation::LocalizationControllerBase> _currentController;
    Ref<presentation::TmpFontsControllerBase> _currentFontsController;
};

// A label of the module's windows: it is given its texts and fonts, and doesn't look for the game's.
class RateUsLocalizedTmpTextField : public presentation::LocalizedTmpTextFieldV2 {
public:
    static void Describe(auto& fields) {
        fields.template Class<RateUsLocalizedTmpTextField, LocalizedTmpTextFieldV2>();
    }

    void SetLocalization(const RateUsLocalizationFacade& facade);  // takes its font and text anew

protected:
    void CreateLocalizationController() override {}
    void CreateFontsController() override {}
};

}  // namespace vellicor::engagement::rate_us

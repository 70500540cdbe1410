/*
 * Answers text and language queries for the application by asking one main provider and, for
 * texts, the added providers as well. SetLanguage drives a change: the main provider settles on a
 * code, the added providers follow it, the number formatter is configured again, and then
 * OnLanguageChange is raised. Initialize has to run once before numbers can be formatted, unless a
 * formatter is set by hand. The language queries go straight to the main provider, so nothing
 * about the language is stored here.
 */
#include "presentation/localization/LocalizationControllerBase.h"

#include "engine/Application.h"
#include "presentation/localization/AdditionalProvidersManager.h"
#include "presentation/localization/CultureNumberFormatter.h"
#include "presentation/localization/ILocalizationFileProvider.h"

namespace vellicor::presentation {

namespace {

// Held as shared state of the application, so that Instance and MakeCurrent reach the same
// reference.
struct CurrentLocalization {
    Ref<LocalizationControllerBase> Instance;
};

}  // namespace

// The manager of added providers exists from the start, while the number formatter stays null
// until Initialize or SetNumberFormatter.
LocalizationControllerBase::LocalizationControllerBase(std::shared_ptr<ILocalizationFileProvider> provider)
    : _provider(std::move(provider)), _providersManager(std::make_unique<AdditionalProvidersManager>()) {}

// Defined here because the header just declares AdditionalProvidersManager, and a unique_ptr needs
// the full type to delete it.
LocalizationControllerBase::~LocalizationControllerBase() = default;

// Gives null without touching App() when no application is running, so callers have to check the
// result.
LocalizationControllerBase* LocalizationControllerBase::Instance() {
    return Application::Running() ? App().Shared<CurrentLocalization>().Instance.Get() : nullptr;
}

// A later call by another controller replaces the earlier one. LocalizationController calls this
// before the base Initialize, so that whoever hears the first OnLanguageChange already finds it
// through Instance.
void LocalizationControllerBase::MakeCurrent() {
    App().Shared<CurrentLocalization>().Instance = this;
}

// Has to come after Initialize to last, since Initialize puts a formatter of its own in place.
void LocalizationControllerBase::SetNumberFormatter(std::unique_ptr<CultureNumberFormatter> formatter) {
    _numberFormatter = std::move(formatter);
}

// Does nothing on a second call after the first has finished. The culture is configured before the
// event, so that listeners which format numbers get the new settings.
void LocalizationControllerBase::Initialize() {
    if (_isInitialized) return;
    _numberFormatter = std::make_unique<CultureNumberFormatter>(_provider.get());
    _numberFormatter->ConfigureCultureInfo();
    OnLanguageChange();
    _isInitialized = true;
}

std::string LocalizationControllerBase::GetValueByKey(const std::string& key) const {
    return GetValueByKey(key, true);
}

// The main provider wins over the added ones, and the first added provider that knows the key ends
// the search. A key that is not found gives an empty text, which the caller cannot tell from a
// text that is empty.
std::string LocalizationControllerBase::GetValueByKey(const std::string& key, bool useAdditionalAsFallback) const {
    std::string value;
    if (_provider->TryGetValue(key, value) || !useAdditionalAsFallback) return value;
    for (const auto& provider : _providersManager->Providers()) {
        if (provider->TryGetValue(key, value)) return value;
    }
    return {};
}

// Turns the usual order round: the group comes first, then the main provider. An unknown group is
// treated like one without the key. Passing false at the end keeps other groups out, so a key that
// only another group knows gives an empty text.
std::string LocalizationControllerBase::GetValueByKey(const std::string& key, const std::string& type,
                                                      bool useMainAsFallback) const {
    std::string value;
    if (const auto* group = _providersManager->Group(type)) {
        for (const auto& provider : *group) {
            if (provider->TryGetValue(key, value)) return value;
        }
    }
    return useMainAsFallback ? GetValueByKey(key, false) : std::string();
}

std::vector<std::string> LocalizationControllerBase::GetLanguagesList() const {
    return _provider->GetLanguagesList();
}
std::vector<std::string> LocalizationControllerBase::GetLanguagesListUnique() const {
    return _provider->GetLanguagesListUnique();
}
std::vector<LocalizationLanguage> LocalizationControllerBase::GetLanguages() const {
    return _provider->GetLanguages();
}
std::vector<LocalizationLanguage> LocalizationControllerBase::GetLanguagesUnique() const {
    return _provider->GetLanguagesUnique();
}
std::vector<std::string> LocalizationControllerBase::GetAllFileCodes() const {
    return _provider->GetAllFileCodes();
}
std::string LocalizationControllerBase::GetActual() const {
    return _provider->GetActualCode();
}
std::string LocalizationControllerBase::GetActualFileCode() const {
    return _provider->GetActualFileCode();
}
std::string LocalizationControllerBase::GetDefault() const {
    return _provider->GetDefaultCode();
}
bool LocalizationControllerBase::IsExist(const std::string& language) const {
    return _provider->IsExist(language);
}
bool LocalizationControllerBase::IsArabic() const {
    return _provider->IsArabic();
}
bool LocalizationControllerBase::UseHindu() const {
    return _provider->UseHindu();
}
bool LocalizationControllerBase::UseHijriCalendar() const {
    return _provider->UseHijriCalendar();
}

// An empty code or the one already in use changes nothing and raises no event.
void LocalizationControllerBase::SetLanguage(const std::string& languageCode) {
    if (languageCode.empty() || languageCode == _provider->GetActualCode()) return;
    _provider->SetActualLocalization(languageCode);
    // The provider may settle on another code than the one asked for, for example its default. The
    // added providers get the settled code so that they follow the main texts; the requested one
    // is passed on only if the main provider has none.
    std::string settled = _provider->GetActualCode();
    // A provider may change the list while it is told.
    for (const auto& provider : std::vector(_providersManager->Providers())) {
        provider->SetLanguageCode(settled.empty() ? languageCode : settled);
    }
    if (_numberFormatter) _numberFormatter->ConfigureCultureInfo();  // otherwise Initialize does it
    // Raised last, because listeners read the language, texts and number format back from this
    // controller.
    OnLanguageChange();
}

// Null and providers without files are refused before the manager sees them. The answers of
// HasLanguageCode are dropped on purpose, as the call is made for its loading alone.
bool LocalizationControllerBase::TryAddAdditionalProvider(std::shared_ptr<IAdditionalLocalizationProvider> provider) {
    if (!provider || !provider->HasAnyLanguageFile()) return false;
    // Asked once, so that it reads its languages now rather than in the middle of a game.
    for (const std::string& code : GetLanguagesListUnique()) provider->HasLanguageCode(code);
    return _providersManager->Add(provider);
}

bool LocalizationControllerBase::TryRemoveProvider(const std::string& type) {
    return _providersManager->Remove(type);
}

bool LocalizationControllerBase::TryRemoveProvider(const std::string& type, const std::string& providerName) {
    return _providersManager->Remove(type, providerName);
}

// True as long as the manager has a group for the type, whatever the providers in it are called.
bool LocalizationControllerBase::HasProvider(const std::string& type) const {
    return _providersManager->Group(type) != nullptr;
}

bool LocalizationControllerBase::HasProvider(const std::string& type, const std::string& providerName) const {
    return _providersManager->Has(type, providerName);
}

}  // namespace vellicor::presentation

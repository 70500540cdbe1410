/*
 * Answers theme lookups for the whole run and spreads the news of a theme change. A static lookup
 * finds the current manager, asks its catalogue for the current theme and then turns to the
 * registered providers. The manager, the providers and the change event sit in one object shared
 * through the application, so listeners and providers do not depend on a particular manager. The
 * number of the current theme is kept by the data controller, which reports changes through the
 * callback it gets on construction.
 */
#include "presentation/themes/ThemeManager.h"

#include <algorithm>

#include "engine/Application.h"
#include "presentation/themes/ThemeSettings.h"
#include "presentation/themes/ThemesDataController.h"

namespace vellicor::presentation {

namespace {

// What all managers of a run share.
struct ThemesRun {
    // The manager whose Init ran last. A later Init replaces it, while providers and listeners
    // stay as they are.
    Ref<ThemeManager> Instance;
    std::vector<std::shared_ptr<IThemeProvider>> Providers;
    Event<> OnThemeChanged;
};

ThemesRun& Run() {
    return App().Shared<ThemesRun>();
}

template <class Ask>
bool AskProviders(Ask ask) {
    auto providers = Run().Providers;  // a provider may take itself off the list
    // Stops at the first provider that answers true, so among providers the one registered earlier
    // wins.
    return std::ranges::any_of(providers, ask);
}

}  // namespace

// The callback captures this, which stays valid because the manager owns the controller and can be
// neither copied nor moved.
ThemeManager::ThemeManager()
    : _dataController(std::make_unique<ThemesDataController>([this](int theme) { ThemeChanged(theme); })) {}

// Defined here because the header only declares ThemesDataController, and unique_ptr needs the
// complete type to delete it.
ThemeManager::~ThemeManager() = default;

void ThemeManager::Init(std::shared_ptr<ThemesCatalog> catalog, IDataProvider* migrationDataProvider) {
    _dataController->Load(migrationDataProvider);
    _catalog = std::move(catalog);
    // Set last, so that static lookups reach this manager only once its theme is loaded and its
    // catalogue is in place.
    Run().Instance = this;
}

ThemeManager* ThemeManager::Instance() {
    // Run() goes through App(), so the application is checked first.
    return Application::Running() ? Run().Instance.Get() : nullptr;
}

bool ThemeManager::GetColorStatic(const std::string& key, Color& color) {
    color = Clear;
    ThemeManager* manager = Instance();
    if (!manager) return false;
    // The catalogue has the first word, including its own fallback to the default theme; providers
    // merely fill gaps. A provider that answers false should leave the colour untouched, as
    // nothing resets it afterwards.
    return manager->GetColor(key, color) || AskProviders([&](const auto& p) { return p->GetColor(key, color); });
}

bool ThemeManager::GetSpriteStatic(const std::string& key, std::shared_ptr<Sprite>& sprite) {
    sprite = nullptr;
    ThemeManager* manager = Instance();
    if (!manager) return false;
    return manager->GetSprite(key, sprite) || AskProviders([&](const auto& p) { return p->GetSprite(key, sprite); });
}

bool ThemeManager::GetSpriteExtendedStatic(const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu) {
    sprite = nullptr;
    ppu = 1;
    ThemeManager* manager = Instance();
    if (!manager) return false;
    return manager->GetSpriteExtended(key, sprite, ppu) ||
           AskProviders([&](const auto& p) { return p->GetSpriteExtended(key, sprite, ppu); });
}

bool ThemeManager::GetStateStatic(const std::string& key, bool& state) {
    state = false;
    ThemeManager* manager = Instance();
    if (!manager) return false;
    return manager->GetState(key, state) || AskProviders([&](const auto& p) { return p->GetState(key, state); });
}

int ThemeManager::ThemeStatic() {
    ThemeManager* manager = Instance();
    return manager ? manager->Theme() : -1;
}

void ThemeManager::SetThemeStatic(int theme) {
    if (ThemeManager* manager = Instance()) manager->SetTheme(theme);
}

std::string ThemeManager::ThemeName() {
    ThemeManager* manager = Instance();
    if (!manager || !manager->_catalog) return {};
    int theme = manager->Theme();
    const auto& themes = manager->_catalog->Themes;
    // The current number may lie outside of the catalogue or point to an empty entry. Both give an
    // empty name here, whereas value lookups treat an empty entry as the default theme.
    bool isThere = theme >= 0 && theme < static_cast<int>(themes.size()) && themes[static_cast<size_t>(theme)];
    return isThere ? themes[static_cast<size_t>(theme)]->ThemeName : std::string();
}

int ThemeManager::ThemeCount() {
    ThemeManager* manager = Instance();
    // Empty entries are counted too; a manager without a catalogue also gives −1.
    return manager && manager->_catalog ? static_cast<int>(manager->_catalog->Themes.size()) : -1;
}

Event<>& ThemeManager::OnThemeChanged() {
    return Run().OnThemeChanged;
}

void ThemeManager::RegisterThemeProvider(const std::shared_ptr<IThemeProvider>& themeProvider) {
    auto& providers = Run().Providers;
    // Null and repeated registrations are ignored, so a provider is told of a change once and a
    // single unregistration removes it.
    if (themeProvider && std::ranges::find(providers, themeProvider) == providers.end()) {
        providers.push_back(themeProvider);
    }
}

bool ThemeManager::UnregisterThemeProvider(const std::shared_ptr<IThemeProvider>& themeProvider) {
    return std::erase(Run().Providers, themeProvider) > 0;
}

int ThemeManager::Theme() const {
    return _dataController->CurrentTheme();
}

void ThemeManager::SetTheme(int theme) {
    _dataController->SetCurrentTheme(theme);
}

bool ThemeManager::GetColor(const std::string& key, Color& color) const {
    return _catalog && _catalog->GetColor(Theme(), key, color);
}
bool ThemeManager::GetSprite(const std::string& key, std::shared_ptr<Sprite>& sprite) const {
    return _catalog && _catalog->GetSprite(Theme(), key, sprite);
}
bool ThemeManager::GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu) const {
    return _catalog && _catalog->GetSpriteExtended(Theme(), key, sprite, ppu);
}
bool ThemeManager::GetState(const std::string& key, bool& state) const {
    return _catalog && _catalog->GetState(Theme(), key, state);
}

void ThemeManager::ThemeChanged(int theme) {
    if (_catalog && theme >= 0 && theme < static_cast<int>(_catalog->Themes.size())) {
        // Holding the settings by shared_ptr keeps the name alive even if a provider causes the
        // catalogue to be replaced during the loop.
        if (std::shared_ptr<ThemeSettings> settings = _catalog->Themes[static_cast<size_t>(theme)]) {
            // Loops over a copy, because a provider may register or unregister while it is being
            // told.
            for (const auto& provider : std::vector(Run().Providers)) provider->ThemeChanged(settings->ThemeName);
        }
    }
    // Comes after the providers, so that listeners who look values up again meet providers that
    // already know the new theme. It is raised even when the number has no entry in the catalogue
    // and no provider was told.
    InvokeThemeChange();
}

}  // namespace vellicor::presentation

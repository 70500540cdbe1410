/*
 * Connects a bundle's colours to the game's current theme. The provider is told the theme's name
 * when it is set and again at each change, which needs Initialize to have been called.
 */
#include "liveops/tournaments/content/TournamentsThemes.h"

#include "presentation/themes/ThemeManager.h"

namespace vellicor::tournaments {

Color AppThemeColor(TournamentsThemeColorsKey key) {
    return presentation::ThemeManager::ColorOf(key);
}

void TournamentsThemesController::Initialize() {
    presentation::ThemeManager::OnThemeChanged().Add(this, &TournamentsThemesController::OnThemeChanged);
}

void TournamentsThemesController::SetProvider(std::shared_ptr<TournamentsThemesProvider> themesProvider) {
    _themesProvider = std::move(themesProvider);
    // The change event won't fire for a theme that is already active, so a new provider gets its
    // name here.
    OnThemeChanged();
}

void TournamentsThemesController::OnThemeChanged() {
    if (_themesProvider) _themesProvider->SetTheme(presentation::ThemeManager::ThemeName());
}

std::optional<Color> TournamentsThemesController::GetColor(const std::string& key, bool useDefaultAsFallback) const {
    if (!_themesProvider) return std::nullopt;
    const std::optional<Color> own = _themesProvider->FindColor(key);
    // The bundle's own colour wins; the global source is asked only if the bundle has none and the
    // caller allows it.
    return own || !useDefaultAsFallback ? own : Global()->FindColor(key);
}

}  // namespace vellicor::tournaments

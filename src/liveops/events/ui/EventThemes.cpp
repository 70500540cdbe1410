/*
 * Picks the setting that fits the game's theme and answers lookups of colours, sprites and flags
 * from it. Until SetTheme has found a setting, each lookup returns nullopt.
 */
#include "liveops/events/ui/EventThemes.h"

#include <algorithm>

namespace vellicor::events {

void CommonEventThemesProviderSimpleScriptableStrings::SetTheme(const std::string& themeName) {
    auto pair = std::ranges::find(Themes, themeName, &ThemePair::Key);
    // An exact name beats the default, wherever each stands in the list. With "Dark" and a default
    // "Light", the name "Blue" selects "Light"; without a default nothing is selected, and the
    // previous theme is dropped too.
    if (pair == Themes.end()) pair = std::ranges::find(Themes, true, &ThemePair::IsDefault);
    _current = pair == Themes.end() ? nullptr : pair->Theme;
}

std::optional<Color> CommonEventThemesProviderSimpleScriptableStrings::FindColor(const std::string& key) const {
    Color color;
    return _current && _current->GetColor(key, color) ? std::optional(color) : std::nullopt;
}

std::optional<ThemeSprite> CommonEventThemesProviderSimpleScriptableStrings::FindSprite(const std::string& key) const {
    ThemeSprite sprite;
    const bool isFound = _current && _current->GetSpriteExtended(key, sprite.Picture, sprite.Ppu);
    return isFound ? std::optional(sprite) : std::nullopt;
}

std::optional<bool> CommonEventThemesProviderSimpleScriptableStrings::FindState(const std::string& key) const {
    bool state = false;
    // An absent key gives nullopt and a stored false gives false, so a caller can fall back for
    // the first alone.
    return _current && _current->GetValue(key, state) ? std::optional(state) : std::nullopt;
}

}  // namespace vellicor::events

/*
 * Finds theme values by key through several layers of fallback. The catalogue picks the theme for
 * an index and asks it; the theme asks its settings in order and then, for colours and sprites,
 * its common lists. If the key is still missing, the catalogue repeats the search in the default
 * theme. The result of a lookup tells whether the key exists, and the value travels through
 * reference parameters that a miss overwrites with an empty value.
 */
#include "presentation/themes/ThemeSettings.h"

#include <algorithm>

namespace vellicor::presentation {

namespace {

template <class Data>
const Data* FindKey(const std::vector<Data>& list, const std::string& key) {
    // The first of several entries with the same key wins. The pointer leads into the list and is
    // valid only until the list changes.
    auto found = std::ranges::find(list, key, &Data::Key);
    return found == list.end() ? nullptr : &*found;
}

template <class Data>
const Data* FindKey(const std::vector<Data>& list, std::unordered_map<std::string, const Data*>& table,
                    const std::string& key) {
    // The table is filled at the first lookup and then reused. It stores pointers into the list,
    // so the list must not change after that, or the table would have to be cleared. An empty list
    // leaves the table empty, and filling it again costs nothing.
    if (table.empty()) {
        // emplace keeps the entry that is already there, so the first duplicate wins, just as in
        // the linear search.
        for (const Data& data : list) table.emplace(data.Key, &data);
    }
    auto found = table.find(key);
    return found == table.end() ? nullptr : found->second;
}

// A miss clears the old colour instead of leaving it. The answer depends on the entry and not on
// its value: a stored clear black counts as found.
bool Write(const ThemeDataColor* found, Color& color) {
    color = found ? found->Value : Clear;
    return found != nullptr;
}

// An entry whose sprite is null still counts as found and ends the search. Without an entry the
// multiplier is 1, which leaves sizes unscaled.
bool Write(const ThemeDataSprite* found, std::shared_ptr<Sprite>& sprite, float* ppu = nullptr) {
    sprite = found ? found->Value : nullptr;
    if (ppu) *ppu = found ? found->PPUMultiplier : 1;
    return found != nullptr;
}

// Asks the modules' settings in order, then says what the common values have.
template <class Ask, class Last>
bool AskSettings(const std::vector<std::shared_ptr<AbstractThemeSettingBase>>& settings, Ask ask, Last last) {
    // Empty entries are skipped. With the settings null, A and B, where only B has the key, A
    // answers false, B answers true, and the common values are not asked.
    return std::ranges::any_of(settings, [&](const auto& setting) { return setting && ask(*setting); }) || last();
}

}  // namespace

bool ThemeStringKeysSetting::GetColor(const std::string& key, Color& color) const {
    return Write(FindKey(_colors, key), color);
}
bool ThemeStringKeysSetting::GetSprite(const std::string& key, std::shared_ptr<Sprite>& sprite) const {
    return Write(FindKey(_sprites, key), sprite);
}
bool ThemeStringKeysSetting::GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& sprite,
                                               float& ppu) const {
    return Write(FindKey(_sprites, key), sprite, &ppu);
}
bool ThemeStringKeysSetting::GetValue(const std::string& key, bool& value) const {
    const ThemeDataBool* found = FindKey(_states, key);
    // A missing flag and a flag stored as false both write false; only the returned answer tells
    // them apart.
    value = found && found->Value;
    return found != nullptr;
}

bool AbstractThemeSettingEnumBased::GetColor(const std::string& key, Color& color) const {
    return Write(FindKey(_colors, _colorsPerKey, key), color);
}
bool AbstractThemeSettingEnumBased::GetSprite(const std::string& key, std::shared_ptr<Sprite>& sprite) const {
    return Write(FindKey(_sprites, _spritesPerKey, key), sprite);
}
bool AbstractThemeSettingEnumBased::GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& sprite,
                                                      float& ppu) const {
    return Write(FindKey(_sprites, _spritesPerKey, key), sprite, &ppu);
}

bool ThemeSettings::GetColor(const std::string& key, Color& color) const {
    return AskSettings(
        Settings, [&](const auto& setting) { return setting.GetColor(key, color); },
        [&] { return Write(FindKey(CommonColors, key), color); });
}
bool ThemeSettings::GetSprite(const std::string& key, std::shared_ptr<Sprite>& sprite) const {
    return AskSettings(
        Settings, [&](const auto& setting) { return setting.GetSprite(key, sprite); },
        [&] { return Write(FindKey(CommonSprites, key), sprite); });
}
bool ThemeSettings::GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu) const {
    return AskSettings(
        Settings, [&](const auto& setting) { return setting.GetSpriteExtended(key, sprite, ppu); },
        [&] { return Write(FindKey(CommonSprites, key), sprite, &ppu); });
}
bool ThemeSettings::GetState(const std::string& key, bool& state) const {
    auto ask = [&](const AbstractThemeSettingBase& setting) {
        // Flags are optional for a setting: one that does not implement IThemeSettings<bool> gives
        // null here and is passed over.
        auto* flags = dynamic_cast<const IThemeSettings<bool>*>(&setting);
        return flags && flags->GetValue(key, state);
    };
    // There is no common list of flags, so the last step is an assignment on purpose: it clears
    // the state and, being false, also reports the miss.
    return AskSettings(Settings, ask, [&] { return state = false; });
}

const ThemeSettings* ThemesCatalog::ThemeAt(int index) const {
    bool isThere = index >= 0 && index < static_cast<int>(Themes.size());
    return isThere ? Themes[static_cast<size_t>(index)].get() : nullptr;
}

// Returns null for an index outside of the catalogue. An empty entry is the default theme.
const ThemeSettings* ThemesCatalog::ThemeOrDefault(int index) const {
    if (index < 0 || index >= static_cast<int>(Themes.size())) return nullptr;
    const ThemeSettings* theme = ThemeAt(index);
    // If the default entry is empty or its index lies outside, the result is null here as well.
    return theme ? theme : ThemeAt(DefaultThemeIndex);
}

// Values is deduced from both the method pointer and the arguments, so one body serves a colour, a
// flag, or a sprite together with its multiplier.
template <class... Values>
bool ThemesCatalog::GetValue(int currentTheme, const std::string& key,
                             bool (ThemeSettings::*get)(const std::string&, Values&...) const,
                             Values&... values) const {
    ((values = Values()), ...);
    const ThemeSettings* theme = ThemeOrDefault(currentTheme);
    const ThemeSettings* defaultTheme = ThemeAt(DefaultThemeIndex);
    if (!theme) return false;
    if ((theme->*get)(key, values...)) return true;
    // The default theme is asked only if it is a different one. With default index 0 and an empty
    // entry at 2, index 2 already resolves to theme 0, and a second search would merely repeat the
    // first.
    return theme != defaultTheme && defaultTheme && (defaultTheme->*get)(key, values...);
}

bool ThemesCatalog::GetColor(int currentTheme, const std::string& key, Color& color) const {
    color = Clear;
    // An index without a theme stops here, so the colour stays Clear and does not become the
    // Color() that GetValue starts from.
    return ThemeOrDefault(currentTheme) && GetValue(currentTheme, key, &ThemeSettings::GetColor, color);
}
bool ThemesCatalog::GetSprite(int currentTheme, const std::string& key, std::shared_ptr<Sprite>& sprite) const {
    return GetValue(currentTheme, key, &ThemeSettings::GetSprite, sprite);
}
bool ThemesCatalog::GetSpriteExtended(int currentTheme, const std::string& key, std::shared_ptr<Sprite>& sprite,
                                      float& ppu) const {
    return GetValue(currentTheme, key, &ThemeSettings::GetSpriteExtended, sprite, ppu);
}
bool ThemesCatalog::GetState(int currentTheme, const std::string& key, bool& state) const {
    return GetValue(currentTheme, key, &ThemeSettings::GetState, state);
}

bool ThemesCatalog::GetStatusBarStyle(int currentTheme, bool useDefault, platform::StatusBarStyle& style) const {
    style = platform::StatusBarStyle::Default;
    const ThemeSettings* theme = ThemeOrDefault(currentTheme);
    // The fallback here concerns the whole theme: the default theme's style is used if the entry
    // is empty, and an index outside of the catalogue leaves Default and returns false.
    if (theme) style = theme->GetStatusBar(useDefault);
    return theme != nullptr;
}

}  // namespace vellicor::presentation

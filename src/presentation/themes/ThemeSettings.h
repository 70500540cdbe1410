/*
 * Defines the data of the themes and the look-ups on it: a catalog holds themes, and a theme holds
 * common colours and sprites besides a list of settings. A look-up starts at the catalog with a
 * theme index and a key, and the answer comes back as a bool, with the value in an out parameter.
 * The static Describe templates tell a visitor the class, its base and the string names of its
 * fields.
 */
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/drawing/Sprite.h"
#include "platform/utils/IJexoUtils.h"

namespace vellicor::presentation {

// One colour entry. Entries are kept in vectors, so the type itself does not stop two of them from
// having the same key.
struct ThemeDataColor {
    std::string Key;
    Color Value = Clear;

    // The strings are independent of the member names: renaming a member leaves the described name
    // alone, while changing a string changes the name that the visitor is given. As auto& makes
    // this a template, the body belongs in the header.
    static void Describe(auto& fields) {
        fields.template Class<ThemeDataColor>();
        fields("key", &ThemeDataColor::Key);
        fields("value", &ThemeDataColor::Value);
    }
};

// One sprite entry. It shares ownership of the sprite, so a pointer that was copied out of it
// stays valid after the entry is gone.
struct ThemeDataSprite {
    std::string Key;
    std::shared_ptr<Sprite> Value;
    // Neutral by default. ThemedSprite::Put turns a multiplier of 0 into 1, so 0 and 1 give the
    // same image, while 2 is passed on as 2.
    float PPUMultiplier = 1;

    static void Describe(auto& fields) {
        fields.template Class<ThemeDataSprite>();
        fields("key", &ThemeDataSprite::Key);
        fields("value", &ThemeDataSprite::Value);
        fields("ppuMultiplier", &ThemeDataSprite::PPUMultiplier);
    }
};

// One flag. Colours, sprites and flags are kept in separate lists, so the same key may stand in
// each of them without a clash.
struct ThemeDataBool {
    std::string Key;
    bool Value = false;

    static void Describe(auto& fields) {
        fields.template Class<ThemeDataBool>();
        fields("key", &ThemeDataBool::Key);
        fields("value", &ThemeDataBool::Value);
    }
};

// What one module adds to a theme. Look-ups answer whether the key was found, and write the empty value if not: clear
// black, no sprite, multiplier 1.
class AbstractThemeSettingBase : public Asset {
public:
    static void Describe(auto& fields) { fields.template Class<AbstractThemeSettingBase, Asset>(); }

    // Stays pure down to ThemeSettingBase, so a module's class can't be created until it returns a
    // name.
    virtual std::string SettingName() const = 0;
    virtual bool GetColor(const std::string& key, Color& color) const = 0;
    virtual bool GetSprite(const std::string& key, std::shared_ptr<Sprite>& sprite) const = 0;
    // Gives the sprite and its multiplier through one call, so the caller need not match the two
    // afterwards.
    virtual bool GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu) const = 0;
};

// A setting that holds other values, too. Flags come from those that hold bools.
template <class T>
class IThemeSettings {
public:
    // This interface has no tie to Asset, so it needs a virtual destructor of its own for a
    // setting that is deleted through it.
    virtual ~IThemeSettings() = default;
    // The type is fixed per interface, so one setting can implement it for several types, with an
    // overload of GetValue for each.
    virtual bool GetValue(const std::string& key, T& value) const = 0;
};

// Any keys; the first entry with a key counts.
class ThemeStringKeysSetting : public AbstractThemeSettingBase, public IThemeSettings<bool> {
public:
    // Names one base although the class has two: IThemeSettings<bool> holds no fields to describe.
    static void Describe(auto& fields) {
        fields.template Class<ThemeStringKeysSetting, AbstractThemeSettingBase>();
        fields("settingName", &ThemeStringKeysSetting::_settingName);
        fields("colors", &ThemeStringKeysSetting::_colors);
        fields("sprites", &ThemeStringKeysSetting::_sprites);
        fields("states", &ThemeStringKeysSetting::_states);
    }

    // The name comes from the data here, whereas the modules' settings return theirs from code.
    std::string SettingName() const override { return _settingName; }
    bool GetColor(const std::string& key, Color& color) const override;
    bool GetSprite(const std::string& key, std::shared_ptr<Sprite>& sprite) const override;
    bool GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu) const override;
    bool GetValue(const std::string& key, bool& value) const override;

private:
    std::string _settingName;
    // The order of the entries is part of the data: with red before blue under the same key,
    // swapping the two changes the answer.
    std::vector<ThemeDataColor> _colors;
    std::vector<ThemeDataSprite> _sprites;
    std::vector<ThemeDataBool> _states;
};

// Keys of a module's enumerations, by their names. Answered from tables that are built once.
class AbstractThemeSettingEnumBased : public AbstractThemeSettingBase {
public:
    // The two tables are left out, as they can be derived from the lists.
    static void Describe(auto& fields) {
        fields.template Class<AbstractThemeSettingEnumBased, AbstractThemeSettingBase>();
        fields("colors", &AbstractThemeSettingEnumBased::_colors);
        fields("sprites", &AbstractThemeSettingEnumBased::_sprites);
    }

    bool GetColor(const std::string& key, Color& color) const override;
    bool GetSprite(const std::string& key, std::shared_ptr<Sprite>& sprite) const override;
    bool GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu) const override;

private:
    // The tables below hold pointers to entries, not copies. Once they are built, adding, removing
    // or moving entries would leave those pointers dangling.
    std::vector<ThemeDataColor> _colors;
    std::vector<ThemeDataSprite> _sprites;
    // Mutable, because the look-ups that are answered from these tables are const.
    mutable std::unordered_map<std::string, const ThemeDataColor*> _colorsPerKey;
    mutable std::unordered_map<std::string, const ThemeDataSprite*> _spritesPerKey;
};

// Modules derive theirs from this and add its name:
//
//     class ThemeSettingsUiElements : public ThemeSettingBase<UiElementsThemeColorKey, UiElementsThemeSpriteKey> {
//         static void Describe(auto& fields) {
//             fields.template Class<ThemeSettingsUiElements, AbstractThemeSettingEnumBased>();
//         }
//         std::string SettingName() const override { return "UiElements"; }
//     };
template <class ColorKeys, class SpriteKeys>
class ThemeSettingBase : public AbstractThemeSettingEnumBased {
public:
    using ColorKey = ColorKeys;
    using SpriteKey = SpriteKeys;
};

// One theme: colours and sprites for everybody, and the modules' settings, which are asked first.
class ThemeSettings : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemeSettings, Asset>();
        fields("themeName", &ThemeSettings::ThemeName);
        fields("defaultStatusBarStyle", &ThemeSettings::DefaultStatusBarStyle);
        fields("alternativeStatusBarStyle", &ThemeSettings::AlternativeStatusBarStyle);
        fields("commonColors", &ThemeSettings::CommonColors);
        fields("commonSprites", &ThemeSettings::CommonSprites);
        fields("settings", &ThemeSettings::Settings);
    }

    std::string ThemeName;
    // The braces value-initialise the style, so a theme whose data give none still has a defined
    // one.
    platform::StatusBarStyle DefaultStatusBarStyle{};
    platform::StatusBarStyle AlternativeStatusBarStyle{};
    std::vector<ThemeDataColor> CommonColors;
    std::vector<ThemeDataSprite> CommonSprites;
    // Pointers to the abstract base let settings of different classes share one list.
    std::vector<std::shared_ptr<AbstractThemeSettingBase>> Settings;

    // Chooses between the two styles of this theme; useDefault has nothing to do with the
    // catalog's default theme.
    platform::StatusBarStyle GetStatusBar(bool useDefault) const {
        return useDefault ? DefaultStatusBarStyle : AlternativeStatusBarStyle;
    }
    // The caller gives a key but not the setting it belongs to, so the keys of the settings and of
    // the common lists share one space of names.
    bool GetColor(const std::string& key, Color& color) const;
    bool GetSprite(const std::string& key, std::shared_ptr<Sprite>& sprite) const;
    bool GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu) const;
    // There is no common list of flags, so a flag has to come from one of the settings.
    bool GetState(const std::string& key, bool& state) const;
};

// All themes. What a theme lacks, the default one answers.
class ThemesCatalog : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemesCatalog, Asset>();
        fields("defaultThemeIndex", &ThemesCatalog::DefaultThemeIndex);
        fields("themes", &ThemesCatalog::Themes);
    }

    // A position in Themes, so it must be kept in step with the list. With three themes and index
    // 2, removing the first one would make it point past the end.
    int DefaultThemeIndex = 0;
    std::vector<std::shared_ptr<ThemeSettings>> Themes;  // some may be null

    bool GetColor(int currentTheme, const std::string& key, Color& color) const;
    bool GetSprite(int currentTheme, const std::string& key, std::shared_ptr<Sprite>& sprite) const;
    // Outside of every theme the multiplier is 0.
    bool GetSpriteExtended(int currentTheme, const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu) const;
    bool GetState(int currentTheme, const std::string& key, bool& state) const;
    bool GetStatusBarStyle(int currentTheme, bool useDefault, platform::StatusBarStyle& style) const;

private:
    // Returns a pointer that owns nothing, since the list keeps the theme alive, and that can be
    // null, as entries of the list can be.
    const ThemeSettings* ThemeAt(int index) const;
    const ThemeSettings* ThemeOrDefault(int index) const;
    // Takes a pointer to one of the look-ups of ThemeSettings, and Values are the types of its out
    // parameters. For GetColor that is Color; for GetSpriteExtended it is the sprite pointer and a
    // float. One body thus fits the four look-ups that take a key.
    template <class... Values>
    bool GetValue(int currentTheme, const std::string& key,
                  bool (ThemeSettings::*get)(const std::string&, Values&...) const, Values&... values) const;
};

}  // namespace vellicor::presentation

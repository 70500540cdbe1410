#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "presentation/themes/IColorSource.h"
#include "presentation/themes/ThemeSettings.h"

namespace vellicor::events {

struct ThemeSprite {
    std::shared_ptr<Sprite> Picture;
    float Ppu = 1;  // the multiplier of its pixels per unit
};

// Colours, sprites and flags by key. The one that a popup or a component is handed stands for one event, so that it
// needs no ids.
class IFastThemesAccess : public presentation::IColorSource {
public:
    virtual std::optional<ThemeSprite> FindSprite(const std::string& key) const = 0;
    virtual std::optional<bool> FindState(const std::string& key) const = 0;
    bool IsOn(const std::string& key) const final { return FindState(key).value_or(false); }
};

// The values that an event's package brings. They depend on the game's theme.
class IEventThemesProvider : public IFastThemesAccess {
public:
    virtual void SetTheme(const std::string& themeName) = 0;
};

// The themes asset of a package: one setting for each theme of the game, and a default for the others.
//
//     <CommonEventThemesProviderSimpleScriptableStrings><themes><item isDefault="true" theme="Colors"/></themes></…>
class CommonEventThemesProviderSimpleScriptableStrings : public Asset, public IEventThemesProvider {
public:
    struct ThemePair {
        static void Describe(auto& fields) {
            fields.template Class<ThemePair>();
            fields("key", &ThemePair::Key);
            fields("isDefault", &ThemePair::IsDefault);
            fields("theme", &ThemePair::Theme);
        }

        std::string Key;  // the name of the game's theme
        bool IsDefault = false;
        std::shared_ptr<presentation::ThemeStringKeysSetting> Theme;
    };

    static void Describe(auto& fields) {
        fields.template Class<CommonEventThemesProviderSimpleScriptableStrings, Asset>();
        fields("themes", &CommonEventThemesProviderSimpleScriptableStrings::Themes);
    }

    std::vector<ThemePair> Themes;

    void SetTheme(const std::string& themeName) override;
    std::optional<Color> FindColor(const std::string& key) const override;
    std::optional<ThemeSprite> FindSprite(const std::string& key) const override;
    std::optional<bool> FindState(const std::string& key) const override;

private:
    std::shared_ptr<presentation::ThemeStringKeysSetting> _current;
};

}  // namespace vellicor::events

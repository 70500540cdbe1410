#pragma once

#include <memory>
#include <string>
#include <type_traits>
#include <vector>

#include "core/data/IDataProvider.h"
#include "engine/EnumNames.h"
#include "engine/Event.h"
#include "engine/Math.h"

namespace vellicor::engine {
class Sprite;
}

namespace vellicor::presentation {

class ThemesCatalog;
class ThemesDataController;

// Values that a module supplies where the catalogue has none.
class IThemeProvider {
public:
    virtual ~IThemeProvider() = default;

    virtual bool GetColor(const std::string& key, Color& themeColor) = 0;
    virtual bool GetSprite(const std::string& key, std::shared_ptr<Sprite>& themeSprite) = 0;
    virtual bool GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& themeSprite, float& ppu) = 0;
    virtual bool GetState(const std::string& key, bool& state) = 0;
    virtual void ThemeChanged(const std::string& themeName) = 0;
};

// Colours, sprites and flags by key for the current theme. The static operations ask the manager that was initialised
// last; before that they find nothing.
class ThemeManager : public Object {
public:
    ThemeManager();
    ~ThemeManager() override;

    // The theme that was chosen last is current again; nobody is told.
    void Init(std::shared_ptr<ThemesCatalog> catalog, IDataProvider* migrationDataProvider);

    static ThemeManager* Instance();

    // False leaves the empty value: clear black, no sprite, false. A key is a text, or an enumeration member's name.
    static bool GetColorStatic(const std::string& key, Color& color);
    static bool GetSpriteStatic(const std::string& key, std::shared_ptr<Sprite>& sprite);
    static bool GetSpriteExtendedStatic(const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu);
    static bool GetStateStatic(const std::string& key, bool& state);
    template <class E>
        requires std::is_enum_v<E>
    static bool GetColorStatic(E key, Color& color) {
        return GetColorStatic(EnumName(key), color);
    }
    template <class E>
        requires std::is_enum_v<E>
    static bool GetSpriteStatic(E key, std::shared_ptr<Sprite>& sprite) {
        return GetSpriteStatic(EnumName(key), sprite);
    }

    template <class Key>
    static Color ColorOf(const Key& key) {  // clear black for a key that the theme lacks
        Color color;
        GetColorStatic(key, color);
        return color;
    }

    static int ThemeStatic();  // −1 without a manager
    static void SetThemeStatic(int theme);
    static std::string ThemeName();
    static int ThemeCount();           // −1 without a manager
    static Event<>& OnThemeChanged();  // of the whole run
    static void RegisterThemeProvider(const std::shared_ptr<IThemeProvider>& themeProvider);
    static bool UnregisterThemeProvider(const std::shared_ptr<IThemeProvider>& themeProvider);

    const std::shared_ptr<ThemesCatalog>& Catalog() const { return _catalog; }
    ThemesDataController& DataController() { return *_dataController; }
    int Theme() const;
    void SetTheme(int theme);
    // Of the catalogue alone.
    bool GetColor(const std::string& key, Color& color) const;
    bool GetSprite(const std::string& key, std::shared_ptr<Sprite>& sprite) const;
    bool GetSpriteExtended(const std::string& key, std::shared_ptr<Sprite>& sprite, float& ppu) const;
    bool GetState(const std::string& key, bool& state) const;

protected:
    virtual void InvokeThemeChange() { OnThemeChanged()(); }

private:
    void ThemeChanged(int theme);

    std::shared_ptr<ThemesCatalog> _catalog;
    std::unique_ptr<ThemesDataController> _dataController;
};

}  // namespace vellicor::presentation

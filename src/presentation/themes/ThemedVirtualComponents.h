#pragma once

#include <algorithm>
#include <map>
#include <ranges>
#include <string>
#include <vector>

#include "engine/drawing/Image.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::presentation {

// How theme colours go on graphics, and theme sprites on images.
struct ThemedColor {
    using Target = Graphic;
    engine::Color Color = Clear;
    bool IsValid = false;  // the theme has the key

    void Resolve(const std::string& key) { IsValid = ThemeManager::GetColorStatic(key, Color); }
    void Put(Graphic& graphic, bool useAlpha) const {
        graphic.SetColor(useAlpha ? Color : Color.WithAlpha(graphic.Alpha()));
    }
};

struct ThemedSprite {
    using Target = Image;
    std::shared_ptr<engine::Sprite> Sprite;
    float Ppu = 0;
    bool IsValid = false;

    void Resolve(const std::string& key) { IsValid = ThemeManager::GetSpriteExtendedStatic(key, Sprite, Ppu); }
    void Put(Image& image, bool usePpu) const {
        image.SetSprite(Sprite);
        if (usePpu) image.SetPixelsPerUnitMultiplier(Ppu == 0 ? 1 : Ppu);
    }
};

// Puts theme values on graphics that code hands over at run time, from construction until Dispose. The values are kept
// by key; graphics that were destroyed are let go with the next change of the theme.
template <class Value>
class ThemedVirtualComponent : public Object {
public:
    using Target = typename Value::Target;
    struct Element {
        std::string Key;
        Ref<Target> Graphic;
        bool Option = true;  // colours: also their opacity; sprites: also their multiplier of pixels per unit
    };

    ThemedVirtualComponent() { ThemeManager::OnThemeChanged().Add(this, &ThemedVirtualComponent::OnThemeChanged); }

    void AddGraphic(Element element) {
        if (_disposed) return;
        Put(element, AddToPreCache(element.Key));
        _elements.push_back(std::move(element));
    }
    void AddGraphic(const std::vector<Element>& elements) {
        for (const Element& element : elements) AddGraphic(element);
    }
    void AddGraphic(const std::string& key, const std::vector<Target*>& graphics, bool option = true) {
        for (Target* graphic : graphics) AddGraphic(Element{key, graphic, option});
    }
    void RemoveGraphic(const Target* graphic) {
        std::erase_if(_elements, [&](const Element& element) { return element.Graphic == graphic; });
    }
    void RemoveGraphic(const std::vector<Target*>& graphics) {
        for (const Target* graphic : graphics) RemoveGraphic(graphic);
    }

    // The value of a key, which follows the theme from now on. Once disposed there is only the empty one.
    const Value& AddToPreCache(const std::string& key) {
        static const Value none;
        if (_disposed) return none;
        auto [found, isNew] = _cache.try_emplace(key);
        if (isNew) found->second.Resolve(key);
        return found->second;
    }

    bool Disposed() const { return _disposed; }
    void Dispose() {
        if (_disposed) return;
        _disposed = true;
        ThemeManager::OnThemeChanged().Remove(this, &ThemedVirtualComponent::OnThemeChanged);
        _elements.clear();
        _cache.clear();
    }

private:
    static void Put(const Element& element, const Value& value) {
        if (element.Graphic && value.IsValid) value.Put(*element.Graphic, element.Option);
    }
    void OnThemeChanged() {
        if (_disposed) return;
        for (auto& [key, value] : _cache) value.Resolve(key);
        std::erase_if(_elements, [](const Element& element) { return !element.Graphic; });
        for (const Element& element : _elements) Put(element, _cache[element.Key]);
    }

    std::vector<Element> _elements;
    std::map<std::string, Value> _cache;
    bool _disposed = false;
};

using ThemedColorGraphicVirtualComponent = ThemedVirtualComponent<ThemedColor>;
using ThemedSpriteImageVirtualComponent = ThemedVirtualComponent<ThemedSprite>;

}  // namespace vellicor::presentation

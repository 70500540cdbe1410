/*
 * Holds lists of targets with their theme keys, so that one component can serve many targets. The
 * base list runs through its elements when the theme is applied and hands each to the Apply(T&) of
 * the derived list, which knows how to put that kind of value. ThemedColorPropertyList stands
 * apart: it writes several colours into fields found by name, starting from a single target.
 */
#pragma once

#include <algorithm>

#include "core/extensions/CollectionExtensions.h"
#include "engine/drawing/Image.h"
#include "presentation/themes/ThemedComponent.h"

namespace vellicor::presentation {

// Theme values for many targets at once.
template <class T>
class ThemedListBase : public ThemedComponent {
public:
    const std::vector<T>& Elements() const { return _elements; }
    void Add(T element) {
        _elements.push_back(std::move(element));
        // Apply() does nothing for a theme that it has applied already, so a new element is put
        // here directly. It is taken from the list because the parameter has been moved from.
        if (GetNode()->Active()) Apply(_elements.back());
    }
    // The first one equal to this.
    void Remove(const T& element) { RemoveFirst(_elements, element); }
    using ThemedComponent::Apply;

protected:
    void OnApply() override {
        for (T& element : _elements) Apply(element);
    }
    // Has the same name as ThemedComponent::Apply(), which it would hide without the using
    // declaration above.
    virtual void Apply(T& element) = 0;

    // Protected so that the derived lists can name it in their Describe.
    std::vector<T> _elements;
};

struct ThemedColorData {
    // Qualified, because the member has the same name as its type.
    Ref<engine::Graphic> Graphic;
    // When false, the graphic keeps its opacity: a theme colour with alpha 1 on a graphic at 0.5
    // is shown at 0.5. ThemedColorBase starts with true instead.
    bool UseAlpha = false;
    std::string Key;

    // Remove relies on this. The target, the option and the key must all be equal, so the same
    // graphic under another key is not removed.
    bool operator==(const ThemedColorData&) const = default;
    static void Describe(auto& fields) {
        fields.template Class<ThemedColorData>();
        fields("graphic", &ThemedColorData::Graphic);
        fields("useAlpha", &ThemedColorData::UseAlpha);
        fields("key", &ThemedColorData::Key);
    }
};

struct ThemedSpriteData {
    Ref<engine::Image> Image;
    // Takes effect after a sprite was really put; without a target or a known key the image keeps
    // its size.
    bool IsSetNativeSize = false;
    // When false, the image's multiplier is not touched, whatever the theme says.
    bool UsePPU = false;
    std::string Key;

    bool operator==(const ThemedSpriteData&) const = default;
    static void Describe(auto& fields) {
        fields.template Class<ThemedSpriteData>();
        fields("image", &ThemedSpriteData::Image);
        fields("isSetNativeSize", &ThemedSpriteData::IsSetNativeSize);
        fields("usePPU", &ThemedSpriteData::UsePPU);
        fields("key", &ThemedSpriteData::Key);
    }
};

// Pairs a node with the key of a flag; true activates the node and false deactivates it.
struct ThemedStateData {
    Ref<Node> Object;
    std::string Key;

    bool operator==(const ThemedStateData&) const = default;
    static void Describe(auto& fields) {
        fields.template Class<ThemedStateData>();
        fields("object", &ThemedStateData::Object);
        fields("key", &ThemedStateData::Key);
    }
};

// Like ThemedStateData, but the flag enables or disables one component and leaves its node as it
// is.
struct ThemedComponentStateData {
    Ref<engine::Component> Component;
    std::string Key;

    bool operator==(const ThemedComponentStateData&) const = default;
    static void Describe(auto& fields) {
        fields.template Class<ThemedComponentStateData>();
        fields("component", &ThemedComponentStateData::Component);
        fields("key", &ThemedComponentStateData::Key);
    }
};

class ThemedColorList : public ThemedListBase<ThemedColorData> {
public:
    // ThemedListBase has no Describe of its own, so the derived list names ThemedComponent as its
    // base and describes the elements itself.
    static void Describe(auto& fields) {
        fields.template Class<ThemedColorList, ThemedComponent>();
        fields("elements", &ThemedColorList::_elements);
    }

protected:
    void Apply(ThemedColorData& element) override;
};

class ThemedSpriteList : public ThemedListBase<ThemedSpriteData> {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemedSpriteList, ThemedComponent>();
        fields("elements", &ThemedSpriteList::_elements);
    }

protected:
    void Apply(ThemedSpriteData& element) override;
};

// Shows or hides nodes.
class ThemedStateList : public ThemedListBase<ThemedStateData> {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemedStateList, ThemedComponent>();
        fields("elements", &ThemedStateList::_elements);
    }

protected:
    void Apply(ThemedStateData& element) override;
};

// Switches components on and off.
class ThemedComponentStateList : public ThemedListBase<ThemedComponentStateData> {
public:
    static void Describe(auto& fields) {
        fields.template Class<ThemedComponentStateList, ThemedComponent>();
        fields("elements", &ThemedComponentStateList::_elements);
    }

protected:
    void Apply(ThemedComponentStateData& element) override;
};

// Colours for any described colour fields of a component, by their names.
class ThemedColorPropertyList : public ThemedComponent {
public:
    struct ThemedColorProperty {
        std::string Key;
        // Name of the field to colour. A property with an empty name is skipped.
        std::string Name;
        bool UseAlpha = false;

        static void Describe(auto& fields) {
            fields.template Class<ThemedColorProperty>();
            fields("key", &ThemedColorProperty::Key);
            fields("name", &ThemedColorProperty::Name);
            fields("useAlpha", &ThemedColorProperty::UseAlpha);
        }
    };

    static void Describe(auto& fields) {
        fields.template Class<ThemedColorPropertyList, ThemedComponent>();
        fields("target", &ThemedColorPropertyList::_target);
        fields("properties", &ThemedColorPropertyList::_properties);
    }

protected:
    void OnApply() override;

private:
    // Has to be set in the data: this class does not override OnInitialize, so no search takes
    // place, and without a target OnApply returns at once.
    Ref<Component> _target;
    std::vector<ThemedColorProperty> _properties;
};

}  // namespace vellicor::presentation

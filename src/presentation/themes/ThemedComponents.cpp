/*
 * Puts values of the current theme on graphics, images, nodes and components. Enabling a component
 * subscribes it to the theme manager's event and applies the theme at once; a later change of the
 * theme calls the same Apply. That finds the targets on the first run and then leaves the work to
 * OnApply of the derived class. Where a target or a key is missing, the target stays as it was.
 */
#include "engine/text/Text.h"
#include "presentation/themes/ThemeManager.h"
#include "presentation/themes/ThemedColor.h"
#include "presentation/themes/ThemedLists.h"
#include "presentation/themes/ThemedVirtualComponents.h"

namespace vellicor::presentation {

namespace {

// Whether there are both a target and a value.
template <class Value>
bool Put(typename Value::Target* target, const std::string& key, bool option) {
    // Starts as not valid, so without a target nothing is resolved and the result is false.
    Value value;
    if (target) value.Resolve(key);
    if (value.IsValid) value.Put(*target, option);
    return value.IsValid;
}

template <class T>
void FindBelow(const Component& component, Ref<T>& target) {
    // A target that was set in the data wins over the search.
    if (!target) target = component.GetInChildren<T>(true);
}

}  // namespace

void ThemedComponent::Initialize() {
    if (_isInitialized) return;
    OnInitialize();
    _isInitialized = true;
}

void ThemedComponent::Apply() {
    Initialize();
    // With _theme still at -1, the first call goes on for theme 0, and a second one returns here.
    // After a change to theme 1 while disabled, the call from OnEnabled goes on again.
    if (_theme == ThemeManager::ThemeStatic()) return;
    OnApply();
    _theme = ThemeManager::ThemeStatic();
}

void ThemedComponent::OnEnabled() {
    Subscribe();
    Apply();
}

void ThemedComponent::Subscribe() {
    if (_isSubscribed) return;
    ThemeManager::OnThemeChanged().Add(this, &ThemedComponent::Apply);
    _isSubscribed = true;
}

void ThemedComponent::Unsubscribe() {
    // Disabling and destroying both end up here, so the second call must do nothing.
    if (!_isSubscribed) return;
    ThemeManager::OnThemeChanged().Remove(this, &ThemedComponent::Apply);
    _isSubscribed = false;
}

void ThemedColorBase::SelectItem() {
    FindBelow(*this, _graphic);
}

void ThemedColorBase::OnApply() {
    Put<ThemedColor>(_graphic.Get(), _key, _useAlpha);
}

void ThemedSpriteBase::SelectItem() {
    FindBelow(*this, _image);
}

void ThemedSpriteBase::OnApply() {
    Put<ThemedSprite>(_image.Get(), _key, _usePPU);
}

void ThemedColorList::Apply(ThemedColorData& element) {
    Put<ThemedColor>(element.Graphic.Get(), element.Key, element.UseAlpha);
}

void ThemedSpriteList::Apply(ThemedSpriteData& element) {
    bool isPut = Put<ThemedSprite>(element.Image.Get(), element.Key, element.UsePPU);
    // The size comes from the sprite, so it is set after the sprite and not at all if none was
    // put.
    if (isPut && element.IsSetNativeSize) element.Image->SetNativeSize();
}

void ThemedStateList::Apply(ThemedStateData& element) {
    bool state = false;
    // An unknown key leaves the node alone; the initial false is not applied.
    if (element.Object && ThemeManager::GetStateStatic(element.Key, state)) element.Object->SetActive(state);
}

void ThemedComponentStateList::Apply(ThemedComponentStateData& element) {
    bool state = false;
    if (element.Component && ThemeManager::GetStateStatic(element.Key, state)) element.Component->SetEnabled(state);
}

namespace {

Color* ColorOf(Component& component, const std::string& name) {
    const ClassInfo& type = *component.Type().Class;
    const Field* field = type.Find(name);
    // Guards the cast below: a field of that name but of another type counts as not found.
    bool isColor = field && *field->type().type == typeid(Color);
    return isColor ? static_cast<Color*>(field->In(type.fromObject(&component))) : nullptr;
}

// Templates name only the node, so the field may belong to a component beside the target.
Color* FindColor(Component& target, const std::string& name) {
    if (Color* own = ColorOf(target, name)) return own;
    for (const auto& component : target.GetNode()->Components()) {
        if (Color* found = ColorOf(*component, name)) return found;
    }
    return nullptr;
}

}  // namespace

void ThemedColorPropertyList::OnApply() {
    if (!_target) return;
    for (const ThemedColorProperty& property : _properties) {
        Color color;
        if (property.Name.empty() || !ThemeManager::GetColorStatic(property.Key, color)) continue;
        if (Color* field = FindColor(*_target, property.Name)) *field = color;
    }
    // The colours were written straight into the fields, so the drawable has to be told that its
    // geometry is out of date.
    if (auto* drawable = _target->Get<Drawable>()) drawable->MarkGeometryDirty();
}

}  // namespace vellicor::presentation

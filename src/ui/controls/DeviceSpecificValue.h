/*
 * Holds three variants of a setting and picks one from the state of the screen at the moment of
 * the call. Nothing is cached and no turn is followed here: whoever applies a value has to ask
 * again after the screen is turned. The concrete classes bind the template to a type, and those
 * for layouts add an Apply that hands the chosen variant to its target.
 */
#pragma once

#include "core/screen/ScreenUtils.h"
#include "engine/assets/Asset.h"
#include "ui/controls/LayoutSettings.h"

namespace vellicor::ui {

// A settings asset with a value for each kind of device and way of holding it. Modules derive theirs and give them a
// name.
template <class T>
class DeviceSpecificValue : public Asset {
public:
    // The names in quotes are the keys of the described data; the derived classes add no fields,
    // so they share these three.
    static void Describe(auto& fields) {
        fields.template Class<DeviceSpecificValue, Asset>();
        fields("phone", &DeviceSpecificValue::_phoneValue);
        fields("tabletPortrait", &DeviceSpecificValue::_tabletPortraitValue);
        fields("tabletLandscape", &DeviceSpecificValue::_tabletLandscapeValue);
    }

    // For the screen as it is now.
    const T& Value() const {
        // The orientation counts for tablets alone: a phone gets the same value either way. The
        // result is a reference into this asset, so it must not outlive it, and after a turn it
        // still refers to the former variant.
        if (!ScreenUtils::IsTablet()) return _phoneValue;
        return ScreenUtils::IsLandscape() ? _tabletLandscapeValue : _tabletPortraitValue;
    }

private:
    // The braces value-initialise the variants, so a number that isn't filled in is 0 and not
    // indeterminate.
    T _phoneValue{}, _tabletPortraitValue{}, _tabletLandscapeValue{};
};

// A class of its own, not an alias, so that it can be described under its own name.
class DeviceSpecificFloat : public DeviceSpecificValue<float> {
public:
    static void Describe(auto& fields) { fields.template Class<DeviceSpecificFloat, DeviceSpecificValue<float>>(); }
};

class DeviceSpecificInt : public DeviceSpecificValue<int> {
public:
    static void Describe(auto& fields) { fields.template Class<DeviceSpecificInt, DeviceSpecificValue<int>>(); }
};

class DeviceSpecificVector2 : public DeviceSpecificValue<Vec2> {
public:
    static void Describe(auto& fields) { fields.template Class<DeviceSpecificVector2, DeviceSpecificValue<Vec2>>(); }
};

class DeviceSpecificGridLayoutSettings : public DeviceSpecificValue<GridSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<DeviceSpecificGridLayoutSettings, DeviceSpecificValue<GridSettings>>();
    }
    // Chooses afresh on each call: on a tablet turned from portrait to landscape, a second call
    // applies _tabletLandscapeValue.
    void Apply(GridLayout* group) const { Value().Apply(group); }
};

class DeviceSpecificLayoutElementSettings : public DeviceSpecificValue<LayoutElementSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<DeviceSpecificLayoutElementSettings, DeviceSpecificValue<LayoutElementSettings>>();
    }
    void Apply(LayoutElement* element) const { Value().Apply(element); }
};

class DeviceSpecificLayoutGroupSettings : public DeviceSpecificValue<LayoutGroupSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<DeviceSpecificLayoutGroupSettings, DeviceSpecificValue<LayoutGroupSettings>>();
    }
    void Apply(LineLayout* group) const { Value().Apply(group); }
};

class DeviceSpecificRectTransform : public DeviceSpecificValue<RectTransformSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<DeviceSpecificRectTransform, DeviceSpecificValue<RectTransformSettings>>();
    }
    // DeviceSpecificRectTransformComponent calls this on creation and after each turn.
    void Apply(Rectangle* rectangle) const { Value().Apply(rectangle); }
};

}  // namespace vellicor::ui

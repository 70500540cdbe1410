#pragma once

#include "engine/assets/Asset.h"
#include "ui/controls/LayoutSettings.h"

namespace vellicor::ui {

enum class FormFactor { TallPhone, Phone, TabletPortrait, TabletLandscape };
// Of the screen as it is now. Phones count as tall when the windows are designed for more than 667 units in height.
FormFactor CurrentFormFactor();

// A settings asset with a value for each form factor. Screens derive theirs and give them a name.
template <class T>
class SerializedValue : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<SerializedValue, Asset>();
        fields("tallPhone", &SerializedValue::_tallPhoneValue);
        fields("phone", &SerializedValue::_phoneValue);
        fields("tabletPortrait", &SerializedValue::_tabletPortraitValue);
        fields("tabletLandscape", &SerializedValue::_tabletLandscapeValue);
    }

    const T& Value() const {
        switch (CurrentFormFactor()) {
            case FormFactor::TabletLandscape:
                return _tabletLandscapeValue;
            case FormFactor::TabletPortrait:
                return _tabletPortraitValue;
            case FormFactor::TallPhone:
                return _tallPhoneValue;
            default:
                return _phoneValue;
        }
    }

private:
    T _tallPhoneValue{}, _phoneValue{}, _tabletPortraitValue{}, _tabletLandscapeValue{};
};

struct BottomOffsetSettings {
    static void Describe(auto& fields) {
        fields.template Class<BottomOffsetSettings>();
        fields("offset", &BottomOffsetSettings::Offset);
    }
    Vec2 Offset;
    void Apply(Rectangle* rectangle) const { rectangle->SetAnchoredPosition(Offset); }
};

}  // namespace vellicor::ui

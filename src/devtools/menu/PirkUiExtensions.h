#pragma once

#include "devtools/menu/PirkValues.h"
#include "devtools/menu/widgets/PirkButton.h"
#include "devtools/menu/widgets/PirkLabel.h"
#include "devtools/menu/widgets/PirkToggle.h"
#include "engine/DateTime.h"

namespace vellicor::devtools {

class PirkLocaleUiAdapter;

constexpr Color ColorOfBytes(int red, int green, int blue, int alpha = 255) {
    return {red / 255.0f, green / 255.0f, blue / 255.0f, alpha / 255.0f};
}

struct PirkResolution {
    int Width = -1, Height = -1;  // negative while unknown
};

// How the menu shows values. A missing value is a dash, and one that was overridden through the menu is bold.
struct PirkUiExtensions {
    static constexpr Color BlackColor = ColorOfBytes(30, 31, 77);
    static constexpr Color GrayColor = ColorOfBytes(35, 43, 72, 133);
    static constexpr Color RedColor = ColorOfBytes(255, 59, 48);
    static constexpr Color BlueColor = ColorOfBytes(46, 134, 237);
    static constexpr const char* Empty = "-";

    static std::string ToUI(const std::string& text);
    static std::string ToUI(int number, bool isPositiveOnly);
    static std::string ToUI(const std::optional<DateTime>& date);

    // Adds the value of a dispatcher key to a page's list, which owns it.
    template <class T>
    static PirkExternalValue<T>* AddValue(PirkValueList& values, const std::string& key, T undefined,
                                          typename IPirkValue<T>::Callback callback) {
        const auto value = std::make_shared<PirkExternalValue<T>>(key, std::move(undefined));
        value->Attach(values)->OnChangedCallback(std::move(callback));
        return value.get();
    }
    // These show the value as the button's sub text, which is a dash until the value is reported.
    static PirkExternalValue<std::string>* AddStringValue(PirkValueList& values, const std::string& key,
                                                          PirkButton* button);
    static PirkExternalValue<int>* AddIntValue(PirkValueList& values, const std::string& key, PirkButton* button);

    static PirkResolution SetWidth(PirkResolution resolution, int width) { return {width, resolution.Height}; }
    static PirkResolution SetHeight(PirkResolution resolution, int height) { return {resolution.Width, height}; }
    // Returns "W:1080, H:1920", and shows it on the button unless that is null.
    static std::string ResolutionToUI(PirkResolution resolution, bool original, PirkButton* button);

    static void RefreshValue(Text* text, const std::string& value, bool original);
    static void RefreshCurrentTimeValue(Text* text);
    static void RefreshCurrentServerTimeValue(Text* text);
    static void RefreshDaysValue(Text* text, int days, bool original);
    static void RefreshLocaleValue(Text* text, const PirkLocaleUiAdapter& locale);

    // Sorts runs of digits by their value, so that "item2" comes before "item10".
    static void SortReadable(std::vector<std::string>& texts);
    static size_t GetDigitsIntervalCount(std::string_view text, size_t offset);

    static PirkLabel* SetFontSize(PirkLabel* label, float size);
    static PirkButton* SetBlueArrowStyle(PirkButton* button);
    static PirkToggleSwitch* ToPirkToggleSwitch(Toggle* toggle);  // throws if the toggle is no switch
};

}  // namespace vellicor::devtools

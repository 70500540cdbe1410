#pragma once

#include <string>
#include <vector>

#include "engine/Describe.h"
#include "engine/Math.h"

namespace vellicor::devtools {

// A position that is stored as {"x": …, "y": …}.
struct StoredPoint {
    float x = 0, y = 0;

    Vec2 ToVec2() const { return {x, y}; }

    static void Describe(auto& fields) {
        fields.template Class<StoredPoint>();
        fields("x", &StoredPoint::x, Public);
        fields("y", &StoredPoint::y, Public);
    }
};

// The tester's settings of the menu, which are kept in the preferences. Pages are listed by their full names.
struct ViewData {
    static constexpr const char* Key = "JexoDebugMenuView.Data";

    float ButtonAlpha = 1, SmallAlpha = 1, MenuAlpha = 1;

    bool BannerSpaceWrappersControl = true;  // the gap for an advert banner is there while a banner is shown
    bool AddBannerSpace = false;             // otherwise, this decides
    int BannerHeight = 59;

    bool ButtonPositionChanged = false;
    StoredPoint ButtonPosition{100, 0};
    Vec2 CurrentButtonPosition{100, 0};  // follows a drag, and is not stored

    std::vector<std::string> Order, Hidden, Favorites;
    bool IsFavoritesChanged = false;
    std::string SelectedFullName;  // of the classic view's selectable tab
    std::string CurrentItemFullName;

    bool IsLogOn = true;
    int LogsLimit = 3000;
    bool IsApplyLimitToError = false;
    bool IsChangedAutoLogFileDefaults = false;
    bool IsLogToFile = true;
    int LogToFileTimeout = 30;  // seconds

    bool IsSettingsChanged = false;
    bool IsTabUI = false;
    bool IsPreserveTabViews = false;
    bool IsAbTestsSandbox = true;
    bool IsVerticalScrollBar = true;

    static void Describe(auto& fields) {
        using Self = ViewData;
        fields.template Class<Self>();
        fields("ButtonAlpha", &Self::ButtonAlpha, Public);
        fields("SmallAlpha", &Self::SmallAlpha, Public);
        fields("MenuAlpha", &Self::MenuAlpha, Public);
        fields("BannerSpaceWrappersControl", &Self::BannerSpaceWrappersControl, Public);
        fields("AddBannerSpace", &Self::AddBannerSpace, Public);
        fields("BannerHeight", &Self::BannerHeight, Public);
        fields("ButtonPositionChanged", &Self::ButtonPositionChanged, Public);
        fields("ButtonPosition", &Self::ButtonPosition, Public);
        fields("Order", &Self::Order, Public);
        fields("Hidden", &Self::Hidden, Public);
        fields("Favorites", &Self::Favorites, Public);
        fields("IsFavoritesChanged", &Self::IsFavoritesChanged, Public);
        fields("SelectedFullName", &Self::SelectedFullName, Public);
        fields("CurrentItemFullName", &Self::CurrentItemFullName, Public);
        fields("IsLogOn", &Self::IsLogOn, Public);
        fields("LogsLimit", &Self::LogsLimit, Public);
        fields("IsApplyLimitToError", &Self::IsApplyLimitToError, Public);
        fields("IsChangedAutoLogFileDefaults", &Self::IsChangedAutoLogFileDefaults, Public);
        fields("IsLogToFile", &Self::IsLogToFile, Public);
        fields("LogToFileTimeout", &Self::LogToFileTimeout, Public);
        fields("IsSettingsChanged", &Self::IsSettingsChanged, Public);
        fields("IsTabUI", &Self::IsTabUI, Public);
        fields("IsPreserveTabViews", &Self::IsPreserveTabViews, Public);
        fields("IsAbTestsSandbox", &Self::IsAbTestsSandbox, Public);
        fields("IsVerticalScrollBar", &Self::IsVerticalScrollBar, Public);
    }
};

}  // namespace vellicor::devtools

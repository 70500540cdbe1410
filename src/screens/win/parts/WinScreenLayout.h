#pragma once

#include "ui/controls/SerializedValue.h"
#include "ui/effects/UIRadialGradient.h"

namespace vellicor::screens {

// The heights of the win screen's column from top to bottom, and the places of what floats over it.
struct WinScreenLayout {
    static void Describe(auto& fields) {
        fields.template Class<WinScreenLayout>();
        fields("currencyHeader", &WinScreenLayout::CurrencyHeader);
        fields("bottomCurrencyHeaderEmptySpace", &WinScreenLayout::BottomCurrencyHeaderEmptySpace);
        fields("navBar", &WinScreenLayout::NavBar);
        fields("topHeaderEmptySpace", &WinScreenLayout::TopHeaderEmptySpace);
        fields("subtitleEmptySpace", &WinScreenLayout::SubtitleEmptySpace);
        fields("topStarsEmptySpace", &WinScreenLayout::TopStarsEmptySpace);
        fields("stars", &WinScreenLayout::Stars);
        fields("topImageEmptySpace", &WinScreenLayout::TopImageEmptySpace);
        fields("winImage", &WinScreenLayout::WinImage);
        fields("bottomImageEmptySpace", &WinScreenLayout::BottomImageEmptySpace);
        fields("bigLevelPreview", &WinScreenLayout::BigLevelPreview);
        fields("containerCenterPositionOffset", &WinScreenLayout::ContainerCenterPositionOffset);
        fields("raysGlowScale", &WinScreenLayout::RaysGlowScale);
        fields("overrideGradient", &WinScreenLayout::OverrideGradient);
        fields("overrideGradientSettings", &WinScreenLayout::OverrideGradientSettings);
    }

    ui::LayoutElementSettings CurrencyHeader, BottomCurrencyHeaderEmptySpace, NavBar, TopHeaderEmptySpace,
        SubtitleEmptySpace, TopStarsEmptySpace, Stars, TopImageEmptySpace, WinImage, BottomImageEmptySpace;
    ui::RectTransformSettings BigLevelPreview;
    ui::BottomOffsetSettings ContainerCenterPositionOffset;  // of the buttons' middle, from the safe area's foot
    float RaysGlowScale = 1;
    bool OverrideGradient = false;  // the background is the radial gradient below, not that of the level's type
    ui::RadialGradientSettings OverrideGradientSettings;
};

class IWinScreenLayoutProvider {
public:
    virtual ~IWinScreenLayoutProvider() = default;
    // Returns the layout for the screen as it is held now. A decorator returns a changed copy.
    virtual WinScreenLayout GetLayout() const = 0;
};

class SerializedWinScreenLayout : public ui::SerializedValue<WinScreenLayout>, public IWinScreenLayoutProvider {
public:
    static void Describe(auto& fields) {
        fields.template Class<SerializedWinScreenLayout, ui::SerializedValue<WinScreenLayout>>();
    }

    WinScreenLayout GetLayout() const override { return Value(); }
};

struct ParametrizedSerializedWinScreenLayout {
    static void Describe(auto& fields) {
        fields.template Class<ParametrizedSerializedWinScreenLayout>();
        fields("hasStars", &ParametrizedSerializedWinScreenLayout::HasStars);
        fields("hasTitle", &ParametrizedSerializedWinScreenLayout::HasTitle);
        fields("layout", &ParametrizedSerializedWinScreenLayout::Layout);
    }

    bool HasStars = false, HasTitle = false;
    std::shared_ptr<SerializedWinScreenLayout> Layout;
};

// The layouts for screens with and without stars and title ("win/Layouts").
class WinScreenLayoutContainer : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<WinScreenLayoutContainer, Asset>();
        fields("defaultLayout", &WinScreenLayoutContainer::_defaultLayout);
        fields("layouts", &WinScreenLayoutContainer::_layouts);
    }

    // Returns null if there is none.
    std::shared_ptr<IWinScreenLayoutProvider> TryFindExact(bool hasStars, bool hasTitle) const;
    // Reports a missing layout and returns the default one.
    std::shared_ptr<IWinScreenLayoutProvider> GetClosestLayout(bool hasStars, bool hasTitle) const;

private:
    std::shared_ptr<SerializedWinScreenLayout> _defaultLayout;
    std::vector<ParametrizedSerializedWinScreenLayout> _layouts;
};

// Layout numbers for a test group. The win screen itself reads none of them.
struct WinScreenAbTestSettings {
    int ContentTopPadding = 0, LevelPreviewHeight = 0, LevelBigPreviewVerticalPosition = 0, LevelBigPreviewHeight = 0;
    int ShadowHeight = 0, WidgetContainerTopPadding = 0;
    float GlowRayScale = 0, BigPreviewYPos = 0;

    // Scales everything but the picture's own height.
    void NormalizeHeights(float coefficient);
};

}  // namespace vellicor::screens

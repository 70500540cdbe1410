/*
 * Holds the measures of the map screen and the component that hands them out. The settings class
 * wraps one set of values, the controller keeps a pointer to it, and Values() is the way to read
 * it. Apply() uses the set for the fixed parts of the screen, while the rows receive it through
 * their own ApplyLayout(). The Describe() functions tie each text name to a member, so a new
 * measure or part needs both a member and a line there.
 */
#pragma once

#include "engine/drawing/Image.h"
#include "presentation/localization/LocalizedTmpComponent.h"
#include "ui/controls/SerializedValue.h"

namespace vellicor::worldmap {

// The measures of the map screen on one kind of device. Each "top" is the distance from the parent's top.
struct WorldMapEventScreenLayoutValues {
    // The texts, not the order, tie the entries to the members, and the order here does differ
    // from that of the declarations below. A member can be renamed in C++ while its text stays,
    // but changing a text changes the name under which the value is known.
    static void Describe(auto& fields) {
        using Self = WorldMapEventScreenLayoutValues;
        fields.template Class<Self>();
        fields("contentTop", &Self::ContentTop);
        fields("topContentHeight", &Self::TopContentHeight);
        fields("headingPosX", &Self::HeadingPosX);
        fields("scrollContentTop", &Self::ScrollContentTop);
        fields("cupHolder", &Self::CupHolder);
        fields("cupPhoneObjectActive", &Self::CupPhoneObjectActive);
        fields("cupTabletObjectActive", &Self::CupTabletObjectActive);
        fields("contentAreaLeftRight", &Self::ContentAreaLeftRight);
        fields("flightsSpacing", &Self::FlightsSpacing);
        fields("flightsTop", &Self::FlightsTop);
        fields("flightsAndProgressSpace", &Self::FlightsAndProgressSpace);
        fields("progressContentBackHeight", &Self::ProgressContentBackHeight);
        fields("progressContentProgressBackLeftRight", &Self::ProgressContentProgressBackLeftRight);
        fields("progressContentProgressBackHeight", &Self::ProgressContentProgressBackHeight);
        fields("progressPpuMultiplier", &Self::ProgressPpuMultiplier);
        fields("topOverlayHeight", &Self::TopOverlayHeight);
        fields("scrollTop", &Self::ScrollTop);
        fields("mapScale", &Self::MapScale);
        fields("destinationTextPosX", &Self::DestinationTextPosX);
        fields("statusTextPosX", &Self::StatusTextPosX);
        fields("letterWidth", &Self::LetterWidth);
        fields("nameLeft", &Self::NameLeft);
        fields("lettersSpacing", &Self::LettersSpacing);
        fields("statusPosX", &Self::StatusPosX);
        fields("statusWidth", &Self::StatusWidth);
        fields("flightsFontStyle", &Self::FlightsFontStyle);
        fields("flightsValueFontStyle", &Self::FlightsValueFontStyle);
        fields("cloudPositions", &Self::CloudPositions);
    }

    // ---- The header ----
    float ContentTop = 0, TopContentHeight = 0, TopOverlayHeight = 0, HeadingPosX = 0, ContentAreaLeftRight = 0;
    // These are applied as a whole to a layout element through their own Apply(): one to the
    // holder of the cup, the other to the space between the flights and the progress bar.
    ui::LayoutElementSettings CupHolder, FlightsAndProgressSpace;
    // Two separate flags, not one choice: the controller passes each to its own node, so both cups
    // can be hidden or shown together.
    bool CupPhoneObjectActive = false, CupTabletObjectActive = false;
    float FlightsSpacing = 0;
    // A whole number, unlike the other distances here; the controller casts it to float when it
    // sets the padding.
    int FlightsTop = 0;
    presentation::ProjectFontStyle FlightsFontStyle{}, FlightsValueFontStyle{};
    float ProgressContentBackHeight = 0;
    // The multiplier starts at 1, as MapScale does below, because 1 leaves a size unchanged where
    // 0 would not. The left and right inset is one number that serves both sides.
    float ProgressContentProgressBackLeftRight = 0, ProgressContentProgressBackHeight = 0, ProgressPpuMultiplier = 1;
    // Matched by index with the controller's clouds: the first position goes to the first cloud.
    // Positions beyond the number of clouds are ignored.
    std::vector<Vec2> CloudPositions;

    // ---- The list, and each of its rows ----
    float ScrollContentTop = 0, ScrollTop = 0, MapScale = 1, DestinationTextPosX = 0, StatusTextPosX = 0;
    // Each row applies this to every letter of its name, so it reaches only the letters that exist
    // at the time of that call.
    ui::LayoutElementSettings LetterWidth;
    // The rows read these, not the controller. StatusPosX places the status inside a row, whereas
    // StatusTextPosX above places a single text of the screen.
    float NameLeft = 0, LettersSpacing = 0, StatusPosX = 0, StatusWidth = 0;
};

// Adds no data of its own. It gives the template a plain class that can be registered, with the
// base named in Describe(), and that the controller's layout field can point to.
class WorldMapEventScreenLayoutSettings : public ui::SerializedValue<WorldMapEventScreenLayoutValues> {
public:
    static void Describe(auto& fields) {
        fields.template Class<WorldMapEventScreenLayoutSettings, SerializedValue<WorldMapEventScreenLayoutValues>>();
    }
};

// Gives the parts of the screen the measures of this device. The rows take theirs themselves.
class WorldMapEventScreenLayoutController : public Component {
public:
    static void Describe(auto& fields) {
        using Self = WorldMapEventScreenLayoutController;
        fields.template Class<Self, Component>();
        fields("layout", &Self::_layout);
        fields("content", &Self::_content);
        fields("topContent", &Self::_topContent);
        fields("heading", &Self::_heading);
        fields("scrollContent", &Self::_scrollContent);
        fields("cupHolder", &Self::_cupHolder);
        fields("contentArea", &Self::_contentArea);
        fields("flights", &Self::_flights);
        fields("cupPhone", &Self::_cupPhone);
        fields("cupTablet", &Self::_cupTablet);
        fields("space", &Self::_space);
        fields("progressContentBack", &Self::_progressContentBack);
        fields("progressBack", &Self::_progressBack);
        fields("progressFill", &Self::_progressFill);
        fields("topOverlay", &Self::_topOverlay);
        fields("scroll", &Self::_scroll);
        fields("map", &Self::_map);
        fields("destinationText", &Self::_destinationText);
        fields("statusText", &Self::_statusText);
        fields("flightsFont", &Self::_flightsFont);
        fields("flightsValueFont", &Self::_flightsValueFont);
        fields("clouds", &Self::_clouds);
    }

    // Needs _layout to be set. It returns a reference, not a copy, so the result should be used at
    // once and not kept beyond the life of the settings.
    const WorldMapEventScreenLayoutValues& Values() const { return Ref(_layout.get())->Value(); }
    void Apply();

private:
    void ApplyToProgress(const WorldMapEventScreenLayoutValues& values);

    // Shared ownership keeps the settings alive at least as long as this component points to them,
    // which the reference from Values() relies on.
    std::shared_ptr<WorldMapEventScreenLayoutSettings> _layout;
    Ref<Rectangle> _content, _topContent, _topOverlay, _contentArea, _progressContentBack;
    Ref<Rectangle> _scrollContent, _scroll, _destinationText, _statusText;
    Ref<LayoutElement> _cupHolder, _space;
    Ref<Node> _map, _cupPhone, _cupTablet;
    Ref<LineLayout> _flights;
    Ref<Image> _progressBack, _progressFill;
    Ref<presentation::LocalizedTmpComponent> _flightsFont, _flightsValueFont;
    // The lines of the heading all take the same x and keep their own y, while each cloud takes a
    // full position of its own.
    std::vector<Ref<Rectangle>> _heading, _clouds;
};

// Changes x and keeps y: a part at (10, 5) moved to x = 30 ends at (30, 5). It is inline because
// the header is included by several source files, which would otherwise each define it and clash
// at linking.
inline void SetPositionX(Rectangle& rect, float x) {
    rect.SetAnchoredPosition({x, rect.AnchoredPosition().y});
}

}  // namespace vellicor::worldmap

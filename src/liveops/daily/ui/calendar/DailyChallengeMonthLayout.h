#pragma once

#include "engine/Rectangle.h"
#include "engine/drawing/CanvasGroup.h"
#include "liveops/daily/DailyChallengeInitializationData.h"

// Where things stand on a month's page.
namespace vellicor::daily {

// What the window must know of a page's layout, since its scenery and its Play button don't move with the pages.
struct DailyChallengePageLayout {
    float TopContentSize = 0, BottomContentSize = 0;  // the heights of the cup's part and of the calendar's
    float ButtonPosition = 0;                         // downwards from the top of the calendar's part
};

// The gaps are multiples of a unit that takes up whatever height is left.
struct DailyChallengeMonthContentLayoutSettings {
    static void Describe(auto& fields) {
        using Self = DailyChallengeMonthContentLayoutSettings;
        fields.template Class<Self>();
        fields("topPaddingMultiplier", &Self::TopPaddingMultiplier);
        fields("bottomPaddingsMultiplier", &Self::BottomPaddingsMultiplier);
        fields("betweenRowsMultiplier", &Self::BetweenRowsMultiplier);
        fields("spaceAfterMonthInfo", &Self::SpaceAfterMonthInfo);
        fields("spaceAfterMonthShortPanel", &Self::SpaceAfterMonthShortPanel);
        fields("buttonHeight", &Self::ButtonHeight);
        fields("maxDayScale", &Self::MaxDayScale);
    }

    float TopPaddingMultiplier = 1;
    float BottomPaddingsMultiplier = 1;  // above and below the button
    float BetweenRowsMultiplier = 1;     // only for finding the unit: the rows are always one unit apart
    float SpaceAfterMonthInfo = 0, SpaceAfterMonthShortPanel = 0;
    float ButtonHeight = 0;
    float MaxDayScale = 1;  // days grow into wide gaps
};

// Spreads seven columns over its rectangle: those of the weekdays' names, and those of the days.
class DailyChallengeCalendarRowLayoutController : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeCalendarRowLayoutController;
        fields.template Class<Self, Component>();
        fields("paddingsPhone", &Self::_paddingsPhone);
        fields("paddingsTablet", &Self::_paddingsTablet);
        fields("rectWidth", &Self::_rectWidth);
        fields("rectsCount", &Self::_rectsCount);
    }

    std::vector<Ref<Rectangle>> Rects;  // by column

    int ColumnCount() const { return _rectsCount; }
    float ColumnWidth() const { return _rectWidth; }
    float Gap() const;
    float StartOf(int column) const;

    // In a mirrored window the labels are mirrored back.
    void UpdateLayout(bool isRtl);
    void OnResized() override { UpdateLayout(_isRtl); }

private:
    float Padding() const;

    float _paddingsPhone = 20, _paddingsTablet = 20;
    float _rectWidth = 34;
    int _rectsCount = 7;
    bool _isRtl = false;
};

// Divides the page on its node between the cup and the calendar, and stacks the calendar's parts.
class DailyChallengeMonthContentLayoutController : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeMonthContentLayoutController;
        fields.template Class<Self, Component>();
        fields("rectCalendar", &Self::_rectCalendar);
        fields("rectCup", &Self::_rectCup);
        fields("monthInfoRect", &Self::_monthInfoRect);
        fields("monthsShort", &Self::_monthsShort);
        fields("monthContent", &Self::_monthContent);
        fields("settingsPhone", &Self::_settingsPhone);
        fields("settingsTablet", &Self::_settingsTablet);
        fields("minRectHeight", &Self::_minRectHeight);
        fields("rowsCount", &Self::_rowsCount);
        fields("widthPhone", &Self::_widthPhone);
        fields("widthTabletPortrait", &Self::_widthTabletPortrait);
        fields("widthTabletLandscape", &Self::_widthTabletLandscape);
    }

    DailyChallengeCalendarUiSettings UiSettings;
    std::vector<Ref<Rectangle>> DaysRects;
    int FirstDayOfWeek = 0;  // the column of the first of them
    Event<const DailyChallengePageLayout&> UpdateButtonPosition;

    void UpdateLayout();
    void OnResized() override;

private:
    void PlaceDays(float rowGap, float maxScale);

    Ref<Rectangle> _rectCalendar, _rectCup, _monthInfoRect, _monthContent;
    Ref<DailyChallengeCalendarRowLayoutController> _monthsShort;  // it has a canvas group
    DailyChallengeMonthContentLayoutSettings _settingsPhone, _settingsTablet;
    float _minRectHeight = 382;  // of the calendar's part
    int _rowsCount = 6;
    float _widthPhone = 375, _widthTabletPortrait = 490, _widthTabletLandscape = 526;
    float _height = 0;  // at the last layout
};

// Returns the value for this kind of device, as it is held now.
float ForDevice(float phone, float tabletPortrait, float tabletLandscape);

}  // namespace vellicor::daily

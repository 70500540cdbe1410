#pragma once

#include "engine/text/Text.h"
#include "liveops/daily/ui/DailyChallengeCupImage.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"
#include "liveops/daily/ui/calendar/DailyChallengeCalendarDay.h"
#include "liveops/daily/ui/calendar/DailyChallengeMonthLayout.h"
#include "liveops/daily/ui/calendar/DailyChallengeScrollController.h"

namespace vellicor::daily {

// The window, as its pages see it.
class IDailyChallengeMonthListener {
public:
    virtual ~IDailyChallengeMonthListener() = default;
    virtual bool GetSubscribeState() const = 0;  // whether it takes input
    virtual void OnToastRequest(const DateTime& month, DailyChallengeToastType type) = 0;
    virtual void OnCupImageStateChanged(const DateTime& month) = 0;
    virtual void OnUpdateButtonPosition(const DailyChallengePageLayout& layout) = 0;
};

// A month as a cell of the calendar's list. It keeps what must outlast the page that shows it.
struct DailyChallengeCalendarMonthCell : ICellData {
    std::shared_ptr<DailyChallengeCalendarMonthData> Month;
    Ref<IDailyChallengeMonthListener> Listener;
    float ElementWidth = 0;
    DateTime CompletedLevelDate;    // the next redraw selects this day, if it is one of the month
    bool CupImageRequired = false;  // only the month in focus holds its cup's picture
    bool CupImageState = false;     // that picture is shown

    float GetCellSize() const override { return ElementWidth; }
    int GetCellKind() const override { return 1; }
};

// The month's name, and how many of its days are solved.
class DailyChallengeCalendarMonthInfo : public Component {
public:
    static void Describe(auto& fields) {
        using Self = DailyChallengeCalendarMonthInfo;
        fields.template Class<Self, Component>();
        fields("title", &Self::_title);
        fields("progress", &Self::_progress);
        fields("progressParent", &Self::_progressParent);
        fields("starIcon", &Self::_starIcon);
        fields("imageIcon", &Self::_imageIcon);
    }

    void UpdateProgress(const DateTime& month, int completedDays, bool useCustomImageForDays);

private:
    Ref<Text> _title, _progress;
    Ref<Rectangle> _progressParent;  // as wide as the count
    Ref<Node> _starIcon, _imageIcon;
};

// One page of the calendar: the cup, the month's name, the weekdays and the grid of days, of which one is selected.
class DailyChallengeCalendarMonthBehaviour : public DailyChallengeAbstractScrollElement {
public:
    using Day = DailyChallengeCalendarDayAbstractBehaviour;

    static void Describe(auto& fields) {
        using Self = DailyChallengeCalendarMonthBehaviour;
        fields.template Class<Self, DailyChallengeAbstractScrollElement>();
        fields("cupImage", &Self::_cupImage);
        fields("monthInfo", &Self::_monthInfo);
        fields("rowLayout", &Self::_rowLayout);
        fields("contentLayout", &Self::_contentLayout);
        fields("daysParent", &Self::_daysParent);
        fields("dayShort", &Self::_dayShortTemplate);
        fields("dayStar", &Self::_dayStarTemplate);
        fields("dayImage", &Self::_dayImageTemplate);
        fields("selection", &Self::_selection);
        fields("selectionDefault", &Self::_selectionDefaultSprite);
        fields("selectionImage", &Self::_selectionImageSprite);
        fields("winAnimationDaySelectSize", &Self::_winAnimationDaySelectSize);
    }

    void SetData(const std::shared_ptr<ICellData>& data) override;
    void WillRecycle() override { UnloadCupSprite(); }
    const DailyChallengeCalendarMonthData& Month() const { return *_cell->Month; }
    const Day& SelectedDay() const { return _selectedDay ? *_selectedDay : *_days.front(); }
    const std::vector<Ref<Day>>& Days() const { return _days; }

    // ---- The cup ----
    void ApplyCupImageRequired();
    void UnloadCupSprite();
    Corners GetCupCorners() const;
    // The days pulse one after the other. From here on the cup keeps its look, until EnableCupAfterCupAnimation.
    Routine CupAnimation();
    void DisableCupForCupAnimation() { _cupImage->SetCupObjectActive(false); }
    void EnableCupAfterCupAnimation();

    // ---- The star's flight ----
    Corners GetDayCorners(const DateTime& date) const;  // zero for a day of another month
    void UpdateDays(const DateTime& completedLevelDate = {});

private:
    void Init();
    void UpdateWeekdays();
    int ChooseDay(const DateTime& completedLevelDate, const DateTime& today) const;  // returns -1 if there is none
    void OnDayClick(Day& day);
    void OnDayLookChanged(Day& day) { MoveSelectionTo(day, false); }
    void MoveSelectionTo(Day& day, bool animate);
    void UpdateCupColor();
    void OnCupImageStateChanged(bool isShown);

    Ref<DailyChallengeCupImage> _cupImage;
    Ref<DailyChallengeCalendarMonthInfo> _monthInfo;
    Ref<DailyChallengeCalendarRowLayoutController> _rowLayout;
    Ref<DailyChallengeMonthContentLayoutController> _contentLayout;
    Ref<Node> _daysParent;
    std::shared_ptr<Template> _dayShortTemplate, _dayStarTemplate, _dayImageTemplate;
    Ref<Image> _selection;  // the one mark, which moves into the selected day
    std::shared_ptr<Sprite> _selectionDefaultSprite, _selectionImageSprite;
    Vec2 _winAnimationDaySelectSize{44, 44};

    std::shared_ptr<DailyChallengeCalendarMonthCell> _cell;
    std::vector<Ref<Day>> _days;
    std::vector<Ref<Text>> _daysShort;
    Ref<Day> _selectedDay;
    Tween::Pointer _selectionFade;
    bool _isCupAnimation = false;
};

}  // namespace vellicor::daily

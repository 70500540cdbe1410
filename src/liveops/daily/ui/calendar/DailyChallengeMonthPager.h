#pragma once

#include "liveops/daily/ui/calendar/DailyChallengeCalendarMonthBehaviour.h"
#include "ui/controls/DragListener.h"

namespace vellicor::daily {

// The calendar's months side by side, oldest first, of which one is in focus. A swipe of any length, like a tap on an
// arrow, moves by one page. The calendar's data remembers the page, as the one on which it opens.
class DailyChallengeMonthPager : public Component {
public:
    using Cell = DailyChallengeCalendarMonthCell;
    using Page = DailyChallengeCalendarMonthBehaviour;

    static void Describe(auto& fields) {
        using Self = DailyChallengeMonthPager;
        fields.template Class<Self, Component>();
        fields("scrollController", &Self::_scrollController);
        fields("dragListener", &Self::_dragListener);
        fields("buttonPrev", &Self::_buttonPrev);
        fields("buttonNext", &Self::_buttonNext);
        fields("enableMaxMonthsCount", &Self::EnableMaxMonthsCount);
        fields("maxMonthsCount", &Self::MaxMonthsCount);
    }

    bool EnableMaxMonthsCount = false;  // only the latest months can be reached
    int MaxMonthsCount = 12;

    Event<> PlayerMoves;   // before a swipe or an arrow takes effect
    Event<> FocusChanged;  // when a move begins, and when the months are put in

    // Puts the calendar's months into the list, and shows its opening month.
    void SetDataToScroll(IDailyChallengeMonthListener& listener);
    void UnloadCupSprites();

    int FocusedIndex() const { return _focus; }  // during a move it is the target
    Cell* CellAt(int index) const;               // returns null outside the list
    Cell* FocusedCell() const { return CellAt(_focus); }
    Page* PageAt(int index) const;  // returns null for a month that is not on screen
    Page* FocusedPage() const { return PageAt(_focus); }

    // These do nothing while a move is running.
    void MoveToNextSlide(CalendarMoving by) { Step(1, by); }
    void MoveToPreviousSlide(CalendarMoving by) { Step(-1, by); }
    void MoveToCurrentSlide(int index);
    bool IsJumpActive() const { return _isJumpActive; }

    void OnCreated() override;
    void OnResized() override;

private:
    RecyclingList& List() const { return _scrollController->Scroller(); }
    int Count() const { return static_cast<int>(_cells.size()); }
    void Reload();
    void Step(int direction, CalendarMoving by);
    void JumpToDataIndex(int index, CalendarMoving by);
    void JumpCompleted();
    void SetCupImageRequired(int index, bool isRequired);
    void UpdateArrows(float seconds);
    void OnDragEnded();
    void OnScrolled();

    Ref<DailyChallengeScrollController> _scrollController;
    Ref<ui::DragListener> _dragListener;
    Ref<Button> _buttonPrev, _buttonNext;  // each has a canvas group

    std::vector<std::shared_ptr<Cell>> _cells;
    int _focus = 0;
    int _minPossibleIndex = 0;
    Vec2 _pageSize;
    bool _isJumpActive = false;
    Sequence::Pointer _arrowsFade;
};

}  // namespace vellicor::daily

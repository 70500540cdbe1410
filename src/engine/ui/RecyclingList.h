#pragma once

#include <functional>
#include <vector>

#include "engine/Event.h"
#include "engine/ui/LayoutGroup.h"
#include "engine/ui/ScrollView.h"

namespace vellicor::engine {

class RecyclingList;
class Tween;

// Base of what shows a cell. It is made from a template and shows one index after another.
class ListCell : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<ListCell, Component>(); }

    int DataIndex() const { return _dataIndex; }  // -1 while it waits for reuse
    virtual void RefreshCellView() {}             // the data behind the same index has changed

private:
    friend class RecyclingList;
    Ref<ListCell> _template;
    int _dataIndex = -1;
};

// Where a list gets its cells from.
class IListSource {
public:
    virtual ~IListSource() = default;
    virtual int GetNumberOfCells(RecyclingList& list) = 0;
    virtual float GetCellViewSize(RecyclingList& list, int dataIndex) = 0;  // along the list
    // Fills a view that `list.TakeCell` gave and returns it.
    virtual ListCell* GetCellView(RecyclingList& list, int dataIndex) = 0;
};

// A long list in the scroll view on its node, of which only the cells in sight exist. It scrolls in the one direction
// in which the scroll view does, and arranges the view's content itself. Positions are 0 at the first cell.
class RecyclingList : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<RecyclingList, Component>();
        fields("spacing", &RecyclingList::_spacing);
        fields("padding", &RecyclingList::_padding);
        fields("margin", &RecyclingList::_margin);
    }

    void SetSource(IListSource* source) { _source = source; }
    ScrollView* GetScrollView() const;
    float Spacing() const { return _spacing; }
    void SetSpacing(float spacing) { _spacing = spacing; }  // these two count from the next reload on
    const Padding& GetPadding() const { return _padding; }
    void SetPadding(const Padding& padding) { _padding = padding; }
    void SetMargin(float margin) { _margin = margin; }  // cells so far beyond the view's edges count as in sight

    // Asks for all numbers, sizes and cells anew, within this call. The position is 0 at the first cell, 1 at the last.
    void Reload(float normalizedPosition = 0);
    // Runs several changes of the content and the position, and asks for cells only after the last one.
    void ChangeAtOnce(const std::function<void()>& changes);
    void ReleaseCells();  // empties the list until the next reload, but keeps its length and position
    void ClearAll();      // destroys all views, also the waiting ones
    // Shows the cells from `first` to `last` away from their places, by a distance towards the list's end. An animation
    // calls it in every frame; each call replaces the one before, and a reload ends it.
    void ShiftCells(int first, int last, float distance);

    // A view made from the template: a waiting one, or a new copy.
    ListCell* TakeCell(ListCell* cellTemplate);
    ListCell* CellAt(int dataIndex) const;  // null when it isn't in sight
    const std::vector<Ref<ListCell>>& Cells() const { return _cells; }
    int CellCount() const { return static_cast<int>(_starts.size()); }

    float ScrollPosition() const;  // in units from the start
    void SetScrollPosition(float position);
    float ScrollSize() const;  // the last position
    float NormalizedPosition() const;
    void SetNormalizedPosition(float position) { SetScrollPosition(position * ScrollSize()); }
    void SetVelocity(float velocity);
    // Where the cell's start meets the start of the view, as far as the list reaches.
    float PositionOf(int dataIndex) const;
    // Moves there evenly within the time; a list that disappears meanwhile is there at once.
    void JumpTo(int dataIndex, float seconds = 0, std::function<void()> completed = nullptr);
    bool IsJumping() const { return _jump != nullptr; }

    Event<> Scrolled;
    Event<ListCell*> WillRecycle;

    void OnEnabled() override;
    void OnDisabled() override;
    void OnResized() override;

private:
    // These throw where there is none.
    ScrollView& View() const;
    Rectangle& Content() const;
    bool IsVertical() const;
    float ViewLength() const;
    float StartOf(int dataIndex) const;
    void PrepareContent(float length);
    void ShowCells();
    void FillView();
    void Place(ListCell& cell, int dataIndex);
    void Arrange(ListCell& cell) const;
    void Recycle(ListCell* cell);
    void MoveContent(float position);
    void ViewScrolled(Vec2);
    void HoldTo(float position);
    void EndJump();

    mutable Ref<ScrollView> _view;
    float _spacing = 0;
    Padding _padding;
    float _margin = 0;
    struct Shift {
        int First = 0, Last = 0;
        float Distance = 0;
    } _shift;
    Ref<IListSource> _source;
    std::vector<float> _starts, _sizes;
    float _length = 0;
    std::vector<Ref<ListCell>> _cells;    // in sight, in order
    std::vector<Ref<ListCell>> _waiting;  // inactive
    std::shared_ptr<Tween> _jump;
    bool _isShowing = false;
    int _reloads = 0;
};

}  // namespace vellicor::engine

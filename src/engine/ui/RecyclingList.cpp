/*
 * Shows a long list with cells only for the part in view. A reload asks the source for all sizes
 * and turns them into start positions; scrolling then compares these with the view, puts cells
 * that left it aside for reuse and asks the source for those that came in. Source and cell
 * callbacks may reload the list in the middle of this, so a reload counter is compared after them
 * and outdated work is dropped. Timed jumps move the content through the same path as a direct
 * change of position.
 */
#include "engine/ui/RecyclingList.h"

#include <algorithm>
#include <cmath>

#include "engine/Log.h"
#include "engine/tween/Tween.h"

namespace vellicor::engine {

ScrollView* RecyclingList::GetScrollView() const {
    if (!_view) _view = Get<ScrollView>();
    return _view.Get();
}

ScrollView& RecyclingList::View() const {
    GetScrollView();
    return *_view;
}

Rectangle& RecyclingList::Content() const {
    return *Ref<Rectangle>(View().Content());
}

bool RecyclingList::IsVertical() const {
    return View().Vertical();
}

float RecyclingList::ViewLength() const {
    Vec2 size = View().Viewport()->Size();
    return IsVertical() ? size.y : size.x;
}

float RecyclingList::StartOf(int dataIndex) const {
    bool isShifted = dataIndex >= _shift.First && dataIndex <= _shift.Last;
    return _starts[dataIndex] + (isShifted ? _shift.Distance : 0);
}

// ---- Filling ----

void RecyclingList::ReleaseCells() {
    // This tells a `FillView` that is still running further up that its indices are outdated.
    ++_reloads;
    _shift = {};
    _starts.clear();
    _sizes.clear();
    // The list is emptied before the cells are recycled, as their callbacks may come back to it.
    for (const Ref<ListCell>& cell : std::exchange(_cells, {})) Recycle(cell.Get());
    View().StopMovement();
}

void RecyclingList::Reload(float normalizedPosition) {
    ReleaseCells();
    int count = _source ? _source->GetNumberOfCells(*this) : 0;
    float place = IsVertical() ? _padding.Top : _padding.Left;
    for (int i = 0; i < count; ++i) {
        float size = _source->GetCellViewSize(*this, i);
        _starts.push_back(place);
        _sizes.push_back(size);
        // With padding 10 at both ends, spacing 5 and two cells of 50, the starts are 10 and 65.
        // The place ends at 120, loses the last spacing and gains the padding, which makes 125.
        place += size + _spacing;
    }
    if (count > 0) place -= _spacing;
    _length = place + (IsVertical() ? _padding.Bottom : _padding.Right);
    PrepareContent(_length);
    SetNormalizedPosition(normalizedPosition);
}

void RecyclingList::ChangeAtOnce(const std::function<void()>& changes) {
    // The flag makes `ShowCells` return at once, so many changes lead to one filling at the end.
    // In a nested call it stays set, and the outermost call fills.
    const bool wasShowing = std::exchange(_isShowing, true);
    Contain(changes);
    _isShowing = wasShowing;
    ShowCells();
}

// The content begins where the view begins, so that its place is the list's position.
void RecyclingList::PrepareContent(float length) {
    Rectangle& content = Content();
    if (IsVertical()) {
        content.SetAnchors({0, 1}, {1, 1});
        content.SetPivot({0.5f, 1});
        content.SetSizeDelta({0, length});
    } else {
        content.SetAnchors({0, 0}, {0, 1});
        content.SetPivot({0, 0.5f});
        content.SetSizeDelta({length, 0});
    }
}

void RecyclingList::ShowCells() {
    if (_isShowing || !_source) return;  // a cell that scrolls while it is being filled
    Content();
    _isShowing = true;
    constexpr int mostTries = 5;  // by sources that reload whenever they are asked
    // Another pass is needed only if the last one caused a reload.
    for (int i = 0, reload = -1; i < mostTries && reload != _reloads; ++i) {
        reload = _reloads;
        FillView();
    }
    _isShowing = false;
}

void RecyclingList::FillView() {
    int reload = _reloads;
    float from = ScrollPosition() - _margin, to = ScrollPosition() + ViewLength() + _margin;
    // Both comparisons are strict: a cell that merely touches the edge isn't seen.
    auto isSeen = [&](int i) { return StartOf(i) + _sizes[i] > from && StartOf(i) < to; };
    // The loop runs over a copy, because its body and the callbacks change the list. Lost cells
    // are dropped here too.
    for (const Ref<ListCell>& cell : std::vector(_cells)) {
        if (cell && cell->_dataIndex < CellCount() && isSeen(cell->_dataIndex)) continue;
        std::erase(_cells, cell);
        Recycle(cell.Get());
        if (reload != _reloads) return;  // everything is different now
    }
    // Starts grow, so the first cell in sight is found by halves.
    float reach = std::abs(_shift.Distance);
    // This is the last cell that starts at or before the edge. For starts 0, 50, 100 and an edge
    // at 60 it is 1. Shifted cells may be drawn up to `reach` away from their start, so the search
    // is widened by that much and `isSeen` decides.
    int first = static_cast<int>(std::ranges::upper_bound(_starts, from - reach) - _starts.begin()) - 1;
    for (int i = std::max(first, 0); i < CellCount() && _starts[i] < to + reach; ++i) {
        if (!isSeen(i) || CellAt(i)) continue;
        Contain([&] {
            ListCell* cell = _source->GetCellView(*this, i);
            if (!cell) return;
            // If the source reloaded while it made the cell, the index no longer fits and the cell
            // is put aside.
            reload == _reloads ? Place(*cell, i) : Recycle(cell);
        });
        if (reload != _reloads) return;
    }
    // Cells that come back into view are appended, so the order by index has to be restored. Lost
    // ones go to the front.
    std::ranges::sort(_cells, {}, [](const Ref<ListCell>& cell) { return cell ? cell->_dataIndex : -1; });
}

void RecyclingList::Place(ListCell& cell, int dataIndex) {
    // The index must be set first, since `Arrange` looks up the start and size with it.
    cell._dataIndex = dataIndex;
    _cells.push_back(&cell);
    Arrange(cell);
}

void RecyclingList::Arrange(ListCell& cell) const {
    Rectangle* place = cell.GetRectangle();
    place->SetPivot(IsVertical() ? Vec2{0.5f, 1} : Vec2{0, 0.5f});
    float start = StartOf(cell._dataIndex), size = _sizes[cell._dataIndex];
    if (IsVertical()) {
        place->SetAnchors({0, 1}, {1, 1});
        // The anchors span the full width, so the delta is what is missing from it. In a width of
        // 300 with paddings 10 and 30 the cell is 260 wide, and its middle moves by -10.
        place->SetSizeDelta({-_padding.Left - _padding.Right, size});
        place->SetAnchoredPosition({(_padding.Left - _padding.Right) / 2, -start});
    } else {
        place->SetAnchors({0, 0}, {0, 1});
        place->SetSizeDelta({size, -_padding.Top - _padding.Bottom});
        place->SetAnchoredPosition({start, (_padding.Bottom - _padding.Top) / 2});
    }
}

ListCell* RecyclingList::TakeCell(ListCell* cellTemplate) {
    // Destroyed cells must go first, because the search reads the template of those that remain.
    std::erase(_waiting, nullptr);
    auto waiting = std::ranges::find_if(_waiting, [&](const auto& cell) { return cell->_template == cellTemplate; });
    if (waiting != _waiting.end()) {
        ListCell* cell = waiting->Get();
        _waiting.erase(waiting);
        cell->GetNode()->SetActive(true);
        return cell;
    }
    Node* made = cellTemplate->GetNode()->Copy(Content().GetNode());
    made->SetActive(true);
    ListCell* cell = made->Get<ListCell>();
    // Remembering the template lets the cell be reused later for the same kind only.
    cell->_template = cellTemplate;
    return cell;
}

void RecyclingList::Recycle(ListCell* cell) {
    if (!cell) return;
    // The callback may destroy the cell, which this reference notices. The index is cleared after
    // the callback, so that it can still read which row is leaving.
    Ref<ListCell> kept = cell;
    Contain([&] { WillRecycle(cell); });
    if (!kept) return;
    cell->_dataIndex = -1;
    cell->GetNode()->SetActive(false);
    _waiting.push_back(cell);
}

void RecyclingList::ShiftCells(int first, int last, float distance) {
    _shift = {first, last, distance};
    ShowCells();
    // `ShowCells` places only cells that are new in view, so those already there have to be moved
    // as well.
    for (const Ref<ListCell>& cell : _cells) {
        if (cell) Arrange(*cell);
    }
}

void RecyclingList::ClearAll() {
    for (auto* list : {&_cells, &_waiting}) {
        for (const Ref<ListCell>& cell : std::exchange(*list, {})) {
            if (cell) cell->GetNode()->Destroy();
        }
    }
}

ListCell* RecyclingList::CellAt(int dataIndex) const {
    for (const Ref<ListCell>& cell : _cells) {
        if (cell && cell->_dataIndex == dataIndex) return cell.Get();
    }
    return nullptr;
}

// ---- Scrolling ----

float RecyclingList::ScrollPosition() const {
    Vec2 place = Content().AnchoredPosition();
    // Content moves up in a vertical list and left in a horizontal one as the position grows,
    // hence the sign.
    return IsVertical() ? place.y : -place.x;
}

float RecyclingList::ScrollSize() const {
    return std::max(_length - ViewLength(), 0.0f);
}

float RecyclingList::NormalizedPosition() const {
    float size = ScrollSize();
    // The result is 0 if everything fits. It isn't clamped, so content beyond an end gives a value
    // outside 0 to 1.
    return size > 0 ? ScrollPosition() / size : 0;
}

void RecyclingList::SetScrollPosition(float position) {
    MoveContent(position);
    ShowCells();
}

void RecyclingList::MoveContent(float position) {
    Rectangle& content = Content();
    Vec2 place = content.AnchoredPosition();
    content.SetAnchoredPosition(IsVertical() ? Vec2{place.x, position} : Vec2{-position, place.y});
}

void RecyclingList::SetVelocity(float velocity) {
    View().SetVelocity(IsVertical() ? Vec2{0, velocity} : Vec2{-velocity, 0});
}

float RecyclingList::PositionOf(int dataIndex) const {
    if (_starts.empty()) return 0;
    // Counting from the first start keeps the leading padding in view. With starts 10 and 65, cell
    // 1 is at position 55 and appears 10 after the edge.
    float place = _starts[std::clamp(dataIndex, 0, CellCount() - 1)] - _starts[0];
    return std::min(place, ScrollSize());
}

void RecyclingList::JumpTo(int dataIndex, float seconds, std::function<void()> completed) {
    // The old jump ends before the target is computed, as its listener may change the list.
    EndJump();
    float target = PositionOf(dataIndex);
    if (seconds <= 0 || !IsActive()) {
        // Without time, or while inactive, the jump is over at once, and the callback still runs
        // before this returns.
        HoldTo(target);
        if (completed) completed();
        return;
    }
    _jump = Tween::Value(ScrollPosition(), target, seconds, [this](float position) { HoldTo(position); })
                ->SetEase(Ease::Linear)
                ->SetLink(this)
                ->OnComplete([this, completed = std::move(completed)] {
                    // Cleared first, so that a jump begun by the callback isn't lost.
                    _jump = nullptr;
                    if (completed) completed();
                });
}

// The list is where the jump puts it, whatever a finger wants.
void RecyclingList::HoldTo(float position) {
    View().StopMovement();
    View().CancelDrag();
    SetScrollPosition(position);
}

// Who hears of the end may begin another jump.
void RecyclingList::EndJump() {
    while (_jump) SafeKill(std::exchange(_jump, nullptr), true);
}

void RecyclingList::ViewScrolled(Vec2) {
    // Cells are updated before listeners hear of the scrolling, so they find the current ones.
    ShowCells();
    Scrolled();
}

void RecyclingList::OnEnabled() {
    View().Scrolled.Add(this, &RecyclingList::ViewScrolled);
}

void RecyclingList::OnDisabled() {
    if (IsDestroyed()) return;
    View().Scrolled.Remove(this, &RecyclingList::ViewScrolled);
    EndJump();
}

void RecyclingList::OnResized() {
    // The view's length decides which cells are in sight. A resize may come while the scroll view
    // or its content isn't there yet.
    if (GetScrollView() && View().Content()) ShowCells();
}

}  // namespace vellicor::engine

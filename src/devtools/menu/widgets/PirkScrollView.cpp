/*
 * Scrolls a list by moving a small pool of views over it. A change of the count or size first
 * resizes the pool, then calls Scroll, which clamps the offset, places each view and binds it to
 * an element. Drags and the wheel call Scroll directly, and OnUpdate carries a released drag on
 * with a falling speed.
 */
#include "devtools/menu/widgets/PirkScrollView.h"

namespace vellicor::devtools {

void PirkScrollView::SetInverse(bool inverse) {
    _inverse = inverse;
    Scroll(0);
}

void PirkScrollView::AllCollectionChanged() {
    // No element has the index -1, so Bind takes each view that shows an element as changed.
    for (ScrollItem& item : _items) item.DataIndex = -1;
    CollectionCountChanged();
}

void PirkScrollView::CollectionCountChanged() {
    ResizePool();
    Scroll(0);
}

void PirkScrollView::Scroll(float distance) {
    const double height = ItemHeight();
    if (height <= 0) return;
    const int count = Count();
    _offset = std::clamp(_offset + distance, 0.0, std::max(0.0, height * count - _viewport->Size().y));

    // The views that stay in sight keep their elements.
    const int first = static_cast<int>(_offset / height), views = static_cast<int>(_items.size());
    const int moved = first - std::exchange(_first, first);
    // When the first row goes from 10 to 12, five views turn by 2: those of rows 10 and 11 go to
    // the end for 15 and 16. Going back by 1 turns them by 4.
    if (views > 0) std::ranges::rotate(_items, _items.begin() + (moved % views + views) % views);
    for (int i = 0; i < views; ++i) {
        ScrollItem& item = _items[static_cast<size_t>(i)];
        const double inset = (first + i) * height - _offset;
        item.View->GetRectangle()->SetInsetAndSize(Edge::Top, static_cast<float>(inset), static_cast<float>(height));
        Bind(item, first + i, count);
    }
}

std::vector<Node*> PirkScrollView::GetItems() const {
    std::vector<Node*> views;
    for (const ScrollItem& item : _items) views.push_back(item.View.Get());
    return views;
}

void PirkScrollView::OnEnabled() {
    if (_resetOnEnable) AllCollectionChanged();
}

void PirkScrollView::OnUpdate() {
    constexpr float Epsilon = 0.1f;
    if (std::abs(_speed) <= Epsilon) return;
    _speed *= _inertia;  // also under the finger, so that one that rests before it is lifted flings nothing
    if (!_isDragging) Scroll(_speed);
}

void PirkScrollView::OnBeginDrag(PointerEvent&) {
    _isDragging = true;
    _speed = 0;
}

void PirkScrollView::OnDrag(PointerEvent& event) {
    _speed = ToUnits(event.Delta.y);
    Scroll(_speed);
}

void PirkScrollView::OnEndDrag(PointerEvent&) {
    _isDragging = false;
}

void PirkScrollView::OnWheel(PointerEvent& event) {
    _speed = 0;
    Scroll(-event.Turn.y);
}

// One spare view is kept, so that a count that goes up and down creates nothing.
void PirkScrollView::ResizePool() {
    if (ItemHeight() <= 0) return;
    // One more than fits, as a row can be cut off at the top and another at the bottom: a viewport
    // of 300 with rows of 20 takes 16.
    const int fitting = static_cast<int>(std::ceil(_viewport->Size().y / ItemHeight())) + 1;
    const auto needed = static_cast<size_t>(std::clamp(fitting, 0, Count()));
    while (_items.size() < needed) {
        Node* view = _item->GetNode()->Copy(_viewport->GetNode());
        view->SetActive(true);
        _items.push_back({view});
        ItemCreated(view);
    }
    while (_items.size() > needed + 1) {
        _items.back().View->Destroy();
        _items.pop_back();
    }
}

void PirkScrollView::Bind(ScrollItem& item, int position, int count) {
    const int index = _inverse ? count - 1 - position : position;
    const bool exists = index >= 0 && index < count;
    item.View->SetActive(exists);
    // A view without an element keeps its DataIndex, so it isn't filled again if the same element
    // returns.
    if (exists && std::exchange(item.DataIndex, index) != index) IndexChanged(item.View.Get(), index);
}

}  // namespace vellicor::devtools

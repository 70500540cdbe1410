/*
 * Gathers the scroll views above the node once at the start, then decides when a drag begins who
 * receives it: this scroll view or all the gathered ones. The choice stays in a flag that the
 * drag's steps read and its end clears, so begin, steps and end reach the same receivers.
 */
#include "screens/common/MultipleNestedHorizontalScrollRect.h"

#include <cmath>
#include <stdexcept>

namespace vellicor::screens {

void MultipleNestedHorizontalScrollRect::OnStarted() {
    for (Node* node = GetNode()->Parent(); node; node = node->Parent()) {
        if (auto* scroll = node->Get<ScrollView>()) _parentScrolls.insert(_parentScrolls.begin(), scroll);
    }
    if (!_parentScrolls.empty()) return;
    Destroy();
    throw std::logic_error("No parent's scrolls found");
}

void MultipleNestedHorizontalScrollRect::OnBeginDrag(PointerEvent& event) {
    const float dx = std::abs(event.Movement().x), dy = std::abs(event.Movement().y);
    // In a view that scrolls only vertically, a movement of 8 across and 3 down goes to the
    // parents; a tie, such as 5 and 5, stays here.
    _routeToParents = (Vertical() && dx > dy) || (Horizontal() && dx < dy);
    _routeToParents ? TellParents(&ScrollView::OnBeginDrag, event) : ScrollView::OnBeginDrag(event);
}

void MultipleNestedHorizontalScrollRect::OnDrag(PointerEvent& event) {
    if (!_routeToParents) return ScrollView::OnDrag(event);
    event.Delta.x = 0;
    TellParents(&ScrollView::OnDrag, event);
}

void MultipleNestedHorizontalScrollRect::OnEndDrag(PointerEvent& event) {
    // The exchange chooses by the old value and clears the flag before the receiver is called.
    std::exchange(_routeToParents, false) ? TellParents(&ScrollView::OnEndDrag, event) : ScrollView::OnEndDrag(event);
}

void MultipleNestedHorizontalScrollRect::TellParents(void (ScrollView::*step)(PointerEvent&), PointerEvent& event) {
    for (const Ref<ScrollView>& parent : _parentScrolls) {
        if (parent) (*parent.*step)(event);
    }
}

}  // namespace vellicor::screens

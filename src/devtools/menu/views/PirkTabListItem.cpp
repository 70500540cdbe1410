/*
 * Fills the rows of the page list and lets the user hide and reorder them. The rows edit one
 * shared ViewData in place: a click changes Hidden, and a drag rewrites Order; saving is left to
 * others. During a drag the clone follows the pointer while the real row moves among its siblings,
 * and the release only hides the clone.
 */
#include "devtools/menu/views/PirkTabListItem.h"

#include "devtools/menu/widgets/PirkSplitable.h"
#include "engine/Application.h"
#include "engine/ui/Layout.h"

namespace vellicor::devtools {

void PirkTabListItem::Init(const IPirkItem& item, ViewData& data, PirkTabListItemDragClone* dragClone) {
    _fullName = PirkItemExtensions::FullName(&item);
    _data = &data;
    GetNode()->SetName(item.GetItemName());
    _text->SetText(item.GetItemName());
    SetVisibility(std::ranges::count(data.Hidden, _fullName) == 0);
    _leftButton->Clicked.Add(this, &PirkTabListItem::InvertVisibility);
    if (auto* handle = GetInChildren<PirkDragController>(true)) handle->SetDragCloneItem(dragClone);
}

void PirkTabListItem::SetVisibility(bool isVisible) {
    _minus->SetActive(isVisible);
    _plus->SetActive(!isVisible);
    Get<Image>()->SetColor(isVisible ? _activeColor : _hiddenColor);
}

void PirkTabListItem::InvertVisibility() {
    // The erase is also the lookup: it removes the name and tells whether it was there, so a row
    // that was hidden becomes visible and the other way round.
    const bool wasHidden = std::erase(_data->Hidden, _fullName) > 0;
    if (!wasHidden) _data->Hidden.push_back(_fullName);
    SetVisibility(wasHidden);
}

void PirkTabListItem::Copy(const PirkTabListItem& other) {
    _fullName = other._fullName;
    _data = other._data;
    _text->SetText(other._text->GetText());
    // The active state of _minus is the row's only record of its visibility, which is why
    // SetVisibility has to keep it up to date.
    SetVisibility(other._minus->ActiveSelf());
    _rightButton->SetColor(other._pressedColor);
}

void PirkDragController::OnPointerDown(PointerEvent&) {
    if (!_clone) return;
    // The clone gets its content, size and place before it is activated, so it never appears with
    // those of the row dragged before.
    _clone->ItemClone()->Copy(*_row);
    _clone->GetRectangle()->SetSize(_row->GetRectangle()->Size());
    _clone->MoveTo(_row->GetNode()->WorldPosition());
    _clone->GetNode()->SetActive(true);
}

void PirkDragController::OnDrag(PointerEvent& event) {
    const float y = event.World().y;
    if (_clone) _clone->MoveTo({_row->GetNode()->WorldPosition().x, y});
    while (TrySwap(-1, y) || TrySwap(1, y)) RenewLooksAndOrder();
}

void PirkDragController::OnPointerUp(PointerEvent&) {
    if (_clone) _clone->GetNode()->SetActive(false);
}

// The direction is -1 for the row above and 1 for the row below.
bool PirkDragController::TrySwap(int direction, float pointerY) {
    Node* row = _row->GetNode();
    Node* list = row->Parent();
    const int index = row->SiblingIndex() + direction;
    if (index < 0 || index >= list->ChildCount()) return false;
    // The distance the finger still lacks to the neighbour's middle, in the list's own units; it
    // is negative once the finger is past. With the row above at 300, scale 1 and a threshold of
    // 10, a finger at 285 lacks 15 and nothing happens, while at 292 it lacks 8 and the rows swap.
    // The threshold must stay below half the spacing of the rows, or a finger between two of them
    // passes in both directions and the loop in OnDrag goes on swapping.
    const float ahead = (pointerY - list->Child(index)->WorldPosition().y) / row->WorldScale().y * direction;
    if (ahead > _swapThreshold) return false;
    row->SetSiblingIndex(index);
    // OnDrag tries again at once, to catch up with a finger that passed several rows in one event,
    // and the next test needs the new positions.
    App().GetLayout().RebuildNow(list);
    return true;
}

void PirkDragController::RenewLooksAndOrder() {
    const auto rows = _row->GetNode()->Parent()->GetAllInChildren<PirkTabListItem>();
    std::vector<std::string>& order = _row->Data().Order;
    // Order is rebuilt from the rows as they now stand, and the looks are renewed with it because
    // they depend on which row is first and which is last.
    order.clear();
    for (const PirkTabListItem* row : rows) {
        order.push_back(row->FullName());
        auto* look = row->Get<PirkSplitable>();
        look->SetSplited(row != rows.front());
        if (row != rows.back()) look->Split();
    }
}

}  // namespace vellicor::devtools

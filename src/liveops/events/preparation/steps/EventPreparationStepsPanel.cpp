/*
 * Shows a scrolling row of steps with items only for those in or near sight. Each scroll, layout
 * or tween step leads to RefreshVisibleRange, which pools items that have left, takes others for
 * steps that come in, and hands them their data. Items are keyed by the index of their step, and
 * _tween holds the one animation of the row. While it runs, items to the right of the view are
 * kept, so that a scroll can reach its step.
 */
#include "liveops/events/preparation/steps/EventPreparationStepsPanel.h"

#include <algorithm>

#include "engine/Node.h"
#include "engine/Rectangle.h"
#include "liveops/events/preparation/EventPreparationController.h"
#include "liveops/events/ui/BindToEvent.h"

namespace vellicor::preparation {

void EventPreparationStepsPanel::OnCreated() {
    _scroll->Scrolled.AddCall(this, [this](Vec2) { RefreshVisibleRange(); });
}

void EventPreparationStepsPanel::Configure(uint32_t eventId, StepsData stepsData) {
    // Ended animations run their callbacks, so this happens while the old data is still in place.
    StopAnimations();
    _eventId = eventId;
    _stepsData = std::move(stepsData);
    LayOut();
}

EventPreparationStepItem* EventPreparationStepsPanel::GetItem(int index) const {
    const auto found = _items.find(index);
    return found == _items.end() ? nullptr : found->second.Get();
}

void EventPreparationStepsPanel::SetInteractable(bool interactable) {
    // Kept for items that come out of the pool later.
    _isInteractable = interactable;
    _scroll->SetEnabled(interactable);
    for (const auto& [index, item] : _items) item->Button->SetInteractable(interactable);
}

void EventPreparationStepsPanel::SetGiftScale(float scale) {
    for (const auto& [index, item] : _items) item->UpdateGiftScale(scale);
}

// ---- Layout ----

float EventPreparationStepsPanel::ItemWidth() const {
    // The width is a divisor in RefreshVisibleRange, so it is never less than 1.
    return std::max(Ref(_itemPrefab.get())->Prototype().GetRectangle()->SizeDelta().x, 1.f);
}

float EventPreparationStepsPanel::ContentOffset() const {
    // In a viewport of 1000 with items of 200 this is 400, which puts the middle of the first item
    // at 500.
    return (_scroll->Viewport()->Size().x - ItemWidth()) / 2;
}

// The scroll view has seen the old strip in its new viewport, and may have set it moving.
void EventPreparationStepsPanel::OnResized() {
    LayOut();
    _scroll->StopMovement();
    // A row that was dragged by hand goes back to the step it was last sent to.
    ForceScrollToIndex(_centredIndex);
}

void EventPreparationStepsPanel::LayOut() {
    const float steps = ItemWidth() * static_cast<float>(Count());
    _scroll->Content()->SetWidth(2 * ContentOffset() + steps);
    // The line is as long as the way from the first item's middle to the last one's: 800 for five
    // items of 200. Without steps it would be negative, hence the limit.
    _line->SetWidth(std::max(steps - ItemWidth(), 0.f));
    for (const auto& [index, item] : _items) Place(*item, index);
    RefreshVisibleRange();
}

void EventPreparationStepsPanel::Place(EventPreparationStepItem& item, int index) const {
    item.GetRectangle()->SetAnchoredPosition({ContentOffset() + ItemWidth() * static_cast<float>(index), 0});
}

void EventPreparationStepsPanel::ForceScrollToIndex(int index) {
    _centredIndex = index;
    _scroll->Content()->SetAnchoredPosition({PositionOf(index), 0});
    RefreshVisibleRange();
}

// ---- Items ----

void EventPreparationStepsPanel::RefreshVisibleRange() {
    const float width = _scroll->Viewport()->Size().x;
    // Without a width nothing can be in sight, and the items stay as they are.
    if (width <= 0) return;
    // The left edge of step 0 in the viewport. With a viewport of 1000, items of 200 and step 3 in
    // the middle, the content is at -600 and this is -200, so steps 1 to 6 are in range if there
    // are that many.
    const float start = _scroll->Content()->AnchoredPosition().x + ContentOffset();
    const int left = std::max(static_cast<int>(-start / ItemWidth()), 0);
    const int right = std::min(static_cast<int>((width - start) / ItemWidth()), Count() - 1);

    // The step that the row is scrolling to keeps its item on the way.
    const bool isMoving = _tween && _tween->IsActive();
    std::erase_if(_items, [&](const auto& entry) {
        const auto& [index, item] = entry;
        if (index >= left && index <= (isMoving ? Count() - 1 : right)) return false;
        // An item must not take a running animation with it to its next step.
        item->StopAnimation();
        item->GetNode()->SetActive(false);
        _pooledItems.push_back(item);
        return true;
    });
    for (int index = left; index <= right; ++index) {
        EventPreparationStepItem& item = ItemAt(index);
        item.Configure(_stepsData[index]);
        item.UpdateView();
        // This follows UpdateView, because a redraw gives the icon the locked colour.
        if (std::ranges::count(_awardedIndexes, index) > 0) item.SetFillIcon();
    }
}

// An item from the pool still has the data of its former step until the caller or a later update
// configures it.
EventPreparationStepItem& EventPreparationStepsPanel::ItemAt(int index) {
    if (EventPreparationStepItem* live = GetItem(index)) return *live;
    if (_pooledItems.empty()) _pooledItems.push_back(CreateItem());
    EventPreparationStepItem& item = *(_items[index] = _pooledItems.back());
    _pooledItems.pop_back();
    item.GetNode()->SetActive(true);
    item.Button->SetInteractable(_isInteractable);
    Place(item, index);
    return item;
}

Ref<EventPreparationStepItem> EventPreparationStepsPanel::CreateItem() {
    auto* item = _itemPrefab->Instantiate<EventPreparationStepItem>(_scroll->Content()->GetNode());
    events::BindToEvent(*item->GetNode(), PreparationType().Type.Id, _eventId);
    // Added once for the item's whole life, through all its stays in the pool. The listener gets
    // the item, whose data tells which step it stands for at that time.
    item->Button->Clicked.AddCall(this, [this, item] { ItemClicked(*item); });
    return item;
}

void EventPreparationStepsPanel::CreateItemsInTheList(int index) {
    // Starts at the first live item so that the row has no gaps: with items 2 to 6 and index 9, it
    // adds 7, 8 and 9. The scroll has to start before the next refresh, which would pool them
    // again.
    const int first = _items.empty() ? index : _items.begin()->first;
    for (int each = first; each <= std::min(index, Count() - 1); ++each) ItemAt(each);
}

void EventPreparationStepsPanel::ForceUpdateStepsData(StepsData stepsData) {
    _stepsData = std::move(stepsData);
    // Each live index must exist in the new list, or at() throws. The layout is not renewed, so
    // the number of steps has to stay the same.
    for (const auto& [index, item] : _items) item->Configure(_stepsData.at(index));
}

void EventPreparationStepsPanel::UpdateStepsDataWithAnimation(StepsData stepsData) {
    ForceUpdateStepsData(std::move(stepsData));
    for (const auto& [index, item] : _items) {
        // The cross-fade does not touch the ring, so its progress is set here.
        item->UpdateProgress();
        item->UpdateViewWithAnimation();
    }
}

// ---- Animations ----

Tween::Pointer EventPreparationStepsPanel::ScrollTo(int index, float duration) {
    constexpr float CloseEnough = 0.5f;
    _centredIndex = index;
    // Already there: the caller gets null instead of a tween, but the step still counts as the
    // centred one.
    if (std::abs(_scroll->Content()->AnchoredPosition().x - PositionOf(index)) < CloseEnough) return nullptr;
    return Tween::AnchoredXTo(_scroll->Content(), PositionOf(index), duration)
        ->OnUpdate(this, &EventPreparationStepsPanel::RefreshVisibleRange);
}

Tween::Pointer EventPreparationStepsPanel::RunStartAnimation(int index) {
    StopAnimations();
    // Read after StopAnimations, since a start animation that was cut short gives the scrolling
    // back only as it ends. Read before, this would be false, and scrolling would stay off.
    const bool wasScrollable = _scroll->Enabled();
    const Sequence::Pointer start = Sequence::Make()->SetLink(this);
    if (EventPreparationStepItem* item = GetItem(index)) {
        _scroll->SetEnabled(false);
        start->Append(ScrollTo(index, 0.6f))->Append(item->GetChangeProgressSequence());
        start->Append(item->GetShowGiftSequence());
    }
    return _tween = start->OnComplete(this, [this, wasScrollable] {
        // All gifts get their full size, not only the one that popped.
        SetGiftScale(1);
        _scroll->SetEnabled(wasScrollable);
    });
}

void EventPreparationStepsPanel::RunScrollToAnimation(int index, float duration) {
    StopAnimations();
    if (GetItem(index)) _tween = ScrollTo(index, duration);
}

void EventPreparationStepsPanel::RunHideAnimation() {
    StopAnimations();
    // The row gives up input at once and not when the fade ends.
    _group->SetBlocksInput(false);
    _tween = Tween::FadeTo(_group, 0, 0.2f)->OnComplete(this, [this] { GetNode()->SetActive(false); });
}

void EventPreparationStepsPanel::StopAnimations() {
    // _tween is emptied before the jump, so callbacks see no running animation. The jump may
    // refresh the row and change _items, so it comes before the loop.
    SafeKill(std::exchange(_tween, nullptr), true);
    for (const auto& [index, item] : _items) item->StopAnimation();
    _scroll->StopMovement();
}

}  // namespace vellicor::preparation

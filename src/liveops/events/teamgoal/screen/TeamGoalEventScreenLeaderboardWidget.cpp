/*
 * Shows the ranking as a row of cards and animates a member who climbs. UpdateView compares the
 * new ranking with the last noted one and queues a climb, and PlayAnimationFromQueue works the
 * queue off and then shows the noted ranking. Show drops all that is pending and starts afresh.
 * The cards belong to slots, not to members: a move only shifts them on the screen, and the next
 * ShowMainContent puts them back and fills them anew.
 */
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenLeaderboardWidget.h"

#include "liveops/events/ui/BindToEvent.h"

namespace vellicor::teamgoal {

namespace {

// An unknown id gives the number of players, one past the last slot.
size_t SlotOfMember(const TeamGoalEventUiDataProvider::Players& players, uint32_t id) {
    return static_cast<size_t>(std::ranges::find(players, id, &TeamGoalEventPlayerDataModel::Id) - players.begin());
}

}  // namespace

void TeamGoalEventScreenLeaderboardWidget::Initialize(std::shared_ptr<TeamGoalEvent> event,
                                                      std::shared_ptr<const TeamGoalEventScreenScriptableData> skin) {
    _event = std::move(event);
    _skin = std::move(skin);
    GetNode()->SetActive(_event->WithTeam());
}

void TeamGoalEventScreenLeaderboardWidget::Show() {
    // The pointer has to be cleared as well, since PlayAnimationFromQueue does nothing while it is
    // set.
    SafeKill(std::exchange(_sequence, nullptr));
    UpdateView();
    _animationData.clear();
    ShowMainContent(_playersData);
}

// ---- The ranking ----

void TeamGoalEventScreenLeaderboardWidget::UpdateView() {
    Players actual = TeamGoalEventUiDataProvider::Leaderboard(_event->Data());
    // The comparison is with the ranking noted last, not with the one on the screen, so queued
    // changes follow on from each other.
    if (auto change = CompareData(actual)) _animationData.push_back(std::move(*change));
    _playersData = std::move(actual);
}

// The lowest member whose place has changed is the one who has climbed.
auto TeamGoalEventScreenLeaderboardWidget::CompareData(const Players& actual) const -> std::optional<AnimationDataSet> {
    // Rankings of different length are not compared, so the first one after an empty list queues
    // nothing.
    if (actual.size() != _playersData.size()) return std::nullopt;
    for (size_t from = 0; from < actual.size(); ++from) {
        const size_t to = SlotOfMember(actual, _playersData[from].Id);
        // From [A, B, C] to [B, C, A], A climbs from slot 0 to 2. A member who is missing from the
        // new ranking gets its size as the slot, and is skipped.
        if (to > from && to < actual.size()) return AnimationDataSet{from, to, _playersData, actual};
    }
    return std::nullopt;
}

// ---- The cards ----

void TeamGoalEventScreenLeaderboardWidget::ShowMainContent(const Players& players) {
    CreateItemsIfNeeded(players.size());
    UpdateContentLayout();
    for (size_t slot = 0; slot < players.size(); ++slot) {
        _items[slot]->Init(*_event, players[slot], _skin->Palette);
        // An earlier animation may have left the card scaled or faded.
        _items[slot]->GetNode()->SetScale(1);
        _items[slot]->Group->SetAlpha(1);
    }
}

void TeamGoalEventScreenLeaderboardWidget::CreateItemsIfNeeded(size_t count) {
    if (_items.size() == count) return;
    for (const auto& item : std::exchange(_items, {})) item->GetNode()->Destroy();
    while (_items.size() < count) _items.push_back(_skin->Create<Item>(_prefab, GetNode()));
    events::BindToEvent(*GetNode(), _event->Info().Id, _event->EventId());
}

// In Arabic the whole window is mirrored, and the row with it.
void TeamGoalEventScreenLeaderboardWidget::UpdateContentLayout() {
    for (size_t slot = 0; slot < _items.size(); ++slot) {
        Rectangle& rect = *_items[slot]->GetRectangle();
        rect.SetAnchors({0, 0}, {0, 1});
        rect.SetSizeDelta({ItemWidth(), 0});
        rect.SetAnchoredPosition({SlotX(slot), 0});
    }
}

float TeamGoalEventScreenLeaderboardWidget::ItemWidth() const {
    // There is one gap fewer than there are cards, so one is added before the division. A width of
    // 300 with 4 cards and gaps of 3 gives 303 / 4 - 3 = 72.75 each.
    return (GetRectangle()->Size().x + _spaceBetweenItems) / static_cast<float>(_items.size()) - _spaceBetweenItems;
}

float TeamGoalEventScreenLeaderboardWidget::SlotX(size_t slot) const {
    return ItemWidth() / 2 + static_cast<float>(slot) * (ItemWidth() + _spaceBetweenItems);
}

// ---- Overtaking ----

void TeamGoalEventScreenLeaderboardWidget::PlayAnimationFromQueue() {
    // The running sequence calls this again when it completes, so a second call has nothing to do.
    if (_sequence) return;
    // This also brings in changes that had no climb to play, such as new counts alone.
    if (_animationData.empty()) return ShowMainContent(_playersData);
    _sequence = CardsMoveAnimation(_animationData.front())->OnComplete(this, [this] {
        _sequence = nullptr;
        PlayAnimationFromQueue();
    });
    // The entry is removed only now, because the animation is built from a reference to it.
    _animationData.pop_front();
}

Sequence::Pointer TeamGoalEventScreenLeaderboardWidget::CardsMoveAnimation(const AnimationDataSet& change) {
    // The cards start in their old slots, but with their new counts and medals.
    Players start = change.Actual;
    std::ranges::sort(start, {}, [&](const auto& member) { return SlotOfMember(change.Previous, member.Id); });
    ShowMainContent(start);
    // As the last sibling, the climbing card is drawn over those it passes.
    _items[change.From]->GetNode()->SetAsLastSibling();

    const auto sequence = MoveCard(change.From, change.To, _parameters.CardMaxScale, 1)->SetLink(this);
    // The members in between each drop by one slot, at the same time as the climb.
    for (size_t slot = change.From + 1; slot <= change.To; ++slot) {
        sequence->Insert(0, MoveCard(slot, slot - 1, _parameters.CardMinScale, _parameters.CardMinAlpha));
    }
    return sequence;
}

Sequence::Pointer TeamGoalEventScreenLeaderboardWidget::MoveCard(size_t from, size_t to, float scale,
                                                                 float alpha) const {
    const auto& step = _parameters;
    const Ref<Item>& card = _items[from];
    const auto look = [&](float toScale, float toAlpha) {
        return Sequence::Make()
            ->Append(Tween::ScaleTo(card, {toScale, toScale, 1}, step.CardScaleDuration)->SetEase(step.CardScaleEase))
            ->Join(Tween::FadeTo(card->Group, toAlpha, step.CardScaleDuration)->SetEase(step.CardScaleEase));
    };
    // By default the card changes its look until 0.2, slides until 0.7, and returns to normal from
    // 0.6 to 0.8, so the return overlaps the end of the slide.
    return Sequence::Make()
        ->Append(look(scale, alpha))
        ->Append(Tween::AnchoredXTo(card, SlotX(to), step.CardMoveDuration)->SetEase(step.CardMoveEase))
        ->Insert(step.CardScaleBackDelay, look(1, 1));
}

}  // namespace vellicor::teamgoal

/*
 * Drives a recycling list of ranked rows with an optional finish line, and animates the player's
 * move between two places. Show and Update let Take fit the change to the board, then let Arrange
 * lay out the rows, if need be in their order before the move. ScrollToPlayer scrolls to the
 * player, or lifts a copy of the row above the list while the passed cells shift beneath it, and
 * the end of that move arranges the new order. Three indices must be kept apart: a row is an index
 * into today's board, a slot is a position among the rows shown, and a cell also counts the finish
 * line.
 */
#include "liveops/leaderboards/RankList.h"

#include <algorithm>
#include <cmath>

#include "engine/Application.h"
#include "engine/Clock.h"
#include "ui/controls/Curves.h"

namespace vellicor::leaderboards {

namespace {

constexpr float ShadowFadeSeconds = 0.25f, ShadowStaySeconds = 1;
constexpr float RestSeconds = 1;

float HeightOf(const Template& cell) {
    return Ref(cell.Prototype().GetRectangle())->SizeDelta().y;
}

}  // namespace

void RankList::Show(int rowCount, RankChange change) {
    change = Take(rowCount, change);
    ResetValues();
    Arrange(change);
    ScrollTo(0);
    // If the animation cannot play now, the rows stay in their order before the move. The change
    // remains pending, so a later ScrollToPlayer with the same change can still play it.
    if (CanPlayScrollAnimation()) ScrollToPlayer(change, false);
}

void RankList::Update(int rowCount, RankChange change) {
    change = Take(rowCount, change);
    // An unknown old place counts as a move here and leads to a first visit. When nothing is to be
    // played, the new order appears at once and the list is not scrolled to the player.
    const bool moves = change.OldRank != change.NewRank && CanPlayScrollAnimation();
    Arrange(moves ? change : RankChange());
    if (moves) ScrollToPlayer(change, false);
}

void RankList::Hide() {
    if (!_list) return;
    for (RankRow* row : Rows()) row->OnHide();
    CompleteAnimation();
    ResetValues();
}

// Returns the change as far as it fits the board, which may have shrunk or lost the player since it was seen.
RankChange RankList::Take(int rowCount, RankChange change) {
    // Done on the first call only, so the source and the scroll handler are set once. Until then
    // there is no list, which is why Hide, Rows and RowAt check for it.
    if (!_list) {
        _list = Get<RecyclingList>();
        _list->SetSource(this);
        _list->Scrolled.Add(this, &RankList::OnScrolled);
        _rowHeight = HeightOf(*Ref<Template>(_rowTemplate));
    }
    _count = rowCount;
    // A player who is off the board loses the whole change. An old place beyond the end moves to
    // the last row: on a board cut to 30 rows, 40 becomes 29.
    if (change.NewRank < 0 || change.NewRank >= rowCount) change = {};
    change.OldRank = std::clamp(change.OldRank, -1, rowCount - 1);
    _playerRow = change.NewRank;
    // The derived class holds its new rows already, so no view may be filled by the old arrangement from here on.
    if (_positionChangeAnimation) Arrange({});
    CompleteAnimation();
    return change;
}

// ---- Slots and cells ----

void RankList::Arrange(RankChange pending) {
    // Only a real move is kept pending, so an empty change means the new order.
    _pending = pending.HasMoved() ? pending : RankChange();
    _showsNewPlaces = false;
    _hiddenSlot = -1;
    const int line = FindLine(PlayerPos());
    const bool keepsCells = line == _line && List().CellCount() == GetNumberOfCells(List());
    _line = line;
    // With the finish line and the number of cells unchanged, the cells can stay: their shifts are
    // cleared and the rows filled again. Otherwise the list must be rebuilt.
    if (keepsCells) {
        List().ShiftCells(0, 0, 0);
        return RefreshRows();
    }
    // Taken before the reload and put back after it in units of length, because the same fraction
    // of a list that has grown or shrunk would show other rows. The limit uses the new scroll
    // size.
    const float position = List().ScrollPosition();
    List().Reload(std::clamp(List().NormalizedPosition(), 0.0f, 1.0f));
    List().SetScrollPosition(std::clamp(position, 0.0f, List().ScrollSize()));
}

void RankList::ShowNewPlaces() {
    _showsNewPlaces = true;
    RefreshRows();
}

int RankList::PlayerPos() const {
    return _pending.HasMoved() ? _pending.OldRank : _playerRow;
}

// The line stays between the same two rivals wherever the player stands.
int RankList::FindLine(int playerSlot) const {
    if (!_finishLineTemplate) return -1;
    int finishers = 0;
    while (finishers < _count && HasFinished(finishers)) ++finishers;
    // In today's order the line simply follows the last finisher. For the old order the player is
    // taken out of the count and added again only if the old slot lies above the line. With 5
    // finishers, the player among them, an old slot 7 puts the line at 4, and an old slot 3 leaves
    // it at 5.
    if (playerSlot == _playerRow) return finishers;
    const int rivals = finishers - (_playerRow < finishers);
    return rivals + (playerSlot < rivals);
}

float RankList::LineHeight() const {
    return _finishLineTemplate ? HeightOf(*_finishLineTemplate) : 0;
}

float RankList::TopOf(int slot, int line) const {
    const float rowsAbove = static_cast<float>(slot) * _rowHeight;
    // A cell number greater than the slot means that the finish line lies above this row and
    // pushes it down.
    return List().GetPadding().Top + rowsAbove + (CellOf(slot, line) > slot ? LineHeight() : 0);
}

RankList::Entry RankList::EntryAt(int slot) const {
    // For a move from 5 to 2, slot 3 holds row 4. It shows place 3 at first, and place 4 once the
    // new places are on.
    const int row = _pending.RowBefore(slot);
    const int place = _showsNewPlaces ? row : slot;
    const bool isAboveLine = slot + 1 == _line;
    return {row, place, row != _playerRow && place + 1 != _playerRow && !isAboveLine};
}

void RankList::Fill(RankRow& view, int slot) {
    // Set on each fill, because views are reused: the hidden slot must stay hidden when it gets
    // another view, and a view that was hidden must come back for other slots.
    view.GetNode()->SetActive(slot != _hiddenSlot);
    FillRow(view, EntryAt(slot));
}

ListCell* RankList::GetCellView(RecyclingList& list, int cell) {
    if (cell == _line) {
        ListCell* line = list.TakeCell(&*Ref(_finishLineTemplate->Prototype().Get<ListCell>()));
        FillFinishLine(*line);
        return line;
    }
    auto* row = static_cast<RankRow*>(list.TakeCell(&*Ref(_rowTemplate->Prototype().Get<RankRow>())));
    Fill(*row, SlotOf(cell));
    return row;
}

std::vector<RankRow*> RankList::Rows() const {
    std::vector<RankRow*> rows;
    if (!_list) return rows;
    for (const Ref<ListCell>& cell : List().Cells()) {
        // The cast drops the cell of the finish line, which is no RankRow.
        if (auto* row = dynamic_cast<RankRow*>(cell.Get())) rows.push_back(row);
    }
    return rows;
}

RankRow* RankList::RowAt(int slot) const {
    return _list ? dynamic_cast<RankRow*>(List().CellAt(CellOf(slot, _line))) : nullptr;
}

void RankList::RefreshRows() {
    for (RankRow* row : Rows()) Fill(*row, SlotOf(row->DataIndex()));
}

// ---- Scrolling ----

float RankList::PositionOf(int topSlot) const {
    // Near either end the limits win, so a row there cannot be centred.
    return std::clamp(_rowHeight * static_cast<float>(topSlot), 0.0f, List().ScrollSize());
}

float RankList::CenteredPositionOf(int slot) const {
    const float viewport = List().GetScrollView()->Viewport()->Size().y;
    // With a viewport of 600 and rows of 80, floor(600 / 160) = 3 rows go above the slot, so slot
    // 10 gives 7 * 80 = 560.
    return PositionOf(slot - static_cast<int>(std::floor(viewport / (2 * _rowHeight))));
}

Tween::Pointer RankList::AnimateScrollToIndexBottomed(int slot, float seconds) {
    const float viewport = List().GetScrollView()->Viewport()->Size().y;
    return AnimateScrollTo(PositionOf(slot - static_cast<int>(std::floor(viewport / _rowHeight)) - 1), seconds);
}

void RankList::ScrollTo(float position) {
    position = std::min(position, List().ScrollSize());  // the board may have shrunk during an animation
    // Compared before the position is set, so that the rows hear only of real movement.
    const bool moves = position != List().ScrollPosition();
    List().SetScrollPosition(position);
    if (moves) OnScrolled();
}

Tween::Pointer RankList::AnimateScrollTo(float position, float seconds) {
    // Each step goes through ScrollTo, which limits it to the scroll size of that moment and
    // informs the rows.
    return Tween::ValueTo([this] { return List().ScrollPosition(); }, position, seconds,
                          [this](float value) { ScrollTo(value); })
        ->SetLink(this);
}

void RankList::ForceScrollToRank(int rank) {
    ScrollTo(CenteredPositionOf(rank));
    SetScrollAnimating(false);
}

void RankList::SetScrollAnimating(bool isAnimating) {
    _isAnimating = isAnimating;
    ScrollView& view = *List().GetScrollView();
    // Leftover momentum is stopped before the view is disabled, so it cannot work against the
    // animation. While disabled, the view does not take the player's drags.
    if (isAnimating) view.StopMovement();
    view.SetEnabled(!isAnimating);
    OnAnimatingStateChanged();
}

void RankList::OnScrolled() {
    for (const Ref<ListCell>& cell : List().Cells()) {
        if (auto* row = dynamic_cast<RankRow*>(cell.Get())) row->OnScrollChanged();
    }
    // Scrolling by code moves the rows but does not bring up the shadows.
    if (!List().GetScrollView()->IsDragging()) return;
    // Every dragged step restarts the stay of 1 second, and only the first one starts a fade: with
    // 0.4 seconds left, the time goes back to 1 and the shadows stay as they are.
    if (std::exchange(_shadowTimeLeft, ShadowStaySeconds) <= 0) ShowShadows(true, true);
}

void RankList::OnUpdate() {
    if (_shadowTimeLeft <= 0) return;
    _shadowTimeLeft -= App().GetClock().DeltaTime();
    if (_shadowTimeLeft <= 0) ShowShadows(false, true);
}

void RankList::ResetValues() {
    // With no time left, OnUpdate does not start a late fade of shadows that are hidden already.
    _shadowTimeLeft = 0;
    ShowShadows(false, false);
    List().GetScrollView()->StopMovement();
}

void RankList::ShowShadows(bool isVisible, bool isAnimated) {
    if (!_shadows) return;
    // An earlier fade that still ran would overwrite the new alpha.
    Tween::KillAll(_shadows.Get());
    if (!isAnimated) return _shadows->SetAlpha(isVisible);
    Tween::FadeTo(_shadows, isVisible, ShadowFadeSeconds);
}

// ---- Animations ----

void RankList::ScrollToPlayer(RankChange change, bool delayOnComplete) {
    CompleteAnimation();
    // Locks the list. Each way through the visit must end in SetScrollAnimating(false), or the
    // player could not scroll again.
    SetScrollAnimating(true);
    if (change.OldRank < 0) return PlayFirstVisit(change.NewRank, delayOnComplete);
    PlayVisit(change);
}

void RankList::PlayFirstVisit(int newRank, bool delayOnComplete) {
    const float position = CenteredPositionOf(newRank);
    // The tolerance is a share of the scroll size. A list too short to scroll has a size of 0 and
    // counts as there, as does an unknown player while the list is at the top.
    const bool isThere = std::abs(position - List().ScrollPosition()) <= RankChangeDelta * List().ScrollSize();
    if (isThere) return ForceScrollToRank(newRank);
    _positionChangeAnimation = Sequence::Make()
                                   ->Append(AnimateScrollTo(position, RankChangeVerticalMoveDuration))
                                   ->AppendInterval(delayOnComplete ? RestSeconds : 0)
                                   ->SetLink(this)
                                   ->OnComplete([this] {
                                       _positionChangeAnimation = nullptr;
                                       SetScrollAnimating(false);
                                   });
}

void RankList::PlayVisit(const RankChange& change) {
    const bool isPending = _pending.OldRank == change.OldRank && _pending.NewRank == change.NewRank;
    // The move can play only while the list still shows the order before it, so the pending change
    // must be this one.
    if (isPending && IsWorthAnimating(change)) {
        // Scrolls first, since a recycling list has views only for the cells around the viewport.
        // If the row still has no view, the new order is shown without an animation.
        ScrollTo(CenteredPositionOf(change.OldRank));
        if (const RankRow* row = RowAt(change.OldRank)) {
            return PlayRankChangeAnimation(change, CreateCopyOfEntry(*row, change.OldRank));
        }
    }
    if (_pending.HasMoved()) Arrange({});
    ForceScrollToRank(change.NewRank);
}

// The copy lies in the viewport, so it stays where it is while the rows scroll beneath it.
RankRow& RankList::CreateCopyOfEntry(const RankRow& original, int slot) {
    RankRow& copy = *_rowTemplate->Instantiate<RankRow>(List().GetScrollView()->Viewport()->GetNode());
    const Rectangle& model = *original.GetRectangle();
    Rectangle& place = *copy.GetRectangle();
    place.SetAnchors({0, 1}, {1, 1});
    place.SetPivot({0.5f, 0.5f});
    place.SetSizeDelta(model.SizeDelta());
    // Turns a place in the content into one in the viewport, and the half row accounts for the
    // centred pivot that the scaling needs. A row at -400, scrolled by 300 with rows of 80, gives
    // -400 + 300 - 40 = -140.
    place.SetAnchoredPosition(model.AnchoredPosition() + Vec2{0, List().ScrollPosition() - _rowHeight / 2});
    Fill(copy, slot);
    return copy;
}

void RankList::PlayRankChangeAnimation(const RankChange& change, RankRow& copy) {
    // Set only after the copy has been filled, because Fill would otherwise switch the copy off
    // too. PlayVisit has just found this row, so it has a view to hide.
    _hiddenSlot = change.OldRank;
    RowAt(_hiddenSlot)->GetNode()->SetActive(false);
    // On a long way the passed rows show their new numbers from the start; a neighbour's number fades instead.
    if (change.Diff() > 1) ShowNewPlaces();

    const Sequence::Pointer sequence = Sequence::Make();
    if (AnimatesScore && change.OldScore >= 0) AppendScoreUp(*sequence, change, copy);
    sequence->AppendInterval(RankChangeStartDelay);
    sequence->Append(Tween::ScaleTo(&copy, RankChangeScaleMultiplier, RankChangeScaleUpDuration));
    JoinPlaceChanges(*sequence, change, copy);
    AppendMovement(*sequence, change, copy);
    sequence->Append(Tween::ScaleTo(&copy, 1, RankChangeScaleDownDuration));
    _positionChangeAnimation =
        sequence->SetEase(ui::Curves::ListDefault())->SetLink(this)->OnComplete([this, change, copy = Ref(&copy)] {
            OnAnimationCompleted(change, copy);
        });
}

void RankList::AppendScoreUp(Sequence& sequence, const RankChange& change, RankRow& copy) {
    // Shows the old score at once, before the count starts.
    copy.SetScore(change.OldScore, change.NewScore);
    // Converted before the subtraction, so that distant scores cannot overflow an int. The time
    // grows with the points up to a fixed limit.
    const float points = std::abs(static_cast<float>(change.NewScore) - static_cast<float>(change.OldScore));
    const float seconds = std::min(points * RankChangeAnimationDeltaTime, RankChangeCountUpDuration);
    const auto show = [copy = Ref(&copy), last = change.NewScore](int score) { copy->SetScore(score, last); };
    sequence.Append(Tween::Value(change.OldScore, change.NewScore, seconds, show)->SetEase(Ease::OutSine));
}

void RankList::JoinPlaceChanges(Sequence& sequence, const RankChange& change, RankRow& copy) {
    const bool isDistant = change.Diff() > 1;
    // In a move by one place the two rows trade numbers: the neighbour takes the player's old
    // place. On a longer way there is no single partner.
    RankRow* neighbour = isDistant ? nullptr : RowAt(change.NewRank);
    sequence.Join(copy.CreatePlaceChangeAnimation({change.NewRank, change.NewScore, isDistant, neighbour}));
    if (neighbour) {
        sequence.Join(neighbour->CreatePlaceChangeAnimation({change.OldRank, change.OldScore, false, &copy}));
    }
    // Runs after the fades and before the movement, so rows filled again on the way already show
    // their new numbers.
    if (!isDistant) sequence.AppendCallback(this, &RankList::ShowNewPlaces);
}

void RankList::AppendMovement(Sequence& sequence, const RankChange& change, RankRow& copy) {
    const float seconds =
        change.Diff() == 1 ? RankChangeMovementDurationNearbyPlace : RankChangeMovementDurationDistantPlaces;
    // The player may cross the finish line, so the target is worked out with the line where it
    // will stand after the move.
    const int finalLine = FindLine(change.NewRank);
    const int from = CellOf(change.OldRank, _line), to = CellOf(change.NewRank, finalLine);
    // The cells that the player passes close the gap by one row. Without a line, a move from 5 to
    // 2 shifts cells 2 to 4 down, and a move from 2 to 5 shifts cells 3 to 5 up.
    const int first = to < from ? to : from + 1, last = to < from ? from - 1 : to;
    const float shift = to < from ? _rowHeight : -_rowHeight;
    const float start = List().ScrollPosition(), end = CenteredPositionOf(change.NewRank);
    sequence.Append(Tween::Value(0.0f, 1.0f, seconds, [=, this](float progress) {
        List().ShiftCells(first, last, shift * progress);
        ScrollTo(std::lerp(start, end, progress));
    }));
    // The copy moves in the viewport, so its target allows for the final scroll position: with an
    // end of 400, a top of 560 and rows of 80, it is 400 - 560 - 40 = -200. Equal times let it
    // land just as the scrolling stops.
    sequence.Join(Tween::AnchoredYTo(&copy, end - TopOf(change.NewRank, finalLine) - _rowHeight / 2, seconds));
}

void RankList::OnAnimationCompleted(const RankChange& change, Ref<RankRow> copy) {
    _positionChangeAnimation = nullptr;
    // Brings in the new order and clears the hidden slot, so the real row is back in place before
    // the copy goes.
    Arrange({});
    if (change.IsUpwards()) OnParticles(copy->GetNode());
    if (copy) copy->GetNode()->Destroy();
    SetScrollAnimating(false);
}

}  // namespace vellicor::leaderboards

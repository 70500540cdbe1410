/*
 * Lays out five cards and a finish line for a board, and plays the player's overtaking as one
 * sequence. UpdateLayout stores the board, and OnResized places the cards by it unless a move is
 * playing. DoMoveAnimation stores the new board at once while the cards still stand as on the old
 * one; halfway they take their new values, and at the end OnResized lays them out afresh. During
 * the move _entries keeps the old order, which only that last layout replaces. Init must come
 * first, as it brings the looks and creates the rivals' cards.
 */
#include "liveops/events/postcardleaderboards/widget/PostcardsLeaderboardsWidgetGeneralStateView.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::postcardleaderboards {

using WidgetStrip = PostcardsLeaderboardsWidgetGeneralStateView;

namespace {

constexpr int LastCard = WidgetStrip::EntryCount - 1;
constexpr float StripHeight = 66;

// Returns the row that a card shows, counted from the left, or null if the board is too short for it. A player who is
// further down stands at the left, beside the rival to beat.
const LeaderboardUserData* RowOfCard(const LeaderboardData& board, int card) {
    // Ranks count from 0. For a PlayerRank of 7, cards 0 to 4 show rows 7, 6, 2, 1 and 0; for a
    // PlayerRank of 4 or less they show rows 4, 3, 2, 1 and 0.
    const int row = board.PlayerRank > LastCard && card < 2 ? board.PlayerRank - card : LastCard - card;
    return row < std::ssize(board.Data) ? &board.Data[row] : nullptr;
}

int CardOfPlayer(const LeaderboardData& board) {
    // Rank 0 is card 4 and rank 3 is card 1. From rank 4 on it is card 0, so a rise from 9 to 6
    // changes no card.
    return std::max(LastCard - board.PlayerRank, 0);
}

void PutAtX(Rectangle& part, float x) {
    part.SetAnchoredPosition({x, part.AnchoredPosition().y});
}

}  // namespace

void WidgetStrip::Init(RaceLooks looks) {
    _looks = std::move(looks);
    // One card fewer than the strip has, because the player's card is a separate one. A repeated
    // Init adds none.
    while (_leaderboardEntries.size() < EntryCount - 1) {
        _leaderboardEntries.push_back(Ref(_entryTemplate.get())->Instantiate<Card>(_rootRt->GetNode()));
        _looks.Bind(*_leaderboardEntries.back()->GetNode());
    }
    _localPlayerEntry->GetNode()->SetAsLastSibling();  // it passes over the others
}

// ---- At rest ----

void WidgetStrip::UpdateLayout(const LeaderboardData& board, bool showsMaintenanceNote) {
    _board = board;
    // Switched before OnResized, which lays the note out only if it is active.
    if (_maintenanceContent) _maintenanceContent->GetNode()->SetActive(showsMaintenanceNote);
    OnResized();
}

void WidgetStrip::OnResized() {
    // A resize may come before Init, when there is no event yet.
    if (!_looks.Ev || _looks.Ev->IsTerminated()) return;
    // A resize in the middle of a move leaves the cards alone, since the end of the move lays them
    // out anyway. The note is fitted in both cases.
    if (!Animating()) UpdateAllData();
    LayOutMaintenanceNote();
}

WidgetStrip::Places WidgetStrip::PlacesFor(const LeaderboardData& board) const {
    constexpr float Border = 6, Gap = 4, FinishLineWidth = 12;
    constexpr float BeforeLastLine = 6, AfterLastLine = 7;  // these two apply while nobody has finished
    // Asking the first row alone relies on completed rows standing at the front of the board.
    const bool isAnyOneCompleted = !board.Data.empty() && board.Data.front().IsCompleted;
    const float around = isAnyOneCompleted ? Gap + Border : BeforeLastLine + AfterLastLine;
    // The width that borders, gaps and the line leave is shared by five cards. While nobody has
    // finished they take 47, so a row of 547 has cards of 100; otherwise they take 44, and a row
    // of 544 gives the same.
    Places places{.CardWidth = (_rootRt->Size().x - Border - LastCard * Gap - FinishLineWidth - around) / EntryCount};

    std::optional<float> line;
    float x = Border;
    for (int card = 0; card < EntryCount; ++card) {
        const LeaderboardUserData* row = RowOfCard(board, card);
        // The line goes in front of the leftmost completed card and pushes the rest on. In a row
        // of 544 with two completed, cards 0 to 2 start at 6, 110 and 214, the line at 318, and
        // the last two cards at 334 and 438.
        if (row && row->IsCompleted && !line) line = std::exchange(x, x + FinishLineWidth + Gap);
        places.Cards[card] = std::exchange(x, x + places.CardWidth + Gap);
    }
    places.FinishLine = line.value_or(x - Gap + BeforeLastLine);
    return places;
}

void WidgetStrip::UpdateAllData() {
    const Places places = PlacesFor(_board);
    PutAtX(*_finishLineRt, places.FinishLine);
    size_t rivals = 0;
    for (int index = 0; index < EntryCount; ++index) {
        const LeaderboardUserData* row = RowOfCard(_board, index);
        _entries[index] = nullptr;
        // Without the player on the board five rivals could ask for a card, so this keeps the
        // index within the four there are. A skipped place stays null in _entries.
        if (!row || (!row->IsPlayer && rivals == _leaderboardEntries.size())) continue;
        const Ref<Card> card = _entries[index] = row->IsPlayer ? _localPlayerEntry : _leaderboardEntries[rivals++];
        card->GetRectangle()->SetWidth(places.CardWidth);
        // Places holds left edges, but a card is positioned by its middle: an edge of 110 and a
        // width of 100 give 160.
        PutAtX(*card->GetRectangle(), places.Cards[index] + places.CardWidth / 2);
        card->Show(_looks, _board, *row);
    }
    // Cards are handed out from the front, so those from index rivals on are unused and hidden.
    for (size_t index = 0; const Ref<Card>& card : _leaderboardEntries) card->GetNode()->SetActive(index++ < rivals);
    _localPlayerEntry->GetNode()->SetActive(_board.Player() != nullptr);
}

// ---- The note ----

void WidgetStrip::LayOutMaintenanceNote() {
    constexpr float MinHeight = 66, PaddingY = 11, SpacingY = 4;
    if (!_maintenanceContent || !_maintenanceContent->GetNode()->ActiveSelf()) return;
    const float header = _maintenanceHeader->PreferredHeight(), text = _maintenanceDescription->PreferredHeight();
    // Texts of 20 and 30 need 76 and start at 11. Two of 16 need only 58, so the note keeps 66 and
    // they are centred from 15.
    const float height = std::max(MinHeight, header + SpacingY + text + 2 * PaddingY);
    const float top = (height - header - SpacingY - text) / 2;
    _maintenanceContent->SetInsetAndSize(Edge::Top, StripHeight + _emptySpaceBetweenContents, height);
    _maintenanceHeader->GetRectangle()->SetInsetAndSize(Edge::Top, top, header);
    _maintenanceDescription->GetRectangle()->SetInsetAndSize(Edge::Top, top + header + SpacingY, text);
}

float WidgetStrip::GetPreferredHeight() const {
    const bool hasNote = _maintenanceContent && _maintenanceContent->GetNode()->ActiveSelf();
    // The note's height is the one last set by LayOutMaintenanceNote, so this is right only after
    // a layout. With a space of 8, a note of 76 makes 150.
    return StripHeight + (hasNote ? _emptySpaceBetweenContents + _maintenanceContent->Size().y : 0);
}

// ---- Overtaking ----

bool WidgetStrip::WouldMovePlayerUp(const LeaderboardData& board) const {
    // A smaller rank is a better place, so going from 4 to 2 is a rise. Fake boards, a missing
    // player and a completed one answer false, which lets the caller draw the board at once.
    if (!IsActive() || board.IsFake() || _board.IsFake() || !board.Player()) return false;
    return !board.Player()->IsCompleted && board.PlayerRank < _board.PlayerRank;
}

void WidgetStrip::DoMoveAnimation(const LeaderboardData& board) {
    // Finishing an earlier move lays its cards out, so that _entries matches the old board from
    // which this move starts.
    CompleteMove();
    const bool canMove = !_board.IsFake() && _board.Player() && board.Player();
    // The exchange stores the new board and hands back the old one for the start. For that reason
    // canMove has to be worked out above.
    const int startIndex = CardOfPlayer(std::exchange(_board, board)), endIndex = CardOfPlayer(board);
    // Only a move to the right is played; a fall, or a rise that stays on card 0, is drawn
    // directly.
    if (!canMove || endIndex <= startIndex) return UpdateAllData();
    CardsMoveAnimation(startIndex, endIndex);
}

void WidgetStrip::CardsMoveAnimation(int startIndex, int endIndex) {
    const WidgetAnimationParameters& style = _animationParameters;
    const Places places = PlacesFor(_board);
    const float lifted = style.CardScaleDuration;
    _moveSequence = Sequence::Make();
    // With the default times the cards change scale until 0.2 and travel until 0.5. They take
    // their new values at 0.35, and scale back from 0.4 to 0.6.
    _moveSequence->Insert(lifted, Tween::AnchoredXTo(_finishLineRt, places.FinishLine, style.CardMoveDuration))
        ->InsertCallback(lifted + style.CardMoveDuration / 2, this, &WidgetStrip::UpdateItemsValueToActualResult)
        ->SetLink(this)
        ->OnComplete([this] {
            // Cleared before OnResized, which would otherwise take the move as still playing and
            // skip the cards.
            _moveSequence = nullptr;
            OnResized();
        });
    AddCardMove(*_localPlayerEntry, places.Cards[endIndex] + places.CardWidth / 2, style.CardMaxScale);
    // Each card that is passed moves one place to the left. For a move from card 1 to 3, card 2
    // goes to place 1 and card 3 to place 2.
    for (int index = startIndex + 1; index <= endIndex; ++index) {
        const Ref<Card> passed = _entries[index];
        AddCardMove(*passed, places.Cards[index - 1] + places.CardWidth / 2, style.CardMinScale);
        _moveSequence->Insert(0, Tween::FadeTo(passed->Group, style.CardMinAlpha, style.CardScaleDuration))
            ->Insert(style.CardScaleBackDelay, Tween::FadeTo(passed->Group, 1, style.CardScaleDuration));
    }
}

void WidgetStrip::AddCardMove(Card& card, float x, float scale) {
    const WidgetAnimationParameters& style = _animationParameters;
    const auto scaleTo = [&](float to) {
        return Tween::ScaleTo(&card, to, style.CardScaleDuration)->SetEase(style.CardScaleEase);
    };
    _moveSequence->Insert(0, scaleTo(scale))
        ->Insert(style.CardScaleDuration,
                 Tween::AnchoredXTo(&card, x, style.CardMoveDuration)->SetEase(style.CardMoveEase))
        ->Insert(style.CardScaleBackDelay, scaleTo(1));
}

// Halfway, each card takes the new place of the player that it shows. If a rival has left, the next one moves up.
void WidgetStrip::UpdateItemsValueToActualResult() {
    for (const Ref<Card>& card : _entries) {
        if (!card || _looks.Ev->IsTerminated()) continue;
        // The first row that fits is taken: a rival last shown at Pos 2 matches by name or by
        // standing at Pos 3. A card without a match keeps its old values until the final layout.
        const auto row = std::ranges::find_if(_board.Data, [&shown = card->CachedUserData()](const auto& other) {
            const bool isNext = other.Pos == shown.Pos + 1;
            return other.IsPlayer == shown.IsPlayer && (other.IsPlayer || other.Name == shown.Name || isNext);
        });
        if (row != _board.Data.end()) card->Show(_looks, _board, *row);
    }
}

}  // namespace vellicor::postcardleaderboards

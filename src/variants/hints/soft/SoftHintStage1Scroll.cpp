/*
 * Deals the deck anew before the player's eyes: the pieces in view sweep out to the left, the
 * order changes out of sight, and the content rides in from the right with the hinted piece among
 * those in view. Play starts SweepOut, which hands over to RideIn, which ends in Finish, where
 * sparkles appear and the callback runs. EndMovement takes the short way to the same final order
 * and position. _isReordered keeps the shuffle to one per Play, and _isScrolling guards the deck's
 * lock and scroll mode.
 */
#include "variants/hints/soft/SoftHintStage1Scroll.h"

#include <algorithm>

#include "app/common/ListExtensions.h"
#include "engine/Application.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Particles.h"
#include "game/deck/DeckBase.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/DraggablePiece.h"
#include "game/window/GameWindowViewAbObjects.h"
#include "game/window/IGameWindowView.h"
#include "ui/SortingOrders.h"

namespace vellicor::variants {

namespace {
namespace sweep {

// The wind-up ends at 0.067 s and the sweep would end at 0.267 s; the hand-over at 0.247 s cuts
// off its last 0.02 s.
constexpr float AnticipationSeconds = 0.067f, SweepSeconds = 0.2f, EffectDelay = 0.05f, HandOverTime = 0.247f;
constexpr float RideInSeconds = 0.2f, SettleSeconds = 0.067f;
constexpr float AnticipationOfPieceWidth = 0.2f, OvershootOfViewWidth = 0.06f, SweepMargin = 200;
constexpr float FullBlur = 0.15f, BlurFadeTime = 0.133f, BlurFadeSeconds = 0.067f;
constexpr const char* BlurDistance = "_BlurDistance";
constexpr const char* BlurAngle = "_BlurAngle";
constexpr float RowTolerance = 1;

bool IsInDeck(const Ref<game::DraggablePiece>& piece) {
    return piece && piece->State == game::DraggablePieceState::InDeck;
}

// Tells the rows apart by the heights of the pieces' centres. A piece that is under way has no height in the deck, and
// counts for the upper row.
std::vector<int> RowSizes(const game::DraggablePieces& pieces) {
    std::vector<float> heights;
    for (const auto& piece : pieces) {
        if (IsInDeck(piece)) heights.push_back(piece->GetCenterLocalPosition().y);
    }
    const int count = static_cast<int>(pieces.size());
    // With no piece at rest there are no heights to compare, so all count as one row.
    if (heights.empty()) return {count};
    const auto range = std::ranges::minmax(heights);
    if (range.max - range.min < RowTolerance) return {count};
    // Splits at the middle height. Of seven pieces, four at 50, two at -50 and one in the hand,
    // two lie at or below 0, which gives {5, 2}, the upper row first.
    const auto lower = std::ranges::count_if(heights, [&](float y) { return y <= (range.min + range.max) / 2; });
    return {count - static_cast<int>(lower), static_cast<int>(lower)};
}

}  // namespace sweep
}  // namespace

game::DeckBase& SoftHintStage1Scroll::Deck() const {
    return *_data.View->Deck();
}

void SoftHintStage1Scroll::Play(game::DraggablePiece& piece, Action onComplete) {
    Stop();
    _piece = &piece;
    _onComplete = std::move(onComplete);
    Subscribe();
    // With fewer than two pieces, or the hinted one out of the deck, nothing moves: sparkles and
    // callback come at once, before Play returns.
    if (Deck().CurrentPieces().size() < 2 || !sweep::IsInDeck(_piece)) return Finish();

    SetScrolling(true);
    Deck().StopScrollMomentum();
    // Must precede Blur, which uses the material that is copied here.
    PrepareEffect();
    Blur();
    SweepOut();
}

void SoftHintStage1Scroll::CompleteInstantly() {
    if (!_piece) return;
    EndMovement();
    Finish();
}

void SoftHintStage1Scroll::Stop() {
    Unsubscribe();
    // Must run before the fields below are cleared. It may still have to reorder the deck around
    // _piece, and with _isReordered already false it would shuffle a second time.
    EndMovement();
    ClearSparkles();
    _isReordered = false;
    _onComplete = {};
    _piece = nullptr;
}

void SoftHintStage1Scroll::Subscribe() {
    _data.GameEvents->OnMatchPiece.Add(this, &SoftHintStage1Scroll::OnPieceMatched);
    _data.PieceEvents->GetPieceEvent.Add(this, &SoftHintStage1Scroll::OnPieceTaken);
    _data.PieceEvents->PieceFinishedReturningToDeck.Add(this, &SoftHintStage1Scroll::OnPieceReturned);
}

void SoftHintStage1Scroll::Unsubscribe() {
    if (!_data.GameEvents || !_data.PieceEvents) return;
    _data.GameEvents->OnMatchPiece.RemoveAll(this);
    _data.PieceEvents->GetPieceEvent.RemoveAll(this);
    _data.PieceEvents->PieceFinishedReturningToDeck.RemoveAll(this);
}

// ---- The movement ----

void SoftHintStage1Scroll::SweepOut() {
    using namespace sweep;
    // The margin takes even the rightmost piece fully out of view: in a view 1000 wide each one
    // travels 1200.
    const float way = Deck().GetScrollViewWidth() + SweepMargin;
    _movement = Sequence::Make()->SetLink(&Deck());
    for (const Ref<game::DraggablePiece>& piece : Deck().GetPartiallyVisiblePieces()) {
        // A piece that is held or on its way back is moved by others and must not be swept along.
        if (!IsInDeck(piece)) continue;
        Node* node = piece->GetNode();
        const float x = node->Position().x;
        // A piece 150 wide at scale 0.8 first draws back 24 to the right.
        const float windUp = AnticipationOfPieceWidth * piece->GetRectangle()->Size().x * node->Scale().x;
        _movement->Insert(0, Tween::MoveXTo(node, x + windUp, AnticipationSeconds)->SetEase(Ease::InOutSine))
            ->Insert(AnticipationSeconds, Tween::MoveXTo(node, x - way, SweepSeconds)->SetEase(Ease::InOutSine));
    }
    if (_blurMaterial) {
        _movement->Insert(0,
                          Tween::MaterialTo(_blurMaterial, BlurDistance, FullBlur, AnticipationSeconds + SweepSeconds)
                              ->SetEase(Ease::InOutSine));
    }
    if (_effect) _movement->InsertCallback(EffectDelay, _effect, &ScrollEffectV2Controller::Play);
    _movement->InsertCallback(HandOverTime, this, &SoftHintStage1Scroll::RideIn);
}

void SoftHintStage1Scroll::RideIn() {
    using namespace sweep;
    // Ends the sweep before the reorder, or its last moments would go on moving pieces that have
    // just been given new slots.
    SafeKill(_movement);
    EnsureReordered();
    const Vec2 view{Deck().GetScrollViewWidth(), 0};
    Rectangle* content = Deck().ScrollContent();
    // Puts the content one view width to the right of its target, out of sight. In a view 1000
    // wide with target 0 it rides from 1000 to -60 in 0.2 s, then settles at 0.
    Deck().WarpToPosition(_scrollTarget + view);

    const Vec2 overshoot = _scrollTarget - view * OvershootOfViewWidth;
    _movement =
        Sequence::Make()
            ->Append(
                Tween::AnchoredTo(content, overshoot, RideInSeconds)->From(_scrollTarget + view)->SetEase(Ease::InQuad))
            ->AppendCallback(this, &SoftHintStage1Scroll::Unblur)
            ->Append(Tween::AnchoredTo(content, _scrollTarget, SettleSeconds)->SetEase(Ease::OutQuad))
            ->SetLink(&Deck())
            ->OnComplete(this, &SoftHintStage1Scroll::Finish);
    if (_blurMaterial) {
        // The blur fades from 0.133 s to 0.2 s, so it has reached zero when Unblur gives the
        // pieces their own materials back.
        _movement->Insert(BlurFadeTime,
                          Tween::MaterialTo(_blurMaterial, BlurDistance, 0, BlurFadeSeconds)->SetEase(Ease::InOutSine));
    }
}

void SoftHintStage1Scroll::Finish() {
    SetScrolling(false);
    Deck().StopScrollMomentum();
    // Slots come before sparkles, since the sparkles go to the pieces in view at that moment.
    SnapToSlots();
    SparkleVisiblePieces();
    // The callback comes last and is taken out first, so it runs once and may itself start or stop
    // this stage.
    Call(std::exchange(_onComplete, {}));
}

// A movement that is cut short jumps to its end, or the pieces would stay out of sight.
void SoftHintStage1Scroll::EndMovement() {
    SafeKill(std::exchange(_movement, nullptr));
    if (_effect) _effect->Stop();
    Unblur();
    // Past this point the deck is touched only if a movement was really under way, so stopping an
    // idle stage does not shuffle it.
    if (!_isScrolling || !_data.View || !_data.View->Deck()) return;
    // A cut during the sweep comes before the new order exists. This call makes it and also sets
    // the _scrollTarget used next.
    EnsureReordered();
    Deck().WarpToPosition(_scrollTarget);
    SetScrolling(false);
}

void SoftHintStage1Scroll::SetScrolling(bool isScrolling) {
    // A repeated call changes nothing. Otherwise a second lock would store Unrestricted as the
    // usual movement, and unlocking would bring that back.
    if (std::exchange(_isScrolling, isScrolling) == isScrolling) return;
    Deck().SetScrollLocked(isScrolling);
    // The pieces ride in from beyond the deck's start, where its scroll view would not let them stay.
    auto* scroll = Deck().ScrollContent()->GetInParents<ScrollView>();
    if (isScrolling) _usualMovement = scroll->Movement();
    scroll->SetMovement(isScrolling ? ScrollMovement::Unrestricted : _usualMovement);
}

// ---- The new order ----

std::vector<int> SoftHintStage1Scroll::InitiallyVisibleSlots(const std::vector<int>& rowSizes, int columnsInView) {
    std::vector<int> slots;
    int start = 0;
    for (int size : rowSizes) {
        // Rows of 5 and 4 with 3 columns in view give the slots 0, 1, 2 and 5, 6, 7. A column
        // count of zero is taken as one.
        for (int column = 0; column < std::min(std::max(columnsInView, 1), size); ++column)
            slots.push_back(start + column);
        start += size;
    }
    return slots;
}

void SoftHintStage1Scroll::EnsureReordered() {
    if (std::exchange(_isReordered, true)) return;
    game::DraggablePieces order = Deck().CurrentPieces();
    // Shuffling two pieces could leave them as they were, so they are swapped outright.
    if (order.size() == 2) {
        std::swap(order[0], order[1]);
    } else {
        app::ListExtensions::ShuffleInPlace(order);
    }

    const std::vector<int> slots = InitiallyVisibleSlots(sweep::RowSizes(order), Deck().GetPiecesCountScrollViewFits());
    const auto hinted = std::ranges::find(order, _piece);
    // A hinted piece that already landed in view stays there; otherwise it trades places with a
    // random visible slot. At index 8, with slot 5 drawn, the pieces at 8 and 5 are swapped. If
    // the piece has left the deck, the shuffle stands as it is.
    if (hinted != order.end() && std::ranges::count(slots, hinted - order.begin()) == 0) {
        std::swap(*hinted, order[slots[App().GetRandom().Range(0, static_cast<int>(slots.size()))]]);
    }
    Reorder(order);
    // The new order is shown from the deck's start, so x is 0 and the height is kept.
    _scrollTarget = {0, Deck().ScrollContent()->AnchoredPosition().y};
}

// A piece that has just been taken is still listed in the deck, and must stay under the finger.
void SoftHintStage1Scroll::Reorder(const game::DraggablePieces& order) {
    const auto dragged = std::ranges::find_if(order, [](const auto& piece) { return piece && piece->IsDragged(); });
    if (dragged == order.end()) return Deck().Reorder(order);
    Node& node = *(*dragged)->GetNode();
    // Saved before the deck lays out its pieces and put back afterwards, so that the held piece
    // neither jumps nor changes size.
    const Vec3 position = node.WorldPosition(), scale = node.Scale();
    Deck().Reorder(order);
    node.SetWorldPosition(position);
    node.SetScale(scale);
}

// Pieces that came back during the movement have aimed at their former slots.
void SoftHintStage1Scroll::SnapToSlots() {
    // Passes a copy of the current order, so the list stays steady while the deck works from it. A
    // deck that was not reordered is left alone.
    if (_isReordered) Reorder(game::DraggablePieces(Deck().CurrentPieces()));
}

// ---- Streaks and blur ----

void SoftHintStage1Scroll::PrepareEffect() {
    // Controller and material copy are kept for later plays. Without a controller there are
    // neither streaks nor blur, but the pieces still move. Working on a copy keeps the blur values
    // out of the controller's own material.
    if (!_effect) {
        Node* node = _data.View->AbObjectsContainer()->GetOrCreateScrollEffect();
        _effect = node ? node->Get<ScrollEffectV2Controller>() : nullptr;
        if (!_effect) return;
        if (_effect->PieceBlurMaterial()) _blurMaterial = _effect->PieceBlurMaterial()->Copy();
    }
    // Repeated for each play, as the number of rows may have changed.
    _effect->Init(Deck().GetScrollViewHeight(), static_cast<int>(sweep::RowSizes(Deck().CurrentPieces()).size()));
}

void SoftHintStage1Scroll::Blur() {
    if (!_blurMaterial) return;
    _blurMaterial->SetFloat(sweep::BlurDistance, 0);
    _blurMaterial->SetFloat(sweep::BlurAngle, 0);
    for (const Ref<game::DraggablePiece>& piece : Deck().CurrentPieces()) {
        if (!piece) continue;
        // The piece's own material is noted before it is replaced. The list is empty here because
        // Play has called Stop, which unblurs; otherwise the blur material could be noted as a
        // piece's own.
        _blurred.push_back({piece->Renderer(), piece->Renderer()->SharedMaterial()});
        piece->Renderer()->SetSharedMaterial(_blurMaterial);
    }
}

void SoftHintStage1Scroll::Unblur() {
    for (const Blurred& blurred : std::exchange(_blurred, {})) {
        // The renderer may have gone with its piece in the meantime.
        if (blurred.Renderer) blurred.Renderer->SetSharedMaterial(blurred.Own);
    }
}

// ---- Sparkles ----

void SoftHintStage1Scroll::SparkleVisiblePieces() {
    ClearSparkles();
    for (const Ref<game::DraggablePiece>& piece : Deck().GetPartiallyVisiblePieces()) {
        Node* sparkle = _sparkleTemplate ? _sparkleTemplate->Instantiate(piece->GetNode()) : nullptr;
        // The piece is listed even without a sparkle, so later uses of the list check for null.
        _highlighted.push_back({piece, sparkle});
        if (!sparkle) continue;
        sparkle->SetPosition(piece->GetRectangle()->Local().Center());
        // A piece in the hand gets its sparkle hidden, and OnPieceReturned shows it once the piece
        // is back.
        sparkle->SetActive(!piece->IsDragged());
        for (Particles* particles : sparkle->GetAllInChildren<Particles>(true)) {
            particles->SetSortingOrder(ui::SortingOrders::Deck);
        }
    }
}

void SoftHintStage1Scroll::ClearSparkles() {
    for (const Highlighted& highlighted : std::exchange(_highlighted, {})) {
        if (highlighted.Sparkle) highlighted.Sparkle->Destroy();
    }
}

void SoftHintStage1Scroll::ShowSparkle(const game::DraggablePiece* piece, bool isShown) {
    for (const Highlighted& highlighted : _highlighted) {
        if (highlighted.Piece == piece && highlighted.Sparkle) highlighted.Sparkle->SetActive(isShown);
    }
}

void SoftHintStage1Scroll::OnPieceReturned(game::DraggablePiece* piece) {
    // During the movement this is left to Finish, which snaps all pieces at the end.
    if (!_isScrolling) SnapToSlots();
    ShowSparkle(piece, true);
}

void SoftHintStage1Scroll::OnPieceMatched(game::DraggablePiece* piece) {
    // Once the hinted piece is placed the whole highlight has served its purpose; any other piece
    // takes just its own sparkle with it.
    if (_piece == piece) return ClearSparkles();
    const auto found = std::ranges::find(_highlighted, Ref(piece), &Highlighted::Piece);
    if (found == _highlighted.end()) return;
    if (found->Sparkle) found->Sparkle->Destroy();
    _highlighted.erase(found);
}

}  // namespace vellicor::variants

/*
 * Carries a piece from its spawning in the deck, through drags, to its place on the board. State
 * tells where it is, and _takesInput shuts out the finger once a match has begun. Movement is left
 * to _pieceAnimations, whose callbacks bring the state up to date when a move ends. Prepare and
 * Initialize have to run before the piece is used. While it is dragged, each move may try a match;
 * a release without one leaves it on the field or sends it back to the deck.
 */
#include "game/pieces/DraggablePiece.h"

#include <algorithm>

#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "app/sound/IVibration.h"
#include "engine/Clock.h"
#include "engine/Rectangle.h"
#include "engine/drawing/Camera.h"
#include "engine/tween/TweenArguments.h"
#include "game/board/PieceInfo.h"
#include "game/board/TextureScale.h"
#include "game/deck/ISoftPieces.h"
#include "game/events/PieceEvents.h"
#include "game/events/VellicorGameEvents.h"
#include "game/pieces/MagnetizeWrapper.h"
#include "game/pieces/PieceDragOffset.h"
#include "game/pieces/PlaceOnReleaseWrapper.h"

namespace vellicor::game {

using app::OptionalService;

namespace {
constexpr float SpawnSeconds = 0.5f;
// A share of the camera size, see TryMatch: with a size of 5, a hinted piece snaps from closer
// than 1 unit.
constexpr float HintedMagnetizeDistance = 0.2f;
// The areas that a finger can take: over the board a little more than the piece, in the deck nearly all of its height.
constexpr float FieldColliderScale = 1.25f;
constexpr float DeckColliderMinSide = 75;
constexpr float DeckColliderLongSideRatio = 0.9f;
}  // namespace

// ---- Life ----

void DraggablePiece::OnCreated() {
    Prepare();
}

void DraggablePiece::Prepare() {
    // Both OnCreated and Initialize call this, whichever comes first; the renderer shows that the
    // work is done.
    if (_spriteRenderer) return;
    _pieceEvents = ProjectContext::GetInstance<PieceEvents>();
    _gameEvents = ProjectContext::GetInstance<VellicorGameEvents>();
    _spriteRenderer = Get<SpriteRenderer>();
    if (!_spriteRenderer) return;  // only decoration may lack it, which never comes into the deck
    _spriteRenderer->SetAlpha(1);
    _spriteRenderer->SetSortingOrder(PieceOrderInDeck);
    _spriteRenderer->FitRectangle();
    GetNode()->GetOrAdd<TextureScale>();
    _collider = GetNode()->GetOrAdd<BoxCollider>();
    _collider->TakeSpriteBounds();
    _deckColliderSize = _collider->Size();
    // Taken from the sprite bounds before the deck size is fitted to the cells, so later changes
    // of the deck size do not touch it.
    _fieldColliderSize = _deckColliderSize * FieldColliderScale;
}

void DraggablePiece::Initialize(Node* levelTransform, std::shared_ptr<PieceGroups> groups,
                                std::shared_ptr<FieldPiecesOrder> fieldOrder,
                                std::shared_ptr<IOriginalPieceInfoProvider> originalPiece,
                                std::shared_ptr<IPiecePutHandler> piecePutHandler, Rectangle* gameFieldRect) {
    Prepare();
    _levelTransform = levelTransform;
    _groups = std::move(groups);
    _fieldOrder = std::move(fieldOrder);
    _originalPiece = std::move(originalPiece);
    _piecePutHandler = std::move(piecePutHandler);
    _gameFieldRect = gameFieldRect;
    _initialized = true;
}

void DraggablePiece::OnStarted() {
    // Relies on Prepare, which fetched the event objects.
    _pieceEvents->CompleteEvent.Add(this, &DraggablePiece::OnLevelWon);
    _pieceEvents->PieceReturnToDeckEvent.Add(this, &DraggablePiece::ResetMagnetizeDistance);
    _gameEvents->OnHintUseStarted.Add(this, &DraggablePiece::OnHintUseStarted);
    _gameEvents->OnMatchPiece.Add(this, &DraggablePiece::ResetMagnetizeDistance);
    Get<TextureScale>()->UpdateScale();
}

// Leaves CompleteEvent alone, because an applied piece still has to hear of the win to show its
// original and hide itself. It runs on Apply and again on destruction, and the null checks cover a
// piece that was never prepared.
void DraggablePiece::StopListening() {
    if (_pieceEvents) _pieceEvents->PieceReturnToDeckEvent.Remove(this, &DraggablePiece::ResetMagnetizeDistance);
    if (!_gameEvents) return;
    _gameEvents->OnHintUseStarted.Remove(this, &DraggablePiece::OnHintUseStarted);
    _gameEvents->OnMatchPiece.Remove(this, &DraggablePiece::ResetMagnetizeDistance);
}

void DraggablePiece::OnDestroyed() {
    if (_pieceAnimations) _pieceAnimations->Dispose();
    if (_pieceEvents) _pieceEvents->CompleteEvent.Remove(this, &DraggablePiece::OnLevelWon);
    StopListening();
}

void DraggablePiece::OnLevelWon() {
    using enum DraggablePieceState;
    // The last piece still shines in its place; from now on the place itself is seen.
    if (State == PlacedNotApplied || State == Applied) _originalPiece->ForceShow();
    // Applies in any state, also to pieces that are not in their place.
    GetNode()->SetActive(false);
}

std::string DraggablePiece::PieceId() const {
    return _originalPiece->GetPieceInfo()->Id();
}

bool DraggablePiece::IsOverField() const {
    return State == DraggablePieceState::Dragged || State == DraggablePieceState::ReturningToDeck ||
           State == DraggablePieceState::FreeOnField;
}

// ---- Magnet ----

float DraggablePiece::MagnetizeDistance() const {
    return OptionalService<MagnetizeWrapper>().GetMagnetizeDistance() *
           OptionalService<ISoftPieces>().GetMagnetMultiplier(*_originalPiece);
}

void DraggablePiece::OnHintUseStarted(DraggablePiece* piece) {
    // The larger or smaller reach lasts until the next ResetMagnetizeDistance, which also follows
    // from events of other pieces.
    if (piece == this) _magnetizeDistance = HintedMagnetizeDistance;
}

// The argument is ignored: a return or match of any piece makes this one compute its distance
// afresh, which also ends the effect of a hint.
void DraggablePiece::ResetMagnetizeDistance(DraggablePiece*) {
    _magnetizeDistance = MagnetizeDistance();
}

// ---- In the deck ----

void DraggablePiece::EnablePiece(Vec2 targetPosition, Vec2 spawnPosition, float delay, Rectangle* parent, Vec2 scale,
                                 std::function<void(DraggablePiece&)> onEnabled, Vec2 anchorMin, Vec2 anchorMax) {
    // Remembered because a drag moves the piece under the level; OnTouchUp puts it back under this
    // parent.
    _parent = parent;
    _magnetizeDistance = MagnetizeDistance();
    Node* node = GetNode();
    node->SetParent(parent->GetNode());
    // The anchored position set below is measured from the anchors, so these come first.
    GetRectangle()->SetAnchors(anchorMin, anchorMax);
    node->SetActive(true);
    node->SetScale({scale.x, scale.y, 1});
    GetRectangle()->SetAnchoredPosition(TransformPointToPivot(spawnPosition, scale));
    // The piece counts as enabled on arrival, not at the start. If it is destroyed on the way,
    // onEnabled is not called.
    auto onArrived = WhileAlive(this, [this, onEnabled = std::move(onEnabled)] {
        _enabled = true;
        if (onEnabled) onEnabled(*this);
    });
    MoveLinearInScroll(targetPosition, scale, SpawnSeconds, delay, app::Constants::Curves::DefaultTween(), onArrived);
}

// Makes the callback for the end of a move. The shared flag tells the starting method that the end
// has already come, and the reference guards the member in case the piece is gone by then. The
// caller's onComplete is called in either case, so whoever waits for the move is not left waiting.
Action DraggablePiece::EndOfMoveInScroll(const std::shared_ptr<bool>& ended, Action onComplete) {
    return [this, piece = Ref(this), ended, onComplete = std::move(onComplete)] {
        *ended = true;
        if (piece) _isMovedInScroll = false;
        Call(onComplete);
    };
}

void DraggablePiece::MoveLinearInScroll(Vec2 targetPosition, Vec2 targetScale, float duration, float delay,
                                        const Curve& curve, Action onComplete) {
    auto ended = std::make_shared<bool>(false);
    _pieceAnimations->MoveInScroll(TransformPointToPivot(targetPosition, targetScale), duration, delay, curve,
                                   EndOfMoveInScroll(ended, std::move(onComplete)));
    // The animation may call back before it returns. Setting the flag without this check would
    // then mark a finished move as running, with nothing left to clear it.
    if (!*ended) _isMovedInScroll = true;
}

void DraggablePiece::MoveInScrollWithLineSwitch(Vec2 targetPosition, Vec2 pathPoint, Vec2 targetScale, float duration,
                                                float delay, const Curve& curve, Action onComplete) {
    auto ended = std::make_shared<bool>(false);
    _pieceAnimations->MoveInScrollWithLineSwitch(TransformPointToPivot(targetPosition, targetScale), pathPoint,
                                                 duration, delay, curve,
                                                 EndOfMoveInScroll(ended, std::move(onComplete)));
    if (!*ended) _isMovedInScroll = true;
}

// The counterpart of EndOfMoveInScroll for the way back to the deck. State, mask and touch area
// change on arrival, so until then the piece still counts as over the field.
Action DraggablePiece::EndOfReturn(const std::shared_ptr<bool>& ended, MaskInteraction maskInteraction,
                                   Action onComplete) {
    return [this, piece = Ref(this), ended, maskInteraction, onComplete = std::move(onComplete)] {
        *ended = true;
        if (piece) {
            State = DraggablePieceState::InDeck;
            _spriteRenderer->SetMaskInteraction(maskInteraction);
            UseFieldCollider(false);
        }
        Call(onComplete);
    };
}

void DraggablePiece::ReturnToDeck(Vec2 anchorPosition, Vec2 targetScale, bool pieceWasOverGameField,
                                  MaskInteraction maskInteraction) {
    auto ended = std::make_shared<bool>(false);
    // The animation takes a single scale, so only x is passed on, while the pivot is worked out
    // with both axes.
    _pieceAnimations->ReturnToDeck(TransformPointToPivot(anchorPosition, targetScale), targetScale.x, PieceOrderInDeck,
                                   EndOfReturn(ended, maskInteraction, {}), pieceWasOverGameField);
    // Set after the call for the same reason as in MoveLinearInScroll: an immediate end has
    // already written InDeck, which must not be overwritten.
    if (!*ended) State = DraggablePieceState::ReturningToDeck;
}

void DraggablePiece::PutToDeckCurved(Vec2 anchorPosition, Vec2 targetScale, MaskInteraction maskInteraction,
                                     Action onComplete) {
    auto ended = std::make_shared<bool>(false);
    _pieceAnimations->PutToDeckCurved(TransformPointToPivot(anchorPosition, targetScale), targetScale.x,
                                      PieceOrderInDeck, EndOfReturn(ended, maskInteraction, std::move(onComplete)));
    if (!*ended) State = DraggablePieceState::ReturningToDeck;
}

// ---- Under the finger ----

void DraggablePiece::OnDragStarted(MaskInteraction maskInteraction) {
    if (!_takesInput) return;
    // Read before State is overwritten below; the drag offset depends on where the piece was
    // picked up.
    const bool wasOnField = State == DraggablePieceState::FreeOnField;
    DragBaseMultiplier = wasOnField ? PieceDragOffsetValues::Get().Freeplace : PieceDragOffsetValues::Deck;
    _dragOffset->SetMultiplier(DragBaseMultiplier);
    // Only a piece picked up from the field lets its size add to the offset; from the deck the
    // ratio is 0.
    _dragOffset->SetSizeTerm(GetPieceWorldSize(), wasOnField ? PieceDragOffsetValues::Get().FreeplaceSizeRatio : 0);
    State = DraggablePieceState::Dragged;
    const bool isFreeplace = OptionalService<ISoftPieces>().IsFreeplaceEnabled();
    if (isFreeplace) {
        BringToFront();
    } else {
        _spriteRenderer->SetSortingOrder(PieceOrderOutOfDeck);
    }
    _spriteRenderer->SetMaskInteraction(maskInteraction);
    // Taken out of the deck, so that it no longer moves along with the deck's content.
    GetNode()->SetParent(_levelTransform.Get());
    OptionalService<app::IVibration>().Vibrate(presentation::VibrationTypes::Selection);
    _pieceAnimations->CapturePiece();
    if (isFreeplace) UseFieldCollider(true);
}

void DraggablePiece::OnDragMoved(Vec2 position, bool canAttachOnDrag) {
    if (!_takesInput) return;
    // The point that the piece is heading for. The match is tested against it too, not against the
    // bare finger or the place where the animation has the piece at this moment.
    const Vec2 target = position + _dragOffset->GetDragOffset(position);
    _pieceAnimations->DragStep({target, GetNode()->WorldPosition().z}, App().GetClock().DeltaTime());
    if (canAttachOnDrag) TryMatch(target);
}

void DraggablePiece::TryMatch(Vec2 position) {
    const float distance = Distance(position, _originalPiece->Position().XY());
    const Camera* camera = Camera::Main();
    // The distance is a share of the camera size: 0.2 with a size of 5 allows less than 1 unit.
    // Without a main camera, or when it is not yet the piece's turn, the try counts as failed,
    // however close it is.
    if (camera && distance < _magnetizeDistance * camera->Size() && CanPlaceNow()) {
        // Shut before DoMatch, so that further moves or the release of the same finger cannot
        // match again or send the piece back.
        _takesInput = false;
        DoMatch();
    } else {
        OptionalService<PlaceOnReleaseWrapper>().OnMatchFailed(position);
    }
}

bool DraggablePiece::CanPlaceNow() const {
    if (!_groups) return false;
    const auto isThis = [this](const Ref<DraggablePiece>& piece) { return piece == this; };
    // Only pieces of the front group may be placed as a matter of course; for any other,
    // ISoftPieces decides.
    if (!_groups->empty() && std::ranges::any_of(_groups->front()->DraggablePieces, isThis)) return true;
    return OptionalService<ISoftPieces>().CanPlaceEarly(*_originalPiece);
}

void DraggablePiece::DoMatch() {
    State = DraggablePieceState::PlacedNotApplied;
    // The touch area goes at once, though the piece counts as applied only when the put handler
    // calls Apply.
    _collider->SetEnabled(false);
    auto animations = _pieceAnimations;  // whoever hears of the match may let go of the piece
    // Holds the piece itself until this method returns, as the animations are held above. The
    // callbacks may come later, so they are bound with WhileAlive instead.
    auto keep = shared_from_this();
    _piecePutHandler->DoMatch(*_gameEvents, *animations, *this, WhileAlive(this, &DraggablePiece::Apply),
                              WhileAlive(this, &DraggablePiece::FeelPlaced));
}

void DraggablePiece::Apply() {
    // Called while State is still PlacedNotApplied, so a listener that looks at it does not see
    // Applied yet.
    if (_match) _match(*this);
    State = DraggablePieceState::Applied;
    StopListening();
}

void DraggablePiece::FeelPlaced() {
    OptionalService<app::IVibration>().Vibrate(presentation::VibrationTypes::LightImpact);
    OptionalService<app::ISoundManager>().PlayPutPiece();
}

void DraggablePiece::OnTouchUp() {
    // A match during the drag has already shut off input, so the release that follows it does
    // nothing here.
    if (!_takesInput || State != DraggablePieceState::Dragged) return;
    // Without a field rectangle the piece counts as released outside the field.
    const bool isOverField = _gameFieldRect && _gameFieldRect->ContainsWorld(GetNode()->WorldPosition());
    if (OptionalService<ISoftPieces>().ShouldStayOnField(isOverField)) {
        State = DraggablePieceState::FreeOnField;
        _pieceAnimations->ReleaseOnField();
        OptionalService<ISoftPieces>().OnPieceLeftOnField(PieceId());
    } else {
        State = DraggablePieceState::ReturningToDeck;
        // Only the parent changes here; the move itself comes with ReturnToDeck or
        // PutToDeckCurved.
        GetNode()->SetParent(_parent->GetNode());
    }
    // Raised in both cases, also when the piece stays on the field, and after State and parent are
    // settled, so listeners see the outcome. The flag tells where it was released, not whether it
    // stayed.
    _pieceEvents->PieceStartReturnToDeck({this, isOverField});
}

// ---- Drawing order and touch area ----

void DraggablePiece::BringToFront() {
    _fieldOrder->BringToFront(*this);
}

int DraggablePiece::GetFrontEffectOrder(int defaultOrder, int offset) const {
    const bool isFreeplace = OptionalService<ISoftPieces>().IsFreeplaceEnabled();
    // With a front order of 50, an offset of 1 gives 51. When pieces cannot lie freely, the offset
    // is ignored and the effect keeps its own order.
    return isFreeplace ? offset + _fieldOrder->FrontEffectOrder() : defaultOrder;
}

void DraggablePiece::UseFieldCollider(bool use) {
    // Remembered, so that a later change of the deck size does not take away the field size while
    // that is in use.
    _fieldColliderUsed = use;
    ApplyColliderSize();
}

void DraggablePiece::ApplyColliderSize() {
    _collider->SetSize(_fieldColliderUsed ? _fieldColliderSize : _deckColliderSize);
}

void DraggablePiece::UpdateColliderSize(float deckShortSide, ColliderFitsType fitsType) {
    UpdateColliderSize(deckShortSide, fitsType, GetNode()->Scale().XY());
}

void DraggablePiece::UpdateColliderSize(float deckShortSide, ColliderFitsType fitsType, Vec2 deckScale) {
    const float longSide = DeckColliderLongSideRatio * deckShortSide;
    const bool isVertical = fitsType == ColliderFitsType::Vertical;
    // With a short side of 200 the long side is 0.9 * 200 = 180, giving 75 by 180 for a vertical
    // fit and 180 by 75 otherwise.
    SetDeckColliderSize(isVertical ? Vec2{DeckColliderMinSide, longSide} : Vec2{longSide, DeckColliderMinSide},
                        deckScale);
}

void DraggablePiece::UpdateColliderSize(Vec2 cellSize) {
    SetDeckColliderSize(cellSize, GetNode()->Scale().XY());
}

void DraggablePiece::UpdateColliderSize(Vec2 cellSize, Vec2 deckScale) {
    SetDeckColliderSize(cellSize, deckScale);
}

void DraggablePiece::SetDeckColliderSize(Vec2 touchSize, Vec2 deckScale) {
    // The collider is measured in the piece's own units, so the wanted size is divided by the
    // scale: 75 at a scale of 0.5 needs 150. Neither part of the scale may be zero.
    const Vec2 size = GetRectangle()->Size(), wanted = touchSize / deckScale;
    // Takes the larger value on each axis, so the touch area is not smaller than the piece's
    // rectangle.
    _deckColliderSize = {std::max(size.x, wanted.x), std::max(size.y, wanted.y)};
    ApplyColliderSize();
}

void DraggablePiece::OnOrientationChanged(float deckShortSide, ColliderFitsType fitsType) {
    // Completed first, because the overload called next reads the node's present scale and would
    // otherwise catch it halfway through an animation.
    _pieceAnimations->CompleteTouchUpAnimation();
    UpdateColliderSize(deckShortSide, fitsType);
}

void DraggablePiece::StayInSight() {
    if (State != DraggablePieceState::FreeOnField || !_gameFieldRect) return;
    const Area field = _gameFieldRect->WorldBounds();
    // The room is how far the middle of the piece may stray: a field 10 wide and a piece 2 wide
    // leave (10 - 2) / 2 = 4 to either side.
    const Vec2 middle = field.Center(), room = (field.Size() - GetPieceWorldSize()) / 2;
    // A piece larger than the field would give a negative room and turn the limits of the clamp
    // around; with 0 it is held at the middle instead.
    const Vec2 reach{std::max(room.x, 0.f), std::max(room.y, 0.f)};
    const Vec3 place = GetNode()->WorldPosition();
    GetNode()->SetWorldPosition({std::clamp(place.x, middle.x - reach.x, middle.x + reach.x),
                                 std::clamp(place.y, middle.y - reach.y, middle.y + reach.y), place.z});
}

// ---- Geometry ----

Vec2 DraggablePiece::GetPieceWorldSize() const {
    const auto& sprite = _spriteRenderer->GetSprite();
    // Uses the scale of the original on the board, not the present one of this piece, so the
    // result is the same in the deck and under the finger. Without a sprite it is zero.
    return sprite ? sprite->Bounds().Size() * _originalPiece->LossyScale().XY() : Vec2{};
}

Vec2 DraggablePiece::TransformPointToPivot(Vec2 centerPosition, Vec2 targetScale) const {
    const Rectangle* rectangle = GetRectangle();
    // Turns a wanted centre into the position of the pivot. With a size of 100, a scale of 0.5 and
    // a pivot at 0.2, the pivot lies 0.5 * 100 * (0.2 - 0.5) = -15 from the centre; a pivot in the
    // middle changes nothing.
    return centerPosition + targetScale * rectangle->Size() * (rectangle->Pivot() - Vec2{0.5f, 0.5f});
}

// The reverse of TransformPointToPivot, taken at the present scale: it subtracts the same shift,
// so a pivot at -15 in that example gives the centre at 0.
Vec2 DraggablePiece::GetCenterLocalPosition() const {
    const Rectangle* rectangle = GetRectangle();
    return GetNode()->Position().XY() -
           GetNode()->Scale().XY() * rectangle->Size() * (rectangle->Pivot() - Vec2{0.5f, 0.5f});
}

}  // namespace vellicor::game

/*
 * Plays the collecting of the extra pieces as a chain in which each step is started by the end of
 * a sequence or by a timed callback in one. Play dims the screen, Collect decides how the pieces
 * leave the deck, Finish brightens the screen again, and Complete reports the end. _nextIndex only
 * moves forward and tells which piece is next. Every sequence is kept in _sequences, so that
 * TrySkip can stop the chain at whatever point it has reached and bring the screen to its end
 * state.
 */
#include "retention/extra_pieces/board/CollectExtraPiecesAnimation.h"

#include "app/common/Constants.h"
#include "app/common/OptionalService.h"
#include "app/device/DeviceOrientationManager.h"
#include "app/features/OptionalObjectsProvider.h"
#include "app/sound/ISoundManager.h"
#include "core/extensions/StableSort.h"
#include "engine/Application.h"
#include "engine/Random.h"
#include "engine/drawing/Particles.h"
#include "engine/drawing/SpriteRenderer.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::retention {

namespace {

// Above the sorting order of windows, so that the pieces are not covered on their way.
constexpr int FlyingPieceOrder = ui::SortingOrders::Windows + 10;
constexpr float DimAlpha = 0.6f, DimSeconds = 0.3f;
constexpr float FlySeconds = 0.8f, ShrinkSeconds = 0.3f, WaypointMagnitude = 0.2f;
// Both gaps are shorter than the 1.1 seconds a piece needs to fly and shrink, so flights overlap.
// With 0.4 between starts, the third piece sets off at 0.8, just as the first reaches the present.
constexpr float OneByOneGap = 0.5f, FlockGap = 0.4f;  // seconds between two starts
constexpr float PulseScale = 1.2f, PulseSeconds = 0.3f;
constexpr int RingsCount = 2;
constexpr float RingAlpha = 0.7f, RingSeconds = 0.7f, RingGap = 0.2f;

Tween::Pointer Eased(const Tween::Pointer& tween) {
    return tween->SetEase(app::Constants::Curves::InOutSine());
}

void PlayFlightSound(const char* clip) {
    app::OptionalService<app::ISoundManager>().PlayClip(clip);
}

// The result can be null, so callers test it and go on without the decoration.
template <class T>
T* CreateOptional(app::OptionalObjectType type, Node* parent) {
    return app::OptionalService<app::OptionalObjectsProvider>().Create<T>(type, parent);
}

}  // namespace

// The other members are read out of _setup, so it has to stay declared before them. Deck and
// Screen are used here unchecked and must be set.
CollectExtraPiecesAnimation::CollectExtraPiecesAnimation(Setup setup)
    : _setup(std::move(setup)),
      _isDeckAtSide(_setup.Deck->GetDeckType() == game::DeckType::Vertical3Line),
      _fade(_setup.Screen->GameWindowFade()),
      _spotlight(_setup.Screen->FadeSpotlight()) {
    // Null pieces go first, because the sort key below reads the position of each one.
    std::erase(_setup.Pieces, nullptr);
    // A bottom deck is emptied from left to right. For a side deck the key is negated, so a piece
    // at y = 3 gets -3 and leaves before one at y = 1.
    StableSortBy(_setup.Pieces, [this](const Ref<game::DraggablePiece>& piece) {
        const Vec3 position = piece->GetNode()->Position();
        return _isDeckAtSide ? -position.y : position.x;
    });
}

// The player may leave the level in mid-flight.
CollectExtraPiecesAnimation::~CollectExtraPiecesAnimation() {
    // Only the lock is given back here; the callbacks are not called.
    UnlockOrientation();
}

Sequence::Pointer CollectExtraPiecesAnimation::StartSequence() {
    return _sequences.emplace_back(Sequence::Make()->SetLink(_setup.Screen));
}

void CollectExtraPiecesAnimation::Play(Action onComplete) {
    _onComplete = std::move(onComplete);
    // TrySkip can call _onComplete right away, before Play returns, which is why it is stored
    // first.
    if (_setup.Pieces.empty() || !_setup.PresentButton || !_fade || !_spotlight) {
        TrySkip();
        return;
    }
    for (const Ref<game::DraggablePiece>& piece : _setup.Pieces) {
        piece->Renderer()->SetSortingOrder(FlyingPieceOrder);
        // Otherwise a sprite mask could cut the pieces off once they leave their place.
        piece->Renderer()->SetMaskInteraction(MaskInteraction::None);
    }
    Dim();
}

void CollectExtraPiecesAnimation::Dim() {
    _fade->GetNode()->SetActive(true);
    _fade->SetAlpha(0);
    _fade->SetRaycastTarget(false);  // a tap must reach the skip button beneath
    _spotlight->Grab(_setup.PresentButton->GetRectangle());
    _setup.PresentButton->FullCircle->SetActive(true);

    auto dim = StartSequence()->Append(Eased(Tween::FadeTo(_fade, DimAlpha, DimSeconds)));
    // Null for a deck at the side, and possibly for a screen without a counter; the dimming then
    // runs alone.
    CanvasGroup* counter = _isDeckAtSide ? nullptr : _setup.Screen->PieceCounter();
    if (counter) dim->Join(Eased(Tween::FadeTo(counter, 0, DimSeconds)));
    dim->OnComplete(this, &CollectExtraPiecesAnimation::Collect);
}

// ---- Flights ----

void CollectExtraPiecesAnimation::Collect() {
    // Asked again before each single flight. With seven pieces and room for five, two fly one by
    // one and the last five go as a flock.
    if (_isDeckAtSide) return FlyTheRest();
    const int remaining = static_cast<int>(_setup.Pieces.size() - _nextIndex);
    if (remaining > _setup.Deck->GetPiecesCountScrollViewFits()) return FlyOne();
    ProjectContext::GetInstance<app::DeviceOrientationManager>()->LockOrientation(
        app::DeviceOrientationLockReason::Animation);
    // Remembers that the lock is ours, so that UnlockOrientation releases it once and never
    // without having taken it.
    _locksOrientation = true;
    FlyTheRest();
}

void CollectExtraPiecesAnimation::FlyOne() {
    game::DraggablePiece* piece = _setup.Pieces[_nextIndex++].Get();
    // A piece may have been destroyed since the start. The index has moved on regardless, so the
    // chain cannot stall on it.
    if (piece) {
        _setup.Deck->ScrollTo(*piece);
        _setup.Deck->OnOutOfScroll(*piece);
    }
    Fly(piece, {});
    StartSequence()->InsertCallback(OneByOneGap, this, &CollectExtraPiecesAnimation::Collect);
}

void CollectExtraPiecesAnimation::FlyTheRest() {
    // Reached with nothing left when the deck reports room for none, as FlyOne has then taken
    // every piece.
    if (_nextIndex >= _setup.Pieces.size()) return Finish();
    game::DraggablePiece* piece = _setup.Pieces[_nextIndex++].Get();
    // Only the last piece carries Finish. All flights take equally long, so the last to start is
    // also the last to arrive.
    if (_nextIndex == _setup.Pieces.size()) return Fly(piece, WhileAlive(this, &CollectExtraPiecesAnimation::Finish));
    Fly(piece, {});
    StartSequence()->InsertCallback(FlockGap, this, &CollectExtraPiecesAnimation::FlyTheRest);
}

void CollectExtraPiecesAnimation::Fly(game::DraggablePiece* piece, Action onArrived) {
    // A missing piece counts as arrived at once; without this call a missing last piece would
    // leave the animation unfinished.
    if (!piece) return Call(onArrived);
    piece->CancelMoveAnimations();  // the deck may still be closing its gaps
    const Ref<Node> node = piece->GetNode();
    const Ref<Particles> trail = CreateOptional<Particles>(app::OptionalObjectType::StarTrail, node.Get());
    const auto path = MakeWaypoints(node->WorldPosition(), _setup.PresentButton->GetNode()->WorldPosition());
    const Tween::PathOptions options{.Kind = Tween::PathKind::CatmullRom, .In = Tween::Space::World};
    StartSequence()
        ->AppendCallback([trail] {
            PlayFlightSound("ExtraPieceFly");
            if (trail) trail->Play();
        })
        ->Append(Eased(Tween::PathTo(node, path, FlySeconds, options)))
        ->AppendCallback([trail] {
            if (trail) trail->Stop();
            PlayFlightSound("ExtraPieceCollect");
        })
        ->Append(Tween::ScaleTo(node, 0, ShrinkSeconds)->SetEase(Ease::InBack))
        ->OnComplete([node, onArrived = std::move(onArrived)] {
            if (node) node->Destroy();
            Call(onArrived);
        });
}

// Divides the way into equal steps and pushes each inner point sideways by a fifth of a step. From
// (0, 0) to (6, 0) with two points, the step is (2, 0), and the points lie at x = 2 and x = 4,
// each 0.4 above or below the line. The side is drawn for each point, so a path may bend one way
// or both.
std::vector<Vec3> CollectExtraPiecesAnimation::MakeWaypoints(Vec3 start, Vec3 end) {
    Random& random = App().GetRandom();
    const int count = random.Range(1, 3);
    const Vec3 step = (end - start) / static_cast<float>(count + 1);
    const Vec3 side{step.y, -step.x};
    std::vector<Vec3> points;
    for (int i = 1; i <= count; ++i) {
        const float offset = random.Range(0, 2) == 1 ? WaypointMagnitude : -WaypointMagnitude;
        points.push_back(start + step * static_cast<float>(i) + side * offset);
    }
    points.push_back(end);
    return points;
}

// ---- The end ----

void CollectExtraPiecesAnimation::Finish() {
    UnlockOrientation();
    // The fade, the spotlight and the circle are left as they are for what follows, with no pulse
    // and no rings.
    if (_setup.StaysDimmed) return Complete();
    StartSequence()
        ->Append(Eased(Tween::FadeTo(_fade, 0, DimSeconds)))
        ->OnComplete(this, &CollectExtraPiecesAnimation::UnDim);
    Node* present = _setup.PresentButton->PresentImage->GetNode();
    StartSequence()
        ->Append(Eased(Tween::ScaleTo(present, PulseScale, PulseSeconds)))
        ->AppendInterval(PulseSeconds)
        ->Append(Eased(Tween::ScaleTo(present, 1, PulseSeconds)));
    SpreadRings();
}

void CollectExtraPiecesAnimation::SpreadRings() {
    const Node* present = _setup.PresentButton->PresentImage->GetNode();
    // The rings end at 1.1 seconds, after the fade (0.3) and the pulse (0.9), so completion is
    // tied to them.
    const auto rings = StartSequence()->OnComplete(this, &CollectExtraPiecesAnimation::Complete);
    for (int i = 1; i <= RingsCount; ++i) {
        auto* ring = CreateOptional<Image>(app::OptionalObjectType::PresentRound, present->Parent());
        if (!ring) continue;
        Node* node = ring->GetNode();
        node->SetSiblingIndex(present->SiblingIndex());
        node->SetScale(0);
        ring->SetAlpha(0);
        _rings.push_back(node);
        // Ring 1 runs from 0.2 to 0.9 seconds and ring 2 from 0.4 to 1.1, each brightening in its
        // first half and fading in its second while it grows.
        const float start = RingGap * static_cast<float>(i), half = RingSeconds / 2;
        rings->Insert(start, Eased(Tween::FadeTo(ring, RingAlpha, half)))
            ->Insert(start + half, Eased(Tween::FadeTo(ring, 0, half)))
            ->Insert(start, Eased(Tween::ScaleTo(node, 1, RingSeconds)));
    }
}

// Takes back what Dim has set up, after the fade has run out or on a skip.
void CollectExtraPiecesAnimation::UnDim() {
    _spotlight->Return(_setup.PresentButton->GetRectangle());
    _setup.PresentButton->FullCircle->SetActive(false);
    _fade->SetRaycastTarget(true);
    _fade->GetNode()->SetActive(false);
}

bool CollectExtraPiecesAnimation::TrySkip() {
    const std::vector<Sequence::Pointer> sequences = std::exchange(_sequences, {});
    for (const Sequence::Pointer& sequence : sequences) sequence->Kill();
    for (const Ref<game::DraggablePiece>& piece : _setup.Pieces) {
        if (piece) piece->GetNode()->Destroy();
    }
    for (const Ref<Node>& ring : _rings) ring->SetActive(false);
    // The first sequence is started in Dim, so a non-empty list also proves that the button and
    // the fade exist. When Play comes here for lack of them, the list is empty.
    if (!sequences.empty()) {  // the screen is dimmed
        _setup.PresentButton->PresentImage->GetNode()->SetScale(1);
        // The skip may come while the fade is still under way, and a screen that stays dimmed must
        // end at full strength.
        _fade->SetAlpha(DimAlpha);
        if (!_setup.StaysDimmed) UnDim();
    }
    UnlockOrientation();
    Complete();
    return true;
}

void CollectExtraPiecesAnimation::UnlockOrientation() {
    if (!std::exchange(_locksOrientation, false)) return;
    // The manager may already be gone when the destructor runs.
    if (auto orientation = ProjectContext::TryGetInstance<app::DeviceOrientationManager>()) {
        orientation->RemoveLockOrientation(app::DeviceOrientationLockReason::Animation);
    }
}

// Both actions are emptied before they are called, so each runs at most once. No member may be
// touched after the first call.
void CollectExtraPiecesAnimation::Complete() {
    const Action onCollected = std::exchange(_setup.OnCollected, {});  // the chain may release this animation
    Call(std::exchange(_onComplete, {}));
    Call(onCollected);
}

}  // namespace vellicor::retention

/*
 * Moves and fades a skeleton hand that demonstrates a drag or a double tap. The running
 * demonstration is kept in _sequence and the quick exit in _leaving. Both loops begin with Hide,
 * which ends whatever was running and resets clip and alpha, so demonstrations don't overlap.
 * Without a skeleton nothing is started.
 */
#include "game/hints/HandAnimation.h"

#include "engine/tween/Sequence.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::game {

namespace {

constexpr float FadeInDuration = 0.333f;
constexpr float PressDuration = 0.25f;
constexpr float MoveDuration = 2;
constexpr float ReleaseDuration = 0.25f;
constexpr float FadeOutDuration = 0.333f;
constexpr float RepeatPause = 0.667f;
constexpr float LeaveDuration = 0.12f;

constexpr const char* IdleClip = "0CursorStatic";
constexpr const char* DoubleTapClip = "2CursorDoubletap";
constexpr const char* PressClip = "3CursorPressToTheScreenV1Glow";
constexpr const char* PressedClip = "4CursorOnTheScreenSstaticV1Glow";
constexpr const char* ReleaseClip = "5CursorRemovedFromTheScreenV1Glow";

}  // namespace

bool HandAnimation::IsPlaying() const {
    return _sequence && _sequence->IsActive();
}

void HandAnimation::PlayDragLoop(Place origin, Place target) {
    if (!_skeleton || !origin || !target) return;
    // Has to come before the new sequence is stored, or it would kill that one.
    Hide();
    _origin = std::move(origin);
    _target = std::move(target);
    // One round takes 0.333 + 0.25 + 2 + 0.25 + 0.333 + 0.667 = 3.833 and repeats until killed.
    // BeginCycle is a step of the loop, so it runs again each round.
    _sequence = Sequence::Make()
                    ->AppendCallback(this, &HandAnimation::BeginCycle)
                    ->Append(Tween::FadeTo(_skeleton, 1, FadeInDuration))
                    ->AppendCallback(this, [this] { Play(PressClip); })
                    ->AppendInterval(PressDuration)
                    ->AppendCallback(this, [this] { Play(PressedClip, true); })
                    ->Append(Tween::Value(0, 1, MoveDuration, [this](float progress) { MoveOnWay(progress); })
                                 ->SetEase(Ease::OutQuad))
                    ->AppendCallback(this, [this] { Play(ReleaseClip); })
                    ->AppendInterval(ReleaseDuration)
                    ->AppendCallback(this, [this] { Play(IdleClip); })
                    ->Append(Tween::FadeTo(_skeleton, 0, FadeOutDuration))
                    ->AppendInterval(RepeatPause)
                    ->SetLoops(-1)
                    ->SetLink(this);
}

void HandAnimation::PlayDragLoop(DraggablePiece& piece) {
    PlayDragLoop([node = Ref(piece.GetNode())] { return node->WorldPosition(); },
                 [place = piece.OriginalPiece()] { return place->Position(); });
}

// The two places hold for the whole round, so the hand keeps a straight path even if the piece
// moves meanwhile.
void HandAnimation::BeginCycle() {
    _cycleFrom = _origin();
    _cycleTo = _target();
    MoveOnWay(0);
    Play(IdleClip);
    SetAlpha(0);
}

void HandAnimation::MoveOnWay(float progress) {
    // Going from (0, 0) to (4, 2), a progress of 0.25 gives (1, 0.5).
    GetNode()->SetWorldPosition(_cycleFrom + (_cycleTo - _cycleFrom) * Clamp01(progress));
}

void HandAnimation::PlayTapLoop() {
    if (!_skeleton) return;
    Hide();
    // After Hide, which puts the idle clip back.
    Play(DoubleTapClip, true);
    _sequence = Tween::FadeTo(_skeleton, 1, FadeInDuration)->SetLink(this);
}

void HandAnimation::FadeOutAndHide() {
    if (!_skeleton) return;
    SafeKill(_sequence);
    _sequence = Tween::FadeTo(_skeleton, 0, FadeOutDuration)->SetLink(this)->OnComplete(this, &HandAnimation::Hide);
}

void HandAnimation::Leave() {
    // A hand that can't be seen needs no fade and is reset at once.
    if (!_skeleton || _skeleton->Alpha() <= 0) return Hide();
    SafeKill(std::exchange(_sequence, nullptr));
    SafeKill(_leaving);
    _leaving = Tween::FadeTo(_skeleton, 0, LeaveDuration)->SetLink(this)->OnComplete(this, &HandAnimation::Hide);
}

// Also runs as the completion of both fades, when one of the fields still holds the tween that is
// just ending. Each field is emptied before its tween is killed.
void HandAnimation::Hide() {
    SafeKill(std::exchange(_sequence, nullptr));
    SafeKill(std::exchange(_leaving, nullptr));
    Play(IdleClip);
    SetAlpha(0);
}

void HandAnimation::Play(const char* clip, bool loop) {
    if (_skeleton) _skeleton->SetAnimation(clip, loop);
}

void HandAnimation::SetAlpha(float alpha) {
    if (_skeleton) _skeleton->SetAlpha(alpha);
}

}  // namespace vellicor::game

/*
 * Runs a miniature's flight into its cell after a win, and the unlock effect on its border and
 * level number. For the flight the whole node moves under a stage node and then returns. Meanwhile
 * _initialParent holds the cell; while it is set, a flight has yet to be cleaned up. The unlock
 * uses two separate sequences, and each start kills the sequence it replaces.
 */
#include "screens/main/miniature/LevelMiniatureAnimations.h"

#include "app/common/ViewExtensions.h"
#include "engine/Application.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Layout.h"
#include "screens/main/ThemeColor.h"

namespace vellicor::screens {

void LevelMiniatureAnimations::StartCompletedAnimation(Rectangle& animationParent) {
    constexpr float StartScale = 1.5f, Pause = 0.1f, FlightSeconds = 1;
    SafeKill(_completeSequence);
    OnAnimationComplete();                 // an earlier flight may still be under way
    App().GetLayout().Finish(GetNode());   // the row may have been filled in this frame
    // Read only after an earlier flight was undone; otherwise this could be the stage, and the
    // miniature would not return to its row.
    _initialParent = GetNode()->Parent();
    const Ref<Node> stage = animationParent.GetNode();
    const Ref<Node> view = _viewContainer->GetNode();
    view->SetWorldPosition(stage->WorldPosition());
    view->SetScale({StartScale, StartScale, 1});

    // The cell's place is read anew in every frame, since the list may be scrolled meanwhile.
    auto fly = [this, stage, view](float share) {
        // A share of 0 gives the stage's position, 1 the cell's, and 0.5 the point halfway.
        const Vec3 origin = stage->WorldPosition();
        view->SetWorldPosition(origin + (_initialParent->WorldPosition() - origin) * Clamp01(share));
    };
    _completeSequence = Sequence::Make()
                            ->AppendInterval(Pause)
                            ->AppendCallback([this, stage] { ChangeParent(stage.Get()); })
                            ->Append(Tween::Value(0, 1, FlightSeconds, fly))
                            ->Join(Tween::ScaleTo(view, 1, FlightSeconds))
                            ->AppendCallback(this, &LevelMiniatureAnimations::OnAnimationComplete)
                            ->SetEase(Ease::OutCubic)
                            ->SetLink(view);
}

// Gives the picture the cell's size around a central anchor before the move, so that it does not
// stretch with the new parent. Its world position is set last, as the change of parent can shift
// it.
void LevelMiniatureAnimations::ChangeParent(Node* newParent) {
    app::LayoutRectExtensions::SetAnchorsWithSize(*_viewContainer, {0.5f, 0.5f}, {0.5f, 0.5f},
                                                  _initialParent->GetRectangle()->Size());
    GetNode()->SetParent(newParent, false);
    _viewContainer->GetNode()->SetWorldPosition(newParent->WorldPosition());
}

// Does nothing without a pending flight, so callers need not check. The node goes back first, as
// the next call clears _initialParent.
void LevelMiniatureAnimations::OnAnimationComplete() {
    if (!_initialParent) return;
    GetNode()->SetParent(_initialParent.Get(), false);
    FinalizePendingReparent();
}

// Undoes the scale and the fixed size of a flight, even one cut short, but leaves the node's
// parent to the caller.
void LevelMiniatureAnimations::FinalizePendingReparent() {
    if (!std::exchange(_initialParent, nullptr)) return;
    _viewContainer->GetNode()->SetScale(1);
    _viewContainer->Stretch();
}

void LevelMiniatureAnimations::StartUnlockAnimation(float delay, bool showParticles) {
    StartAnimateBorder(delay, showParticles);
    StartAnimateLevelNumber(delay);
}

// The locked look applies at once, before the wait. With a delay of 1.25, the border starts to
// change at 1.25 + 0.8 = 2.05 seconds and is white at 2.55.
void LevelMiniatureAnimations::StartAnimateBorder(float delay, bool showParticles) {
    _shadowImage->SetEnabled(false);
    _borderImage->SetColor(ThemeColor(_borderColorLocked));
    SafeKill(_borderSequence);
    _borderSequence = Sequence::Make()
                          ->AppendInterval(delay + 0.8f)
                          ->AppendCallback([this, showParticles] {
                              if (showParticles) _particleSystem->Play();
                          })
                          ->Append(Tween::ColorTo(_borderImage, White, 0.5f))
                          ->SetLink(_borderImage);
}

void LevelMiniatureAnimations::StartAnimateLevelNumber(float delay) {
    constexpr float Step = 0.1f;
    _customNumberLevelText->SetColor(ThemeColor(_textColorDefault));
    SafeKill(_levelNumberSequence);
    // The text itself is mirrored in Arabic, so the badge that holds it grows.
    Node* badge = _customNumberLevelText->GetNode()->Parent();
    _levelNumberSequence = Sequence::Make()
                               ->AppendInterval(delay)
                               ->Append(Tween::ColorTo(_customNumberLevelText, White, Step))
                               ->Join(Tween::ScaleTo(badge, 1.2f, Step))
                               ->Append(Tween::ScaleTo(badge, 1, Step))
                               ->SetLink(this);
}

// Leaves colours and scale where the sequences had brought them, unlike FinishUnlockAnimation.
void LevelMiniatureAnimations::StopUnlockAnimation() {
    SafeKill(std::exchange(_borderSequence, nullptr));
    SafeKill(std::exchange(_levelNumberSequence, nullptr));
}

void LevelMiniatureAnimations::FinishUnlockAnimation() {
    if (!_borderImage || !_customNumberLevelText) return;
    SafeKill(std::exchange(_borderSequence, nullptr), true);
    SafeKill(std::exchange(_levelNumberSequence, nullptr), true);
    _shadowImage->SetEnabled(true);  // or the next level that takes this view from the pool would have none
}

// Kills first, so that no tween moves the picture once it is back in its cell.
void LevelMiniatureAnimations::StopAllAnimations() {
    KillAnimations();
    OnAnimationComplete();
}

// Leaves _initialParent set, so a picture in flight must still be put back by OnAnimationComplete.
void LevelMiniatureAnimations::KillAnimations() {
    SafeKill(std::exchange(_completeSequence, nullptr));
    StopUnlockAnimation();
}

}  // namespace vellicor::screens

/*
 * Turns a face's rows into one sequence: each movement that a row sets becomes a tween for each of
 * its parts, inserted at the row's time. The tweens are built from the parts' present pose, so a
 * caller restores that first.
 */
#include "ui/controls/emoji/JexoEmojiAnimation.h"

#include "engine/drawing/Graphic.h"
#include "ui/controls/Curves.h"

namespace vellicor::ui {

namespace {

std::vector<Tween::Pointer> TweensOfMove(const JexoEmojiMove& move, Rectangle* part) {
    std::vector<Tween::Pointer> tweens;
    float seconds = move.Duration;
    auto turnTo = [&](float angle) { return Tween::RotateTo(part, {0, 0, angle}, seconds); };

    if (move.Position) tweens.push_back(Tween::AnchoredTo(part, *move.Position, seconds));
    // Offset adds to the position read now, Shift to the one found when the tween starts. From
    // (10, 0), an offset of (5, 0) aims at (15, 0), even if an earlier row moves the part
    // meanwhile.
    if (move.Offset) tweens.push_back(Tween::AnchoredTo(part, part->AnchoredPosition() + *move.Offset, seconds));
    if (move.Shift) tweens.push_back(Tween::AnchoredTo(part, *move.Shift, seconds)->SetRelative());
    if (move.Angle) tweens.push_back(turnTo(*move.Angle));
    // back() is the tween just added, so a From line has to follow its own push directly.
    if (move.Angle && move.FromAngle) tweens.back()->From(Vec3(0, 0, *move.FromAngle));
    if (move.Tilt) tweens.push_back(turnTo(part->GetNode()->Euler().z + *move.Tilt));
    if (move.Spin) tweens.push_back(turnTo(*move.Spin)->SetRelative());
    if (move.Size) tweens.push_back(Tween::SizeTo(part, *move.Size, seconds));
    if (move.Scale) tweens.push_back(Tween::ScaleTo(part, Vec3(*move.Scale, 1), seconds));
    if (move.Scale && move.FromScale) tweens.back()->From(Vec3(*move.FromScale, 1));
    if (move.ScaleY) tweens.push_back(Tween::ScaleYTo(part, *move.ScaleY, seconds));
    if (move.Alpha) tweens.push_back(Tween::FadeTo(Ref(part->Get<Graphic>()), *move.Alpha, seconds));
    if (move.Alpha && move.FromAlpha) tweens.back()->From(*move.FromAlpha);
    return tweens;
}

}  // namespace

std::shared_ptr<Sequence> JexoEmojiAnimation::PlayAnimation(Action onComplete) {
    std::shared_ptr<Sequence> play = Sequence::Make()->SetLink(GetNode())->SetId(GetNode());
    for (const JexoEmojiMove& move : _moves) {
        Ease ease = move.Easing.value_or(_ease);
        for (const Ref<Rectangle>& part : move.Parts) {
            for (const Tween::Pointer& tween : TweensOfMove(move, &*part)) {
                ease == Ease::Curve ? tween->SetEase(Curves::Default()) : tween->SetEase(ease);
                play->Insert(move.Time, tween->SetLoops(move.YoyoLoops, LoopKind::Yoyo));
            }
            if (!move.Active) continue;
            // Set right away, not at the row's time. The saved pose holds no active flag, so this
            // is also what resets the part for a replay.
            part->GetNode()->SetActive(!*move.Active);
            play->InsertCallback(move.Time, part,
                                 [part, active = *move.Active] { part->GetNode()->SetActive(active); });
        }
    }
    // An empty callback stretches the pass: if the last tween ends at 1.5 and the length is 2,
    // each loop rests for 0.5. A length below the tweens' end changes nothing.
    play->InsertCallback(_length, TweenCall());
    return play->SetEase(_overallEase)->SetLoops(_loops)->OnComplete(std::move(onComplete));
}

}  // namespace vellicor::ui

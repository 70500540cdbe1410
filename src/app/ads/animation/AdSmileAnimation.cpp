/*
 * Fades a face in, keeps it moving and fades it out again in time for a given total duration. Play
 * first kills what an earlier call left, then hands three pose methods to one looping sequence and
 * schedules the closing fade on its own. The pose methods turn a progress into scales, angles and
 * positions, so the same code sets the first frame and the later ones.
 */
#include "app/ads/animation/AdSmileAnimation.h"

#include <cmath>

#include "engine/Rectangle.h"
#include "ui/windows/popups/PopupText.h"

namespace vellicor::app {

namespace {

float WithinInterval(Vec2 interval, float progress) {
    return std::lerp(interval.x, interval.y, progress);
}

}  // namespace

void AdSmileAnimation::Play(float durationInSeconds, const std::string& textKey) {
    Stop();
    ui::ShowPopupText(*_label, textKey, false);
    _fadeAnimation->Play(true, _showDuration, {});
    _particleSystem->Play();

    auto loop = Sequence::Make()->AppendInterval(_showDuration)->SetLoops(-1, LoopKind::Yoyo)->SetLink(this);
    // Posing at 0 at once puts the face at its start, whatever pose a killed loop left behind.
    auto join = [&](void (AdSmileAnimation::*pose)(float), Ease ease) {
        (this->*pose)(0);
        // One way takes half a period, as the yoyo adds the way back: a _period of 1 gives 0.5 s
        // there and 0.5 s back.
        loop->Insert(0,
                     Tween::Value(0.f, 1.f, _period / 2, [this, pose](float t) { (this->*pose)(t); })->SetEase(ease));
    };
    join(&AdSmileAnimation::PoseMouth, _mouthEasing);
    join(&AdSmileAnimation::PoseEyes, _eyesEasing);
    join(&AdSmileAnimation::PoseHands, _handsEasing);
    _sequence = loop;
    // The fade out starts early enough to end on time: for 2 s with a fade of 0.3 s it begins at
    // 1.7 s.
    _hideTween = Tween::Call(durationInSeconds - _showDuration, this, [this] {
                     _fadeAnimation->Play(false, _showDuration, {});
                 })->SetUnscaled();
}

void AdSmileAnimation::PoseMouth(float progress) {
    _mouth->SetScale(WithinInterval(_mouthScaleInterval, progress));
}

void AdSmileAnimation::PoseEyes(float progress) {
    for (const Ref<Node>& eye : {_eye1, _eye2}) {
        eye->SetScale(WithinInterval(_eyesScaleInterval, progress));
        eye->SetEuler({0, 0, WithinInterval(_eyesAngleInterval, progress)});
        Rectangle& place = *eye->GetRectangle();
        // Keeps x, so that the two eyes stay apart while they share a height.
        place.SetAnchoredPosition({place.AnchoredPosition().x, WithinInterval(_eyesPositionInterval, progress)});
    }
}

void AdSmileAnimation::PoseHands(float progress) {
    const float angle = WithinInterval(_handsAngleInterval, progress);
    _hand1->SetEuler({0, 0, angle});
    // Runs against the first hand: for an interval of 0 to 30, one hand goes from 0 to 30 while
    // the other goes from 30 to 0.
    _hand2->SetEuler({0, 0, _handsAngleInterval.y - angle});
}

void AdSmileAnimation::Stop() {
    SafeKill(_sequence);
    SafeKill(_hideTween);
}

}  // namespace vellicor::app

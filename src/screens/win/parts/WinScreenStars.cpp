/*
 * Spaces the win screen's stars and shows them, finished at once or by an animation. The callback
 * runs immediately if the component is inactive or nothing is animated, and otherwise when the
 * sequence completes.
 */
#include "screens/win/parts/WinScreenStars.h"

#include "engine/tween/Sequence.h"

namespace vellicor::screens {

namespace {
constexpr float StarFadeDelay = 0.2f, StarFadeTime = 0.3f, StarScaleDelay = 0.15f, StarScaleTime = 0.2f;
}

void ScoreStar::SetState(float alpha, float scale) {
    _animatedPart->SetAlpha(alpha);
    _animatedPart->GetNode()->SetScale(scale);
}

void WinScreenStars::Show(int starsCount, bool animated, Action onEnd) {
    const bool hasThree = starsCount >= 3;
    _layoutGroup->SetSpacing(hasThree ? _threeStarsSpacing : _twoStarsSpacing);
    if (!Active()) return Call(onEnd);
    // With three entries in _stars, a count of 3 keeps the middle star and a count of 2 hides it.
    _middleStar->SetActive(_stars.size() == (hasThree ? 3 : 2));

    if (!animated) {
        for (const Ref<ScoreStar>& star : _stars) star->SetFinalState();
        return Call(onEnd);
    }
    SafeKill(_sequence);
    auto sequence = Sequence::Make()->AppendInterval(StarFadeDelay);
    for (const Ref<ScoreStar>& star : _stars) {
        if (!star->Active()) continue;
        star->PrepareForAnimation();
        // Insert takes times from the sequence's start, so all stars move together: scaling runs
        // from 0.15 to 0.35 seconds, fading from 0.2 to 0.5.
        sequence->Insert(StarFadeDelay, Tween::FadeTo(star->AnimatedPart(), 1, StarFadeTime))
            ->Insert(StarScaleDelay, Tween::ScaleTo(star->AnimatedPart(), 1, StarScaleTime));
    }
    _sequence = sequence->SetLink(this)->OnComplete([onEnd = std::move(onEnd)] { Call(onEnd); });
}

}  // namespace vellicor::screens

/*
 * Holds the components for the stars on the win screen: a single star, and the row that contains
 * several of them. A star moves between two states, transparent and enlarged before its entrance,
 * opaque and at normal size after it. It takes the first state on creation, so it stays unseen
 * until it is animated or put in its final state.
 */
#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/tween/Tween.h"
#include "engine/ui/LineLayout.h"

namespace vellicor::screens {

class ScoreStar : public Component {
public:
    // The final scale is 1, so a star shrinks to its size while it appears.
    static constexpr float InitialScale = 1.7f;

    static void Describe(auto& fields) {
        fields.template Class<ScoreStar, Component>();
        fields("animatedPart", &ScoreStar::_animatedPart);
    }

    CanvasGroup* AnimatedPart() const { return _animatedPart.Get(); }  // fades, and its node scales
    void PrepareForAnimation() { SetState(0, InitialScale); }
    void SetFinalState() { SetState(1, 1); }
    bool Active() const { return GetNode()->ActiveSelf(); }
    void SetActive(bool active) { GetNode()->SetActive(active); }

    void OnCreated() override { PrepareForAnimation(); }

private:
    void SetState(float alpha, float scale);

    Ref<CanvasGroup> _animatedPart;
};

// The stars that a level has earned in a tournament: two or three, which pop in together.
class WinScreenStars : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<WinScreenStars, Component>();
        fields("stars", &WinScreenStars::_stars);
        fields("middleStar", &WinScreenStars::_middleStar);
        fields("layoutGroup", &WinScreenStars::_layoutGroup);
        fields("twoStarsSpacing", &WinScreenStars::_twoStarsSpacing);
        fields("threeStarsSpacing", &WinScreenStars::_threeStarsSpacing);
    }

    void Show(int starsCount, bool animated, Action onEnd);
    bool Active() const { return GetNode()->ActiveSelf(); }
    void SetActive(bool active) { GetNode()->SetActive(active); }

private:
    std::vector<Ref<ScoreStar>> _stars;
    Ref<ScoreStar> _middleStar;
    Ref<HorizontalLayout> _layoutGroup;
    // By default two stars stand wider apart than three, 22 against 15.
    float _twoStarsSpacing = 22, _threeStarsSpacing = 15;
    Tween::Pointer _sequence;
};

}  // namespace vellicor::screens

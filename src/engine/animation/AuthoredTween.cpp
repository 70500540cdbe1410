/*
 * Builds a tween from authored settings, starts it in place of the previous one and keeps it for a
 * later Kill. Play is the shared path: it drops the old tween, asks the subclass's Make for the
 * motion, then puts delay, loops and easing on the result.
 */
#include "engine/animation/AuthoredTween.h"

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Graphic.h"
#include "engine/drawing/SpriteRenderer.h"

namespace vellicor::engine {

std::shared_ptr<Tween> AuthoredTween::Play() {
    Kill();
    _tween = Make();
    // Make gives null if the node has nothing to change, such as a fade without a group, graphic
    // or sprite. The old tween has ended by then all the same.
    if (!_tween) return nullptr;
    _tween->SetDelay(Delay)->SetLoops(Loops, Looping)->SetRelative(Relative)->SetId(GetNode())->SetLink(GetNode());
    if (EaseCurve.Empty()) {
        _tween->SetEase(Easing);
    } else {
        _tween->SetEase(EaseCurve);
    }
    return _tween;
}

void AuthoredTween::Kill() {
    if (_tween) _tween->Kill();
    _tween.reset();
}

void AuthoredTween::OnEnabled() {
    // A tween that still plays when the node is enabled again goes on from where it is.
    if (AutoPlay && !IsPlaying()) Play();
}

std::shared_ptr<Tween> PathAnimation::Make() {
    return Tween::PathTo(GetNode(), Points, Duration, {Kind, Closed, Resolution, Space()});
}

std::shared_ptr<Tween> TweenAnimation::Make() {
    Node* node = GetNode();
    auto* group = node->Get<CanvasGroup>();
    auto* graphic = node->Get<Graphic>();
    auto* sprite = node->Get<SpriteRenderer>();
    switch (What) {
        case Property::Move:
            return Tween::MoveTo(node, To, Duration, Space());
        case Property::Rotate:
            return Tween::RotateTo(node, To, Duration, FullTurn ? Tween::Turn::Full : Tween::Turn::Shortest, Space());
        case Property::Scale:
            return Tween::ScaleTo(node, To, Duration);
        case Property::Fade:
            // If the node has both a group and a graphic, the group takes the fade and the graphic
            // keeps its own alpha.
            if (group) return Tween::FadeTo(group, Alpha, Duration);
            if (graphic) return Tween::FadeTo(graphic, Alpha, Duration);
            return sprite ? Tween::FadeTo(sprite, Alpha, Duration) : nullptr;
        case Property::Color:
            if (graphic) return Tween::ColorTo(graphic, Tint, Duration);
            return sprite ? Tween::ColorTo(sprite, Tint, Duration) : nullptr;
    }
    return nullptr;
}

}  // namespace vellicor::engine

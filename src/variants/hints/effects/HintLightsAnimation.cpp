/*
 * Shows a beam with stars that points from a piece towards a target. CreateFor makes it under the
 * piece's parent, then the caller places it, aims it with PointTo and fades it in with Show. One
 * fade runs at a time, since a new one kills the last. Dismiss fades out and then destroys the
 * node, so the animation must not be used afterwards.
 */
#include "variants/hints/effects/HintLightsAnimation.h"

#include <numbers>

#include "engine/Rectangle.h"
#include "engine/assets/Template.h"
#include "engine/drawing/Canvas.h"
#include "game/pieces/DraggablePiece.h"

namespace vellicor::variants {

namespace {

constexpr float LightsFadeSeconds = 0.18f;
constexpr float LightsWorldScale = 0.01f;
// A long beam is a little brighter than a short one.
constexpr float ShortSheen = 1, LongSheen = 5, LongSheenAlphaBonus = 15.0f / 255;

}  // namespace

HintLightsAnimation& HintLightsAnimation::CreateFor(game::DraggablePiece& piece, const Template& lights,
                                                    int sortingOrder) {
    Node* parent = piece.GetNode()->Parent();
    auto* animation = lights.Instantiate<HintLightsAnimation>(parent);
    Node& node = *animation->GetNode();
    node.GetRectangle()->SetAnchors(piece.GetRectangle()->AnchorMin(), piece.GetRectangle()->AnchorMax());
    // Dividing by the parent's scale keeps the world scale at 0.01: under a parent scaled 0.5 the
    // local scale is 0.02.
    node.SetScale({Vec2{LightsWorldScale, LightsWorldScale} / parent->WorldScale().XY(), 1});

    auto* canvas = node.GetOrAdd<Canvas>();
    canvas->SetMode(CanvasMode::World);
    canvas->SetOverrideSorting(true);
    canvas->SetSortingOrder(sortingOrder);
    for (Particles* particles : node.GetAllInChildren<Particles>(true)) particles->SetSortingOrder(sortingOrder);
    return *animation;
}

void HintLightsAnimation::PointTo(Vec3 direction, float length) {
    if (!_sheen) return;
    Node& beam = *_sheen->GetNode();
    if (direction.LengthSquared() > 0) {
        // The beam points up when unrotated, so a direction to the right, 0 degrees, needs -90.
        beam.SetEuler({0, 0, std::atan2(direction.y, direction.x) * 180 / std::numbers::pi_v<float> - 90});
    }
    beam.SetScale({beam.Scale().x, length, beam.Scale().z});

    // The first alpha is kept so that repeated calls do not pile up the bonus. A length of 3 adds
    // half of it.
    if (!_sheenBaseAlpha) _sheenBaseAlpha = _sheen->Alpha();
    _sheen->SetAlpha(*_sheenBaseAlpha +
                     LongSheenAlphaBonus * Clamp01((length - ShortSheen) / (LongSheen - ShortSheen)));
}

void HintLightsAnimation::Play() {
    if (_stars) _stars->Play();
}

Tween::Pointer HintLightsAnimation::Fade(float alpha) {
    SafeKill(_fade);
    return _fade = Tween::FadeTo(_group, alpha, LightsFadeSeconds)->SetLink(this);
}

void HintLightsAnimation::Show() {
    if (!_group) return;
    _group->SetAlpha(0);
    Fade(1);
}

void HintLightsAnimation::Hide(Action onComplete) {
    // Calling back at once lets Dismiss destroy the node even without a group.
    if (!_group) return Call(onComplete);
    Fade(0)->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
}

void HintLightsAnimation::Dismiss(Action onGone) {
    Hide([node = Ref(GetNode()), onGone = std::move(onGone)] {
        // The node may have been destroyed during the fade.
        if (node) node->Destroy();
        Call(onGone);
    });
}

}  // namespace vellicor::variants

/*
 * Animates a gift's container, lid and box in an endless loop. The first Play builds the sequence
 * and stores it, Pause holds it, and a later Play resumes the stored one instead of building
 * another. The tweens sit at absolute times on that one sequence, so the movements of the three
 * parts overlap.
 */
#include "retention/extra_pieces/ui/GiftAnimation.h"

#include "ui/controls/Curves.h"

namespace vellicor::retention {

void GiftAnimation::Play() {
    _loop = _loop ? _loop->Play() : MakeLoop();
}

void GiftAnimation::Pause() {
    if (_loop) _loop->Pause();
}

// The template holds the pose in which the loop ends.
Sequence::Pointer GiftAnimation::MakeLoop() const {
    const Curve &jump = ui::Curves::Overshoot(), &highJump = ui::Curves::FastOvershoot();
    const auto loop = Sequence::Make()->SetLink(this);
    // Inserts by absolute time, so the order of the calls below does not matter and a later line
    // may start earlier, as 0.5 does after 0.6. A tween without a curve of its own gets the
    // default one.
    auto at = [&](float time, const Tween::Pointer& tween, const Curve& curve = ui::Curves::Default()) {
        loop->Insert(time, tween->SetEase(curve));
    };
    const Ref<Rectangle>&gift = _giftContainer, &lid = _giftTop, &box = _giftBottom;

    // It stretches and throws the lid up.
    at(0.5f, Tween::AnchoredTo(gift, {0.5f, -0.6f}, 0.3f), jump);
    at(0.5f, Tween::ScaleTo(gift, 1.1f, 0.3f), jump);
    at(0.6f, Tween::AnchoredYTo(lid, 12, 0.2f), highJump);
    at(0.5f, Tween::SizeTo(lid, {51, 50}, 0.3f));
    at(0.5f, Tween::SizeTo(box, {38, 37}, 0.3f));

    // The lid lands askew and squashes the box.
    at(0.8f, Tween::AnchoredTo(lid, {0.5f, 5.5f}, 0.2f));
    at(0.8f, Tween::RotateTo(lid, {0, 0, -8}, 0.2f));
    at(0.8f, Tween::SizeTo(lid, {59, 41}, 0.2f));
    at(0.8f, Tween::SizeTo(box, {50, 37}, 0.2f));

    // Both settle.
    at(1.1f, Tween::AnchoredXTo(lid, 0, 0.3f));
    at(1.1f, Tween::AnchoredYTo(lid, 8.5f, 0.3f), highJump);
    at(1.0f, Tween::SizeTo(lid, {54, 43}, 0.4f));
    at(1.0f, Tween::AnchoredTo(box, {-0.5f, -7.5f}, 0.3f));
    at(1.0f, Tween::SizeTo(box, {43, 37}, 0.4f));

    // After a long rest the lid jumps again,
    at(7.6f, Tween::AnchoredXTo(lid, -0.5f, 0.3f));
    at(7.6f, Tween::AnchoredYTo(lid, 15, 0.3f), highJump);
    at(7.6f, Tween::RotateTo(lid, {0, 0, 0}, 0.3f));
    // Nothing has moved since 1.4 seconds, when the settling ended. The sizes and the box start
    // here at 7.5, a tenth of a second before the lid leaves, so the gift seems to gather itself
    // for the jump.
    at(7.5f, Tween::SizeTo(lid, {51, 50}, 0.4f));
    at(7.5f, Tween::AnchoredTo(box, {0, -7.5f}, 0.4f));
    at(7.5f, Tween::SizeTo(box, {38, 37}, 0.4f));

    // and falls shut.
    at(7.9f, Tween::AnchoredTo(gift, {0.5f, -3.6f}, 0.3f));
    // The values in this last group must agree with the pose in the template. If one changes
    // without the other, the gift jerks where a round starts over.
    at(7.9f, Tween::ScaleTo(gift, 0.9f, 0.3f), highJump);
    at(7.9f, Tween::AnchoredYTo(lid, 7, 0.5f), jump);
    at(7.9f, Tween::WidthTo(lid, 59, 0.3f));
    at(7.9f, Tween::HeightTo(lid, 44, 0.5f), jump);
    at(7.9f, Tween::SizeTo(box, {46, 37}, 0.3f));
    // The longest of the last tweens start at 7.9 and take 0.5 seconds, which makes a round 8.4
    // seconds long.
    return loop->SetLoops(-1);
}

}  // namespace vellicor::retention

/*
 * Plays a gift's leap to a target, where it swells and fades as a particle burst goes off, and
 * separately the pulse of a glow. Tables of keys hold the gift's turns, scales and lifts, and one
 * sequence lays them over the move, the fade and the burst. The sequence leaves the gift moved,
 * scaled and faded, so Reset has to put it at rest before it is shown again.
 */
#include "liveops/events/preparation/steps/EventPreparationGiftBoxAnimation.h"

#include "engine/Node.h"
#include "engine/Rectangle.h"

namespace vellicor::preparation {

namespace {

// The flight was drawn at a higher speed than it is played at, and these times are those of the drawing.
constexpr float GiftSpeed = 0.59f;

// A key has no starting value: the change sets out from whatever the gift has by then. Between
// keys the last value holds, as the turn stays at 0 from .15 to .5.
template <class Value>
struct GiftKey {
    float Start, Duration;
    Value To;
};

constexpr GiftKey<float> GiftTurns[] = {{0, .1f, 10},       {.1f, .05f, 0},       {.5f, .03f, -8.74f},
                                        {.53f, .04f, 9.7f}, {.57f, .03f, -8.74f}, {.6f, .03f, -4.37f},
                                        {.63f, .03f, 0}};

// In heights of the gift, each from where it is.
constexpr GiftKey<float> GiftLifts[] = {{.1f, .05f, -.15f},  {.25f, .1f, -.24f}, {.35f, .1f, .69f},
                                        {.45f, .05f, -.36f}, {.66f, .04f, .77f}, {.7f, .1f, .32f}};

// The last key ends at .91, so the flight is played in .91 / .59, about 1.54 seconds.
constexpr GiftKey<Vec2> GiftScales[] = {
    {0, .1f, {1.28f, 1.28f}},    {.1f, .05f, {.85f, .85f}},    {.15f, .03f, {.8f, 1.14f}},
    {.18f, .07f, {1, 1}},        {.25f, .05f, {.8f, 1.14f}},   {.3f, .05f, {1.15f, .83f}},
    {.35f, .1f, {1.39f, 2.08f}}, {.45f, .05f, {2, 2}},         {.5f, .13f, {2.29f, 1.78f}},
    {.63f, .03f, {1, 1}},        {.66f, .04f, {2.34f, 2.28f}}, {.81f, .02f, {2.74f, 2.71f}},
    {.83f, .03f, {3.13f, 2.5f}}, {.86f, .05f, {3.34f, 2.48f}}};

}  // namespace

void EventPreparationGiftBoxAnimation::OnCreated() {
    for (const Ref<Graphic>& graphic : _graphics) _initialAlphas.push_back(graphic->Alpha());
}

void EventPreparationGiftBoxAnimation::Reset(const EventPreparationGiftBoxAnimation& giftBox) {
    Node& own = *GetNode();
    own.SetActive(true);
    if (&giftBox != this) {
        own.SetParent(giftBox.GetNode()->Parent());
        own.SetPosition(giftBox.GetNode()->Position());
        own.SetRotation(giftBox.GetNode()->Rotation());
        // A copy may have been created while the other gift was faded, so its own record can't be
        // relied on. Alphas match graphics by index, so both gifts need the same graphics in the
        // same order.
        _initialAlphas = giftBox._initialAlphas;
    }
    own.SetScale(1);
    for (size_t i = 0; i < _initialAlphas.size(); ++i) _graphics.at(i)->SetAlpha(_initialAlphas[i]);
}

Sequence::Pointer EventPreparationGiftBoxAnimation::GetSequence(
    const Node& target, const Ref<EventPreparationComplexParticleSystem>& burst) {
    // Moment is already in played time, about .17 seconds, while the other two are divided where
    // they are used.
    constexpr float LeapAt = .15f, BurstAt = .7f, Moment = .1f / GiftSpeed;
    Node* gift = GetNode();
    const float height = GetRectangle()->Size().y;
    const Sequence::Pointer flight = Sequence::Make();

    for (const auto& [start, duration, angle] : GiftTurns) {
        flight->Insert(start / GiftSpeed, Tween::RotateTo(gift, {0, 0, angle}, duration / GiftSpeed));
    }
    for (const auto& [start, duration, scale] : GiftScales) {
        flight->Insert(start / GiftSpeed, Tween::ScaleTo(gift, {scale.x, scale.y, 1}, duration / GiftSpeed));
    }
    // The leap takes .15 to .25, just between the first two lifts, so the two never move the gift
    // at once.
    for (const auto& [start, duration, lift] : GiftLifts) {
        flight->Insert(start / GiftSpeed, Tween::AnchoredYTo(gift, lift * height, duration / GiftSpeed)->SetRelative());
    }
    for (const Ref<Graphic>& graphic : _graphics)
        flight->Insert(BurstAt / GiftSpeed, Tween::FadeTo(graphic, 0, Moment));

    // The target's position is read now, so the gift does not follow a target that moves later.
    return flight->Insert(LeapAt / GiftSpeed, Tween::MoveTo(gift, target.WorldPosition(), Moment, Tween::Space::World))
        ->InsertCallback(BurstAt / GiftSpeed, this, [this, burst] {
            if (!burst) return;
            burst->GetNode()->SetWorldPosition(GetNode()->WorldPosition());
            burst->Play();
        });
}

void EventPreparationItemShine::OnEnabled() {
    constexpr float ShowDuration = 0.4f;
    _image->SetAlpha(0);
    // The endless pulse replaces the finished fade in _tween, so OnDisabled ends whichever of the
    // two is running.
    _tween = Tween::FadeTo(_image, 1, ShowDuration)->OnComplete(this, [this] {
        _tween = Tween::FadeTo(_image, _pulsationAlpha, _pulsationDuration)->SetLoops(-1, LoopKind::Yoyo);
    });
}

}  // namespace vellicor::preparation

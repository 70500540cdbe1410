/*
 * Places a text bubble beside a target, then fades and slides it in and out. Init must run its
 * steps in order: the text sets the bubble's size, the size its place, and the tail is aimed last
 * because keeping the bubble in bounds may shift it. Showing remembers the resting place, slides
 * in from the hidden one, waits and then hides. A pointer press hides it sooner. Both ways end in
 * HideImmediate, which restores the place and resets the flags.
 */
#include "variants/hints/AbTooltip.h"

#include "engine/Application.h"
#include "engine/drawing/Canvas.h"
#include "engine/input/Input.h"

namespace vellicor::variants {

namespace {

constexpr float TailCornerMargin = 12;

float ExtentAlong(Vec2 size, Vec2 axis) {
    // For an axis along x or y, this picks one side: (200, 80) along (0, -1) gives 80.
    return std::abs(size.x * axis.x) + std::abs(size.y * axis.y);
}

}  // namespace

Vec2 AbTooltip::Side() const {
    // Indexed by Direction's value, so the order must match that enum and the turns in TurnTail.
    constexpr Vec2 sides[] = {{0, 1}, {0, -1}, {-1, 0}, {1, 0}};
    return sides[static_cast<int>(_direction)];
}

Vec2 AbTooltip::Across() const {
    return Side().x == 0 ? Vec2{1, 0} : Vec2{0, 1};
}

// ---- Size and place ----

void AbTooltip::Init(const Rectangle& target, const std::string& locKey, Direction direction, float offset,
                     Rectangle* bounds) {
    if (bounds) _bounds = bounds;
    _group->SetAlpha(0);
    _label->OnFirstActivated();
    _label->SetKey(locKey);
    _direction = direction;
    FitText();
    if (_tail) TurnTail();
    PlaceBeside(target, offset);
    KeepInBounds();
    if (_tail) AimTail(target);
}

void AbTooltip::FitText() {
    const float margins = 2 * _padding;
    const float unwrapped = _text->PreferredWidth() + margins;
    // With a padding of 10, a text 500 wide and widths from 100 to 300, the bubble is 300 wide and
    // the text wraps within 280.
    const float width = std::max(_minSize.x, std::min(unwrapped, _maxSize.x));
    const float height = _text->PreferredSizeWithin(width - margins).y + margins;
    if (height > _maxSize.y && _overflowDirection == OverflowDirection::Horizontal) {
        // Too tall when wrapped, the bubble takes the full unwrapped width instead. With the other
        // overflow direction, it grows past the maximum height.
        _bubble->SetSize({unwrapped, _maxSize.y});
    } else {
        _bubble->SetSize({width, std::max(height, _minSize.y)});
    }
}

// The tail is drawn pointing up, and stands with its base on the edge that faces the target.
void AbTooltip::TurnTail() {
    constexpr float turns[] = {180, 0, -90, 90};
    // For a bubble above its target, Side() is (0, 1) and the anchor (0.5, 0): the bottom edge,
    // with the tail turned by 180 to point down.
    const Vec2 anchor = Vec2{0.5f, 0.5f} - Side() / 2;
    _tail->SetPivot({0.5f, 0});
    _tail->SetAnchors(anchor, anchor);
    _tail->SetAnchoredPosition({});
    _tail->GetNode()->SetEuler({0, 0, turns[static_cast<int>(_direction)]});
}

void AbTooltip::PlaceBeside(const Rectangle& target, float offset) {
    const Area place = target.WorldBounds(), bubble = _bubble->WorldBounds();
    // Half the sum of the sizes is the distance at which the two just touch. A target 40 high and
    // a bubble 80 high touch at 60; a tail of 10 makes it 70. The tail's bounds must be taken
    // after its turn.
    Vec2 way = (place.Size() + bubble.Size()) / 2;
    if (_tail) way += _tail->WorldBounds().Size();
    Node& node = *_bubble->GetNode();
    // A mirrored window mirrors the tail's edge, and so the side.
    const Vec2 side = Side() * Vec2{std::copysign(1.0f, node.World().right.x), 1};
    // The offset is in the target's own units, so the target's scale brings it into the world.
    const float distance = ExtentAlong(way, side) + offset * ExtentAlong(target.GetNode()->WorldScale().XY(), side);
    // Moved by the difference between centers, as the bubble's pivot need not be its center.
    node.SetWorldPosition(node.WorldPosition() + (place.Center() + side * distance - bubble.Center()));
}

void AbTooltip::KeepInBounds() {
    const Canvas* canvas = GetInParents<Canvas>();
    const Rectangle* bounds = _bounds ? _bounds.Get() : canvas ? canvas->RootCanvas()->GetRectangle() : nullptr;
    if (!bounds) return;

    const Area room = bounds->WorldBounds(), bubble = _bubble->WorldBounds();
    const float margin = _edgeMargin * ExtentAlong(bounds->GetNode()->WorldScale().XY(), Across());
    // How far the centers may lie apart: a room of 1000, a bubble of 300 and a margin of 20 leave
    // 330 either way. A bubble that doesn't fit is left where it is.
    const float play = (ExtentAlong(room.Size(), Across()) - ExtentAlong(bubble.Size(), Across())) / 2 - margin;
    if (play < 0) return;
    const float offCenter = Dot(bubble.Center() - room.Center(), Across());
    Node& node = *_bubble->GetNode();
    // Shifting only across keeps the distance to the target.
    node.SetWorldPosition(node.WorldPosition() + Across() * (std::clamp(offCenter, -play, play) - offCenter));
}

void AbTooltip::AimTail(const Rectangle& target) {
    const Vec2 aim = _bubble->GetNode()->ToLocal(target.WorldBounds().Center()).XY() - _bubble->Local().Center();
    // The tail stays clear of the round corners: an edge of 200 and a tail of 20 allow 90 - 12 =
    // 78 from the middle. The floor of 0 keeps the clamp's range valid on a small bubble.
    const float limit =
        std::max((ExtentAlong(_bubble->Size(), Across()) - _tail->Size().x) / 2 - TailCornerMargin, 0.0f);
    _tail->SetAnchoredPosition(Across() * std::clamp(Dot(aim, Across()), -limit, limit));
}

// ---- Showing and hiding ----

void AbTooltip::SetDisappearDelay(float seconds) {
    // Zero or less keeps the present delay.
    if (seconds > 0) _disappearDelay = seconds;
}

Sequence::Pointer AbTooltip::Slide(float alpha, Vec3 position) {
    // Showing and hiding share one animation, so hiding can cut a showing short, its waiting time
    // included.
    SafeKill(_animation);
    return _animation = Sequence::Make()
                            ->Append(Tween::FadeTo(_group, alpha, _animationDuration)->SetEase(Ease::InOutQuad))
                            ->Join(Tween::MoveTo(_bubble, position, _animationDuration)->SetEase(Ease::InOutQuad))
                            ->SetLink(_bubble);
}

void AbTooltip::ShowTooltip(const std::string& localizationKey) {
    _label->SetKey(localizationKey);
    ShowTooltip();
}

void AbTooltip::ShowTooltip() {
    // This also ignores a call while the bubble is hiding, since IsShown stays true until
    // HideImmediate.
    if (std::exchange(IsShown, true)) return;
    Node& node = *_bubble->GetNode();
    node.SetActive(true);
    _group->SetAlpha(0);
    // Taken before the bubble moves to its hidden place.
    _restingPosition = node.Position();
    node.SetPosition(HiddenPosition());
    Slide(1, _restingPosition)->AppendInterval(_disappearDelay)->OnComplete(this, &AbTooltip::HideTooltip);
}

void AbTooltip::HideTooltip() {
    if (!IsShown || std::exchange(_isHiding, true)) return;
    Slide(0, HiddenPosition())->OnComplete(this, [this] {
        // The state is reset before Hidden() runs, so the tooltip may be shown again from there.
        HideImmediate();
        Hidden();
    });
    Hiding();
}

void AbTooltip::HideImmediate() {
    SafeKill(std::exchange(_animation, nullptr));
    if (IsShown) _bubble->GetNode()->SetPosition(_restingPosition);  // or each showing would begin further away
    IsShown = _isHiding = false;
    _group->SetAlpha(0);
    _bubble->GetNode()->SetActive(false);
}

void AbTooltip::OnUpdate() {
    // Where the press landed doesn't matter.
    if (IsShown && App().GetInput().PointerWentDown()) HideTooltip();
}

}  // namespace vellicor::variants

/*
 * Sizes a box to its text, puts it on a side of a target, and fades it in and out on request.
 * Initialize must come before the other calls: it stores the target and area and sets the text,
 * since the placement depends on the measured size. The animation is created last because it takes
 * the box's position at that moment as its resting place. Show then passes it the direction that
 * the placement left behind.
 */
#include "screens/main/tooltips/TooltipTargeted.h"

#include <algorithm>
#include <cmath>

namespace vellicor::screens {

namespace {

// A side is the direction from the target to the box.
constexpr Vec2 TooltipSides[] = {{0, 1}, {1, 0}, {-1, 0}, {0, -1}};

float AlongSide(Vec2 side, Vec2 value) {
    return side.x != 0 ? value.x : value.y;
}

float AcrossSide(Vec2 side, Vec2 value) {
    return side.x != 0 ? value.y : value.x;
}

}  // namespace

void TooltipTargeted::Initialize(Settings settings, Vec2 targetSize, Node* target, Rectangle* area) {
    _settings = std::move(settings);
    _targetSize = targetSize;
    _target = target;
    _area = area;
    if (_closeButtonInstance) _closeButtonInstance->GetNode()->Destroy();
    if (_settings.CloseOnClick) _closeButtonInstance = _closeButtonTemplate->Instantiate<ui::JexoButton>(GetNode());
    _textField->OnFirstActivated();
    _textField->SetKey(_settings.LocKey);
    Recalculate();
    _animation.emplace(*_canvasGroup, *_tooltip, _settings);
}

void TooltipTargeted::Recalculate() {
    RecalculateTooltipSize();
    RecalculateTooltipPosition();
}

void TooltipTargeted::RecalculateTooltipSize() {
    // The margins come off before the text is wrapped and go back on afterwards: with offsets of
    // 20 and a maximum width of 300, lines wrap at 260.
    const float margins = 2 * _textOffsets;
    const Vec2 text = _textField->GetTextField()->PreferredSizeWithin(_maxWidth - margins);
    _tooltip->SetSize({std::clamp(text.x + margins, _minWidth, _maxWidth), std::max(text.y + margins, _minHeight)});
}

void TooltipTargeted::RecalculateTooltipPosition() {
    const Vec2 target = _area->GetNode()->ToLocal(_target->WorldPosition()).XY() - _area->Local().Center();
    // The order of the table is the order of preference, and its first side, above, is also the
    // fallback when none has room.
    const auto* fitting = std::ranges::find_if(TooltipSides, [&](Vec2 side) { return HasRoom(side, target); });
    PlaceAt(fitting == std::end(TooltipSides) ? TooltipSides[0] : *fitting, target);
}

bool TooltipTargeted::HasRoom(Vec2 side, Vec2 target) const {
    // The target is measured from the area's middle. With a half height of 400, a target 100 tall
    // at y 100, an arrow of 20 and a space of 10, 400 - 50 - 20 - 10 - 100 leaves 220 above for
    // the box.
    const Vec2 half = _area->Size() * 0.5f;
    const float beyond = AlongSide(side, half - _targetSize * 0.5f - _arrow->Size()) - _targetSpace -
                         (side.x * target.x + side.y * target.y);
    const float toNearerEdge = AcrossSide(side, half) - std::abs(AcrossSide(side, target));
    return beyond >= AlongSide(side, _tooltip->Size()) && toNearerEdge >= LeastEdgeRoom();
}

// Near an edge the box is pushed inside the area, and the arrow slides along it so that it still points at the target.
void TooltipTargeted::PlaceAt(Vec2 side, Vec2 target) {
    // Say half the area is 300, half the box 150 and the target is at -200 across: 100 lies before
    // it, so the shift is -50. The box moves by +50, ending flush with the area's edge, and the
    // arrow by -50, staying on the target. The lower bound keeps the arrow off the box's corner,
    // even if the box then overhangs the area.
    const float halfArea = AcrossSide(side, _area->Size()) / 2, halfBox = AcrossSide(side, _tooltip->Size()) / 2;
    const float before = std::max(halfArea + AcrossSide(side, target), LeastEdgeRoom());
    const float after = std::max(halfArea - AcrossSide(side, target), LeastEdgeRoom());
    const float shift = before < halfBox ? before - halfBox : after < halfBox ? halfBox - after : 0;
    const Vec2 arrowShift = side.x != 0 ? Vec2{0, shift} : Vec2{shift, 0};

    const Vec2 edge = Vec2{0.5f, 0.5f} - side * 0.5f;
    _arrow->SetAnchors(edge, edge);
    _arrow->SetPivot({0.5f, 0});
    _arrow->SetAnchoredPosition(arrowShift);
    _arrow->GetNode()->SetEuler({0, 0, side.y > 0 ? 180 : side.x * 90});

    // From centre to centre: space 10, arrow 20, box 80 and target 100 give 10 + 20 + 90 = 120.
    const float distance = _targetSpace + _arrow->Size().y + AlongSide(side, _tooltip->Size() + _targetSize) / 2;
    _tooltip->GetNode()->SetWorldPosition(_target->WorldPosition());
    _tooltip->SetAnchoredPosition(_tooltip->AnchoredPosition() + side * distance - arrowShift);
    _calculatedPointerVector = side * -1;
}

void TooltipTargeted::Show(Action onComplete) {
    GetNode()->SetActive(true);
    if (_closeButtonInstance) {
        _closeButtonInstance->GetNode()->SetActive(true);
        // Without this, a repeated Show would subscribe again, and one tap would request closing
        // twice.
        _closeButtonInstance->UnsubscribeAll();
        _closeButtonInstance->Subscribe(this, &TooltipTargeted::Close);
    }
    _animation.value().Show(_calculatedPointerVector, {}, [this, onComplete = std::move(onComplete)] {
        Close();
        Call(onComplete);
    });
}

void TooltipTargeted::Hide(Action onComplete) {
    // The button goes before the fade starts, so a tap during it can't request closing again.
    if (_closeButtonInstance) _closeButtonInstance->GetNode()->SetActive(false);
    _animation.value().Hide([this, onComplete = std::move(onComplete)] {
        GetNode()->SetActive(false);
        Call(onComplete);
    });
}

}  // namespace vellicor::screens

/*
 * Runs the placeholders of an icon. The controller turns a state into visibility and animation for
 * all its shapes, and each shape moves its light from _from to _to, both multiplied by _scale.
 * Colours, times and scale are best set before loading starts, because a sweep reads them when it
 * is created.
 */
#include "liveops/awards/ui/AwardSkeleton.h"

#include "presentation/themes/ThemeManager.h"

namespace vellicor::awards {

namespace {

// The component itself applies a theme only once, so the new colour is set here.
void OverrideKey(presentation::ThemedColorCommon& themed, const std::string& key) {
    if (key.empty()) return;
    themed.SetKey(key);
    themed.Apply();
    if (Color color; presentation::ThemeManager::GetColorStatic(key, color)) themed.GetGraphic()->SetColor(color);
}

}  // namespace

void AwardSkeleton::SetData(const AwardSkeletonData& data) {
    OverrideKey(*_background, data.BackgroundColorKey);
    OverrideKey(*_light, data.LightColorKey);
    // Zero is a valid override; just negative values leave the field alone.
    if (data.Duration >= 0) _duration = data.Duration;
    if (data.Delay >= 0) _delay = data.Delay;
}

void AwardSkeleton::SetScale(float scale) {
    // A shape that opts out keeps _scale at 1, so its light also travels the unscaled distance.
    if (!_needScale) return;
    _scale = scale;
    for (Rectangle* part : {GetRectangle(), _background->GetRectangle(), _light->GetRectangle()})
        _places.ApplyScale(*part, scale);
    PutLightAtStart();
}

void AwardSkeleton::StartAnimation() {
    StopAnimation();
    // The delay applies once. With a delay of 0.5 and a duration of 1, the light arrives at 1.5
    // and then loops without pausing. Both tweens are kept in _animation, so StopAnimation can end
    // whichever is running.
    _animation = Sweep()->SetDelay(_delay)->OnComplete(this, [this] { _animation = Sweep()->SetLoops(-1); });
}

void AwardSkeleton::StopAnimation() {
    SafeKill(std::exchange(_animation, nullptr));
    PutLightAtStart();
}

Tween::Pointer AwardSkeleton::Sweep() {
    // The tween is given only its end, so the light must already stand at the start.
    PutLightAtStart();
    return Tween::AnchoredXTo(_light, _to * _scale, _duration)->SetLink(this);
}

void AwardSkeleton::PutLightAtStart() {
    _light->GetRectangle()->SetAnchoredPosition({_from * _scale, 0});
}

void SkeletonsController::SetData(const AwardSkeletonData& data) {
    OverrideKey(*_noWifi, data.NoWifiColorKey);
    for (const Ref<AwardSkeleton>& skeleton : _skeletons) skeleton->SetData(data);
}

void SkeletonsController::SetScale(float scale) {
    if (_needScaleNoWifi) _places.ApplyScale(*_noWifi->GetRectangle(), scale);
    for (const Ref<AwardSkeleton>& skeleton : _skeletons) skeleton->SetScale(scale);
}

void SkeletonsController::SetState(StubCellState state) {
    // Repeating a state changes nothing, so a second Loading does not restart the shimmer.
    if (std::exchange(_currentState, state) == state) return;
    _noWifi->GetNode()->SetActive(state == StubCellState::NoWifi);
    for (const Ref<AwardSkeleton>& skeleton : _skeletons) {
        skeleton->GetNode()->SetActive(state == StubCellState::Loading || state == StubCellState::NoWifi);
        state == StubCellState::Loading ? skeleton->StartAnimation() : skeleton->StopAnimation();
    }
}

}  // namespace vellicor::awards

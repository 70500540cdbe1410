/*
 * Plays the flight of a found jewel as a single sequence of growth, gleam, curved path and fade.
 * The jewel moves to the flight's parent, and the path is worked out in world space and then
 * converted to that parent's space. The callbacks of the flight report the start of the fade and
 * the end.
 */
#include "liveops/events/teamgoal/screen/TeamGoalEventScreenJewel.h"

namespace vellicor::teamgoal {

// From (100, 200) to (300, 600) the rise is 400 and the swing -200, away from the target. The
// control points are then (-100, 600) and (100, 600).
std::vector<Vec3> TeamGoalEventScreenJewel::CreatePoints(Vec3 start, Vec3 end) {
    const float rise = (std::abs(end.y) + std::abs(start.y)) / 2;
    const float swing = (std::abs(end.x) + std::abs(start.x)) / 2 * (start.x < end.x ? -1.f : 1.f);
    return {end, start + Vec3(swing, rise, 0), end + Vec3(swing, 0, 0)};
}

void TeamGoalEventScreenJewel::PlayJewelFlyAnimation(const Flight& flight) {
    GetNode()->SetParent(flight.Parent.Get());
    _jewelMask->SetEnabled(true);
    _jewelLoader->GetNode()->SetActive(true);

    const auto& step = _animation;
    // Each callback owns a copy of the function, because the flight may be gone before the
    // sequence gets there.
    const auto sound = [&](Sounds id) { return [play = flight.PlaySound, id] { play(id); }; };
    const float sweep = GetRectangle()->Size().x + 2 * _loaderOffset;
    // By default the steps before the flight last 0.3 + 0.3 + 0.1 + 1 = 1.7, the same as FlyDelay.
    // The fade starts at 2.17 and ends with the flight at 2.2. Whoever changes one of those steps
    // must change FlyDelay too, or the fade drifts away from the flight.
    const float fadeStart = step.FlyDelay + step.FadeDelay;
    // In the parent's space, the path still fits if the device is turned meanwhile.
    std::vector<Vec3> path = CreatePoints(GetNode()->WorldPosition(), flight.Target->WorldPosition());
    for (Vec3& point : path) point = flight.Parent->ToLocal(point);

    SafeKill(_sequence);
    _sequence = Sequence::Make()
                    ->AppendInterval(step.AnimationDelay)
                    ->AppendCallback(sound(Sounds::TeamGoalGemRevealStart))
                    ->Append(Tween::ScaleTo(this, step.ScaleValueMax, step.ScaleDuration)->SetEase(step.ScaleEase))
                    ->AppendInterval(step.GlowDelay)
                    ->AppendCallback(sound(Sounds::TeamGoalGemRevealEnd))
                    ->Append(Tween::AnchoredXTo(_jewelLoader, sweep, step.GlowDuration)->SetEase(step.LoaderEase))
                    ->AppendCallback(sound(Sounds::TeamGoalGemFlight))
                    ->Append(Tween::PathTo(this, path, step.FlyDuration, Tween::PathKind::Cubic)->SetEase(step.FlyEase))
                    ->Join(Tween::ScaleTo(this, step.ScaleValueMin, step.FlyDuration)->SetEase(Ease::Linear))
                    ->Insert(fadeStart, Tween::FadeTo(_contentCanvasGroup, 0, step.FadeDuration))
                    ->InsertCallback(fadeStart, flight.OnFadeStarts)
                    ->OnComplete(flight.OnFinished)
                    ->OnKill(this, [this] { GetNode()->SetActive(false); })
                    ->SetLink(this);
}

}  // namespace vellicor::teamgoal

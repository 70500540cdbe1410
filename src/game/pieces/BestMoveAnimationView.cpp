/*
 * Pops a word of praise up, holds it, shrinks it away and then destroys its own node. Play builds
 * one sequence for all of this; a pointer press or ForceHide cuts it short through EndEffects,
 * after which the node goes by a quick tween or at once.
 */
#include "game/pieces/BestMoveAnimationView.h"

#include "engine/Application.h"
#include "engine/drawing/Particles.h"
#include "engine/input/Input.h"
#include "engine/tween/Sequence.h"

namespace vellicor::game {

namespace {

constexpr float ShowSeconds = 0.5f, DisplaySeconds = 0.25f, HideSeconds = 0.4f, LeaveSeconds = 0.12f;

// It overshoots as it comes, and swells once more before it shrinks.
const Curve& ShowCurve() {
    // Reaches 1.3 times the full size after a third of the time, falls back to 0.9 and settles at
    // 1.
    static const Curve curve({{0, 0}, {1 / 3.0f, 1.3f}, {2 / 3.0f, 0.9f}, {1, 1}});
    return curve;
}
const Curve& HideCurve() {
    // On the way from scale 1 to 0, a value of -0.2 gives 1 + 0.2 = 1.2, which is the swell.
    static const Curve curve({{0, 0}, {0.4f, -0.2f}, {1, 1}});
    return curve;
}

}  // namespace

void BestMoveAnimationView::Play(const std::string& textKey, std::vector<Ref<Particles>> particles) {
    _particles = std::move(particles);
    if (_label) _label->SetKey(textKey);
    SafeKill(std::exchange(_sequence, nullptr));
    GetNode()->SetScale(0);
    _sequence = Sequence::Make()
                    ->Append(Tween::ScaleTo(GetNode(), 1, ShowSeconds)->SetEase(ShowCurve()))
                    ->AppendInterval(DisplaySeconds)
                    ->Append(Tween::ScaleTo(GetNode(), 0, HideSeconds)->SetEase(HideCurve()))
                    ->SetLink(GetNode());
    _sequence->OnComplete(this, [this] { GetNode()->Destroy(); });
}

void BestMoveAnimationView::EndEffects() {
    // Otherwise the hiding would go on beside the leaving tween, both scaling the same node.
    SafeKill(std::exchange(_sequence, nullptr));
    for (const Ref<Particles>& effect : _particles) {
        if (effect) effect->StopAndClear();
    }
    _particles.clear();
}

void BestMoveAnimationView::ForceHide() {
    EndEffects();
    GetNode()->Destroy();
}

// The player goes on: it makes room, but not in a single frame.
void BestMoveAnimationView::OnUpdate() {
    // The flag keeps a second press from starting a second leaving tween.
    if (_isLeaving || !App().GetInput().PointerWentDown()) return;
    _isLeaving = true;
    EndEffects();
    Tween::ScaleTo(GetNode(), 0, LeaveSeconds)->SetEase(Ease::InSine)->SetLink(GetNode())->OnComplete(this, [this] {
        GetNode()->Destroy();
    });
}

}  // namespace vellicor::game

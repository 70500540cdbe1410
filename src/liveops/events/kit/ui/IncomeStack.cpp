/*
 * Shows a payment as an icon with its amount, then sends it off in fragments to the payment's
 * target. The stack fades and grows in while the flight's timeline is already running, so
 * StackShowDuration counts from the launch and not from the end of the fade.
 */
#include "liveops/events/kit/ui/IncomeStack.h"

namespace vellicor::events {

namespace {

constexpr float RewardAppearDuration = 0.3f;
constexpr float RewardStartScale = 0.6f;

}  // namespace

std::shared_ptr<Sequence> IncomeStack::Launch(const Payment& payment, const IncomeFlightSettings& settings) {
    _content->GetNode()->SetActive(true);
    _content->GetNode()->SetScale(RewardStartScale);
    _content->SetAlpha(0);
    _counter->SetText(payment.Text);

    IncomeFlight flight{.Start = _icon->GetRectangle(),
                        .End = payment.Target,
                        .Counter = _counter->Get<CanvasGroup>(),
                        .Parent = GetNode(),
                        .Picture = _icon->GetSprite(),
                        .Fragments = GetFragments(payment.Amount, _fragmentsLimit),
                        .IsMirrored = payment.IsMirrored};
    const Action hide = WhileAlive(this, [this] { _content->GetNode()->SetActive(false); });
    // The stack disappears when the last fragment leaves it. With an amount of 0 there is no
    // fragment, last is -1, and only the kill hides it.
    flight.OnStartSpent = [hide, last = std::ssize(flight.Fragments) - 1](uint32_t, int index) {
        if (index == last) hide();
    };
    flight.OnFinishSpent = [onLanded = payment.OnLanded](uint32_t amount, int) { onLanded(amount); };
    return Sequence::Make()
        ->Append(Tween::FadeTo(_content, 1, RewardAppearDuration)->SetEase(settings.DefaultCurve))
        ->Join(Tween::ScaleTo(_content, 1, RewardAppearDuration)->SetEase(ui::Curves::LateOvershoot()))
        ->Join(flight.ShowFlies(settings))
        ->OnKill(hide)
        ->SetLink(this);
}

}  // namespace vellicor::events

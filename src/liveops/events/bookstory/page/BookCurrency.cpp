/*
 * Shows a balance and what a page has been paid, and animates a payment from one to the other.
 * GetSpendAnimation lets the base class fly icons from the badge to a target while the badge
 * counts down, and GetProgressAnimation counts the page up. Both rely on CountByOnes, which
 * reports the sum so far, so they add it to or take it from a number fixed when the animation is
 * built.
 */
#include "liveops/events/bookstory/page/BookCurrency.h"

#include "core/extensions/TextMask.h"

namespace vellicor::bookstory {

namespace {

// Counts from 1 to the amount in even steps, the first at once. It is one tween, however large the amount is.
Tween::Pointer CountByOnes(uint32_t amount, float seconds, std::function<void(uint32_t)> show) {
    const auto step = [amount, show = std::move(show)](float done) {
        // The limit matters at the end, where the sum comes out one too high. An amount of 4 shows
        // 1, 2, 3 and 4 from 0, 0.25, 0.5 and 0.75 on, and an amount of 0 shows 0.
        show(static_cast<uint32_t>(std::min<double>(amount, std::floor(double(done) * amount) + 1)));
    };
    return Tween::Value(0.f, 1.f, seconds, step)->SetEase(Ease::Linear);
}

}  // namespace

void EventsBookStoryCurrencyBadge::SetValue(uint32_t value) {
    _value = value;
    Ref(Get<ui::TextPill>())->SetText(std::to_string(value));
}

// ---- The page's count ----

void EventsBookStoryCurrencyProgress::SetProgress(uint32_t value, uint32_t target) {
    // CreateHideAnimation leaves the group at an alpha of 0, so a new count has to bring it back.
    GetNode()->SetActive(true);
    Ref(Get<CanvasGroup>())->SetAlpha(1);
    _progressText->SetText(FillMask(_progressFormat, value, target));
}

Sequence::Pointer EventsBookStoryCurrencyProgress::GetProgressAnimation(uint32_t from, uint32_t amount,
                                                                        uint32_t target) {
    constexpr float Swell = 1.15f, Half = 0.3f;
    const Sequence::Pointer count = Sequence::Make()->Append(CountByOnes(
        amount, 2 * Half, WhileAlive(this, [=, this](uint32_t added) { SetProgress(from + added, target); })));
    // The swell takes as long as the count, 0.3 s up and 0.3 s down. Both goals derive from the
    // scale at the time of this call, so the parts must be at rest then.
    for (Node* part : {IconImage->GetNode(), _progressText->GetNode()}) {
        count->Insert(0, Tween::ScaleTo(part, part->Scale() * Swell, Half)->SetEase(ui::Curves::Default()))
            ->Insert(Half, Tween::ScaleTo(part, part->Scale(), Half)->SetEase(ui::Curves::Default()));
    }
    return count;
}

Tween::Pointer EventsBookStoryCurrencyProgress::CreateHideAnimation(float duration) {
    return Tween::FadeTo(Ref(Get<CanvasGroup>()), 0, duration);
}

// ---- The flight ----

EventsBookStoryCurrencyAnimation::EventsBookStoryCurrencyAnimation() {
    CreationDelay = 0.05f;
    FlyDelay = 0.1f;
    FlyFadeDelay = 0.75f;
    DefaultCurve = ui::Curves::Default();
    PathEase = CreateCurve(0.37f, 0, 0.63f, 1);  // in and out like a sine
}

Sequence::Pointer EventsBookStoryCurrencyAnimation::GetSpendAnimation(uint32_t amount, Node& target, bool isMultiple,
                                                                      bool isMirrored) {
    // Read once, before anything flies: the badge must still hold the balance from before the
    // payment.
    const uint32_t balance = _currencyBadge->Value();
    // The lower of the two keeps the unsigned difference from wrapping round. A balance of 3 and
    // an amount of 5 show 2, 1, 0, 0, 0.
    const auto show = WhileAlive(
        this, [this, balance](uint32_t spent) { _currencyBadge->SetValue(balance - std::min(spent, balance)); });
    const Flight flight = Fly({.Amount = amount,
                               .Source = _currencyBadge->IconImage,
                               .Targets = {&target},
                               .IsBatch = isMultiple,
                               .IsMirrored = isMirrored});
    return flight.Whole->Insert(0, CountByOnes(amount, CreationFlyDuration, show));
}

std::vector<Vec3> EventsBookStoryCurrencyAnimation::PathOf(const Leg& leg) const {
    constexpr size_t TopRight = 2;  // which a mirrored window shows at the left
    const Vec3 start = leg.From.GetNode()->WorldPosition(), corner = leg.From.WorldCorners()[TopRight],
               end = leg.Target;
    const Vec3 out = (corner - start) / 2, in = (corner - end) / 2;
    // Two curves, each given as its end, the control point near its start and the one near its
    // end. From (0, 0) by the corner (4, 2), the first has its controls at (0, 2) and (3, 2). With
    // the corner at (-4, 2) they are (0, 2) and (-3, 2), since abs and copysign keep the shape
    // when x changes sign.
    return {corner, start + Vec3(0, std::abs(out.x), 0), corner - Vec3(std::copysign(out.y, out.x), 0, 0),
            end,    corner - Vec3(in.x, 0, 0),           end + Vec3(-in.x, in.y, 0)};
}

Tween::Pointer EventsBookStoryCurrencyAnimation::ScaleOf(Node& fly, const Leg&) const {
    constexpr float Swell = 1.15f;
    // Both goals are multiples of the scale before the flight, so the second does not build on the
    // swell.
    return Sequence::Make()
        ->Append(Tween::ScaleTo(&fly, fly.Scale() * Swell, FlyDuration / 3)->SetEase(Ease::InSine))
        ->Append(Tween::ScaleTo(&fly, fly.Scale() * FlyTargetScale, FlyDuration * 2 / 3)->SetEase(Ease::OutSine));
}

}  // namespace vellicor::bookstory

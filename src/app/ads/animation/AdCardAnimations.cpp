/*
 * Animates the cards that announce an advert: a countdown number, a ring that empties with it, and
 * popups that slide in and out. The counter is a part that the central card and the upper card
 * play along with their own movement. Sliding cards set their resting places in OnCreated, so that
 * must run before MovePopup. Running fades, fills and slides are killed before new ones start, so
 * two never write to the same property.
 */
#include "app/ads/animation/AdCardAnimations.h"

#include <cmath>
#include <numbers>

#include "app/ads/AdsVellicorManager.h"
#include "core/di/ProjectContext.h"
#include "engine/Application.h"
#include "engine/Random.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/Rotator.h"

namespace vellicor::app {

namespace {

struct LastAdPicture {
    // Stands for no picture shown yet. The value is shared through the application, so it outlasts
    // the single card.
    int Index = -1;
};

}  // namespace

// The first number appears without a fade and each later one after a step. Were CountdownNumber 3,
// it would show 3 at once, then 2, 1 and 0 after one, two and three steps.
Routine AdCounterAnimation::Count(float step) {
    ChangeNumberInstant(CountdownNumber);
    for (int number = CountdownNumber - 1; number >= 0; --number) {
        co_await Wait(step);
        ChangeNumber(number);
    }
}

// The number is swapped halfway, when the old one has faded out entirely, so the change itself is
// not seen.
void AdCounterAnimation::ChangeNumber(int number) {
    SafeKill(_changeNumberSequence);
    _changeNumberSequence = Sequence::Make()
                                ->Append(Tween::FadeTo(_counter, 0, _changeDuration / 2)->SetEase(_hideEasing))
                                ->AppendCallback(this, [this, number] { ChangeNumberInstant(number); })
                                ->Append(Tween::FadeTo(_counter, 1, _changeDuration / 2)->SetEase(_showEasing))
                                ->SetLinkUntilDisabled(GetNode());
}

void AdCentralCounterAnimation::Play(float durationInSeconds) {
    _adCounterAnimation->Play(durationInSeconds);
    _fadeAnimation->Play(true, _showDuration, {});
    SetFill(1);
    SafeKill(_fillTweener);
    _fillTweener = Tween::Value(1.f, 0.f, durationInSeconds, [this](float value) { SetFill(value); })
                       ->SetEase(Ease::Linear)
                       ->SetLinkUntilDisabled(GetNode());
}

// Keeps the round cap at the moving end of the ring. The radius is half the difference of the two
// widths, so the cap touches the rim from inside. A fill of 1 gives the angle Pi / 2 and the
// position (0, radius); a fill of 0.75 gives Pi and (-radius, 0).
void AdCentralCounterAnimation::SetFill(float value) {
    constexpr float Pi = std::numbers::pi_v<float>;
    const float radius = (_fillImage->GetRectangle()->Size().x - _forwardRoundingImage->Size().x) / 2;
    const float angle = (1 - value) * 2 * Pi + Pi / 2;
    _fillImage->SetFillAmount(value);
    _forwardRoundingImage->SetAnchoredPosition({std::cos(angle) * radius, std::sin(angle) * radius});
}

// The hidden place mirrors the shown one: a card shown at 270 waits at -270.
void AdSlidingCard::OnCreated() {
    _shownPosition = {Popup->AnchoredPosition().x, ShownHeight()};
    Popup->SetAnchoredPosition({_shownPosition.x, -_shownPosition.y});
}

void AdSlidingCard::MovePopup(bool toEnabled, float duration) {
    const float end = toEnabled ? _shownPosition.y : -_shownPosition.y;
    SafeKill(_move);
    // The card is first put at the opposite end, so each move covers the whole way even if the
    // last one was cut short.
    Popup->SetAnchoredPosition({_shownPosition.x, -end});
    _move = Tween::AnchoredYTo(Popup, end, duration)->SetEase(_popupMoveEasing)->SetLinkUntilDisabled(GetNode());
}

// The banner's share of the screen becomes canvas units here. A share of 0.1 on a canvas 1000
// high, an offset of 20 and a popup 150 high give 270. Without an ads manager the banner counts as
// 0.
float AdDownPopupAnimation::ShownHeight() const {
    const Ref<AdsVellicorManager> ads = ProjectContext::TryGetInstance<AdsVellicorManager>();
    const float banner = ads ? ads->BannerTopViewportPosition() * _canvasRect->Size().y : 0;
    return banner + _offsetFromBanner + Popup->Size().y;
}

void AdDownPopupAnimation::Play() {
    const int count = static_cast<int>(_sprites.size());
    int& last = App().Shared<LastAdPicture>().Index;
    // The remembered index may come from a card with more pictures, so it counts only if it fits
    // this list.
    const bool avoidsLast = count > 1 && last >= 0 && last < count;
    int index = App().GetRandom().Range(0, avoidsLast ? count - 1 : count);
    // Drawing from one picture fewer and stepping over the last one keeps the chances equal. With
    // 4 pictures and last 2, the draws 0, 1, 2 become 0, 1, 3.
    if (avoidsLast && index >= last) ++index;
    last = index;
    _image->SetSprite(count > 0 ? _sprites[index] : nullptr);
    MovePopup(true, PopupMoveDuration);
}

void AdUpCounterAnimation::OnCreated() {
    // The base must place the popup first, since it sets the position that MovePopup relies on.
    AdSlidingCard::OnCreated();
    _indicator->GetOrAdd<ui::Rotator>()->DegreePerSecond = _indicatorSpeed;
}

void AdUpCounterAnimation::Play(float durationInSeconds) {
    _adCounterAnimation->Play(durationInSeconds);
    MovePopup(true, PopupMoveDuration);
    // The way out starts early enough to end together with the countdown: for 5 seconds and a move
    // of 0.5 it would begin at 4.5.
    Tween::Call(durationInSeconds - PopupMoveDuration, this, [this] { MovePopup(false, PopupMoveDuration); })
        ->SetUnscaled()
        ->SetLinkUntilDisabled(GetNode());
}

}  // namespace vellicor::app

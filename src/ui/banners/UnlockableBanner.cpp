/*
 * Shows the look of the current state and plays the change from the locked look to the active one.
 * SetState picks the look and, for a locked one, fetches the progress. OnShow and OnFocusChanged
 * lead to AnimateLockIfDue, which moves the slider or starts the unlock. Both use the one
 * _sequence, and whichever starts kills the last. OnUnlockEnded lets SetState work again and
 * offers the popup, at once or after the next OnSubscribe.
 */
#include "ui/banners/UnlockableBanner.h"

#include "core/threading/RoutineManager.h"
#include "engine/Log.h"

namespace vellicor::ui::banners {

// ---- Looks ----

BannerLook* UnlockableBanner::LookOf(BannerState state) const {
    const auto look = std::ranges::find_if(_looks, [&](const Ref<BannerLook>& each) { return each->State == state; });
    return look == _looks.end() ? nullptr : look->Get();
}

LockedBannerLook* UnlockableBanner::LockedLook() const {
    return dynamic_cast<LockedBannerLook*>(LookOf(BannerState::Locked));
}

void UnlockableBanner::SetState() {
    const BannerState wanted = WantedState();
    const bool wouldLockAgain = wanted == BannerState::Locked && _state == BannerState::Active;
    if (_isUnlocking || wanted == _state || wouldLockAgain) return;
    if (!LookOf(wanted)) return LogError("The banner " + GetNode()->Name() + " has no look " + EnumName(wanted));

    // A slider that still runs would go on calling ShowProgress with whatever _progress holds
    // next.
    SafeKill(_sequence);
    _state = wanted;
    _progress = wanted == BannerState::Locked ? GetGradualProgress() : nullptr;
    ShowOnlyCurrentLook();
    // Starts from the value last seen, not the current one, so that AnimateLockIfDue has the
    // difference left to play.
    if (_progress) ShowProgress(static_cast<float>(_progress->Read().Shown));
    OnLookShown();
}

void UnlockableBanner::ShowOnlyCurrentLook() {
    for (const Ref<BannerLook>& look : _looks) look->GetNode()->SetActive(look->State == _state);
}

// ---- The slider ----

void UnlockableBanner::ShowProgress(float value) {
    const uint32_t target = _progress->Read().Target;
    const Ref look = LockedLook();
    // The text steps in whole numbers while the slider glides: 2.6 of 5 reads as 3 but fills 0.52.
    look->Pill->SetText(_progress->ProgressText(RoundToInt(value), target));
    // A target of 0 can't be divided by, so the slider is either full or empty.
    const float withoutTarget = _progress->IsUnlockDue() ? 1 : 0;
    look->Slider->SetFraction(target == 0 ? withoutTarget : value / static_cast<float>(target));
}

Tween::Pointer UnlockableBanner::RunProgress(uint32_t from, uint32_t to, float seconds) {
    return Tween::Value(static_cast<float>(from), static_cast<float>(to), seconds, [this](float value) {
        if (_progress) ShowProgress(value);
    });
}

void UnlockableBanner::AnimateLockIfDue() {
    // Show and focus may come in either order, and the later one passes this test. The loss of the
    // focus also leads here, and ends here.
    if (!_progress || _isUnlocking || !IsShown() || !IsFocus()) return;
    if (_progress->IsUnlockDue()) return AnimateUnlock();

    const IGradualProgress::Values values = _progress->Read();
    if (values.Current == values.Shown) return;
    // Saved before the slider moves, so an animation that is cut short isn't repeated. The copy in
    // values still has the old Shown to start from.
    _progress->MarkValueShown();
    SafeKill(_sequence);
    _sequence = Sequence::Make()->SetLink(this);
    _sequence->Append(RunProgress(values.Shown, values.Current, 0.5f)->SetEase(Ease::InOutSine));
}

// ---- The unlock ----

void UnlockableBanner::AnimateUnlock() {
    constexpr float CountDuration = 0.96f, LockGoesAt = 1.15f, ActiveComesAt = 1.4f, LockIsGoneAt = 1.45f;
    const IGradualProgress::Values values = _progress->Read();
    const Ref active = LookOf(BannerState::Active);

    // Until OnUnlockEnded, SetState now returns at once, so an event that changes meanwhile can't
    // replace the looks in mid-animation.
    _isUnlocking = true;
    SafeKill(_sequence);
    _sequence = Sequence::Make()->SetLink(this)->OnComplete(this, &UnlockableBanner::OnUnlockEnded);
    _sequence->Append(RunProgress(values.Shown, values.Target, CountDuration)->SetEase(Ease::Linear));
    AddLookChange(*LockedLook(), LockGoesAt, false);
    AddLookChange(*active, ActiveComesAt, true);
    AddBounce();
    // The locked look fades until 1.15 + 0.3 = 1.45, so both looks are on for the last 0.05
    // seconds. The state changes here already, so that ShowOnlyCurrentLook keeps the active look
    // at LockIsGoneAt.
    _sequence->InsertCallback(ActiveComesAt, this, [this, active] {
        _state = BannerState::Active;
        active->GetNode()->SetActive(true);
        OnLookShown();
    });
    _sequence->InsertCallback(LockIsGoneAt, this, [this] {
        ShowOnlyCurrentLook();
        MarkUnlockShown();
    });
}

void UnlockableBanner::AddLookChange(const BannerLook& look, float at, bool appears) {
    constexpr float Duration = 0.3f, Shrunk = 0.75f;
    const auto fade = [&](const Ref<CanvasGroup>& part, const Curve& curve) {
        // An appearing part gets its start values now, while its look is still switched off; the
        // tweens begin only at the given time.
        if (appears) part->SetAlpha(0);
        _sequence->Insert(at, Tween::FadeTo(part, appears ? 1 : 0, Duration)->SetEase(curve));
    };

    for (const Ref<CanvasGroup>& part : look.Fading) fade(part, _defaultCurve);
    for (const Ref<CanvasGroup>& part : look.Popping) {
        const Curve& curve = appears ? _defaultCurve : Curves::EaseOut();
        const Vec3 whole = part->GetNode()->Scale();  // it may be mirrored
        // Scaling the whole vector keeps a mirrored part mirrored: (-1, 1, 1) starts at (-0.75,
        // 0.75, 0.75).
        if (appears) part->GetNode()->SetScale(whole * Shrunk);
        fade(part, curve);
        _sequence->Insert(at, Tween::ScaleTo(part, appears ? whole : whole * Shrunk, Duration)->SetEase(curve));
    }
}

void UnlockableBanner::AddBounce() {
    const struct {
        float At, Scale, Duration;
        const Curve& Ease;
    } steps[] = {{1.15f, 0.95f, 0.2f, Curves::EaseOut()},
                 {1.35f, 1.05f, 0.3f, _defaultCurve},
                 {1.65f, 1, 0.1f, Curves::EaseIn()},
                 {1.75f, 0.99f, 0.07f, Curves::EaseIn()},
                 {1.82f, 1, 0.07f, Curves::EaseOut()}};
    // Each step starts where the one before it ends, as in 1.15 + 0.2 = 1.35, and the last ends at
    // 1.89. A new duration therefore means moving the later start times too.
    for (const auto& step : steps) {
        _sequence->Insert(step.At, Tween::ScaleTo(GetNode(), step.Scale, step.Duration)->SetEase(step.Ease));
    }
}

void UnlockableBanner::MarkUnlockShown() {
    // The progress is taken out first, so a second call finds null and the unlock is saved once.
    if (const auto progress = std::exchange(_progress, nullptr)) progress->MarkUnlockShown();
}

void UnlockableBanner::OnUnlockEnded() {
    // This must come before SetState, which does nothing while the flag is set.
    _isUnlocking = false;
    SetState();  // the event may have moved on meanwhile
    if (!IsActive()) return;
    _owesPromo = !IsSubscribed();
    if (!_owesPromo) ShowPromoPopup();
}

// An unlock that is cut short is not played again.
void UnlockableBanner::OnDestroyed() {
    if (_isUnlocking) MarkUnlockShown();
    JexoBannerViewBase::OnDestroyed();
}

// ---- The promo popup ----

void UnlockableBanner::OnSubscribe() {
    if (_owesPromo) RoutineManager::Instance()->StartCor(ShowOwedPromo(this));
}

// The screen may still open a popup of its own in this frame.
Routine UnlockableBanner::ShowOwedPromo(Ref<UnlockableBanner> banner) {
    co_await EndOfFrame();
    // The banner may have been destroyed or unsubscribed during the wait, so both are tested
    // again. If it is unsubscribed, the debt stays for the next OnSubscribe. Clearing it in the
    // same step keeps two waiting routines from opening the popup twice.
    if (banner && banner->IsSubscribed() && std::exchange(banner->_owesPromo, false)) banner->ShowPromoPopup();
}

}  // namespace vellicor::ui::banners

#pragma once

#include "engine/Routine.h"
#include "engine/tween/Sequence.h"
#include "ui/banners/BannerLook.h"
#include "ui/banners/JexoBannerViewBase.h"
#include "ui/controls/Curves.h"

namespace vellicor::ui::banners {

// How far a player has come towards an event that is still locked, and how much of that they have seen.
class IGradualProgress {
public:
    struct Values {
        uint32_t Shown = 0, Current = 0, Target = 0;
    };

    virtual ~IGradualProgress() = default;

    virtual Values Read() const = 0;
    virtual bool IsUnlockDue() const = 0;  // the conditions are met, and no banner has shown it yet
    virtual std::string ProgressText(int value, uint32_t target) const = 0;  // such as "3/5", ready to show

    // These two also save.
    virtual void MarkValueShown() = 0;
    virtual void MarkUnlockShown() = 0;
};

// A banner with a look for each of its states, of which one may be locked. Once the locked look is shown and has the
// focus, its slider catches up with the player. When the conditions are met it turns into the active look, in 1.89
// seconds, and then offers the event's promo popup. It never locks again.
//
// A derived banner calls SetState when it is initialised, and whenever its event changes. If it overrides one of the
// view's hooks, it calls the one here.
class UnlockableBanner : public JexoBannerViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<UnlockableBanner, JexoBannerViewBase>();
        fields("looks", &UnlockableBanner::_looks);
        fields("defaultCurve", &UnlockableBanner::_defaultCurve);
    }

    BannerState CurrentState() const { return _state; }

    void OnDestroyed() override;

protected:
    // Shows the look of the wanted state. It does nothing while the banner unlocks.
    void SetState();
    LockedBannerLook* LockedLook() const;  // null if the template has none

    // ---- Hooks ----

    virtual BannerState WantedState() const { return BannerState::Active; }
    virtual std::shared_ptr<IGradualProgress> GetGradualProgress() const { return nullptr; }  // for the locked look
    virtual void OnLookShown() {}  // CurrentState has changed
    virtual void ShowPromoPopup() {}

    void OnShow() override { AnimateLockIfDue(); }
    void OnFocusChanged(bool isFocused) override { AnimateLockIfDue(); }
    void OnSubscribe() override;

private:
    BannerLook* LookOf(BannerState state) const;
    void ShowOnlyCurrentLook();
    void ShowProgress(float value);
    Tween::Pointer RunProgress(uint32_t from, uint32_t to, float seconds);

    void AnimateLockIfDue();
    void AnimateUnlock();
    void AddLookChange(const BannerLook& look, float at, bool appears);
    void AddBounce();
    void MarkUnlockShown();
    void OnUnlockEnded();
    static Routine ShowOwedPromo(Ref<UnlockableBanner> banner);

    std::vector<Ref<BannerLook>> _looks;
    Curve _defaultCurve = Curves::Default();

    BannerState _state = BannerState::None;
    std::shared_ptr<IGradualProgress> _progress;  // held from the lock on, until the unlock is saved
    Sequence::Pointer _sequence;
    bool _isUnlocking = false;
    bool _owesPromo = false;  // the unlock has ended while the banner took no input
};

}  // namespace vellicor::ui::banners

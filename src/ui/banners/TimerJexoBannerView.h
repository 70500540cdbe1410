/*
 * Pairs the data of a timed banner with the view that reads it. The target travels as plain
 * seconds and becomes a DateTime only when asked for. The view starts its countdown in OnShow and
 * stops it in OnHide, which the base class calls once for each change.
 */
#pragma once

#include "engine/DateTime.h"
#include "ui/banners/JexoBannerViewBase.h"
#include "ui/controls/Countdown.h"

namespace vellicor::ui::banners {

struct JexoBannerTimerData : BannerData {
    JexoBannerTimerData(bool wasShownBefore, const core::JexoId& id, uint32_t startDate, uint32_t timerTarget)
        : BannerData(wasShownBefore, id, startDate), TimerTarget(timerTarget) {}

    DateTime TimerTargetDateTime() const { return DateTime::FromUnixSeconds(TimerTarget); }  // UTC

    uint32_t TimerTarget;  // Unix seconds
};

// A banner that counts down to the target of its JexoBannerTimerData (the template "ui/banners/timer").
class TimerJexoBannerView : public JexoBannerViewBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<TimerJexoBannerView, JexoBannerViewBase>();
        fields("timer", &TimerJexoBannerView::Timer);
    }

    // Reads the data unchecked, so it may be asked only after Initialize has received some.
    bool IsFirstShow() const override { return !GetBannerData()->WasShownBefore; }

protected:
    void OnShow() override;
    void OnHide() override { Timer->StopTimer(false); }

    Ref<Countdown> Timer;
};

}  // namespace vellicor::ui::banners

/*
 * Starts the countdown when the banner is shown, with a function that works out the time left from
 * the UTC clock whenever it is called; without timer data it stops the countdown instead.
 */
#include "ui/banners/TimerJexoBannerView.h"

#include "core/time/ETime.h"

namespace vellicor::ui::banners {

void TimerJexoBannerView::OnShow() {
    const auto* data = dynamic_cast<const JexoBannerTimerData*>(GetBannerData().get());
    if (!data) return Timer->StopTimer(true);
    Timer->StartTimer([end = data->TimerTargetDateTime()] { return end - ETime::UtcNow(); },
                      CountdownEnd::ZerosThenHide);
}

}  // namespace vellicor::ui::banners

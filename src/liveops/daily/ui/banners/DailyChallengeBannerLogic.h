#pragma once

#include "engine/Event.h"

namespace vellicor::platform {
enum class JexoSessionState : int32_t;
}

namespace vellicor::daily {

// What a banner of the daily challenge does, whichever base class it has: it follows the date, reports whether today's
// pack is there, and answers a tap.
class DailyChallengeBannerLogic : public Object {
public:
    // What the banners of one class have reported last, so that each state is reported once in a session.
    struct Report {
        int CheckedBannerSessionId = -1;
        bool IsPackageExistOnShow = false;
    };

    explicit DailyChallengeBannerLogic(Report& report) : _report(report) {}

    Event<> ViewChanged;        // the banner should update its view
    Event<bool> OnBannerClick;  // before it acts on a tap: true if the calendar opens, false if the level starts

    bool Show();  // returns false while the module is not initialised
    void Hide();
    void Click();

private:
    void OnViewChanged() { ViewChanged(); }
    void HandleSessionChanged(platform::JexoSessionState state);
    void CheckBannerState();

    Report& _report;
};

}  // namespace vellicor::daily

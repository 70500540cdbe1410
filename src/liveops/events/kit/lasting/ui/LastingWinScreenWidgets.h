#pragma once

#include "liveops/events/kit/lasting/LastingEvent.h"
#include "liveops/events/kit/ui/WinScreenWidgets.h"

namespace vellicor::events {

// The cards and wallets of a lasting type. The game has a setup for each mode, and the event says what is reported. A
// type says when an event has progress, and may narrow down when it has a wallet.
class LastingWinScreenWidgets : public WinScreenWidgets {
public:
    using WinScreenWidgets::WinScreenWidgets;

protected:
    bool MayShowCard(KitEvent& event) const override { return event.As<LastingEvent>().CanShowWidget(); }
    bool MayShowWallet(KitEvent& event) const override {
        return event.As<LastingEvent>().Mode() == LevelsMode::Currency && WinScreenWidgets::MayShowWallet(event);
    }
    int SetupMode(const KitEvent& event) const override {
        return static_cast<int>(ToEventLevelMode(event.As<LastingEvent>().Mode()));
    }

    void ReportShow(KitEvent& event, const WidgetReport& report) override {
        event.As<LastingEvent>().ReportWidgetShow(Describe(report, "rewarded"));
    }
    void ReportAction(KitEvent& event, const AnalyticsWord& action, const WidgetReport& report) override {
        event.As<LastingEvent>().ReportWidgetAction(action, Describe(report, "double_currency"));
    }

private:
    static LastingWidgetReport Describe(const WidgetReport& report, const char* boosters) {
        return {report.Type, report.Position, report.Amount, report.IsRewarded ? boosters : ""};
    }
};

}  // namespace vellicor::events

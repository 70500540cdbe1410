#pragma once

#include "liveops/events/kit/staged/StagedEvent.h"
#include "liveops/events/kit/ui/WinScreenWidgets.h"

namespace vellicor::events {

// The cards and wallets of a staged type. The game has a setup for each mode, and the event says what is reported. A type
// says when an event has progress, and may narrow down when it has a wallet.
class StagedWinScreenWidgets : public WinScreenWidgets {
public:
    using WinScreenWidgets::WinScreenWidgets;

protected:
    static StagedEvent& Staged(KitEvent& event) { return static_cast<StagedEvent&>(event); }

    bool MayShowCard(KitEvent& event) const override { return Staged(event).CanShowWidget(); }
    bool MayShowWallet(KitEvent& event) const override {
        return Staged(event).Mode() == LevelsMode::Currency && WinScreenWidgets::MayShowWallet(event);
    }
    int SetupMode(const KitEvent& event) const override {
        return static_cast<int>(ToEventLevelMode(static_cast<const StagedEvent&>(event).Mode()));
    }

    void ReportShow(KitEvent& event, const WidgetReport& report) override {
        Staged(event).ReportWidgetShow(Describe(report, "rewarded"));
    }
    void ReportAction(KitEvent& event, const AnalyticsWord& action, const WidgetReport& report) override {
        Staged(event).ReportWidgetAction(action, Describe(report, "double_currency"));
    }

private:
    static StagedWidgetReport Describe(const WidgetReport& report, const char* boosters) {
        return {report.Type, report.Position, report.Amount, report.IsRewarded ? boosters : ""};
    }
};

}  // namespace vellicor::events

/*
 * Decides when an event's progress and wallet count for the win screen, and adjusts how a shown
 * card is reported.
 */
#pragma once

#include "liveops/events/kit/lasting/ui/LastingWinScreenWidgets.h"
#include "liveops/events/preparation/PreparationEvent.h"

namespace vellicor::preparation {

// The cards and wallets of the preparation.
class PreparationEventFeatureWinScreenWidgets : public events::LastingWinScreenWidgets {
public:
    using LastingWinScreenWidgets::LastingWinScreenWidgets;

private:
    bool HasProgress(events::KitEvent& event) const override { return event.As<PreparationEvent>().Progress() > 0; }

    bool HasWalletProgress(events::KitEvent& event) const override {
        return event.Wallet().EarnedTotal() != 0 || event.Wallet().LastIncome() != 0;
    }

    bool MayShowWallet(events::KitEvent& event) const override {
        const auto& own = event.As<PreparationEvent>();
        // An event with launch conditions keeps its wallet back until the unlock animation has
        // been shown, even if the conditions are already met.
        const bool looksOpen = !own.Gradual().HasConditions() || own.HasFlag(events::EventFlag::GradualAnimationShown);
        return own.CanShowWidget() && own.IsCurrencyMode() && !own.IsWon() && looksOpen;
    }

    // A progress card under the lock counts as the lock's card too.
    void ReportShow(events::KitEvent& event, const events::WidgetReport& report) override {
        // The report is const, so the kind is changed in a copy, and the other fields go on as
        // they came.
        events::WidgetReport seen = report;
        if (event.Gradual().IsLocked()) seen.Type = events::WidgetReport::Kind::locked;
        LastingWinScreenWidgets::ReportShow(event, seen);
    }
};

}  // namespace vellicor::preparation

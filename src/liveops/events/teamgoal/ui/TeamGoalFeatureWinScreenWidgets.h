#pragma once

#include "liveops/events/kit/ui/MovesWinScreenWidgets.h"

namespace vellicor::teamgoal {

// The team goal's cards and its wallet of moves on the win screen.
class TeamGoalFeatureWinScreenWidgets : public events::MovesWinScreenWidgets {
public:
    using MovesWinScreenWidgets::MovesWinScreenWidgets;

private:
    bool MayShowCard(events::KitEvent& event) const override;
    bool MayShowWallet(events::KitEvent& event) const override;
    void OnCardButton(events::KitEvent& event, const events::WidgetReport& report) override;
};

}  // namespace vellicor::teamgoal

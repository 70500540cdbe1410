#pragma once

#include "liveops/events/kit/ui/EventUiRules.h"

namespace vellicor::events {

// Returns the paths that the types with moves name alike. Those of GetMoreContent, LockedPopup and PromoArt are left to
// the type.
template <class MovesEvent>
EventUiPaths MovesEventUiPaths(const MovesEvent& event) {
    EventUiPaths paths;
    if (const auto& bundle = event.Bundle()) {
        paths = {.Tutorials = bundle->TutorialsPath,
                 .Rewards = bundle->RewardsPath,
                 .LoseContent = bundle->FinishContentLosePath,
                 .PromoPopup = bundle->PromoPopupScriptableDataPath,
                 .AppIcon = bundle->UseCustomPopupIconFromBundle ? bundle->AppIconScriptableDataPath : "",
                 .ProgressCard = bundle->WinScreenWidgetPath,
                 .ProgressArt = bundle->WidgetDataPath,
                 .WalletArt = bundle->WalletWidgetDataPath,
                 .AdditionalSortingIndex = bundle->AdditionalSortingIndexForPopups,
                 .EnableRewardedForWallet = bundle->EnableRewardedForWalletWidget};
    }
    if (const auto& banner = event.Banner()) {
        paths.Banner = banner->GetBannerPath();
        paths.BannerArt = banner->GetBannerDataPath();
    }
    return paths;
}

}  // namespace vellicor::events

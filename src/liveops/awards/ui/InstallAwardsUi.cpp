/*
 * Registers the component classes of the awards interface with the asset registry of the
 * application, in groups that run from theme and icons over rows and tabs to whole windows. One
 * call covers them all.
 */
#include "liveops/awards/ui/InstallAwardsUi.h"

#include "engine/assets/ComponentRegistry.h"
#include "liveops/awards/ui/AwardsScreenVc.h"
#include "liveops/awards/ui/AwardsTheme.h"

namespace vellicor::awards {

void InstallAwardsUiClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<ThemeSettingAwards, AwardIconSettings>();
    registry.Add<AwardIconView, AwardIconLayout, AwardIconLayoutWithAdditional, AwardSkeleton, SkeletonsController>();
    registry.Add<ChallengeCellView, EventCellView, AwardsRow, AwardsTabHeaderRow, EmptyRowView, RetryRowView>();
    registry.Add<AwardsTabChallenges, AwardsTabEvents, AwardsTabsViewer, AwardsTabsViewerInnerTablet>();
    // AwardsWindowContentBase is not in the list; its fields are described through the two
    // contents derived from it.
    registry.Add<AwardsWindowContent, AwardsWindowContentInnerTablet, AwardsHeaderPanel, AwardsScreenVc>();
}

}  // namespace vellicor::awards

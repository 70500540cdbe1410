/*
 * Makes the classes of the postcard views known to the application's component registry, in one
 * function that takes no arguments and keeps no state. The application and its assets have to
 * exist before the call.
 */
#include "liveops/events/postcards/InstallPostcardViews.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/postcards/popups/PostcardPopupContents.h"
#include "liveops/events/postcards/popups/PostcardTutorialStep1.h"
#include "liveops/events/postcards/screen/PostcardScreenParts.h"
#include "liveops/events/postcards/views/LeaderboardFinishLineView.h"
#include "liveops/events/postcards/views/PostcardEventUiBanner.h"

namespace vellicor::postcards {

// Components that sit on nodes, such as AwardCrown, and assets, such as the crowns, go through the
// same Add.
void InstallPostcardViewClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    registry.Add<PostcardScreenParts, PostcardViewer, PostcardStageView, PostcardStageCounter, PostcardLevelView>();
    registry.Add<PostcardPlayButton, PostcardEventScreenWallet, PostcardParticleMaker, LeaderboardFinishLineView>();
    registry.Add<PostcardEventScreenSettingsScriptable, PostcardsLeaderboardsEventScreenSettingsScriptable>();
    // The slider pages class adds no fields to its base, yet needs its own entry because packages
    // use its name.
    registry.Add<PostcardLevelViewSettings, PostcardEventRewardsSliderPagesScriptable>();
    registry.Add<PostcardsLeaderboardsEventCrownsScriptable, AwardCrown, PostcardAwardView>();
    registry.Add<PostcardFinishPopupContentWin, PostcardEventRewardSliderPageAward, PostcardInProcessText>();
    registry.Add<PostcardTutorialStep1, PostcardEventUiBanner>();
}

}  // namespace vellicor::postcards

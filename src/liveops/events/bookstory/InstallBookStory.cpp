/*
 * Registers the story book's settings, data and component classes with the registry of the
 * application's assets. The calls are grouped by where the classes are used: shared data, the
 * page, the screen around it, and the widgets.
 */
#include "liveops/events/bookstory/InstallBookStory.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ComponentRegistry.h"
#include "liveops/events/bookstory/BookStoryAssets.h"
#include "liveops/events/bookstory/cards/BookCardContents.h"
#include "liveops/events/bookstory/cards/EventsBookStoryGameScreenWidgetController.h"
#include "liveops/events/bookstory/screen/EventsBookStoryScreenView.h"

namespace vellicor::bookstory {

// The registry is taken from the application's assets, so those must exist before this is called.
// No compile-time check ties this list to the classes themselves: a new component that is
// forgotten here still builds, and has to be added by hand.
void InstallBookStoryClasses() {
    ComponentRegistry& registry = App().GetAssets().Registry();
    // EventsBookStoryBannerData and EventsBookStoryData are also named in BookStoryType, as the
    // content of the banner and resources packages, so a replacement for either has to be made in
    // both places.
    registry.Add<EventsBookStorySettings, EventsBookStoryBannerData, EventsBookStoryData>();
    registry.Add<EventsBookStorySpritesScriptable, EventsBookStoryRewardsSliderPagesScriptable>();
    registry.Add<EventBookStoryWinScreenWidgetsScriptableData, EventsBookStoryGradualLaunchLockedPopupScriptable>();

    registry.Add<EventsBookStoryPageContent, EventsBookStoryPicture, EventsBookStoryPagePictureAnimation>();
    registry.Add<EventsBookStoryProgressBar, EventsBookStoryProgressBarSeparator>();
    registry.Add<EventsBookStoryLevelsChain, EventsBookStoryLevelElement>();
    registry.Add<EventsBookStoryTextContainer, EventsBookStoryScrollFade, EventsBookStoryTextFontSetter>();
    registry.Add<EventsBookStoryPageLayoutScorePoints, EventsBookStoryCurrencyProgress>();

    registry.Add<EventsBookStoryScreenView, EventsBookStoryScreenScorePointsView>();
    registry.Add<EventsBookStoryBookContentConfigurator, EventsBookStoryBookFlip, EventsBookStoryScreenSwipeDetector>();
    registry.Add<EventsBookStoryScreenMainButton, EventsBookStoryScreenPageButton, EventsBookStoryTutorialHand>();
    registry.Add<EventsBookStoryCurrencyBadge, EventsBookStoryCurrencyAnimation>();

    registry.Add<EventsBookStoryBaseWidgetController, EventsBookStoryWidgetContent>();
    registry.Add<EventsBookStoryWidgetContentInProgress, EventsBookStoryWidgetProgressBarSeparator>();
    registry.Add<EventsBookStoryWidgetContentProgress, EventsBookStoryWidgetContentScorePoints>();
    registry.Add<EventsBookStoryGameScreenWidgetController>();
}

}  // namespace vellicor::bookstory

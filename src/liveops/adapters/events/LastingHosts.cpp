/*
 * Builds the controllers of two event types from their shipped settings and the setup shared
 * through KitHost.h. The book story uses that setup as it comes, while the preparation event first
 * fills in which types of level count.
 */
#include "liveops/adapters/events/LastingHosts.h"

#include "engine/Application.h"
#include "engine/assets/Assets.h"
#include "levels/model/LevelTypes.h"
#include "liveops/adapters/events/KitHost.h"
#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/preparation/EventPreparationController.h"

namespace vellicor::adapters {

// No level of the main game counts for a book, so only books with levels of their own can be played here.
std::shared_ptr<events::IEventTypeController> CreateBookStory(IContext& services) {
    using bookstory::EventsBookStorySettings;
    return std::make_shared<bookstory::EventsBookStoryController>(bookstory::EventsBookStoryInitializationData{
        .Settings = App().GetAssets().Get<EventsBookStorySettings>(EventsBookStorySettings::Shipped),
        .Setup = KitSetupOf(services)});
}

std::shared_ptr<events::IEventTypeController> CreatePreparation(IContext& services) {
    using enum levels::LevelType;
    using preparation::EventPreparationSettings;
    events::KitSetup setup = KitSetupOf(services);
    // The list names each type that counts, so a new type of level is left out of this event until
    // it is added here.
    for (levels::LevelType type : {Progression, DC, TodaysGoals, EventCore, Extra}) {
        setup.CountedGameModes.push_back(static_cast<int>(type));
    }
    // Copied after the loop, since an earlier copy would be empty. The types that count are thus
    // also the ones that score.
    setup.ScoreGameModes = setup.CountedGameModes;
    return std::make_shared<preparation::EventPreparationController>(
        App().GetAssets().Get<EventPreparationSettings>(EventPreparationSettings::Shipped), std::move(setup));
}

}  // namespace vellicor::adapters

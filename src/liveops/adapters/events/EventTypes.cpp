/*
 * Builds the table that tells the game how to create, segment and present each type of live event.
 * The helpers prepare the widget setups, which pair a set of level modes with a kind of card, and
 * the constructor combines them with factories and segment functions into rows. Of then finds a
 * row by its id. Adding a type means adding a row, and its place in the table matters as well as
 * its contents.
 */
#include "liveops/adapters/events/EventTypes.h"

#include <algorithm>

#include "levels/model/LevelTypes.h"
#include "liveops/adapters/events/EventSegmentations.h"
#include "liveops/adapters/events/PostcardHost.h"
#include "liveops/adapters/events/PostcardsLeaderboardsHost.h"
#include "liveops/adapters/events/LastingHosts.h"
#include "liveops/adapters/events/TeamGoalHost.h"
#include "liveops/adapters/events/WaterSortHost.h"
#include "liveops/adapters/events/WorldMapHost.h"
#include "liveops/events/core/Constants.h"

namespace vellicor::adapters {

namespace {

using events::EventLevelMode;
using levels::LevelType;
using ui::cards::JexoWidgetSetup;

// The widget setup stores modes as plain integers, so the level types are cast here.
JexoWidgetSetup::GameModes ModesOf(std::initializer_list<LevelType> types) {
    std::vector<int> modes;
    for (LevelType type : types) modes.push_back(static_cast<int>(type));
    return modes;
}

// By default the setup applies after levels of any event; EventLevelMode::Self narrows it to the
// event's own.
JexoWidgetSetup ProgressCardAfter(JexoWidgetSetup::GameModes modes, EventLevelMode forEventsOf = EventLevelMode::Any) {
    return {.SetupMode = static_cast<int>(forEventsOf),
            .GameModeForProgressWidget = std::move(modes),
            .WidgetProviderMode = ui::cards::WidgetProviderMode::ForceProgress,
            .EnableRewardedForWalletWidget = true};
}

// The progress card follows the event's own levels, and the promo card all others.
JexoWidgetSetup ProgressOrPromoCard() {
    using enum LevelType;
    JexoWidgetSetup setup = ProgressCardAfter(ModesOf({EventCore}), EventLevelMode::Self);
    setup.GameModeForPromoWidget = ModesOf({Progression, DC, TodaysGoals, Extra, Debug});
    // Replaces the ForceProgress that ProgressCardAfter has set, since here the level's mode must
    // choose between the two lists. EventCore stands only in the progress list, so the lists don't
    // overlap.
    setup.WidgetProviderMode = ui::cards::WidgetProviderMode::CheckGameMode;
    return setup;
}

}  // namespace

EventTypes::EventTypes() {
    using enum LevelType;
    using Ids = events::EventTypeIds;
    // No list of modes is given at all here, which differs from the empty list of noOwnLevel
    // below.
    const JexoWidgetSetup always = ProgressCardAfter(std::nullopt);
    const JexoWidgetSetup everyLevel =
        ProgressCardAfter(ModesOf({Progression, DC, TodaysGoals, EventCore, Extra, Debug}));
    // An empty list matches no mode. Paired with everyLevel in a row, it forms a separate setup
    // for the event's own levels.
    const JexoWidgetSetup noOwnLevel = ProgressCardAfter(ModesOf({}), EventLevelMode::Self);
    // clang-format off
    Rows = {
        {Ids::TeamGoalId,              CreateTeamGoal,  SegmentByActivity, {everyLevel, noOwnLevel}, "event_teamgoal"},
        {Ids::WaterSortId,             CreateWaterSort, SegmentByActivity, {always},                 "event_watersort"},
        {Ids::PreparationForHolidayId, CreatePreparation, nullptr,         {everyLevel, noOwnLevel}, "event_preparation"},
        {Ids::StoryBookId,             CreateBookStory, nullptr,           {everyLevel, noOwnLevel}, "event_bookstory"},
        {Ids::PostcardId,              CreatePostcard,  PostcardsSegment},
        {Ids::PostcardLeaderboardsId,  CreatePostcardsLeaderboards, PostcardsSegment, {ProgressOrPromoCard()}},
        {Ids::WorldMapId,              CreateWorldMap,  WorldMapSegment,   {everyLevel},             "event_worldmap", 998},
    };
    // clang-format on
}

const HostedEventType& EventTypes::Of(uint32_t id) const {
    // A static object lets the function return a reference even when nothing is found. Its Create
    // is empty, and calling an empty std::function throws, so callers must test it first. A
    // reference to a found row holds only as long as Rows isn't changed.
    static const HostedEventType unknown;
    const auto found = std::ranges::find(Rows, id, &HostedEventType::Id);
    return found == Rows.end() ? unknown : *found;
}

}  // namespace vellicor::adapters

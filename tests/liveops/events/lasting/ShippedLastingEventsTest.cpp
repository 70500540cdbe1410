/*
 * Plays the calendar's own story book and preparation events in a complete game that starts from a
 * stored scenario. The tests wait for the gallery, take the event that can show its full screens,
 * and complete a level or spend its currency. The later ones kill the game or move its date, and
 * compare progress, wallet and award with what they were before. An event has to be looked up
 * again after a restart.
 */
#include <gmock/gmock.h>

#include "desktop/Launch.h"
#include "levels/flow/LevelCompletedCommand.h"
#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/preparation/EventPreparationController.h"
#include "tests/support/Game.h"
#include "tests/support/Kill.h"
#include "tests/support/WonAwards.h"

// The events of the game's own calendar, in the whole game.

namespace vellicor::events {
namespace {

template <class Controller>
std::shared_ptr<LastingEvent> ShippedEventOf(tests::GamePlayer& game) {
    game.WaitForScreen("gallery_screen");
    // Looks at the controller's list anew at each call, because the event may turn up or become
    // ready only some time after the gallery is shown. Null means that the game has to be waited
    // for longer.
    const auto running = [] {
        const auto events = Controller::Instance()->Processor().Events();
        const auto found = std::ranges::find_if(events, &LastingEvent::IsCanShowFullUi);
        return found == events.end() ? nullptr : *found;
    };
    game.WaitUntil("the event", [&] { return running() != nullptr; });
    return running();
}

void PlayNextLevel(tests::GamePlayer& game, LastingEvent& event) {
    event.RequestLevel({});
    game.WaitForScreen("game_screen");
    game.Seconds(1);
    // Ends the level by the command instead of painting it, so the screen must be up and settled
    // first.
    std::make_shared<levels::LevelCompletedCommand>()->Execute();
}

TEST(ShippedLastingEventsTest, TheLastPictureOfTheBookWinsItsAward) {
    tests::GamePlayer game({.Scenario = "book-story-finale", .Scale = 0.25f});
    const auto event = ShippedEventOf<bookstory::EventsBookStoryController>(game);
    EXPECT_EQ(event->AvailableLevels(), 1u);
    PlayNextLevel(game, *event);
    EXPECT_EQ(event->State(), LastingState::Completed);
    EXPECT_TRUE(tests::HasAward(event->Awards().Id()));
}

TEST(ShippedLastingEventsTest, APictureOfTheGalleryCompletesTheGarden) {
    tests::GamePlayer game({.Scenario = "preparation-finale", .Scale = 0.25f});
    const auto event = ShippedEventOf<preparation::EventPreparationController>(game);
    PlayNextLevel(game, *event);
    EXPECT_EQ(event->State(), LastingState::Completed);
    EXPECT_TRUE(tests::HasAward(event->Awards().Id()));
}

template <class Controller>
void ExpectToOutlastADateSetBack(const std::string& scenario, int (*progress)(LastingEvent&)) {
    for (const int days : {-20, -800}) {
        tests::GamePlayer game({.Scenario = scenario, .Scale = 0.25f});
        const int before = progress(*ShippedEventOf<Controller>(game));
        const DateTime today = DateTime::Now();
        // The first start has the date set back, the second has today's again. Today is read
        // before the loop, since the game's clock is about to change. Progress is compared only
        // after the second start, when the event can run again.
        for (const DateTime date : {today.AddDays(days), today}) {
            game.SetDate(date);
            game.KillAndRestart();
            game.WaitUntil("the services", desktop::HaveServicesStarted, 1200);
            game.Seconds(3);
        }
        EXPECT_EQ(progress(*ShippedEventOf<Controller>(game)), before) << scenario << ", " << days;
    }
}

TEST(ShippedLastingEventsTest, WhatHasBegunOutlastsAStartWithTheDateSetBack) {
    ExpectToOutlastADateSetBack<bookstory::EventsBookStoryController>("book-story-finale", [](LastingEvent& event) {
        return static_cast<bookstory::BookStoryEvent&>(event).Progress().EventProgress();
    });
    ExpectToOutlastADateSetBack<preparation::EventPreparationController>("preparation-finale", [](LastingEvent& event) {
        return static_cast<preparation::PreparationEvent&>(event).EventProgress();
    });
}

TEST(ShippedLastingEventsTest, AKillWhileCookiesAreSpentLosesNeitherThemNorTheAward) {
    tests::GamePlayer game({.Scenario = "preparation-winter", .Scale = 0.25f});
    const auto event = [&] { return ShippedEventOf<preparation::EventPreparationController>(game); };
    event()->Wallet().Set(1000);
    std::shared_ptr<LastingEvent> spender;
    bool isWon = false;
    // The event is fetched before each round, and the exchange empties the variable, so that no
    // pointer to an event of the killed game is kept for the next round.
    tests::KillAfterEachSave(
        game, [&] { spender = event(); }, [&] { std::exchange(spender, {})->SpendCurrency(); },
        [&] {
            const auto after = event();
            isWon = after->IsWon();
            // Spending takes 245 - 110 = 135, so a won event leaves 865. The only other outcome
            // allowed is an active event with the full 1000; a price paid without the win, or a
            // win without the award, fails here.
            EXPECT_EQ(after->Wallet().Balance(), isWon ? 1000u - (245 - 110) : 1000u);
            EXPECT_TRUE(tests::HasAward(after->Awards().Id()) || !isWon);
            EXPECT_EQ(after->State(), isWon ? LastingState::Completed : LastingState::Active);
        });
    EXPECT_TRUE(isWon) << "the last round goes to its end";
}

}  // namespace
}  // namespace vellicor::events

/*
 * Finishes events from the game's own calendar and checks that the award arrives. Each test starts
 * the game from a saved scenario, waits for an event that can show its full interface, and then
 * completes a level or spends currency directly, without going through the event's screen. The
 * last test also kills the game at one save after another.
 */
#include <gmock/gmock.h>

#include "core/di/ProjectContext.h"
#include "levels/flow/LevelCompletedCommand.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/events/bookstory/EventsBookStoryController.h"
#include "liveops/events/preparation/EventPreparationController.h"
#include "tests/support/Game.h"
#include "tests/support/Kill.h"

// The events of the game's own calendar, in the whole game.

namespace vellicor::events {
namespace {

// Polls until the controller has an event that can show its full interface. The list is copied on
// each look, so the iterator stays valid until the event has been taken from it.
template <class Controller>
std::shared_ptr<StagedEvent> ShippedEventOf(tests::GamePlayer& game) {
    game.WaitForScreen("gallery_screen");
    const auto running = [] {
        const auto events = Controller::Instance()->Processor().Events();
        const auto found = std::ranges::find_if(events, &StagedEvent::IsCanShowFullUi);
        return found == events.end() ? nullptr : *found;
    };
    game.WaitUntil("the event", [&] { return running() != nullptr; });
    return running();
}

bool HasAwardOf(const StagedEvent& event) {
    const auto& owned = ProjectContext::GetInstance<awards::AwardsManager>()->DataManager().Data().AllAwards();
    return std::ranges::any_of(owned, [&](const auto& award) { return award->AwardId == event.Awards().Id(); });
}

// Runs the command for a completed level in place of painting the picture. The tests read the
// state right after it, so its effects have to be there when it returns.
void PlayNextLevel(tests::GamePlayer& game, StagedEvent& event) {
    event.RequestLevel({});
    game.WaitForScreen("game_screen");
    game.Seconds(1);
    std::make_shared<levels::LevelCompletedCommand>()->Execute();
}

TEST(ShippedStagedEventsTest, TheLastPictureOfTheBookWinsItsAward) {
    tests::GamePlayer game({.Scenario = "book-story-finale", .Scale = 0.25f});
    const auto event = ShippedEventOf<bookstory::EventsBookStoryController>(game);
    EXPECT_EQ(event->AvailableLevels(), 1u);
    PlayNextLevel(game, *event);
    EXPECT_EQ(event->State(), StagedState::Completed);
    EXPECT_TRUE(HasAwardOf(*event));
}

TEST(ShippedStagedEventsTest, APictureOfTheGalleryCompletesTheGarden) {
    tests::GamePlayer game({.Scenario = "preparation-finale", .Scale = 0.25f});
    const auto event = ShippedEventOf<preparation::EventPreparationController>(game);
    PlayNextLevel(game, *event);
    EXPECT_EQ(event->State(), StagedState::Completed);
    EXPECT_TRUE(HasAwardOf(*event));
}

TEST(ShippedStagedEventsTest, AKillWhileCookiesAreSpentLosesNeitherThemNorTheAward) {
    // Each round starts a fresh game and kills it one save later than the round before. Once
    // spending ends before the kill is due, the round runs undisturbed, has to win and ends the
    // loop.
    for (int saves = 1;; ++saves) {
        SCOPED_TRACE(saves);
        tests::GamePlayer game({.Scenario = "preparation-winter", .Scale = 0.25f});
        const auto event = [&] { return ShippedEventOf<preparation::EventPreparationController>(game).get(); };
        event()->Wallet().Set(1000);
        // Looked up before the kill is armed, so that only the saves of SpendCurrency count.
        StagedEvent* spender = event();
        const bool wasKilled = tests::KillAfterSaves(game, saves, [&] { spender->SpendCurrency(); });
        StagedEvent& after = *event();
        // All or nothing: a won event has taken 245 - 110 = 135 and leaves 865, and one that is
        // not won leaves the full 1000. The event is looked up again because a kill replaces the
        // game's objects.
        EXPECT_EQ(after.Wallet().Balance(), after.IsWon() ? 1000u - (245 - 110) : 1000u);
        EXPECT_TRUE(HasAwardOf(after) || !after.IsWon());
        EXPECT_EQ(after.State(), after.IsWon() ? StagedState::Completed : StagedState::Active);
        if (wasKilled) continue;
        EXPECT_TRUE(after.IsWon());
        break;
    }
}

}  // namespace
}  // namespace vellicor::events

/*
 * Checks which screen follows when the player leaves a level, by its type, by whether the game or
 * the win screen is left, and by what the events module has pending. The game runs for real, while
 * the events adapter, the calendar and the daily challenge's sender are replaced by fakes once the
 * first level is on screen. Back() makes a level current, sends the player back through the
 * ScreenManager and returns the texts told meanwhile. Fakes that stand for a screen open nothing
 * and only write down that they were asked.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "app/events/IAppStateSenders.h"
#include "app/events/IEventsAdapterApi.h"
#include "app/navigation/IDailyChallengeCalendar.h"
#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "tests/support/Game.h"
#include "tests/support/ReplaceService.h"

namespace vellicor::levels {
namespace {

using testing::ElementsAre;

using Texts = std::vector<std::string>;

// Where a level leads back to, in the whole game.
struct WayBackTest : testing::Test {
    struct FakeEvents : app::IEventsAdapterApi {
        Texts& Told;
        std::optional<events::EventPlayRequest> Request;
        bool CanOpen = true;
        explicit FakeEvents(Texts& told) : Told(told) {}
        // The pointer leads into the optional, so it must not be used after
        // ResetCurrentEventPlayRequest.
        const events::EventPlayRequest* CurrentRequest() override { return Request ? &*Request : nullptr; }
        void ResetCurrentEventPlayRequest() override { Request.reset(); }
        // Notes the attempt before answering, so an event screen that cannot open still leaves its
        // text ahead of "gallery".
        bool OpenEventScreen(const events::EventPlayRequest& request, events::OpenPlacement placement) override {
            Told.push_back("event " + std::to_string(request.EventId) + " " + EnumName(placement));
            return CanOpen;
        }
    };
    struct FakeCalendar : app::IDailyChallengeCalendar {
        Texts& Told;
        explicit FakeCalendar(Texts& told) : Told(told) {}
        bool Open(app::ShowCalendarPlacement placement, std::optional<app::StarCorners> corners,
                  bool resetSelectedMonth) override {
            Told.push_back("calendar " + EnumName(placement) + (resetSelectedMonth ? " anew" : "") +
                           (corners ? " with a star" : ""));
            return true;
        }
    };
    // Has a list of its own, so progress reports do not mix with the screens that Back() returns.
    struct FakeChallenge : app::IDailyChallengeAppStateSender {
        app::PlayClickSource Clicked = app::PlayClickSource::calendar;
        Texts Told;
        app::PlayClickSource Source() override { return Clicked; }
        void OnLevelProgressChanged(DateTime, float progress) override {
            Told.push_back(fmt::format("at {}", progress));
        }
        void OnLevelCompleted(DateTime, float progress) override { Told.push_back(fmt::format("solved {}", progress)); }
    };

    Texts Told;
    tests::GamePlayer Player;
    // Takes a reference to Told and is therefore declared after it.
    std::shared_ptr<FakeEvents> Events = std::make_shared<FakeEvents>(Told);
    std::shared_ptr<FakeChallenge> Challenge = std::make_shared<FakeChallenge>();

    void SetUp() override {
        Player.WaitForScreen("game_screen");
        tests::ReplaceService<app::IEventsAdapterApi>(Events);
        tests::ReplaceService<app::IDailyChallengeCalendar>(std::make_shared<FakeCalendar>(Told));
        tests::ReplaceService<app::IDailyChallengeAppStateSender>(Challenge);
    }
    // Leaves a fresh level 7 and returns where that led. No piece of it has been matched, so its
    // progress is 0 unless the level counts as just solved.
    Texts Back(LevelType type, bool isFromWin = false, bool isJustSolved = false) {
        auto level = LevelModel::CreateForSomeLevel(7, 0, type, "", nullptr, false, 3);
        level->Data->IsFirstComplete = isJustSolved;
        ProjectContext::GetInstance<MainModel>()->CurrentLevelModel = level;
        auto screens = ProjectContext::GetInstance<app::ScreenManager>();
        bool isBack = false;
        auto onBack = [&] {
            isBack = true;
            // The callback runs wherever the way leads, so "gallery" is noted only when the
            // library is the current screen at that moment.
            if (screens->CurrentScreen() == app::ScreenType::Library) Told.push_back("gallery");
        };
        isFromWin ? screens->BackFromWinScreen(*level->Data, onBack) : screens->BackFromGameScreen(*level, onBack);
        // The callback writes to locals of this method, so the method must not return before it
        // has run.
        Player.WaitUntil("the way back", [&] { return isBack; });
        return std::exchange(Told, {});
    }
};

TEST_F(WayBackTest, LevelsOfAnEventLeadToItsScreen) {
    const events::EventPlayRequest request{107, 31, "7", 1};
    for (LevelType type : {LevelType::Progression, LevelType::EventCore}) {
        // Without a pending request even the levels of events lead to the gallery.
        EXPECT_THAT(Back(type), ElementsAre("gallery"));
        Events->Request = request;
        EXPECT_THAT(Back(type, true), ElementsAre("event 31 g_event_winscreen"));
        // Leaving the win screen keeps the request, and the next line uses the same one. Leaving
        // the game screen uses it up.
        EXPECT_TRUE(Events->Request);
        EXPECT_THAT(Back(type), ElementsAre("event 31 g_event_gamescreen"));
        EXPECT_FALSE(Events->Request);
    }
    Events->CanOpen = false;
    for (bool isFromWin : {false, true}) {
        // Set again in each round, because a refused event screen drops the request, whichever
        // screen was left.
        Events->Request = request;
        // Only the beginning is compared, since the placement differs between the game and the win
        // screen.
        EXPECT_THAT(Back(LevelType::Progression, isFromWin), ElementsAre(testing::StartsWith("event 31"), "gallery"));
        EXPECT_FALSE(Events->Request);
    }
    Events->Request = request;
    // A level of another type ignores a pending request.
    EXPECT_THAT(Back(LevelType::Debug), ElementsAre("gallery"));
}

TEST_F(WayBackTest, TheDailyChallengeLeadsToItsCalendar) {
    EXPECT_THAT(Back(LevelType::DC), ElementsAre("calendar game_screen"));
    EXPECT_THAT(Back(LevelType::DC, true), ElementsAre("calendar win_screen anew"));
    // How the level was entered matters only on leaving the game screen: from the banner it leads
    // to the gallery, while the win screen still leads to the calendar.
    Challenge->Clicked = app::PlayClickSource::banner;
    EXPECT_THAT(Back(LevelType::DC), ElementsAre("gallery"));
    EXPECT_THAT(Back(LevelType::DC, true), ElementsAre("calendar win_screen anew"));
}

TEST_F(WayBackTest, ASolvedDayFliesIntoTheCalendar) {
    Back(LevelType::DC);
    // Takes the first report out, so that "solved 1" must be the only one for the solved day.
    EXPECT_THAT(std::exchange(Challenge->Told, {}), ElementsAre("at 0"));
    // A day just solved changes the placement to start_screen, brings the star's corners and does
    // not reset the month.
    EXPECT_THAT(Back(LevelType::DC, true, true), ElementsAre("calendar start_screen with a star"));
    EXPECT_THAT(Challenge->Told, ElementsAre("solved 1"));
}

// Corners are fractions of the screen, and the square's side is 0.6 of the shorter side. For 1080
// by 1920 that is 648, or 0.3375 of the height, which leaves (1 - 0.3375) / 2 = 0.33125 below it.
// Along the shorter side the margin is (1 - 0.6) / 2 = 0.2.
TEST(StarCorners, FrameACentredSquare) {
    const app::StarCorners upright = app::StarCorners::Of({1080, 1920}), wide = app::StarCorners::Of({1920, 1080});
    EXPECT_FLOAT_EQ(upright.LowerLeft.x, 0.2f);
    EXPECT_FLOAT_EQ(upright.LowerLeft.y, 0.33125f);
    EXPECT_FLOAT_EQ(upright.UpperRight.y, 0.66875f);
    EXPECT_FLOAT_EQ(wide.LowerLeft.x, 0.33125f);
    EXPECT_FLOAT_EQ(wide.UpperRight.y, 0.8f);
}

}  // namespace
}  // namespace vellicor::levels

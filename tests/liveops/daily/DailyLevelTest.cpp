/*
 * Plays a single day's level in the real game, from the click that starts it to the win screen and
 * back again after a restart. StartLevel stands in for the calendar or a banner by calling the
 * level sender directly; progress is then read both from the daily challenge and from the open
 * level, and the two must agree. The gallery has to be on screen before a level is started, so
 * each launch is followed by WaitForGallery.
 */
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "tests/liveops/daily/DailyTest.h"
#include "tests/support/Puzzler.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::daily {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class DailyLevelTest : public testing::Test {
protected:
    void SetUp() override { WaitForGallery(); }
    void WaitForGallery() {
        Player.WaitForScreen("gallery_screen");
        Player.Seconds(1);
    }
    void StartLevel(const DateTime& day, PlayClickSource source) {
        // The date is set before the request, as the request is made for the day stored here. The
        // day's present progress goes along with it.
        Daily().LastRequestedLevelDate = day;
        LevelSender().RequestLevelStart(day, Daily().GetProgressForDay(day), source, false);
    }
    // Needs an open level: without one there is no CurrentLevelModel to read from.
    static levels::LevelModelData& Level() {
        return *ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data;
    }

    const DateTime Day{2026, 2, 12};
    tests::GamePlayer Player{{.Scenario = "five-pictures", .Scale = 0.5f}};
    tests::SentEvents Sent{Player};
};

TEST_F(DailyLevelTest, ADayIsPlayedInTwoSittingsAndThenOpensAsItsPicture) {
    const std::string id = std::to_string(LevelIdOn(Day));
    StartLevel(Day, PlayClickSource::banner);
    // The game's date is 14 March, so 12 February lies 16 + 14 = 30 days back, and one month.
    EXPECT_THAT(Sent.Take("dc_calendar_play"),
                ElementsAre(R"(dc_calendar_play {"day":"past","day_diff":"-30","month":"2026_02-01","month_diff":"-1",)"
                            R"("state":"new","progress":"0.00","available":"1.00","user_level":"","level_id":")" +
                            id + R"(","source":"banner","type":"start","module_ver":"3.6.0"})"));
    Player.WaitForScreen("game_screen");
    tests::Puzzler(Player).PlacePiece();
    tests::Puzzler(Player).PlacePiece();
    Player.Seconds(1);
    const float progress = Daily().GetProgressForDay(Day);
    EXPECT_GT(progress, 0);
    // The stored progress and the open level's own must be the same number, since the next sitting
    // resumes from the stored one.
    EXPECT_EQ(progress, Level().Progress());

    // The level has been fetched, so it plays on without any server.
    Player.KillAndRestart();
    services::Server::Current().Fail(services::Server::AllServices, services::Fault::Down);
    WaitForGallery();
    EXPECT_EQ(Daily().GetProgressForDay(Day), progress);
    StartLevel(Day, PlayClickSource::calendar);
    Player.WaitForScreen("game_screen");
    EXPECT_EQ(Level().Progress(), progress);
    tests::Puzzler(Player).PlayLevel();
    Player.TapOnceStill("Continue");
    Player.WaitForScreen("win_screen");
    // One day of February's 28 is solved, so the cup stays locked.
    EXPECT_EQ(CupState(202602), "Locked 1/28");
    EXPECT_EQ(ProjectContext::GetInstance<levels::IDailyChallengeLevels>()->GetCompletedLevelsCount(), 1);
    EXPECT_THAT(Sent.Take("dc_win_screen"),
                ElementsAre(R"(dc_win_screen {"type":"default","widgets":"","level_id":")" + id +
                            R"(","month":"2026-02-01","day":"past","day_diff":"-30","module_ver":"3.6.0"})"));

    Player.Restart();
    WaitForGallery();
    StartLevel(Day, adapters::PlayClickSourceExtensions::CreateForTdgWidget());
    // A finished day is reported as a restart. This source has no name in the event and appears as
    // the number 100, while its placement is still given as text.
    EXPECT_THAT(Sent.Take("dc_calendar_play"), ElementsAre(HasSubstr(R"("source":"100","type":"restart")")));
    EXPECT_EQ(LevelSender().GetDcPlacement(), "tdg_widget");
    Player.WaitFor("Continue");
    // The solved level opens in Win mode, as the finished picture, and not as a puzzle to be
    // played again.
    EXPECT_EQ(Level().Mode, levels::LevelMode::Win);
}

TEST_F(DailyLevelTest, ADateWithoutALevelSaysSoAndLeavesTheLastDateAlone) {
    // Without its index the game finds no pack for the day, which is what makes the start fail.
    ProgressStore().CacheManagerData() = {};
    ExpectLogged("DC Catalog");
    StartLevel(Day, PlayClickSource::calendar);
    // The failed request must not become the current date, or later events would speak of a level
    // that was not opened.
    EXPECT_NE(LevelSender().CurrentDate(), Day);
    const auto topWindow = [] { return ProjectContext::GetInstance<ui::WindowsManager>()->GetTop()->ScreenId(); };
    Player.Seconds(1);
    EXPECT_EQ(topWindow(), "dc_download_error");
    Player.Back();
    Player.Seconds(1);
    EXPECT_EQ(topWindow(), "gallery_screen");
}

}  // namespace
}  // namespace vellicor::daily

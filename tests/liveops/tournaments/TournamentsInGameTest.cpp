/*
 * Plays the whole game through a simulated player and checks that tournaments start, count wins,
 * end and show their screens properly. Most tests call Begin, which replaces the player and then
 * calls Run; Run applies PrepareServer before it waits for the services, so a server setup has to
 * be stored before Begin or before the Run that follows a restart. Wins reach the tournaments
 * module through its wrapper, and the module passes them on to the server. ScoreOnTheServer then
 * compares the two sides once nothing is left to send.
 */
#include <gmock/gmock.h>

#include "app/navigation/ScreenManager.h"
#include "core/di/ProjectContext.h"
#include "desktop/Launch.h"
#include "engine/Scenes.h"
#include "engine/ui/Button.h"
#include "game/window/GamePlayController.h"
#include "levels/model/MainModel.h"
#include "liveops/adapters/awards/AchievementsWrapper.h"
#include "liveops/adapters/tournaments/TournamentsWrapper.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/tournaments/leaderboards/TournamentsLeaderboardsScreenView.h"
#include "liveops/tournaments/model/TournamentsAwardsController.h"
#include "liveops/tournaments/model/TournamentsEventController.h"
#include "liveops/tournaments/server/TournamentsBackendController.h"
#include "liveops/tournaments/server/TournamentsMaintenanceController.h"
#include "liveops/tournaments/ui/TournamentsUiController.h"
#include "services/server/Database.h"
#include "services/server/Server.h"
#include "services/tournaments/Tournament.h"
#include "services/tournaments/TournamentsService.h"
#include "tests/monkey/PatientPlayer.h"
#include "tests/support/Game.h"
#include "tests/support/Puzzler.h"
#include "tests/support/SentEvents.h"

namespace vellicor::tournaments {
namespace {

using services::Fault;
using testing::ElementsAre;
using testing::HasSubstr;

// The shipped game before the real server.
struct TournamentsInGameTest : testing::Test {
    // Score expectations build on this starting value and add three for each reported win.
    static constexpr int CalibratedScore = 14;  // of the scenario "tournament-calibrated"

    // Overrides any scale in the setup, so a test chooses only things like the scenario, the seed
    // or the device.
    void Begin(tests::Player::Setup setup) {
        setup.Scale = 0.5f;
        // The old game has to be gone before the next is built; a plain assignment would construct
        // the new one while the old one still lives.
        Player.reset();
        Player = std::make_unique<tests::GamePlayer>(std::move(setup));
        Run();
    }
    // Must follow every start or restart of the game. The server is prepared first, so that a
    // fault or a replaced host is already in place while the services start.
    void Run() {
        Call(PrepareServer);
        Player->WaitUntil("the services", desktop::HaveServicesStarted, 1200);
        Player->Frames(40);
    }

    static services::Server& Server() { return services::Server::Current(); }
    // Asks the context anew at each call, so a test keeps no reference to the wrapper of a run
    // that has ended.
    static adapters::TournamentsWrapper& Wrapper() {
        return *ProjectContext::GetInstance<adapters::TournamentsWrapper>();
    }
    static TournamentsController& Module() { return *Wrapper().Controller; }
    // Needs a current tournament, since it dereferences the pointer. A wait that may begin without
    // one tests Module().CurrentTournament() first.
    static TournamentEvent& Current() { return *Ref<TournamentEvent>(Module().CurrentTournament()); }
    static std::shared_ptr<levels::LevelModel> NextLevel() {
        const auto model = ProjectContext::GetInstance<levels::MainModel>();
        return model->GetLevels().TryGetLevelModelByGeneralIndex(model->NextLevelIndex());
    }

    // Reports a picture of the gallery, which gives three stars, without playing it.
    void ReportWin(bool isFirst = true) {
        // Lets a minute go by before the report, so that successive wins fall at different times.
        Player->Skip(60);
        const auto level = NextLevel();
        // This flag decides whether the win counts: with false the number of calibration games
        // stays as it was.
        level->Data->IsFirstComplete = isFirst;
        Wrapper().LevelCompleted(*level);
        Player->Frames(5);
    }
    // Takes the level before opening it and waits until the model names that same level as its
    // last one, because the puzzler must not begin on the screen before it.
    void PlayNextLevel() {
        const auto level = NextLevel();
        ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(level, "gallery_screen");
        Player->WaitUntil("the level",
                          [&] { return ProjectContext::GetInstance<levels::MainModel>()->LastLevelModel == level; });
        tests::Puzzler(*Player).PlayLevel();
    }
    // Lifts the faults of all services, so a test that wants another failure has to set it again
    // afterwards.
    int ScoreOnTheServer() {
        Server().Fail(Server().AllServices, Fault::None);
        for (int i = 0; i < 2; ++i) {  // the first answer may only bring the time
            Module().BackendController->TrySendRequestToServer(RequestReason::click);
            Player->Frames(5);
        }
        // The score below is the client's own figure. It stands for the server's only because no
        // update is pending and no game is still kept locally.
        EXPECT_FALSE(Current().WaitingForUpdate);
        EXPECT_EQ(Module().BackendController->GetLocalPlayedGamesCount(), 0);
        return Current().GetPlayerScore(0);
    }
    // Puts a server with a database and a clock of its own in place of the one in the data folder.
    void ServeFromElsewhere(const int64_t& deviceLead) {
        // Call this before Begin, as it only stores the setup. The database is shared by the
        // stored action, so players begun one after another meet the same data. The lead is held
        // by reference and has to outlive the action.
        const auto database = std::make_shared<services::Database>("");
        services::CreateTournamentsTables(*database);
        PrepareServer = [database, &deviceLead] {
            // Works out the time at each request, so a later change of the lead takes effect at
            // once. A device ten days ahead has a lead of 864000 seconds, and subtracting it gives
            // the true time again.
            const auto now = [&deviceLead] { return DateTime::UtcNow().UnixSeconds() - deviceLead; };
            Server()
                .Host("tournaments")
                .Get("/timestamp",
                     [now](auto&) {
                         return services::Reply{.Headers = {{"X-Jexo-Time", std::to_string(now())}}};
                     })
                .Post("/2.0", [database, now](const auto& request) {
                    // The exchange gets its time from the same function as the timestamp reply, so
                    // the two never disagree about the lead.
                    return AnswerTournamentsExchange(*database, request, now());
                });
        };
    }

    // Stays in force for each later Run until a test replaces it; an empty action leaves the
    // server as it is.
    Action PrepareServer;
    int64_t DeviceLead = 0;
    // Declared last and so destroyed first, while the lead that the server's handlers read still
    // exists.
    std::unique_ptr<tests::GamePlayer> Player;
};

TEST_F(TournamentsInGameTest, TheyBeginInTheGalleryAfterTheSecondPicture) {
    Player = std::make_unique<tests::GamePlayer>(tests::Player::Setup{.Scale = 0.5f});
    // The configuration is changed on a finished player and takes effect through the restart,
    // which is why this test doesn't use Begin.
    Player->GetScenario().Configuration["tournaments_enabled"] = 1;
    Player->Restart();
    Run();
    const auto returnToGallery = [&] {
        ProjectContext::GetInstance<app::ScreenManager>()->LoadGalleryScreen({}, app::GalleryScreenType::Main, "");
        Player->WaitForScreen("gallery_screen");
        Player->Frames(20);
    };
    tests::Puzzler(*Player).PlayLevel();
    returnToGallery();
    EXPECT_FALSE(Wrapper().IsEnable());

    // Finishing the second picture isn't enough by itself: the wrapper stays disabled until the
    // gallery is loaded again.
    PlayNextLevel();
    EXPECT_FALSE(Wrapper().IsEnable());
    returnToGallery();
    ASSERT_TRUE(Wrapper().HasActiveAndVisibleTournament());
    EXPECT_EQ(Current().CalibrationGamesLeft, 3);

    // A picture really played takes the calibration from 3 to 2. The report that follows is marked
    // as a repeat and must leave it at 2.
    PlayNextLevel();
    Player->Frames(5);
    EXPECT_EQ(Current().CalibrationGamesLeft, 2);
    ReportWin(false);
    EXPECT_EQ(Current().CalibrationGamesLeft, 2) << "a picture counts only the first time";
}

TEST_F(TournamentsInGameTest, AWrapperWhoseModuleIsOffAnswersLikeNone) {
    Begin({.Scenario = "tournament-calibrated"});
    // With the value 2 the wrapper still calls itself enabled, yet it has no tournament to offer.
    Player->GetScenario().Configuration["tournaments_enabled"] = 2;
    Player->Restart();
    Run();
    // Neither this report nor the opening below has a result to check; they have to pass without
    // harm when the module is off.
    ReportWin();
    Wrapper().OpenLeaderboard();
    EXPECT_TRUE(Wrapper().IsEnable());
    EXPECT_FALSE(Wrapper().HasTournament() || Wrapper().HasLeaderboards() || Wrapper().ShowPendingPopUp({}));
    EXPECT_FALSE(Wrapper().OpenTournamentsScreenFromDeeplink("vellicor://tournaments"));
}

TEST_F(TournamentsInGameTest, AWinCountsOnceWhateverBecomesOfItsRequest) {
    Begin({.Scenario = "tournament-calibrated"});
    // Five faults with one win each take the score from 14 through 17, 20, 23 and 26 to 29.
    int score = CalibratedScore;
    for (const Fault fault : {Fault::Down, Fault::Silent, Fault::Error, Fault::Garbage, Fault::CutShort}) {
        SCOPED_TRACE(EnumName(fault));
        // Has to be set in each round, because ScoreOnTheServer clears it at the end of the one
        // before.
        Server().Fail("tournaments", fault);
        ReportWin();
        // The win shows locally at once, before the server has confirmed anything.
        EXPECT_EQ(Current().GetPlayerScore(0), score += 3);
        // Only an error answer puts the module into maintenance; a server that is down, silent or
        // unreadable doesn't.
        EXPECT_EQ(Module().MaintenanceController->IsOnMaintenance(), fault == Fault::Error);
        Player->Skip(6);  // a silent server times out
        Player->Frames(3);
        // An equal score means that the win was neither lost nor sent twice to effect, even where
        // the server had counted it before its answer was cut short.
        EXPECT_EQ(ScoreOnTheServer(), score);
    }
}

TEST_F(TournamentsInGameTest, WinsOfRunsThatWereOfflineOrKilledAreSentLater) {
    Begin({.Scenario = "tournament-calibrated"});
    Server().Fail("tournaments", Fault::CutShort);  // the server counts it, but the game never learns that
    ReportWin();
    // Takes effect in the Run after the restart, so this run never reaches a server while its
    // services start.
    PrepareServer = [] { Server().Fail(Server().AllServices, Fault::Down); };
    Player->KillAndRestart();
    Run();
    ReportWin();
    EXPECT_EQ(Current().GetPlayerScore(0), CalibratedScore + 6) << "the stored tournament shows without any server";

    PrepareServer = {};
    Player->KillAndRestart();
    Run();
    // The server already has the first win and not the second. A total of 14 + 6 = 20 shows that
    // sending both again adds only the missing one.
    EXPECT_EQ(ScoreOnTheServer(), CalibratedScore + 6);
}

TEST_F(TournamentsInGameTest, AWinWithoutAConnectionCountsAlsoIfItsTournamentEndsBeforeTheNextOne) {
    Begin({.Scenario = "tournament-calibrated"});
    const std::string id = Current().Id;
    PrepareServer = [] { Server().Fail(Server().AllServices, Fault::Down); };
    Player->KillAndRestart();
    Run();
    ReportWin();

    PrepareServer = {};
    Player->Stop();
    // The full length of a tournament passes while the game is stopped, so the win can only be
    // delivered after the end.
    Player->Skip(services::Tournament::Seconds);
    Player->Start();
    Run();
    Player->WaitUntil("the result", [] { return Module().CurrentTournament() && Current().IsFinished; });
    // The finished tournament has to be shown with its late win, 14 + 3 = 17, and not a new one in
    // its place.
    EXPECT_EQ(Current().Id, id);
    EXPECT_EQ(Current().GetPlayerScore(0), CalibratedScore + 3);
}

TEST_F(TournamentsInGameTest, SettingTheDevicesClockNeitherEndsATournamentNorMovesAWin) {
    ServeFromElsewhere(DeviceLead);
    Begin({.Scenario = "tournament"});
    for (int game = 0; game < 3; ++game) ReportWin();
    const std::string id = Current().Id;
    // Three wins of three points each; the two rounds below raise this to 12 and 15.
    int score = 9;
    // The second step starts from the clock already moved, so the device ends 390 days behind and
    // the lead is -33696000 seconds.
    for (const int days : {10, -400}) {
        const DateTime wrong = DateTime::Now().AddDays(days);
        Player->SetFocus(false);
        Player->Frames(3);
        Player->SetDate(wrong);
        // The lead moves together with the device's date and before the focus returns. Otherwise
        // the server's time would jump as well, and the tournament could rightly end.
        DeviceLead += days * 24 * 3600;
        Player->SetFocus(true);
        Player->Frames(30);
        EXPECT_EQ(Current().Id, id);
        EXPECT_EQ(Current().State, TournamentState::Active);
        ReportWin();
        EXPECT_EQ(ScoreOnTheServer(), score += 3);
    }
}

TEST_F(TournamentsInGameTest, TwoPlayersSeeEachOtherOnOneServer) {
    ServeFromElsewhere(DeviceLead);
    // Each call replaces the whole game but serves it from the same database, so the second player
    // meets the first one's results.
    const auto playGames = [&](uint64_t seed, int games) {
        Begin({.Scenario = "tournament", .Seed = seed});
        for (int game = 0; game < games; ++game) ReportWin();
        return Current().Leaderboards.at(0).data;
    };
    // The declarators run from left to right, so the first player has finished before the second
    // begins. The rows are shared pointers and stay valid after their game is gone.
    const auto first = playGames(1, 5), second = playGames(2, 3);
    const auto own = *std::ranges::find_if(first, &LeaderboardUserData::IsPlayer);
    EXPECT_EQ(second.size(), first.size() + 1);
    EXPECT_TRUE(std::ranges::any_of(second, [&](const auto& row) {
        // Five wins of three points give the 15 that the second player has to see.
        return !row->IsPlayer() && row->Name() == own->Name() && row->GetActualScore() == 15;
    }));
}

TEST_F(TournamentsInGameTest, TheTrophyReachesTheShelfAndTheNextTournamentBegins) {
    Begin({.Scenario = "tournament-won"});
    // Tests the pointer first, because Current() may not be used before a tournament has arrived.
    Player->WaitUntil("the finish", [] { return Module().CurrentTournament() && Current().SkipTournamentUpdate; });
    const auto ended = Module().CurrentTournament();
    const auto shelf = ProjectContext::GetInstance<awards::AwardsManager>();
    // Kept as a plain number, so it can still be looked up after the restart, when the managers
    // are fetched anew.
    const uint32_t gold = ended->Achievements.at(0).AwardResourceId;
    EXPECT_TRUE(awards::FindAward(shelf->DataManager().Data().EventModels, gold));
    const auto achievements = ProjectContext::GetInstance<adapters::AchievementsWrapper>();
    EXPECT_EQ(achievements->Get<awards::EventParticipateAchievement>()->CurrentValue(), 1);

    Player->KillAndRestart();
    Run();
    // The expected id is worked out from the present time, so the test holds whenever it is run.
    EXPECT_EQ(Current().Id, services::Tournament::At(DateTime::UtcNow().UnixSeconds()).Uuid());
    EXPECT_EQ(Current().CalibrationGamesLeft, 1);
    // The catalog has to know the won award even though the current tournament is already another
    // one.
    EXPECT_TRUE(ProjectContext::GetInstance<awards::AwardsManager>()->Catalog().GetMeta(gold));
}

TEST_F(TournamentsInGameTest, OnlyALinkToTheTournamentsOpensThem) {
    Begin({.Scenario = "tournament-calibrated"});
    Player->WaitForScreen("gallery_screen");
    tests::SentEvents sent(*Player);
    // These fail on the scheme, the target, a malformed scheme and a missing scheme, in that
    // order.
    for (const char* link : {"https://tournaments", "vellicor://watersort", "vellicor?://tournaments", "tournaments"})
        EXPECT_FALSE(Wrapper().OpenTournamentsScreenFromDeeplink(link)) << link;
    // Letter case and the query make no difference to whether the link opens.
    EXPECT_TRUE(Wrapper().OpenTournamentsScreenFromDeeplink("Vellicor://Universal?From=mail"));
    EXPECT_TRUE(Module().UiController->IsOnTournamentsScreen());
    EXPECT_TRUE(Wrapper().OpenTournamentsScreenFromDeeplink("vellicor://tournaments"));
    // Exactly one event is expected: neither the refused links nor the later plain link may add
    // another.
    EXPECT_THAT(sent.Take("tournaments_deeplink"), ElementsAre(HasSubstr(R"("url":"universal","result":1)")));
}

TEST_F(TournamentsInGameTest, LeavingALevelThatBeganOnTheLeaderboardsLeadsBackToThem) {
    Begin({.Scenario = "tournament-calibrated"});
    // Starts a level in the way the leaderboards ask for one, places a single piece and leaves,
    // with room for something to happen in between.
    const auto playAndLeave = [&](const Action& meanwhile) {
        Module().Data.AppStateSender->PlayLevelRequested(nullptr);
        tests::Puzzler(*Player).PlacePiece();
        Call(meanwhile);
        ProjectContext::GetInstance<app::ScreenManager>()->BackFromGameScreen(*NextLevel(), {});
        Player->Seconds(2);
    };
    Player->WaitForScreen("gallery_screen");
    playAndLeave({});
    EXPECT_TRUE(Module().UiController->IsOnTournamentsScreen());
    Player->Back();
    Player->WaitForScreen("gallery_screen");

    playAndLeave([&] {
        // With the server down, nothing can replace the tournament that runs out during the level,
        // so there are no leaderboards to go back to.
        Server().Fail("tournaments", Fault::Down);
        Player->Skip(services::Tournament::Seconds);
        Player->Frames(5);
    });
    EXPECT_EQ(app::ScreenManager::ActualScreenId(), "gallery_screen") << "the tournament has ended meanwhile";
}

TEST_F(TournamentsInGameTest, ALevelThatOpensAsTheLeaderboardsCloseStaysOpen) {
    Begin({.Scenario = "tournament-calibrated"});
    Player->WaitForScreen("gallery_screen");
    Module().Data.AppStateSender->PlayLevelRequested(nullptr);
    tests::Puzzler(*Player).PlacePiece();
    ProjectContext::GetInstance<app::ScreenManager>()->BackFromGameScreen(*NextLevel(), {});
    Player->Seconds(2);
    ASSERT_TRUE(Module().UiController->IsOnTournamentsScreen());

    // No frame passes between this notice and the opening of the level, so the end of the closing
    // falls into the new screen, which has to stay.
    Module().Data.UiAdapter->OnLeaderboardsClosed();
    ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(NextLevel(), "tournaments_leaderboards");
    Player->Seconds(3);
    EXPECT_EQ(app::ScreenManager::ActualScreenId(), "game_screen");
}

// The content that the screens are made of goes with its tournament.
TEST_F(TournamentsInGameTest, ATournamentThatEndsUnderItsOpenScreenLeadsBackToTheGallery) {
    for (const char* scenario : {"tournament", "tournament-calibrated"}) {
        SCOPED_TRACE(scenario);
        Begin({.Scenario = scenario});
        Player->WaitForScreen("gallery_screen");
        ASSERT_TRUE(Wrapper().OpenTournamentsScreenFromDeeplink("vellicor://tournaments"));
        Player->Seconds(2);
        ASSERT_TRUE(Module().UiController->IsOnTournamentsScreen());
        // Ends the tournament while its screen is still open.
        Player->Skip(services::Tournament::Seconds);
        Player->Seconds(5);
        // Reaching the gallery is the check itself: an exception on the way fails the test.
        EXPECT_NO_THROW(tests::PatientPlayer(*Player).GoToGallery());
    }
}

TEST_F(TournamentsInGameTest, ThePodiumHoldsThisTournamentsTrophiesAndCoversTheGallerysSparkles) {
    Begin({.Scenario = "tournament-calibrated"});
    Player->WaitForScreen("gallery_screen");
    Wrapper().OpenLeaderboard();
    Player->WaitFor("Podium/Gold/Trophy");
    Player->Seconds(1);
    // Relies on the trophies being listed from gold to bronze, as the places 0, 1 and 2 below pick
    // them by position.
    const std::vector<TrophyInfo>& trophies = Current().AvailableTrophies.at(LeaderboardType::total_score);
    for (const auto& [place, step] : {std::pair(0, "Gold"), {1, "Silver"}, {2, "Bronze"}}) {
        std::shared_ptr<Sprite> prize;
        Module().AwardsController->LoadMedalSprite(trophies.at(place).AwardResourceId,
                                                   awards::AwardResourceType::Thumbnail,
                                                   [&](const auto& sprite) { prize = sprite; });
        // The sprite may arrive some frames later, and the callback writes into a local of this
        // round, so the round must not end before it.
        Player->WaitUntil("the trophy", [&] { return prize != nullptr; });
        EXPECT_EQ(Player->Find("Podium")->Find(step)->Find("Trophy")->Get<Image>()->GetSprite(), prize) << step;
    }

    const int paper = Player->Find("Page/Paper")->Get<Image>()->Depth();
    int sparkles = 0;
    for (const Particles* each : App().GetScenes().FindAll<Particles>()) {
        // Sparkles with a negative depth are left out of the count and of the comparison.
        if (each->GetNode()->Name() != "Sparkles" || each->Depth() < 0) continue;
        ++sparkles;
        EXPECT_LT(each->Depth(), paper);
    }
    // Without this the loop would also pass if it found no sparkles at all.
    EXPECT_GT(sparkles, 0);
}

TEST_F(TournamentsInGameTest, NextIsClearOfTheCardAndAnswersAsSoonAsTheLeaderboardsHaveGone) {
    for (const char* device : {"phone", "tablet-landscape"}) {
        SCOPED_TRACE(device);
        Begin({.Scenario = "tournament-calibrated", .Device = device});
        Player->WaitForScreen("gallery_screen");
        PlayNextLevel();
        Player->TapOnceStill("Continue");
        Player->Seconds(5);
        // The name leads to a node inside the button, so the bounds are taken from the button
        // around it.
        const Area next = Player->Bounds(Player->Find("Next")->GetInParents<Button>()->GetNode());
        // The gap runs from the top of the button to the bottom of the card; for a button 100 high
        // it must be more than 20.
        EXPECT_GT(Player->Bounds(Player->Find("TournamentCard")).Min().y - next.Max().y, next.height / 5);

        Player->TapOnceStill("Header/Button");
        Player->Seconds(4);
        Player->Tap("Header/Back");
        Player->WaitUntil("the end of the transition", [&] { return !Player->TryFind("Page"); });
        // Tapped as soon as the page is gone, with no frames in between, since a button that wakes
        // up late is what this would catch.
        Player->Tap("Next");
        Player->WaitForScreen("gallery_screen");
    }
}

TEST_F(TournamentsInGameTest, ATurnedTabletKeepsTheOpenTabAndItsRows) {
    Begin({.Scenario = "tournament-calibrated", .Device = "tablet"});
    Player->WaitForScreen("gallery_screen");
    Wrapper().OpenLeaderboard();
    Player->Seconds(3);
    Player->Tap("Best picture");
    Player->Frames(2);
    Player->Turn();
    Player->Frames(2);
    EXPECT_LT(Player->ScreenSize().x, Player->ScreenSize().y) << "the screen holds still while the list scrolls";

    Player->Seconds(3);
    // The reference is kept across the turns below, so the same view has to live through them.
    const LeaderboardView& list = *App().GetScenes().Find<TournamentsLeaderboardsScreenView>()->TryGetLeaderboardView();
    const int topRow = list.Rows().front()->DataIndex();
    for (const bool isLandscape : {true, false}) {
        Player->Turn();
        Player->Seconds(1);
        // Stops here if the turn failed, as the positions below would then tell nothing.
        ASSERT_EQ(Player->ScreenSize().x > Player->ScreenSize().y, isLandscape);
        EXPECT_EQ(list.Rows().front()->DataIndex(), topRow);
        const Area page = Player->Bounds(Player->Find("Column/Pager"));
        const Area lastRow = Player->Bounds(list.Rows().back()->GetNode());
        EXPECT_NEAR(lastRow.Center().x, page.Center().x, 1);
        // The lower edge of the last row may miss that of the page by one row at most.
        EXPECT_NEAR(lastRow.Min().y, page.Min().y, lastRow.height) << "the rows fill the page";
    }
}

}  // namespace
}  // namespace vellicor::tournaments

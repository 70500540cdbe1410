/*
 * Plays the goals in the whole game, where pictures are solved piece by piece, the game is
 * restarted or killed, and the date is moved. The free functions look the goals up in the running
 * game, and the fixture opens and solves pictures and reads the reminders, so that a test can
 * compare counts, reports and the widget's state. The last fixture does the same with two devices
 * that share their progress through the cloud.
 */
#include "game/window/GamePlayController.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "liveops/adapters/goals/TodaysGoalsChecker.h"
#include "liveops/adapters/goals/TodaysGoalsWrapper.h"
#include "liveops/adapters/sync/SyncTodaysGoalsProvider.h"
#include "liveops/goals/content/TodaysGoalsCacheManager.h"
#include "liveops/goals/progress/TodaysGoalsDataController.h"
#include "liveops/goals/rewards/TodaysGoalsLevelsProvider.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"
#include "savedata/player/PlayerData.h"
#include "tests/liveops/daily/DailyTest.h"
#include "tests/savedata/sync/CloudTest.h"
#include "tests/storage/legacy/CloudCopies.h"
#include "tests/support/Kill.h"
#include "tests/support/Puzzler.h"

// Today's goals in the whole game, before the shipped service.
namespace vellicor::goals {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Looks the wrapper up at each call, so a test that restarts the game does not go on with an
// object from before.
Ref<adapters::TodaysGoalsWrapper> GameGoals() {
    return ProjectContext::GetInstance<adapters::TodaysGoalsWrapper>();
}
TodaysGoalsUiDataProvider& GameGoalsUi() {
    return GameGoals()->Controller().UiDataProvider();
}
int CountedToday(const char* id) {
    return GameGoalsUi().DataController().Data().ActualModel.CountOf(id);
}
void ReachTodaysGoals() {
    // Sends each goal's whole target as one event, which reaches it whatever was counted before.
    for (const auto& goal : GameGoalsUi().Data()->Goals)
        GameGoalsUi().OnAppStateSenderEventHandled(goal->Id, goal->Goal);
}

class GoalsGameTest : public testing::Test {
protected:
    using State = TodaysGoalsWidgetState;

    void SetUp() override { WaitForGallery(); }
    void WaitForGallery() {
        Player.WaitForScreen("gallery_screen");
        Player.Seconds(1);
    }
    void RestartInGallery() {
        Player.Restart();
        WaitForGallery();
    }
    void OpenNextPicture() {
        const auto mainModel = ProjectContext::GetInstance<levels::MainModel>();
        // The picture is made the current one first, because the controller is given that model
        // and Level() reads it from the same place.
        mainModel->CurrentLevelModel =
            mainModel->GetLevels().TryGetLevelModelByGeneralIndex(mainModel->NextLevelIndex());
        ProjectContext::GetInstance<game::GamePlayController>()->OpenGame(mainModel->CurrentLevelModel, "gallery");
        Player.WaitForScreen("game_screen");
    }
    void OpenSecretPicture() {
        // A failed ASSERT leaves only this function, so the test itself goes on after it.
        ASSERT_EQ(WidgetState(), State::SecretLevel);
        GameGoalsUi().OnPlayClick();
        Player.WaitForScreen("game_screen");
    }
    int Solve() {
        const int pieces = tests::Puzzler(Player).PlayLevel();
        Player.WaitFor("Continue");
        return pieces;
    }
    // Reads the pending reminders after the game has lost the focus and run a frame. The focus is
    // given first, so that losing it is a change, and given back at the end so the test can play
    // on.
    std::string Reminders() {
        Player.SetFocus(true);
        Player.SetFocus(false);
        Player.Frame();
        const std::string pending = tests::ReadText(Player.DataFolder() / "device/notifications.json");
        Player.SetFocus(true);
        return pending;
    }
    static State WidgetState() { return GameGoalsUi().CalculateWidgetState(); }
    // Needs a picture that has been opened, since it follows the current model without a check.
    static levels::LevelModelData& Level() {
        return *ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data;
    }

    // Sent is built from Player and therefore has to stand after it. Members are destroyed in
    // reverse order, so it also goes first.
    tests::GamePlayer Player{{.Scenario = "todays-goals", .Scale = 0.25f}};
    tests::SentEvents Sent{Player};
};

TEST_F(GoalsGameTest, APictureOfTheGalleryReachesTheGoalsAndTheSecretPictureEndsTheDay) {
    EXPECT_EQ(WidgetState(), State::Goals);
    EXPECT_THAT(Reminders(), HasSubstr("Today’s goals"));
    OpenNextPicture();
    // The scenario has already counted 52 pieces and one gallery picture today. This is why one
    // more picture brings the two counts of levels to 2.
    const int pieces = 52 + Solve();
    EXPECT_EQ(CountedToday("tg_puzzle_pcs"), pieces);
    EXPECT_EQ(CountedToday("tg_any_lvls"), 2);
    EXPECT_EQ(CountedToday("tg_regular_lvls"), 2);
    EXPECT_EQ(CountedToday("tg_lvls_nohints"), 1);
    EXPECT_EQ(CountedToday("tg_dc_lvls"), 0);
    EXPECT_TRUE(GameGoals()->IsWidgetAvailableForGameType(Level()));
    EXPECT_THAT(Reminders(), HasSubstr("Your secret picture is waiting"));

    RestartInGallery();
    OpenSecretPicture();
    EXPECT_EQ(Level().OrvilId, 403);
    // The secret picture is the reward for the goals, so their widget is not offered in it.
    EXPECT_FALSE(GameGoals()->IsWidgetAvailableForGameType(Level()));
    tests::Puzzler(Player).PlacePiece();
    Player.Seconds(1);
    const float progress = Level().Progress();

    // It has been fetched, so it plays on without any server.
    Player.KillAndRestart();
    services::Server::Current().Fail(services::Server::AllServices, services::Fault::Down);
    WaitForGallery();
    // The progress was noted before the kill, so it must have been saved by then to be equal here.
    EXPECT_EQ(GameGoalsUi().GetProgressForToday(), progress);
    OpenSecretPicture();
    EXPECT_EQ(Level().Progress(), progress);
    Solve();
    EXPECT_EQ(WidgetState(), State::Completed);
    // Still 2, because the secret picture does not count towards the goals that unlocked it.
    EXPECT_EQ(CountedToday("tg_any_lvls"), 2);
    EXPECT_THAT(Sent.Take("tdg_secret_level_finish"), ElementsAre(HasSubstr(R"("level_id":"403")")));
    EXPECT_THAT(Reminders(), testing::Not(HasSubstr("secret picture")));

    // When the pictures come round, this one is whole to play again.
    Player.SetDate({2026, 3, 22, 10});
    RestartInGallery();
    // Moves to the sequence that holds picture 403, so it comes up again without playing those
    // before it. It was solved above and must now start at 0.
    GameGoals()->Controller().Parts().LevelsProvider->SyncData({.ActualSequence = 3});
    Player.Seconds(1);
    ReachTodaysGoals();
    OpenSecretPicture();
    EXPECT_EQ(Level().OrvilId, 403);
    EXPECT_EQ(Level().Progress(), 0);
    // A piece can be placed only if the picture is really open to play.
    tests::Puzzler(Player).PlacePiece();
}

// The win is cut off after each of its saves in turn. Whichever save was the last, the picture
// must be used up exactly once: neither given again on the next day nor followed by a skipped one.
TEST_F(GoalsGameTest, AKillAfterAnySaveOfTheSecretPicturesWinUsesItUpOnce) {
    ReachTodaysGoals();
    const auto picture = [] { return GameGoals()->Controller().Parts().LevelsProvider->GetActualLevel(); };
    const auto win = [] { GameGoals()->AppStateSender->OnLevelCompleted(60); };
    const std::string won = picture();
    const DateTime today = DateTime::Now();
    std::set<std::string> next;
    const auto playOn = [&] {
        WaitForGallery();
        // If the kill came before the win was recorded, the same picture is still offered and is
        // won again. Otherwise the day is already completed.
        if (WidgetState() == State::SecretLevel) {
            EXPECT_EQ(picture(), won);
            win();
        }
        EXPECT_EQ(WidgetState(), State::Completed);
        // Looks at tomorrow's picture and returns to today, so that each round starts on the same
        // day. The set keeps one entry only if all rounds agree.
        Player.SetDate(today.AddDays(1));
        Player.Seconds(1);
        next.insert(picture());
        Player.SetDate(today);
    };
    tests::KillAfterEachSave(Player, [this] { WaitForGallery(); }, win, playOn);
    EXPECT_EQ(next.size(), 1u) << "every round leads to the same picture";
    EXPECT_FALSE(next.contains(won));
}

TEST_F(GoalsGameTest, ADailyPictureWithAHintCountsAsSuch) {
    daily::LevelSender().RequestLevelStart(DateTime::Today(), 0, daily::PlayClickSource::banner, false);
    Player.WaitForScreen("game_screen");
    tests::Puzzler(Player).PlacePiece();
    Player.Seconds(1);
    Player.Tap("NavBar/Hint");
    Player.Seconds(4);
    Solve();
    // The scenario starts with one gallery picture counted. The daily one raises the count of all
    // levels from 1 to 2, leaves the gallery's at 1, and because of the hint adds nothing to those
    // without hints.
    EXPECT_EQ(CountedToday("tg_use_hints"), 1);
    EXPECT_EQ(CountedToday("tg_dc_lvls"), 1);
    EXPECT_EQ(CountedToday("tg_any_lvls"), 2);
    EXPECT_EQ(CountedToday("tg_regular_lvls"), 1);
    EXPECT_EQ(CountedToday("tg_lvls_nohints"), 0);
    EXPECT_EQ(*GameGoalsUi().DataController().Data().ActivityDictionary.Find(ToUnixTimestamp(DateTime::Today())), 1);
}

// No picture is played here, so each new day alone brings the next one.
TEST_F(GoalsGameTest, EveryDayOfAMonthHasThreeDifferentGoalsAndTheEightPicturesComeInTurn) {
    std::vector<std::string> pictures;
    for (int day = 1; day <= 31; ++day) {
        Player.SetDate({2026, 5, day, 10});
        Player.Skip(1);
        Player.Frames(6);
        std::set<std::string> kinds;
        for (const auto& goal : GameGoalsUi().Data()->Goals) kinds.insert(goal->Id);
        EXPECT_EQ(kinds.size(), 3u) << day;
        EXPECT_FALSE(kinds.contains("tg_liveops_lvls")) << "no event with levels of its own is running";

        TodaysGoalsLevelsProvider& secret = *GameGoals()->Controller().Parts().LevelsProvider;
        pictures.push_back(secret.GetActualLevel());
        // The picture must also be found in its package and not just be named by the sequence.
        EXPECT_TRUE(
            levels::LevelModel::TryCreateForTodaysGoalsLevel(std::stoi(pictures.back()), secret.GetActualPackageId()));
        // The picture of a day is stored at day - 1, and the one eight days earlier at day - 9.
        // Day 9 is the first that has one, at index 0, and must repeat it.
        if (day > 8) EXPECT_EQ(pictures.back(), pictures[day - 9]);
    }
    EXPECT_EQ(std::set(pictures.begin(), pictures.end()).size(), 8u);
}

TEST_F(GoalsGameTest, OnlyGoalsWithEnoughLevelsLeftAreAvailable) {
    adapters::TodaysGoalsChecker checker;
    const int days = daily::Daily().GetAvailableDays(), regular = checker.GetAvailableRegularLevels();
    ASSERT_GT(regular, 0);
    // Each goal is asked for exactly as many levels as are left and for one more. A target of 0
    // passes even without any levels, as the last case shows.
    for (const auto& [id, most] : {std::pair{"tg_regular_lvls", regular},
                                   {"tg_dc_lvls", days},
                                   {"tg_any_lvls", regular + days},
                                   {"tg_liveops_lvls", 0}}) {
        EXPECT_TRUE(checker.IsGoalAvailable(id, most)) << id;
        EXPECT_FALSE(checker.IsGoalAvailable(id, most + 1)) << id;
    }
    EXPECT_FALSE(checker.IsGoalAvailable("tg_use_hints", 0));
}

TEST_F(GoalsGameTest, AMissingPackageIsExplained) {
    ReachTodaysGoals();
    services::Server::Current().Fail("content", services::Fault::Down);
    // The package is gone from the cache and the service is down, so the tap can neither play nor
    // fetch it. The player gets a message and keeps the claim to the picture.
    GameGoals()->Controller().Parts().CacheManager->DeletePackage(1);
    GameGoalsUi().OnPlayClick();
    Player.WaitForScreen("tg_download_error");
    Player.TapOnceStill("OK");
    Player.WaitForScreen("gallery_screen");
    EXPECT_EQ(WidgetState(), State::SecretLevel);
}

TEST_F(GoalsGameTest, ACopyOfTheOldFormatIsMergedAndADamagedOneRefused) {
    // Hands over a copy as the cloud would and returns the error text, which is empty on success.
    const auto receive = [](storage::ByteView bytes, int16_t version) {
        std::string message;
        adapters::SyncTodaysGoalsProvider(GameGoals()).SetData(bytes, true, version, message);
        return message;
    };
    EXPECT_THAT(receive(BytesOf("garbage"), 0), testing::StartsWith("tdg V0 read failed!"));
    EXPECT_THAT(receive(BytesOf("garbage"), 1), testing::StartsWith("tdg V1 read failed!"));

    const uint32_t today = ToUnixTimestamp(DateTime::Today());
    // The old copy bears today's date, so its count of 77 pieces must appear in today's goals.
    EXPECT_EQ(receive(tests::LegacyGoals(today), 0), "");
    EXPECT_EQ(CountedToday("tg_puzzle_pcs"), 77);
    EXPECT_EQ(WidgetState(), State::Goals);
}

class GoalsCloudTest : public savedata::CloudTest {
protected:
    void Arrive() {
        // The setting is changed before the restart, so that the goals start with it and their
        // widget is not silenced. The goals then get some frames to load before the sync merges
        // the cloud's state into them.
        Running().GetScenario().Configuration["tdg_silent"] = false;
        Running().Restart();
        Settle();
        Running().Frames(20);
        SyncNow();
    }
    static std::string SecretLevel() { return GameGoals()->Controller().Parts().LevelsProvider->GetActualLevel(); }
};

// The first device reaches the goals but leaves the picture unplayed. The second must offer that
// same picture without reaching anything itself, and after its win the first must find the day
// completed.
TEST_F(GoalsCloudTest, ASecondDeviceGoesOnWithTheDayAndGivesNoSecondPicture) {
    tests::GamePlayer& first = Install(12);
    Arrive();
    ReachTodaysGoals();
    const std::string picture = SecretLevel();
    SyncNow();

    Install();
    Arrive();
    EXPECT_EQ(GameGoalsUi().CalculateWidgetState(), TodaysGoalsWidgetState::SecretLevel);
    EXPECT_EQ(SecretLevel(), picture);
    GameGoals()->AppStateSender->OnLevelCompleted(60);
    SyncNow();

    // The first device still has its own saved state, in which the picture is open, and only the
    // sync can tell it of the win.
    Open(first);
    Arrive();
    EXPECT_EQ(GameGoalsUi().CalculateWidgetState(), TodaysGoalsWidgetState::Completed);
}

}  // namespace
}  // namespace vellicor::goals

/*
 * Runs the real screenshot casters inside a whole game and checks the pictures they take and the
 * state they leave behind. A run begins from launch arguments, from the cheats or directly through
 * MenuIterator, whose instance exists while the run lasts; the tests watch it to see the end. Some
 * runs write files, which CastFiles reads back. The passes in the table at the end only count
 * their pictures and look at the screen at chosen numbers. The scenario decides which features the
 * game has to show.
 */
#include <gmock/gmock.h>

#include <map>

#include "devtools/cheats/ScreenCasterCheats.h"
#include "devtools/screenshots/IterationPresets.h"
#include "devtools/screenshots/MenuIterator.h"
#include "devtools/screenshots/RemoteScreenCaster.h"
#include "devtools/screenshots/Staging.h"
#include "devtools/screenshots/casters/EventCasters.h"
#include "devtools/screenshots/casters/GameCasters.h"
#include "devtools/screenshots/casters/MenuCasters.h"
#include "devtools/screenshots/casters/RetentionCasters.h"
#include "engine/Clock.h"
#include "engine/Files.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "tests/app/ads/AdsGame.h"
#include "tests/devtools/screenshots/CastFiles.h"
#include "tests/support/Game.h"
#include "tests/support/PostcardsOnScreen.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::devtools {
namespace {

using tests::GamePlayer;
constexpr float TinyScreen = 0.1f;

// Waits for the start first, since a run that has not begun looks just like one that has ended.
CastFiles AwaitEndOfRun(GamePlayer& player) {
    player.WaitUntil("the run", MenuIterator::Instance);
    player.WaitUntil(
        "the end of the run", [] { return !MenuIterator::Instance(); }, 20'000);
    return CastFiles::Read();
}

TEST(ScreenshotRun, LaunchParametersCastEveryScreenInEveryLanguage) {
    // The arguments are pairs of a name and a value. The value of "screencaster" may be empty, and
    // "Sync" is a part of the caster's name.
    GamePlayer player({.Scenario = "five-pictures",
                       .Scale = TinyScreen,
                       .Languages = {"de"},
                       .Arguments = {"screencaster", "", "screen", "Sync"}});
    const CastFiles files = AwaitEndOfRun(player);

    EXPECT_THAT(files.Folder.string(), testing::ContainsRegex("/Screen Cast 2026-03-14/10:00:[0-9][0-9]$"));
    // Two screens in eight languages make 16 pictures.
    EXPECT_EQ(files.Pictures.size(), 2u * 8);
    EXPECT_EQ(files.Archived, files.Pictures);
    EXPECT_THAT(files.Pictures,
                testing::IsSupersetOf(
                    {"1. Screen (permission_granted_alert)/en - Screen (permission_granted_alert).jpg",
                     "2. Screen (ios_only_unauthorized_alert)/ar - Screen (ios_only_unauthorized_alert).jpg"}));
    // Equal pictures fall together in the set, so its size only matches if no two files are the
    // same. A language that did not reach the screen would show up here.
    std::set<std::vector<uint8_t>> different;
    for (const std::string& picture : files.Pictures) different.insert(ReadWholeFile(files.Folder / picture));
    EXPECT_EQ(different.size(), files.Pictures.size());
    // The set is sorted by bytes, so a file that begins with anything below FF would come first
    // and be caught.
    EXPECT_TRUE(TextOf(*different.begin()).starts_with("\xFF\xD8\xFF")) << "no JPEG";
    // The game was started in German, but the run leaves it in English.
    EXPECT_EQ(presentation::LocalizationController::Instance()->GetActual(), "en");
}

TEST(ScreenshotRun, TheFirstCasterWhoseNameContainsTheTextIsChosen) {
    const auto chosen = [](const char* parameters) {
        return RemoteScreenCaster::ExtractTypeOfScreenCaster(JsonValue::Parse(parameters)).Name;
    };
    EXPECT_EQ(chosen(R"({"screen": "Goal"})"), "TeamGoalScreenCaster");
    // Many names contain this text, so the answer depends on the order in which the casters are
    // listed.
    EXPECT_EQ(chosen(R"({"screen": "Screen"})"), "AbAnimationNewScreenCaster");
    EXPECT_THROW(chosen("{}"), std::invalid_argument);

    // Announced before the game starts, because the error comes up while it runs. The search minds
    // the case, so "main" in small letters finds nothing.
    ExpectLogged("RemoteScreenCaster Error: main not found");
    GamePlayer player({.Arguments = {"screencaster", "on", "screen", "main"}});
    player.WaitUntil("the error", [&] { return player.Mistakes.find("not found") != std::string::npos; });
    EXPECT_FALSE(MenuIterator::Instance());
}

// The plain scenario has none of these features on. The passes below give each of the three
// casters a scenario of its own, where it does take pictures.
TEST(ScreenshotRun, ACasterHasNoActionsWhileItsFeatureIsOff) {
    GamePlayer player;
    player.WaitForScreen("game_screen");
    EXPECT_THAT(std::make_shared<HintOfferScreenCaster>()->CreateIterationInfo()->IterationActions, testing::IsEmpty());
    EXPECT_THAT(std::make_shared<AffirmationScreenCaster>()->CreateIterationInfo()->IterationActions,
                testing::IsEmpty());
    EXPECT_THAT(std::make_shared<DailyStreakScreenCaster>()->CreateIterationInfo()->IterationActions,
                testing::IsEmpty());
}

TEST(ScreenshotRun, TheCheatsPageStartsRunsAndOneWithoutPicturesIsArchivedToo) {
    GamePlayer player({.Scenario = "five-pictures"});
    player.WaitForScreen("gallery_screen");
    for (const std::string name : ScreenCasterCheats::Names) {
        // ExtraPieces is listed among the names, but has no run behind it.
        EXPECT_EQ(ScreenCasterCheats::HasRun(name), name != "ExtraPieces") << name;
    }
    ScreenCasterCheats({}).Start("Tournaments");
    const CastFiles files = AwaitEndOfRun(player);
    // Read leaves the folder empty unless an archive could be opened, so this proves that there is
    // one, even with nothing in it.
    EXPECT_NE(files.Folder, "");
    EXPECT_THAT(files.Archived, testing::IsEmpty());
}

TEST(ScreenshotRun, TheDefaultFinishLeadsBackToTheGallery) {
    // German here and the doubled speed below differ from what is expected at the end, so the
    // checks pass only if the finish resets both.
    GamePlayer player({.Scenario = "five-pictures", .Scale = TinyScreen, .Languages = {"de"}});
    player.WaitForScreen("gallery_screen");
    staging::OpenLevel(staging::SampleLevel());
    player.WaitForScreen("game_screen");
    App().GetClock().SetTimeScale(2);
    DefaultIterationPresets::DefaultIterationFinish();
    player.WaitForScreen("gallery_screen");
    EXPECT_EQ(App().GetClock().TimeScale(), 1);
    EXPECT_EQ(presentation::LocalizationController::Instance()->GetActual(), "en");
}

TEST(ScreenshotRun, ACasterCanAskForTheFirstLevelOfARace) {
    GamePlayer player({.Scenario = "postcard-leaderboards"});
    player.WaitForScreen("gallery_screen");
    // The race can be running before its full view may be shown, so both are awaited.
    player.WaitUntil("the race", [] {
        const auto race = tests::PostcardsOnScreen::RunningEvent();
        return race && race->IsCanShowFullUi();
    });
    const auto race = tests::PostcardsOnScreen::RunningEvent();
    const auto request = PostcardLeaderboardScreenCaster::CreateSomePlayRequest(race->EventId());
    EXPECT_EQ(request.EventId, race->EventId());
    // The request has to name the first level of the first stage.
    EXPECT_EQ(request.LevelId, race->Progress().GetStageLevelProgressDatas(0).at(0)->LevelId);
    // No race with this id is running, which must throw instead of giving a request for another
    // one.
    EXPECT_ANY_THROW(PostcardLeaderboardScreenCaster::CreateSomePlayRequest(1));
}

TEST(ScreenshotRun, ACasterCanHaveAnOfferTryForItsVideoByItself) {
    tests::AdsGame game("adverts");
    const auto owner = std::make_shared<Object>();
    // Has to be in place before the offer opens, since it acts on windows as they open.
    ui::WindowsManager::OpenWindowStatic().AddCall(
        owner.get(), [](ui::IWindowController* window, auto*) { TeamGoalScreenCaster::OnWindowOpen(window); });
    game.OpenLevel();
    game.Device().Answer = tests::AdsGame::Answer::Failed;
    // Only the hint button is tapped. Nothing is tapped in the offer itself, so the search for a
    // video has to be begun by the caster's hook.
    game.Take({"tap=NavBar/Hint", "for=Looking for one"});
}

// One pass of a caster in English. Its pictures are counted, but not saved.
struct CastPass {
    const char* Name;
    const char* Scenario;
    // A plain function pointer, so that casters of different types fit into one table.
    void (*Start)();
    int Pictures;
    // The first picture has the number 1. Pictures without an entry are only counted.
    std::map<int, const char*> Shown;  // a path or a text, by the picture's number
    bool IsCutShort = false;           // the test ends with that many pictures
};

class ScreenshotPass : public testing::TestWithParam<CastPass> {};

TEST_P(ScreenshotPass, StagesItsScreens) {
    const CastPass& pass = GetParam();
    GamePlayer player({.Scenario = pass.Scenario, .Scale = TinyScreen});
    player.WaitForScreen("gallery_screen");
    player.Seconds(2);
    pass.Start();
    // The cast to a reference throws if the run uses another kind of provider, so the test fails
    // here instead of counting nothing.
    auto& writer = dynamic_cast<MenuIteratorMock&>(MenuIterator::Instance()->Provider());
    // Has to come before the first picture, or that one would still be written.
    writer.SetSaveScreens(false);

    int pictures = 0;
    const auto hasEnded = [&] {
        // Asked first, because the writer was reached through the iterator and is not to be used
        // once that is gone. The last count stays in `pictures` for the check after the wait.
        if (!MenuIterator::Instance()) return true;
        if (std::exchange(pictures, writer.OverallScreens()) != pictures && pass.Shown.contains(pictures)) {
            EXPECT_TRUE(player.TryFind(pass.Shown.at(pictures)))
                << "picture " << pictures << " shows " << testing::PrintToString(player.Texts());
        }
        // A pass that is cut short ends while its run is still going. The others end only with the
        // run, so pictures beyond the expected number are noticed.
        return pass.IsCutShort && pictures == pass.Pictures;
    };
    player.WaitUntil("the end of the run", hasEnded, 20'000);
    EXPECT_EQ(pictures, pass.Pictures);
}

// Names the start function of one caster type without calling it, so that the table can hold it.
template <class Caster>
constexpr auto Once = MenuIterator::StartSingleIteration<Caster>;

// Main, for example, must take 11 pictures, of which five are looked at. An empty map checks the
// number alone, and Goals is expected to end without a picture.
const CastPass CastPasses[] = {
    {"Main",
     "five-pictures",
     Once<MainScreenCaster>,
     11,
     {{2, "Start over"}, {4, "Continue"}, {8, "WinScreen"}, {9, "WinScreen"}, {11, "Stars/Middle"}}},
    {"Profile", "five-pictures", Once<MeWindowScreenCaster>, 4, {{3, "Vibration"}, {4, "About"}}},
    {"Daily", "daily-challenge", Once<DcScreenCaster>, 4, {{4, "CupWindow"}}},
    {"HintOffer", "variant-hint-offer", Once<HintOfferScreenCaster>, 1, {{1, "HintOffer"}}},
    {"Celebration", "variant-celebration", Once<StageCelebrationScreenCaster>, 17, {}},
    {"Affirmations", "affirmations", Once<AffirmationScreenCaster>, 33 + 50, {}},
    {"Streak", "streak", Once<DailyStreakScreenCaster>, 4, {{2, "Milestone"}, {4, "2 days in a row!"}}, true},
    {"Goals", "todays-goals", Once<TodayGoalsScreenCaster>, 0, {}},
};

// The names become parts of test names, so they must be unique and consist of letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(, ScreenshotPass, testing::ValuesIn(CastPasses),
                         [](const auto& info) { return info.param.Name; });

}  // namespace
}  // namespace vellicor::devtools

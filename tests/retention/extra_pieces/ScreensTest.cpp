/*
 * Tests what the player sees of an event: the popup with its levels, the card on the win screen
 * and the countdowns. The popup tests open it from the banner, choose a level and read from the
 * main model which level was started. The card is shown by hand with fixed counts, and its
 * animation is then followed by the clock.
 */
#include "engine/Scenes.h"
#include "engine/assets/Assets.h"
#include "levels/model/LevelModel.h"
#include "levels/model/MainModel.h"
#include "retention/extra_pieces/ui/ExtraPieceTexts.h"
#include "retention/extra_pieces/ui/ExtraPieceWinScreenWidget.h"
#include "retention/extra_pieces/ui/LevelsPanel.h"
#include "tests/retention/extra_pieces/ExtraPiecesTest.h"
#include "ui/windows/core/WindowsManager.h"

namespace vellicor::retention {
namespace {

struct ExtraPiecesScreens : ExtraPiecesTest {
    void OpenPopup() {
        Game->TapOnceStill("ExtraPieceBanner");
        Game->WaitForScreen("special_level_unlock");
        Game->Seconds(1);
    }
    // The index runs over the level items of all pages together, and `at` throws if there is no
    // such item. The tap goes to the item's place on the screen, as a player's would.
    void TapLevel(int index) {
        Game->Tap(Game->Place(App().GetScenes().FindAll<LevelViewItem>().at(index)->GetNode()));
        Game->Frames(2);
    }
    std::string ButtonText() const { return Game->ReadableText(*Game->Find("Panel/Ok/Label")); }
    // The result belongs to the main model's current level, so read it before another level is
    // opened.
    levels::LevelModelData& Play() {
        Game->Tap("Panel/Ok");
        Game->WaitForScreen("game_screen");
        return *ProjectContext::GetInstance<levels::MainModel>()->CurrentLevelModel->Data;
    }
    // Puts the card over the gallery, for a win that brought the count from 19 to 25.
    ExtraPieceWinScreenWidget& ShowCard(int max, int bonus) {
        auto data = std::make_shared<ExtraPieceWinScreenWidgetData>(JexoId(14), ui::cards::JexoWidgetAdditionalData{});
        data->StartValue = 19;
        data->EndValue = 25;
        data->MaxValue = max;
        // The win ends at 25, so a maximum of 25 unlocks the level and any other leaves it locked.
        data->CompleteUnlocking = max == 25;
        data->BonusPieces = bonus;
        auto* card =
            App()
                .GetAssets()
                .Get<Template>("extra-pieces/Card")
                ->Instantiate<ExtraPieceWinScreenWidget>(ProjectContext::GetInstance<ui::WindowsManager>()->GetNode());
        // The data has to be in place before the card is shown. The animation is left to the
        // tests, as they differ in what they expect of its callback.
        card->Initialize(data);
        card->Subscribe();
        card->Show();
        return *card;
    }
};

// Index 13 is the current level and lies on the second of three pages. Level 12 is unlocked, so
// the button changes to "Play"; level 14 lies beyond the current one and its tap changes nothing.
TEST_F(ExtraPiecesScreens, ThePopupOpensOnTheCurrentPageAndSelectsNoLevelBeyondTheCurrentOne) {
    Start(R"({"special_levels_count": 25})", R"({"Unlocked": 13, "Completed": 11})");
    OpenPopup();
    const ui::Pager& pager = *Game->Find("Panel/Levels")->Get<ui::Pager>();
    EXPECT_EQ(pager.Count(), 3);
    EXPECT_EQ(pager.CurrentPageIndex(), 1);
    EXPECT_EQ(ButtonText(), "Play to unlock");

    TapLevel(12);
    TapLevel(14);
    EXPECT_EQ(ButtonText(), "Play");
    Game->Tap("Panel/Dots");
    EXPECT_EQ(pager.CurrentPageIndex(), 2);
    Game->Back();  // does nothing
    Game->Seconds(1);
    // Turning the page has not moved the selection, so level 12 is started. It is unlocked but not
    // among the eleven completed ones, hence the game mode.
    const levels::LevelModelData& level = Play();
    EXPECT_EQ(std::tuple(level.Type, level.IndexInScroll, level.Mode),
              std::tuple(levels::LevelType::Extra, 12, levels::LevelMode::Game));
}

TEST_F(ExtraPiecesScreens, ACompletedLevelOpensAtItsFinishedPicture) {
    Start("{}", R"({"Unlocked": 2, "Completed": 1})");
    OpenPopup();
    TapLevel(0);
    EXPECT_EQ(Play().Mode, levels::LevelMode::Win);
}

// The popup is closed once and opened again to show that the reported number counts its openings.
// Twelve pictures are done, so the next regular level has index 12.
TEST_F(ExtraPiecesScreens, ALockedLevelLeadsToTheNextRegularOne) {
    Start();
    OpenPopup();
    Game->Tap("Panel/Close");
    OpenPopup();
    const levels::LevelModelData& level = Play();
    EXPECT_EQ(std::tuple(level.Type, level.IndexInScroll), std::tuple(levels::LevelType::Progression, 12));
    const std::string action = R"(g_screen_action {"screen":"special_level_unlock","placement":"gallery_screen",)";
    // The two escaped bytes are the UTF-8 form of a Cyrillic letter that looks like a Latin c. The
    // event is compared byte by byte, so a plain c would not match.
    EXPECT_EQ(Sent->Take(action), (Lines{action + R"("action":"close","number":1})",
                                         action + "\"action\":\"play_to_unlo\xD1\x81k\",\"number\":2}"}));
}

// From 19 to 25 makes 6 pieces, 4 of them bonus. The bonus is named alone first, then the count
// reaches its end, and the button comes last together with the callback. The waits lie between
// these steps, so a changed duration in the animation may need changed waits here.
TEST_F(ExtraPiecesScreens, TheCardNamesTheBonusThenCountsThenOffersTheLevel) {
    Start();
    bool isDone = false;
    ShowCard(25, 4).LaunchAnimation([&] { isDone = true; });
    Game->Seconds(1);
    EXPECT_THAT(Game->Texts(), testing::IsSupersetOf({"4 bonus pieces!", "That makes 6 this time"}));
    EXPECT_FALSE(Game->TryFind("19 of 25"));
    Game->Seconds(1.55);
    EXPECT_TRUE(Game->TryFind("25 of 25"));
    EXPECT_FALSE(Game->TryFind("Body/Play") || isDone);
    Game->Seconds(0.7);
    EXPECT_TRUE(isDone);
    EXPECT_LT(Game->Bounds(Game->Find("Progress/Bar")).MaxX(), Game->Bounds(Game->Find("Body/Play")).x);
}

TEST_F(ExtraPiecesScreens, TheCardHoldsNobodyUpWithoutAnUnlockAndComesBackAtItsEnd) {
    Start();
    bool isDone = false;
    ExtraPieceWinScreenWidget& card = ShowCard(30, 1);
    card.LaunchAnimation([&] { isDone = true; });
    // Without an unlock the callback comes within the call itself, before any frame, so whatever
    // waits for the card can go on while it is still moving.
    EXPECT_TRUE(isDone);
    Game->Seconds(1);
    EXPECT_TRUE(Game->TryFind("1 bonus piece!"));
    card.Hide();
    // A card that is shown again goes straight to its final count instead of starting over at 19.
    card.Show();
    EXPECT_TRUE(Game->TryFind("25 of 30"));
}

// The short form gives the two largest units, from days down to minutes, and is empty once the
// time is over. The long form gives three, keeps the hours even at zero, and stops at "0h 00m
// 00s". Exactly one day or one hour already uses the larger unit.
TEST_F(ExtraPiecesScreens, CountdownsChooseTheirUnits) {
    Start();
    const struct {
        TimeSpan Left;
        const char *Short, *Long;
    } cases[] = {
        {{2, 5, 7, 0}, "2d 05h", "2d 5h 07m"}, {{1, 0, 0, 0}, "1d 00h", "1d 0h 00m"},
        {{3, 4, 5}, "3h 04m", "3h 04m 05s"},   {{1, 0, 0}, "1h 00m", "1h 00m 00s"},
        {{0, 59, 8}, "59m 08s", "0h 59m 08s"}, {{0, 0, -1}, "", "0h 00m 00s"},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(ExtraPieceTimeFormatter().Format(one.Left), one.Short);
        EXPECT_EQ(ExtraPiecePopupTimeFormatter().Format(one.Left), one.Long);
    }
}

}  // namespace
}  // namespace vellicor::retention
